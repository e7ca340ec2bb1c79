import { clock } from "toolkit/clock.ts";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import type { PaidOrders, WalletLogin } from "zelvo_pay_sdk/index.ts";
import { extraOn, paidBy, paymentsOn } from "../../deeds/end_of_payment.ts";
import type { Bill } from "../../models/bills_response.ts";
import type { Job } from "../../models/order_details_responses/job_details_response.ts";
import type { Payments } from "../../models/payment_methods_response.ts";
import { PayType } from "../../models/place_order/place_order_body.ts";
import type { Orders } from "../../models/place_order/place_order_response.ts";
import { PaymentRepository } from "../../repository/payment_repository.ts";
import type { Reply } from "../../repository/reply.ts";
import { EmiCalculation } from "../../utils/emi_calculation.ts";
import { hasOpenPrice } from "../../utils/order_total.ts";
import { isCancelled, isMissed } from "../../utils/unpaid_visits.ts";
import { PriceDataManager } from "../orderjourney/price_data_manger.ts";
import { OrderPaymentStatus } from "./order_payment_status.ts";
import { PaymentChoice } from "./payment_choice.ts";
import { zelvoCredit } from "./payment_methods.ts";
import { PaymentPage } from "./payment_page.ts";

/**
 * What there is to pay: the orders, their bill, and the ways to pay it. Lives as long as the payment page. Each way to pay gets it,
 * and what the customer has confirmed.
 */
export class OrderPayment {
  readonly from: PaymentOrigin;
  readonly categoryIds: readonly number[];
  jobIds: number[];
  orderIds: number[];
  orderCodes: string[];

  readonly page = new PaymentPage(this);
  readonly choice = new PaymentChoice();
  bill: Bill = unread;
  /** Of its jobs, those that nobody comes to before they are paid. */
  unpaid: readonly Job[] = [];
  /** The customer has paid, and it hasn't arrived yet. */
  isAwaited = false;
  /** Who is signed in to the wallet, once the customer has asked for it: `openWalletForPayment` tells. */
  wallet: WalletLogin | undefined = undefined;
  /** The order was placed to be paid at once. */
  payNowSelected = false;
  paymentStatus: OrderPaymentStatus | undefined = undefined;
  /** The customer's credit when a payment with it began. */
  creditAmountUsed = 0;

  readonly context: ViewContext;
  readonly repository = new PaymentRepository();
  private readonly openedAtMs = clock.nowMs();
  private emiThreshold = Infinity;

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

  /** The time of this one has come without a payment: it needs another before anything can be paid. */
  get missed(): Job | undefined {
    return this.isAwaited ? undefined : this.unpaid.find(isMissed);
  }

  /** What is left of it isn't paid at the door. */
  get isPrepaid(): boolean {
    return this.beforeOrderPlace || this.unpaid.length > 0;
  }

  get isBillRead(): boolean {
    return this.bill !== unread;
  }

  get due(): number {
    return this.bill.due ?? 0;
  }

  get payableAmount(): number {
    return this.beforeOrderPlace ? PriceDataManager.instance.availableTotals.grandTotal : this.due;
  }

  /** What is due isn't all: a price follows after the inspection. */
  get hasOpenPrice(): boolean {
    return this.beforeOrderPlace ? PriceDataManager.instance.availableTotals.hasOpenPrice : hasOpenPrice(this.bill);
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
    return {
      unpaid,
      paidBefore: paidBy(method, this.bill),
      paymentsBefore: paymentsOn(this.bill),
      duesBefore: Object.values(this.bill.orders ?? {}).map(({ due = 0 }) => due),
      extraBefore: extraOn(this.bill),
    };
  }

  /** A success is the last word. */
  changePaymentStatus(status: OrderPaymentStatus): void {
    if (this.paymentStatus !== OrderPaymentStatus.paymentSuccess) this.paymentStatus = status;
  }

  /** Reads the ways to pay. */
  async loadMethods(): Promise<Reply<unknown>> {
    this.emiThreshold = await EmiCalculation.emiAmount();
    const asked = { payableType: "order", categoryIds: this.categoryIds } as const;
    const [methods] = await Promise.all([this.repository.getPaymentMethods(asked), this.choice.loadCredit()]);
    if (methods.ok) this.choice.offer(methods.data.payments ?? [], { withCash: this.beforeOrderPlace });
    return methods;
  }

  /** It may have been spent elsewhere. Any other choice stays: a new one would take the place of cash. */
  async refreshCredit(): Promise<void> {
    await this.choice.refreshCredit();
    if (!this.choice.hasCredit && this.choice.selectedMethodName === zelvoCredit) this.offerMethods();
  }

  offerMethods(): void {
    this.choice.offerFor(this.payableAmount, this.emiThreshold);
    this.choice.selectDefaultPaymentMethod({ withCash: this.beforeOrderPlace, withZelvoPay: this.isZelvoPayReady });
  }

  /** From here on the payment is for these orders. */
  placed(orders: readonly Orders[], payType: PayType): void {
    this.jobIds = known(orders.map(({ job_id }) => job_id));
    this.orderIds = known(orders.map(({ order }) => order?.id));
    this.orderCodes = known(orders.map(({ order_code }) => order_code));
    this.payNowSelected = payType === PayType.payNow;
    if (this.payNowSelected) this.changePaymentStatus(OrderPaymentStatus.paymentInitiated);
  }

  /** The customer doesn't want this one any more, or can't have it. */
  leaveOut({ id, order_code }: Job): Promise<void> {
    this.jobIds = this.jobIds.filter((jobId) => jobId !== id);
    this.orderCodes = this.orderCodes.filter((code) => code !== order_code);
    return this.page.load();
  }

  /** Another phone may have cancelled some of several. Gives whether any has gone; where all have, the bill tells. */
  leaveOutCancelled({ orders = {} }: Bill): boolean {
    const stays = this.jobIds.map((id) => !isCancelled(orders[id] ?? {}));
    if (stays.every(Boolean) || !stays.some(Boolean)) return false;
    if (this.orderCodes.length === stays.length) this.orderCodes = this.orderCodes.filter((_, at) => stays[at]);
    this.jobIds = this.jobIds.filter((_, at) => stays[at]);
    return true;
  }

  /** To be called by the tap itself. */
  confirm(method: Payments): Confirmed {
    return { method, bill: this.bill, credit: method.method_name === zelvoCredit ? this.choice.credit : undefined };
  }
}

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

/** What the customer has agreed to by a tap, as they saw it. What is read from then on can end the payment, but never changes it. */
export interface Confirmed {
  method: Payments;
  /** With what is due. */
  bill: Bill;
  /** Their marketplace credit, if it is to pay. */
  credit?: number;
}

/** The bill until it has been read. */
const unread: Bill = {};

export const known = <T,>(list: readonly (T | null | undefined)[] = []) =>
  list.filter((item) => item !== null && item !== undefined);
