import { clock, wait } from "toolkit/clock.ts";
import { toast } from "toolkit/messages.tsx";
import type { News } from "toolkit/news.tsx";
import { type Begun, carryOn, finish, isBeingTold, lookUndisturbed, lostFor, paymentsOf, type Stand, standOf, standSoon, undisturbed, waive } from "toolkit/unfinished.ts";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import type { PaidOrders, WalletLogin } from "zelvo_pay_sdk/index.ts";
import { paidBy, paymentsOn } from "../../deeds/end_of_payment.ts";
import { isAwaited, mayComeLate } from "../../deeds/payments.ts";
import type { BillClearResponse } from "../../models/bill_clear_response.ts";
import type { Bill } from "../../models/bills_response.ts";
import type { Job } from "../../models/order_details_responses/job_details_response.ts";
import { PayType } from "../../models/place_order/place_order_body.ts";
import type { Orders } from "../../models/place_order/place_order_response.ts";
import { noAnswer, patientAnswerOf } from "../../repository/answer_of.ts";
import { type BillClearRequest, PaymentRepository } from "../../repository/payment_repository.ts";
import { type Failure, isNone, type Reply } from "../../repository/reply.ts";
import { EmiCalculation } from "../../utils/emi_calculation.ts";
import { Network } from "../../utils/networking/network.ts";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { isMissed, missedText } from "../../utils/unpaid_visits.ts";
import { PriceDataManager } from "../orderjourney/price_data_manger.ts";
import { askBeforeRepeating } from "./ask_before_repeating.tsx";
import { OrderPaymentStatus } from "./order_payment_status.ts";
import { PaymentChoice } from "./payment_choice.ts";
import { logBill } from "./payment_events.ts";
import { zelvoCredit } from "./payment_methods.ts";
import { showPaid } from "./payment_outcome.tsx";

export const known = <T,>(list: readonly (T | null | undefined)[] = []) =>
  list.filter((item) => item !== null && item !== undefined);

/** Where the payment of an order begins. */
export type PaymentOrigin = "checkout" | "car-rental" | "from OrderDetail" | "from Home";

export interface OrdersToPay {
  from: PaymentOrigin;
  /** None as long as nothing is ordered. */
  jobIds: number[];
  orderIds: number[];
  orderCodes: string[];
  categoryIds: number[];
}

/**
 * What the payment page does now, and so what a tap or a way back may do:
 *
 *     loading    nothing can be shown yet
 *     ready      something can be ordered or paid. The bill may be read anew meanwhile: a tap waits for it
 *     acting     orders or pays: nobody may leave, and taps are dropped
 *     reading    finds out what has come of it
 *     unclear    nobody can say whether an earlier payment was made
 *     failed, offline
 */
type PageState = "loading" | "ready" | "reading" | "acting" | "unclear" | "failed" | "offline";

const shownAs: Record<PageState, ScreenStates> = {
  loading: ScreenStates.LOADING_START,
  ready: ScreenStates.HAS_DATA,
  reading: ScreenStates.HAS_DATA,
  acting: ScreenStates.HAS_DATA,
  unclear: ScreenStates.ON_ERROR,
  failed: ScreenStates.ON_ERROR,
  offline: ScreenStates.NO_INTERNET,
};

/** What a look at the bill and at the payments before has found. */
interface Reading {
  state: PageState;
  /** The customer has been told of a payment that has arrived. */
  hasArrived?: boolean;
  /** Those that nobody knows of so far. */
  open?: readonly Begun[];
  /** Those that have taken the customer's money in vain, and that they haven't heard of. */
  lost?: readonly (Stand & { begun: Begun })[];
}

/**
 * The payment of orders, from the choice of a method to the last taka. Each way to pay gets this object and nothing
 * else. It lives as long as the payment screen.
 */
export class OrderPayment {
  readonly from: PaymentOrigin;
  readonly categoryIds: readonly number[];
  jobIds: number[];
  orderIds: number[];
  orderCodes: string[];

