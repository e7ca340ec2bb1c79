import { isUnknown } from "toolkit/answer.ts";
import { clock, wait } from "toolkit/clock.ts";
import { toast } from "toolkit/messages.tsx";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { forgetPaymentsOf, unansweredPayment, type WalletLogin } from "zelvo_pay_sdk/index.ts";
import type { BillClearResponse } from "../../models/bill_clear_response.ts";
import type { Bill } from "../../models/bills_response.ts";
import { PayType } from "../../models/place_order/place_order_body.ts";
import type { Orders } from "../../models/place_order/place_order_response.ts";
import { type BillClearRequest, PaymentRepository } from "../../repository/payment_repository.ts";
import { answerOf } from "../../repository/answer_of.ts";
import { askedNow, endOf, forget, type OpenDeed, openDeeds, worstOf } from "../../repository/open_deeds.ts";
import { type Failure, isNone, refusal, type Reply } from "../../repository/reply.ts";
import { EmiCalculation } from "../../utils/emi_calculation.ts";
import { Network } from "../../utils/networking/network.ts";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { PriceDataManager } from "../orderjourney/price_data_manger.ts";
import { askBeforeRepeating } from "./ask_before_repeating.tsx";
import { OrderPaymentStatus } from "./order_payment_status.ts";
import { PaymentChoice } from "./payment_choice.ts";
import { logBill } from "./payment_events.ts";
import { showPaid } from "./payment_outcome.tsx";
import { walletAnswer } from "./roads/wallet_answer.ts";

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
 * The payment of orders, from the choice of a method to the last taka. Each way to pay gets this object and nothing
 * else. It lives as long as the payment screen.
 */
export class OrderPayment {
  readonly from: PaymentOrigin;
  readonly categoryIds: readonly number[];
  jobIds: number[];
  orderIds: number[];
  orderCodes: string[];

  /** Only with `HAS_DATA` can anything be paid. */
  screenState: ScreenStates = ScreenStates.LOADING_START;
  readonly choice = new PaymentChoice();
  bill: Bill = {};
  /** Who is signed in to the wallet, once the customer has asked for it: `openWalletForPayment` tells. */
  wallet: WalletLogin | undefined = undefined;
  /** The order was placed to be paid at once. */
  payNowSelected = false;
  paymentStatus: OrderPaymentStatus | undefined = undefined;
  /** A payment went out, and nobody can tell yet whether it was made. */
  isEndUnclear = false;
  /** The customer's credit when a payment with it began. */
  creditAmountUsed = 0;

  readonly context: ViewContext;
  readonly repository = new PaymentRepository();
  private readonly openedAtMs = clock.nowMs();
  private emiThreshold = Infinity;
  private running = 0;
  /** Orders or pays: nobody may leave meanwhile, unless it only waits for the bill. */
  isActing = false;
  isReadingBill = false;
  /** The wallet's pages are open. Whoever opened them reads the bill afterwards: the payment must be told of once. */
  isWithWallet = false;
  private returning = Promise.resolve();
  private loaded = Promise.resolve();
  private isBillKnown = false;
  /** When the customer was last told of payments: what has been found out since is still to be told. */
  private heardAt = askedNow();
  /** Asks what became of a payment from the wallet. */
  private askWallet: (() => Promise<Reply<unknown>>) | undefined = undefined;

