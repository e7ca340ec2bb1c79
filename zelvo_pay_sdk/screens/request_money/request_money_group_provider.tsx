import { whyNot } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { Loaded } from "toolkit/loaded.ts";
import { observeState } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import type { Person } from "../../money/contact_picker.tsx";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { numberNotChecked, ZPayNumberFormatterUtil } from "../../utils/number_formatter_util.ts";
import { wasDone } from "../../utils/networking/api_client.ts";
import type { ZPayApiResult } from "../../utils/networking/api_result.ts";
import {
  type CreateGroupMemberModel,
  groupLike,
  type GroupMember,
  numbersOf,
  type RequestGroupModel,
  RequestMoneyRepository,
} from "./request_money_repository.ts";

/** True when this number can be asked for money. */
export async function checkContactsWallet(msisdn: string): Promise<boolean> {
  if (msisdn === find(ZPayGlobalController).sourceWallet) {
    ZPayToastHelper.showError("You can't request money from yourself");
    return false;
  }
  const hasWallet = await ZPayNavigationUtil.navigatorKey.whileReading(<Spinner />, () => RequestMoneyRepository.hasWallet(msisdn));
  if (hasWallet === undefined) ZPayToastHelper.showError(numberNotChecked);
  else if (!hasWallet) ZPayToastHelper.showError("User does not have a wallet");
  return hasWallet === true;
}

/** The groups of people that the customer asks for money together. Lives as long as the home of the requests. */
export class RequestMoneyGroupProvider {
  readonly saved = new Loaded(() => RequestMoneyRepository.getAllRequestMoneyGroup());
  maxRecipients = 4;

  constructor() {
    observeState(this);
  }

  async getInitialData(): Promise<void> {
    void this.saved.load();
    this.maxRecipients = (await RequestMoneyRepository.maxRecipients()) ?? this.maxRecipients;
  }

  get groups(): RequestGroupModel[] {
    return this.saved.value ?? [];
  }

  group(id: string | undefined): RequestGroupModel | undefined {
    return this.groups.find((group) => group.id === id);
  }

  /** Gives the new group's id, or nothing: "" for one that is made, but isn't in the list so far. */
  async createGroup(name: string, members: CreateGroupMemberModel[]): Promise<string | undefined> {
    let id: string | undefined;
    const create = async () => {
      const reply = await RequestMoneyRepository.createRequestMoneyGroup(name, members);
      id = reply?.ok ? reply.data.payload?.id : undefined;
      return reply;
    };
    const isMade = await this.change("Failed to create group", create, () => false);
    if (isMade) id ??= groupLike(this.groups, name, members)?.id ?? "";
    // The list may take longer than anybody waits for it.
    if (id && !this.group(id)) {
      this.saved.set([...this.groups, { id, name, groupMembers: members.map((member) => ({ id: "", ...member })) }]);
      void this.saved.load();
    }
    return id;
  }

  /** Makes these the members of the group, and nobody else. */
  editGroup({ id, groupMembers }: RequestGroupModel, members: CreateGroupMemberModel[]): Promise<boolean> {
    const stays = (number: string) => members.some(({ msisdn }) => msisdn === ZPayNumberFormatterUtil.formatNumberWith88(number));
    const removed = groupMembers.map(({ msisdn }) => msisdn).filter((number) => !stays(number));
    const isChanged = () => numbersOf(this.group(id)?.groupMembers ?? []) === numbersOf(members);
    return this.change("Failed to update group", () => RequestMoneyRepository.editRequestMoneyGroup(id, members, removed), isChanged);
  }

  updateGroupNameToDb({ id }: RequestGroupModel, name: string): Promise<boolean> {
    const isChanged = () => this.group(id)?.name === name;
    return this.change("Failed to update group name", () => RequestMoneyRepository.updateGroupName(id, name), isChanged);
  }

  deleteGroup({ id }: RequestGroupModel): Promise<boolean> {
    return this.change("Failed to delete group", () => RequestMoneyRepository.deleteGroup(id), () => !this.group(id));
  }

  removeMember({ id }: GroupMember): Promise<boolean> {
    const isGone = () => !this.groups.some(({ groupMembers }) => groupMembers.some((member) => member.id === id));
    return this.change("Failed to update group", () => RequestMoneyRepository.removeMemberFromGroup(id), isGone);
  }

  /** Without an answer the groups tell whether the change was made, as far as they can be read. */
  private async change(
    failure: string,
    work: () => Promise<ZPayApiResult<{ issuccess?: boolean }> | undefined>,
    isThere: () => boolean,
  ): Promise<boolean> {
    const [reply, isDone] = await ZPayNavigationUtil.navigatorKey.whileLoading(<Spinner />, async () => {
      const answer = await work();
      const groups = await soon(this.saved.load());
      return [answer, answer ? await wasDone(answer, async () => groups && isThere()) : false] as const;
    });
    if (isDone === undefined) ZPayToastHelper.showError("We couldn't find out whether that was done. Please try again.");
    else if (!isDone) ZPayToastHelper.showError(whyNot(reply, failure));
    return isDone === true;
  }
}

/** Who is to be in a group, in the order they were chosen. */
export class MemberSelection {
  members: CreateGroupMemberModel[];
  private readonly most: () => number;

  constructor(members: CreateGroupMemberModel[], most: () => number) {
    this.members = members.map(({ name, msisdn }) => ({ name, msisdn: ZPayNumberFormatterUtil.formatNumberWith88(msisdn) }));
    this.most = most;
    observeState(this);
  }

  has(person: Person): boolean {
    const number = ZPayNumberFormatterUtil.formatNumberWith88(person.number);
    return this.members.some(({ msisdn }) => msisdn === number);
  }

  /** One number is one member, under however many names the phone book has it. True when the change was made. */
  async addOrRemoveContact({ name, number }: Person): Promise<boolean> {
    const msisdn = ZPayNumberFormatterUtil.formatNumberWith88(number);
    if (this.has({ name, number })) {
      this.members = this.members.filter((member) => member.msisdn !== msisdn);
      return true;
    }
    if (this.members.length >= this.most()) {
      void CustomAlertPopUp.errorAlert(`You cannot add more than ${this.most()} members to a group.`);
      return false;
    }
    if (!(await checkContactsWallet(msisdn))) return false;
    this.members = [...this.members, { name, msisdn }];
    return true;
  }
}