  state: PageState = "loading";
  readonly choice = new PaymentChoice();
  /** Empty until it has been read. */
  bill: Bill = {};
  /** Of its jobs, those that nobody comes to before they are paid. */
  unpaid: readonly Job[] = [];
  /** The customer has paid, and it hasn't arrived yet. */
  private isAwaited = false;
  /** Who is signed in to the wallet, once the customer has asked for it: `openWalletForPayment` tells. */
  wallet: WalletLogin | undefined = undefined;
  /** For the customer, when only a wallet that they aren't signed in to knows of a payment before. */
  walletToAsk: string | undefined = undefined;
  /** The order was placed to be paid at once. */
  payNowSelected = false;
  paymentStatus: OrderPaymentStatus | undefined = undefined;
  /** The customer's credit when a payment with it began. */
  creditAmountUsed = 0;

  readonly context: ViewContext;
  readonly repository = new PaymentRepository();
  private readonly openedAtMs = clock.nowMs();
  private emiThreshold = Infinity;
  /** While the bill is read anew. */
  private reading: Promise<Reading> | undefined = undefined;
  /** From the look before a payment: nothing has been sent, and nobody waits for it any more. */
  private hasTurnedBack = false;

  constructor(context: ViewContext, orders: OrdersToPay) {
    this.context = context;
    this.from = orders.from;
    this.categoryIds = orders.categoryIds;
    this.jobIds = orders.jobIds;
    this.orderIds = orders.orderIds;
    this.orderCodes = orders.orderCodes;
    observeState(this);
  }

  /** Only with `HAS_DATA` can anything be paid. */
  get screenState(): ScreenStates {
    return shownAs[this.state];
  }

  get beforeOrderPlace(): boolean {
    return this.jobIds.length === 0;
  }

  /** Ordered on this screen, or just before it. */
  get immediateOrderPlaced(): boolean {
    return !this.beforeOrderPlace && (this.from === "checkout" || this.from === "car-rental");
  }

  get payFirstPaymentPending(): boolean {
    return this.payNowSelected && this.immediateOrderPlaced && this.paymentStatus !== OrderPaymentStatus.paymentSuccess;
  }

  /** The time of this one has come without a payment: it needs another before anything can be paid. */
  get missed(): Job | undefined {
    return this.isAwaited ? undefined : this.unpaid.find(isMissed);
  }

  /** What is left of it isn't paid at the door. */
  get isPrepaid(): boolean {
    return this.beforeOrderPlace || this.unpaid.length > 0;
  }

  get due(): number {
    return this.bill.due ?? 0;
  }

  get payableAmount(): number {
    return this.beforeOrderPlace ? PriceDataManager.instance.availableTotals.grandTotal : this.due;
  }

  /** All codes in one text. */
  get orderCode(): string {
    return this.orderCodes.join(", ");
  }

  get secondsOpen(): number {
    return (clock.nowMs() - this.openedAtMs) / 1000;
  }

  get isZelvoPayReady(): boolean {
    return this.wallet?.hasWalletAccess === true && !this.wallet.isPageLoading;
  }

  /** How things stand before a payment by this method: its end is held against it. */
  before(method: string): Omit<PaidOrders, "jobIds"> {
    const unpaid = this.unpaid.map(({ id, schedule_date, preferred_time }) => ({ id, schedule_date, preferred_time }));
    return { unpaid, paidBefore: paidBy(method, this.bill), paymentsBefore: paymentsOn(this.bill) };
  }

  /** A success is the last word. */
  changePaymentStatus(status: OrderPaymentStatus): void {
    if (this.paymentStatus !== OrderPaymentStatus.paymentSuccess) this.paymentStatus = status;
  }

  // ---- What there is to pay

  /** From here on the payment is for these orders. */
  placed(orders: readonly Orders[], payType: PayType): void {
    this.jobIds = known(orders.map(({ job_id }) => job_id));
    this.orderIds = known(orders.map(({ order }) => order?.id));
    this.orderCodes = known(orders.map(({ order_code }) => order_code));
    this.payNowSelected = payType === PayType.payNow;
    if (this.payNowSelected) this.changePaymentStatus(OrderPaymentStatus.paymentInitiated);
  }

  /** Loads everything. */
  async load(): Promise<void> {
    const wasUnclear = this.state === "unclear";
    this.state = "loading";
    this.state = await this.loadAll({ wasUnclear });
  }