  constructor(context: ViewContext, orders: OrdersToPay) {
    this.context = context;
    this.from = orders.from;
    this.categoryIds = orders.categoryIds;
    this.jobIds = orders.jobIds;
    this.orderIds = orders.orderIds;
    this.orderCodes = orders.orderCodes;
    observeState(this);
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

  /** Something runs that no tap may disturb. */
  get isLoading(): boolean {
    return this.running > 0;
  }

  /** A success is the last word. */
  changePaymentStatus(status: OrderPaymentStatus): void {
    if (this.paymentStatus !== OrderPaymentStatus.paymentSuccess) this.paymentStatus = status;
  }

  /** One action at a time: what is tapped meanwhile is dropped. It waits for a bill that is being read. */
  async act(action: () => Promise<unknown>): Promise<void> {
    if (this.isActing) return;
    this.isActing = true;
    try {
      await this.covered(async () => {
        await this.returning;
        await action();
      });
    } finally {
      this.isActing = false;
    }
  }

  private async covered(work: () => Promise<unknown>): Promise<void> {
    this.running++;
    try {
      await work();
    } finally {
      this.running--;
    }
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

  /** Loads everything; once more after a load that still runs. */
  load(): Promise<void> {
    this.loaded = this.loaded.then(() => this.loadAll());
    return this.loaded;
  }

  private async loadAll(): Promise<void> {
    this.screenState = ScreenStates.LOADING_START;
    this.emiThreshold = await EmiCalculation.emiAmount();
    const asked = { payableType: "order", categoryIds: this.categoryIds } as const;
    const [methods] = await Promise.all([this.repository.getPaymentMethods(asked), this.loadCredit()]);
    if (!methods.ok) return this.fail(methods);
    this.choice.offer(methods.data.payments ?? [], { withCash: this.beforeOrderPlace });
    await wait(500);
    if (this.beforeOrderPlace) this.offerMethods();
    else await this.refresh();
    if (this.screenState === ScreenStates.LOADING_START) this.screenState = ScreenStates.HAS_DATA;
  }

  private async loadCredit(): Promise<void> {
    const reply = await this.repository.getZelvoCredit();
    this.choice.credit = reply.ok ? (reply.data.settings?.credit ?? 0) : isNone(reply) ? 0 : undefined;
  }

  /** The customer wants another try. */
  loadCreditAgain(): Promise<void> {
    return this.context.whileReading("Please wait...", () => this.loadCredit());
  }

  private offerMethods(): void {
    this.choice.offerFor(this.payableAmount, this.emiThreshold);
    this.choice.selectDefaultPaymentMethod({ withCash: this.beforeOrderPlace, withZelvoPay: this.isZelvoPayReady });
  }

  /** When a payment may have been made: reads anew what is due, before anything else can be paid. */
  returned(): void {
    if (this.isWithWallet) return;
    if (this.screenState === ScreenStates.HAS_DATA && !this.beforeOrderPlace) this.returning = this.covered(() => this.refresh());
  }

  /**
   * Finds out how the payments before ended, and reads the bill. Gives their end when there was one to find out.
   * As long as either is unknown, nothing more can be paid without the customer's word.
   */
  async refresh(): Promise<Reply<unknown> | undefined> {
    const end = await this.endOfPayments();
    this.isEndUnclear = false;
    if (end && isUnknown(end)) {
      this.isEndUnclear = true;
      this.screenState = ScreenStates.ON_ERROR;
      return end;
    }
    if (end?.ok) {
      this.changePaymentStatus(OrderPaymentStatus.paymentSuccess);
      await this.loadCredit();
    }
    const before = this.isBillKnown ? this.bill : undefined;
    // Whoever leaves must have nothing left to hear.
    this.isReadingBill = !end;
    const isLoaded = await this.loadBill();
    this.isReadingBill = false;
    if (!isLoaded) return end;
    if (end?.ok) {
      showPaid(this, before);
      this.choice.select(undefined);
    }
    this.offerMethods();
    return end;
  }

  private async loadBill(): Promise<boolean> {
    const reply = await this.repository.getBills({ jobIds: this.jobIds });
    if (!reply.ok || !reply.data.bill) {
      await this.fail(reply.ok ? refusal("Failed to get bills") : reply);
      return false;
    }
    const { bill } = reply.data;
    this.bill = bill;
    if (!this.isBillKnown) logBill(bill, this.orderIds, this.categoryIds);
    this.isBillKnown = true;
    return true;
  }

  private async fail({ message }: Failure): Promise<void> {
    this.tell(message);
    this.screenState = (await Network.instance.checkNetwork()) ? ScreenStates.ON_ERROR : ScreenStates.NO_INTERNET;
  }

  private tell(message: string): void {
    if (!this.context.mounted) return;
    toast.dismiss();
    toast.show(message);
  }

  // ---- Paying

  /**
   * Where each payment begins: the marketplace is told how the orders will be paid. Gives nothing when that must not go on:
   * without a network, when a payment before it went through after all or may still do so, and when the bill isn't the one
   * that the customer sees any more.
   */
  async begin<T>(clear: () => Promise<Reply<T>>): Promise<Reply<T> | undefined> {
    const { bill, due } = this;
    if (!(await Network.instance.checkNetworkWithToast())) return undefined;
    let isUnpaid = false;
    for (;;) {
      const end = await this.refresh();
      if (end?.ok || !this.context.mounted || this.screenState !== ScreenStates.HAS_DATA) return undefined;
      if (this.due !== due) return void this.tellChanged(bill);
      // The credit and the wallet know at once what was paid. A gateway may tell the marketplace late.
      if (isUnpaid || (await this.openPayments()).every(({ by }) => by === "credit")) break;
      const choice = await askBeforeRepeating(this.context, paidAlready);
      if (!choice) return undefined;
      // Whatever they say, it may have arrived meanwhile.
      isUnpaid = choice === "repeat";
    }
    if (isUnpaid) await this.forgetPayments();
    return clear();
  }

  /** Something was added to the order, or their other phone has paid. */
  private tellChanged(before: Bill): void {
    if (this.due > 0) return this.tell(billChanged);
    this.changePaymentStatus(OrderPaymentStatus.paymentSuccess);
    showPaid(this, before);
  }

  /** To be asked right before money leaves: her other phone may have paid meanwhile. Gives what stands in the way. */
  async whyNotNow(): Promise<string | undefined> {
    const reply = await answerOf(() => this.repository.getBills({ jobIds: this.jobIds }));
    if (!reply.ok) return reply.message;
    return reply.data.bill?.due === this.due ? undefined : billChanged;
  }

  clearBill(request: Omit<BillClearRequest, "jobIds">): Promise<Reply<BillClearResponse> | undefined> {
    return this.begin(() => this.repository.billClear({ ...request, jobIds: this.jobIds }));
  }

  /** A payment goes out from the wallet. From here on `ask` tells whether it was made. */
  goesOut(ask: () => Promise<Reply<unknown>>): void {
    this.askWallet = ask;
  }

  /** The customer wants to pay, though nobody can tell what became of the payment before. */
  async insist(): Promise<void> {
    await this.forgetPayments();
    return this.load();
  }

  /** Their word counts for good, for all that it was said about. */
  private async forgetPayments(): Promise<void> {
    for (const { id } of await this.openPayments()) await forget(id);
    await forgetPaymentsOf(this.jobIds);
    this.askWallet = undefined;
  }

  private async openPayments(askedAt?: number): Promise<OpenDeed<"payment">[]> {
    return (await openDeeds("payment", askedAt)).filter(({ jobIds }) => jobIds.some((id) => this.jobIds.includes(id)));
  }

  /** A payment from the wallet may be without an answer since the last time that the app ran. */
  private async recallWallet(): Promise<void> {
    const ask = this.askWallet ? undefined : await unansweredPayment(this.jobIds);
    if (ask) this.askWallet = () => walletAnswer(ask);
  }

  /** A payment that wasn't made may still be on its way: it is asked about again before the next one. */
  private async endOfPayments(): Promise<Reply<unknown> | undefined> {
    await this.recallWallet();
    const ends: Promise<Reply<unknown> | undefined>[] = [this.openPayments(this.heardAt).then(endOf)];
    if (this.askWallet) ends.push(answerOf(this.askWallet));
    const [others, wallet] = await Promise.all(ends);
    this.heardAt = askedNow();
    if (wallet?.ok) this.askWallet = undefined;
    return worstOf([others, wallet].filter((end) => end !== undefined));
  }
}

const billChanged = "Your bill has changed. Please check it again.";

const paidAlready = {
  title: "Have you paid already?",
  message: "We haven’t heard of your last online payment yet. If you made it, wait a moment and check again, so that you don’t pay twice.",
  repeatText: "I haven’t paid yet",
};
