import { Spinner } from "toolkit/ui/spinner.tsx";
import { observeState } from "toolkit/view_state.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import type { Person } from "../../money/contact_picker.tsx";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { ZPayNumberFormatterUtil } from "../../utils/number_formatter_util.ts";
import {
  type CreateGroupMemberModel,
  type GroupMember,
  type RequestGroupModel,
  RequestMoneyRepository,
} from "./request_money_repository.ts";

const underLoader = <T,>(work: () => Promise<T>): Promise<T> => ZPayNavigationUtil.navigatorKey.whileLoading(<Spinner />, work);

export async function checkContactsWallet(msisdn: string): Promise<boolean> {
  const hasWallet = await underLoader(() => RequestMoneyRepository.hasWallet(msisdn));
  if (!hasWallet) ZPayToastHelper.showError("User does not have a wallet");
  return hasWallet;
}

/** The groups of people that the customer asks for money together. Lives as long as the home of the requests. */
export class RequestMoneyGroupProvider {
  groups: RequestGroupModel[] = [];
  maxRecipients = 4;

  constructor() {
    observeState(this);
  }

  async getInitialData(): Promise<void> {
    const [most] = await Promise.all([RequestMoneyRepository.maxRecipients(), this.getAllRequestGroup()]);
    this.maxRecipients = most;
  }

  group(id: string | undefined): RequestGroupModel | undefined {
    return this.groups.find((group) => group.id === id);
  }

  /** Gives the new group's id, or nothing. */
  async createGroup(name: string, members: CreateGroupMemberModel[]): Promise<string | undefined> {
    let id: string | undefined;
    await this.change("Failed to create group", async () => {
      id = await RequestMoneyRepository.createRequestMoneyGroup(name, members);
      return id !== undefined;
    });
    return id;
  }

  /** Makes these the members of the group, and nobody else. */
  editGroup({ id, groupMembers }: RequestGroupModel, members: CreateGroupMemberModel[]): Promise<boolean> {
    const removed = groupMembers.map(({ msisdn }) => msisdn).filter((number) => !members.some(({ msisdn }) => msisdn === number));
    return this.change("Failed to update group", () => RequestMoneyRepository.editRequestMoneyGroup(id, members, removed));
  }

  updateGroupNameToDb({ id }: RequestGroupModel, name: string): Promise<boolean> {
    return this.change("Failed to update group name", () => RequestMoneyRepository.updateGroupName(id, name));
  }

  deleteGroup({ id }: RequestGroupModel): Promise<boolean> {
    return this.change("Failed to delete group", () => RequestMoneyRepository.deleteGroup(id));
  }

  removeMember({ id }: GroupMember): Promise<boolean> {
    return this.change("Failed to update group", () => RequestMoneyRepository.removeMemberFromGroup(id));
  }

  /** Those that can't be read stay as they were. */
  private async getAllRequestGroup(): Promise<void> {
    this.groups = (await RequestMoneyRepository.getAllRequestMoneyGroup()) ?? this.groups;
  }

  private async change(failure: string, work: () => Promise<boolean>): Promise<boolean> {
    const isDone = await underLoader(async () => {
      const answer = await work();
      await this.getAllRequestGroup();
      return answer;
    });
    if (!isDone) ZPayToastHelper.showError(failure);
    return isDone;
  }
}

/** Who is to be in a group, in the order they were chosen. */
export class MemberSelection {
  members: CreateGroupMemberModel[];
  private readonly most: () => number;

  constructor(members: CreateGroupMemberModel[], most: () => number) {
    this.members = members;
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