  private async loadAll({ wasUnclear }: { wasUnclear: boolean }): Promise<PageState> {
    this.emiThreshold = await EmiCalculation.emiAmount();
    const asked = { payableType: "order", categoryIds: this.categoryIds } as const;
    const [methods] = await Promise.all([this.repository.getPaymentMethods(asked), this.loadCredit()]);
    if (!methods.ok) {
      const state = await this.fail(methods);
      // Nobody knows more than before: the warning stays.
      return wasUnclear ? "unclear" : state;
    }
    this.choice.offer(methods.data.payments ?? [], { withCash: this.beforeOrderPlace });
    await wait(500);
    if (!this.beforeOrderPlace) return (await this.read()).state;
    this.offerMethods();
    return "ready";
  }

  private async loadCredit(): Promise<void> {
    this.choice.credit = await this.readCredit();
  }

  private async readCredit(): Promise<number | undefined> {
    const reply = await this.repository.getZelvoCredit();
    return reply.ok ? (reply.data.settings?.credit ?? 0) : isNone(reply) ? 0 : undefined;
  }

  /** It may have been spent elsewhere. As long as nobody knows better, what is shown stays. */
  async refreshCredit(): Promise<void> {
    const credit = await this.readCredit();
    if (credit === undefined) return;
    this.choice.credit = credit;
    // Any other choice stays: a new one would take the place of cash.
    if (!this.choice.hasCredit && this.choice.selectedMethodName === zelvoCredit) this.offerMethods();
  }

  /** The customer wants another try. */
  loadCreditAgain(): Promise<void> {
    return this.context.whileReading("Please wait...", () => this.loadCredit());
  }

  private offerMethods(): void {
    this.choice.offerFor(this.payableAmount, this.emiThreshold);
    this.choice.selectDefaultPaymentMethod({ withCash: this.beforeOrderPlace, withZelvoPay: this.isZelvoPayReady });
  }

  /** Something may have been paid, added or cancelled meanwhile, or the network is back. Nobody waits for it, unless they have acted. */
  async refresh({ hasActed = false } = {}): Promise<void> {
    if (this.state === "failed" || this.state === "offline") return this.load();
    // What a payment has come to is told where the customer sees it.
    if ((this.state !== "ready" && this.state !== "unclear") || !this.context.isSeen) return;
    if (!hasActed) void this.refreshCredit();
    if (this.beforeOrderPlace) return;
    if (hasActed && this.state === "ready") this.state = "reading";
    const before = this.state;
    const { state } = await this.look();
    // A tap may have waited for it. What can't be read leaves the page as it is, unless somebody waits: paying looks again.
    if (this.state === before && (hasActed || state === "ready")) this.state = state;
  }

  /** One at a time. What the customer has turned back from changes nothing any more. */
  private look(): Promise<Reading> {
    if (this.reading) return this.reading;
    const isWanted = () => this.reading === reading;
    const reading: Promise<Reading> = this.read(isWanted).finally(() => isWanted() && (this.reading = undefined));
    return (this.reading = reading);
  }

  /**
   * Finds out how the payments before stand, and reads the bill. Tells of a payment that has arrived. As long as either is
   * unknown, nothing more can be paid without the customer's word.
   */
  private read(isWanted = () => true): Promise<Reading> {
    return lookUndisturbed(() => this.readNow(isWanted));
  }

  private async readNow(isWanted: () => boolean): Promise<Reading> {
    const payments = await this.payments();
    const those = (is: Stand["is"]) => payments.filter((payment) => payment.is === is).map(({ begun }) => begun);
    const left = payments.find(({ is, news }) => is === "done" && news?.toDo)?.news;
    const arrived = those("done");
    // Where the money is then, the customer hears as anywhere else.
    if (those("not done").length) void carryOn();
    const unknown = those("unknown");
    this.walletToAsk = payments.find(({ is, news }) => is === "unknown" && news)?.news?.message;
    // After a yes it is only the bill that isn't known.
    if (!arrived.length && unknown.length) return { state: unknown.every(({ yes }) => yes) ? await this.fail(noAnswer) : "unclear" };
    const before = this.bill;
    const reply = await this.repository.getBillAndUnpaid({ jobIds: this.jobIds });
    if (!isWanted()) return { state: this.state };
    if (!reply.ok) return { state: await this.fail(reply) };
    ({ bill: this.bill, unpaid: this.unpaid } = reply.data);
    this.isAwaited = those("not so far").some(isAwaited);
    if (before.due === undefined) logBill(this.bill, this.orderIds, this.categoryIds);
    if (arrived.length) await this.tellArrived(arrived, before, left);
    this.offerMethods();
    return { state: "ready", hasArrived: arrived.length > 0, open: those("not so far"), lost: payments.filter(({ isLost }) => isLost) };
  }

