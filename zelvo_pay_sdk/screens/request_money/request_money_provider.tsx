import { mayBeDone, whyNot } from "toolkit/answer.ts";
import { realText, toNonNullDouble, toNonNullInt } from "toolkit/model.ts";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { MoneyRoad } from "../../money/money_road.tsx";
import { done, type Outcome, passed, refused } from "../../money/outcome.ts";
import { pinNotChecked, pinOfGateway } from "../../money/pin_check.ts";
import { paisaFault } from "../../money/sum_fault.ts";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { ConfirmRequestView } from "./confirm_request_view.tsx";
import type { RequestMoneyGroupProvider } from "./request_money_group_provider.tsx";
import {
  type CreateGroupMemberModel,
  type ReceiverDetails,
  type RequestGroupModel,
  type RequestMoneyLimitResponse,
  RequestMoneyRepository,
} from "./request_money_repository.ts";
import { TransactionSummeryView } from "./transaction_summery_view.tsx";

/** Whom a request goes to: one person, or a group. */
export type Asked = { member: CreateGroupMemberModel } | { group: RequestGroupModel };

/** One request for money, from the amount to the answer. */
export class RequestMoneyProvider {
  amountText = "";
  note = "";
  group: RequestGroupModel | undefined = undefined;
  requestLimitResponse: RequestMoneyLimitResponse | undefined = undefined;
  readonly road: MoneyRoad<undefined>;
  readonly groups: RequestMoneyGroupProvider;
  private member: CreateGroupMemberModel | undefined = undefined;
  /** What each member pays. Nothing while all pay the same. */
  private shares: string[] | undefined = undefined;

  constructor(context: ViewContext, asked: Asked, groups: RequestMoneyGroupProvider) {
    if ("group" in asked) this.group = asked.group;
    else this.member = asked.member;
    this.groups = groups;
    this.road = new MoneyRoad<undefined>(context, {
      checking: { title: "Validating PIN..." },
      checkCharge: async (pin) => {
        const answer = await pinOfGateway.ask(pin);
        if (!answer) return refused(pinNotChecked);
        return answer.isRight ? passed(undefined) : refused("Pin validation failed");
      },
      review: <ConfirmRequestView request={this} />,
      move: () => this.submitRequest(),
    });
    observeState(this);
    void this.requestLimit();
  }

  private async requestLimit(): Promise<void> {
    this.requestLimitResponse = await RequestMoneyRepository.requestLimit();
  }

  get members(): CreateGroupMemberModel[] {
    return this.group?.groupMembers ?? (this.member ? [this.member] : []);
  }

  get title(): string {
    return this.group?.name ?? this.member?.name ?? "";
  }

  /** Turns the request to one person into one to a group. */
  insertGroupRequestMoneyData(group: RequestGroupModel | undefined): void {
    if (!group) return;
    this.group = group;
    this.shares = undefined;
  }

  // ---- The amount

  get least(): number {
    return this.requestLimitResponse?.request_amount_min ?? 10;
  }

  get most(): number {
    return this.requestLimitResponse?.request_amount_max ?? 50_000;
  }

  get amount(): number {
    return toNonNullDouble(this.amountText);
  }

  get isInRange(): boolean {
    return this.amount >= this.least && this.amount <= this.most;
  }

  /** What was typed that nobody can pay: the amount, or one of the shares. */
  get amountFault(): string | undefined {
    return [this.amountText, ...(this.shares ?? [])].map(paisaFault).find(Boolean);
  }

  get isValidValue(): boolean {
    return this.isInRange && !this.amountFault && this.receiverDetails.every(({ amountRequested }) => amountRequested > 0);
  }

  get isSplitBill(): boolean {
    return this.shares === undefined;
  }

  /** A new amount is for all alike. */
  updateAmount(text: string): void {
    this.amountText = text;
    this.shares = undefined;
  }

  toggleSplitBill(isEqual: boolean): void {
    if (isEqual) return void (this.shares = undefined);
    const paisa = Math.round(this.amount * 100);
    const count = this.members.length;
    // What can't be shared falls to the first ones, so that the sum stays.
    this.shares = this.members.map((_, at) => ((Math.floor(paisa / count) + (at < paisa % count ? 1 : 0)) / 100).toFixed(2));
  }

  get equalShare(): number {
    return this.amount / (this.members.length || 1);
  }

  shareOf(at: number): string {
    return this.shares?.[at] ?? this.equalShare.toFixed(2);
  }

  setShare(at: number, text: string): void {
    this.shares = this.shares?.with(at, text);
    if (this.shares) this.updateTotalAmount(this.shares);
  }

  private updateTotalAmount(shares: string[]): void {
    const total = shares.reduce((sum, share) => sum + Math.round(toNonNullDouble(share) * 100), 0);
    this.amountText = (total / 100).toFixed(2);
  }

  get receiverDetails(): ReceiverDetails[] {
    return this.members.map(({ name, msisdn }, at) => ({
      receiverMsisdn: msisdn,
      receiverName: name,
      amountRequested: this.shares ? toNonNullDouble(this.shares[at]!) : this.equalShare,
    }));
  }

  get shownAmount(): string {
    return `৳${realText(this.amount)}`;
  }

  // ---- The way to the answer

  /**
   * The service says how much has been asked for today; what is asked for now is checked by the service. Limits that
   * can't be loaded hold nobody back.
   */
  isWithinLimits(): boolean {
    if (!this.requestLimitResponse) return true;
    const { current_req_sent = 0, max_requests_per_day = 0, current_sent_amount = 0, request_amount_max = 0 } = this.requestLimitResponse;
    const exceeded = current_req_sent >= max_requests_per_day ? "count" : current_sent_amount >= request_amount_max ? "amount" : undefined;
    if (exceeded) ZPayToastHelper.showError(`Sorry! maximum money request ${exceeded} has been exceeded`);
    return !exceeded;
  }

  setNote(note: string): void {
    this.note = note;
  }

  private async submitRequest(): Promise<Outcome> {
    const { group, amount, note, receiverDetails } = this;
    const body = {
      amountRequested: amount,
      isSplitPayment: group !== undefined && this.isSplitBill,
      groupId: group ? toNonNullInt(group.id) : null,
      note,
      receiverDetails,
    };
    const reply = await RequestMoneyRepository.requestMoney(body);
    if (reply && mayBeDone(reply)) {
      return refused("We could not find out whether your request was sent. Please look at your requests before you try again.", { leadsTo: "home" });
    }
    const { issuccess, statusCode, message, payload = [] } = reply?.ok ? reply.data : {};
    if (!issuccess || statusCode !== 200 || message !== "Success") return refused(whyNot(reply, "Request failed"));
    return done(<TransactionSummeryView request={this} made={payload[0] ?? {}} />);
  }
}