  /** Those whose end the customer hasn't heard, by whatever means they pay, and how they stand. */
  private async payments(): Promise<(Stand & { begun: Begun })[]> {
    const open = (await paymentsOf(this.jobIds)).filter(({ isWaived }) => !isWaived);
    return Promise.all(open.map((begun) => this.standOf(begun)));
  }

  /** A yes may come while somebody waits. After it the bill is waited for as long as it takes, as any that the page reads. */
  private async standOf(asked: Begun): Promise<Stand & { begun: Begun }> {
    const stand = asked.yes ? undefined : await standSoon(asked);
    if (stand && stand.is !== "unknown") return { begun: asked, ...stand };
    const begun = (await paymentsOf(this.jobIds)).find(({ id }) => id === asked.id) ?? asked;
    return { begun, ...(begun.yes ? await standOf(begun) : (stand ?? { is: "unknown" })) };
  }

  /** `left` is what they have left to do. */
  private async tellArrived(payments: readonly Begun[], before: Bill, left: News | undefined): Promise<void> {
    for (const payment of payments) await finish(payment);
    this.changePaymentStatus(OrderPaymentStatus.paymentSuccess);
    await this.loadCredit();
    if (!left || !payments.some(isBeingTold)) showPaid(this, before, left);
    this.choice.select(undefined);
  }

  private async fail({ message }: Failure): Promise<PageState> {
    // A page that stays as it is has nothing to say.
    if (this.state !== "ready" && this.state !== "unclear") this.tell(message);
    return (await Network.instance.checkNetwork()) ? "failed" : "offline";
  }

  private tell(message: string): void {
    if (!this.context.mounted) return;
    toast.dismiss();
    toast.show(message);
  }

  /** The customer doesn't want this one any more, or can't have it. */
  leaveOut({ id, order_code }: Job): Promise<void> {
    this.jobIds = this.jobIds.filter((jobId) => jobId !== id);
    this.orderCodes = this.orderCodes.filter((code) => code !== order_code);
    return this.load();
  }

  // ---- Paying

  /** Orders or pays, one at a time, under a loader that nobody leaves. Afterwards the page shows what is due now. */
  async act(action: () => Promise<unknown>): Promise<void> {
    if ((this.state !== "ready" && this.state !== "reading") || !this.context.mounted) return;
    this.state = "acting";
    this.hasTurnedBack = false;
    const { navigator } = this.context;
    try {
      await undisturbed(() => navigator.whileLoading("Please wait...", () => this.actOnShown(action)), this.context);
    } finally {
      if (this.state === "acting") this.state = "ready";
    }
    await this.refresh({ hasActed: !this.hasTurnedBack });
  }

  /** As long as nothing that moves money has been sent, the customer may turn back. */
  private async unlessLeft<T>(work: () => Promise<T>): Promise<T | undefined> {
    const answer = await this.context.navigator.unlessLeft(work);
    this.hasTurnedBack = answer === undefined;
    if (this.hasTurnedBack) this.reading = undefined;
    return answer;
  }

  /** What is read meanwhile may end it: the customer agreed to what the page showed. */
  private async actOnShown(action: () => Promise<unknown>): Promise<void> {
    const shown = this.bill;
    const { state = "ready", hasArrived } = (this.reading && (await this.unlessLeft(this.look))) ?? {};
    if (state !== "ready") return void (this.state = state);
    if (hasArrived || this.hasTurnedBack) return;
    if (this.bill.due !== shown.due) return this.tellChanged(shown);
    await action();
  }

  /**
   * Where each payment begins: the marketplace is told how the orders will be paid. Gives nothing when that must not go on:
   * without a network, when a payment before it went through after all or may still do so, when the bill isn't the one that
   * the customer sees any more, when the time to be paid for has passed, and when they turn back.
   */
  async begin<T>(clear: () => Promise<Reply<T>>): Promise<Reply<T> | undefined> {
    const shown = this.bill;
    const { credit, selectedMethodName } = this.choice;
    const isByCredit = selectedMethodName === zelvoCredit;
    if (!(await Network.instance.checkNetworkWithToast())) return undefined;
    for (let isUnpaid = false; ; ) {
      const [reading] = (await this.unlessLeft(() => Promise.all([this.look(), isByCredit && this.refreshCredit()]))) ?? [];
      if (!reading) return undefined;
      const { state, hasArrived, open = [], lost = [] } = reading;
      if (state !== "ready") return void this.stopAt(state);
      if (hasArrived || !this.context.mounted) return undefined;
      if (this.due !== shown.due) return void this.tellChanged(shown);
      if (this.missed) return void this.tellMissed(this.missed);
      if (isByCredit && this.choice.credit !== credit) return void this.tell(creditChanged);
      // They read it in the question.
      for (const { begun, ...stand } of lost) await finish(begun, stand);
      const [inVain] = await lostFor(this.jobIds);
      if (inVain) {
        const choice = await askBeforeRepeating(this.context, { ...payOnceMore, message: inVain.lost });
        if (!choice) return undefined;
        if (choice === "repeat") await finish(inVain);
        continue;
      }
      const late = open.filter(mayComeLate);
      if (isUnpaid) for (const payment of late) await waive(payment);
      if (isUnpaid || !late.length) return this.unlessLeft(clear);
      const choice = await askBeforeRepeating(this.context, paidAlready);
      if (!choice) return undefined;
      // Whatever they say, it may have arrived meanwhile.
      isUnpaid = choice === "repeat";
    }
  }

  private stopAt(state: PageState): void {
    this.state = state;
    if (state === "unclear") this.uncover();
  }

  /** The page says why nothing can be paid: back to it from one on which an amount or instalments are chosen. */
  private uncover(): void {
    const { navigator, entry, mounted, isSeen } = this.context;
    if (mounted && !isSeen) navigator.popUntil((one) => one === entry);
  }

  /** Something was added to the order, their other phone has paid, or nobody will come any more. */
  private tellChanged(before: Bill): void {
    if (this.due > 0) return this.tell(billChanged);
    if ((this.bill.paid ?? 0) <= (before.paid ?? 0)) return this.uncover();
    this.changePaymentStatus(OrderPaymentStatus.paymentSuccess);
    showPaid(this, before);
  }

  /** The page says it by itself, but not under one on which an amount or instalments are chosen. */
  private tellMissed(job: Job): void {
    if (!this.context.isSeen) this.tell(missedText(job));
  }

  /** To be asked right before money leaves: her other phone may have paid meanwhile. Gives what stands in the way. */
  async whyNotNow(): Promise<string | undefined> {
    const reply = await patientAnswerOf(() => this.repository.getBillAndUnpaid({ jobIds: this.jobIds }));
    if (!reply.ok) return reply.message;
    const { bill, unpaid } = reply.data;
    const missed = unpaid.find(isMissed);
    return missed ? missedText(missed) : bill.due === this.due ? undefined : billChanged;
  }

  clearBill(request: Omit<BillClearRequest, "jobIds">): Promise<Reply<BillClearResponse> | undefined> {
    return this.begin(() => this.repository.billClear({ ...request, jobIds: this.jobIds }));
  }

  /** The customer wants to pay, though nobody can tell what became of the payment before. It goes on beside the new one. */
  async insist(): Promise<void> {
    for (const { begun } of await this.payments()) await waive(begun);
    return this.load();
  }
}

const billChanged = "Your bill has changed. Please check it again.";
const creditChanged = "Your credit has changed. Please check it again.";

const payOnceMore = { title: "Pay once more?", repeatText: "Pay once more" };

const paidAlready = {
  title: "Have you paid already?",
  message: "We haven’t heard of your last online payment yet. If you made it, wait a moment and check again, so that you don’t pay twice.",
  repeatText: "I haven’t paid yet",
};
