import { toNonNullDouble } from "toolkit/model.ts";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { find } from "../../global_binding/shared.ts";
import type { Person } from "../../money/contact_picker.tsx";
import { MoneyRoad } from "../../money/money_road.tsx";
import { sumFault } from "../../money/sum_fault.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import type { PaidOrders } from "../../zelvo_pay.ts";
import { BalanceController } from "../get_balance/balance_controller.ts";
import type { BanglaQrCode, ServiceType } from "./bangla_qr.ts";
import { MerchantPaymentExecution } from "./merchant_payment_execution.tsx";
import type { AmlResForPaymentAndPassThroughData } from "./merchant_payment_repository.ts";
import { MerchantPaymentReviewSummary } from "./merchant_payment_review_summary.tsx";
import { PaymentSources } from "./payment_sources.ts";

/** What the marketplace hands over for the payment of its orders. */
export interface OrderData extends PaidOrders {
  /** Of the payment, at the marketplace. */
  transactionIdForZelvoPayServicePayment: string;
  /** The wallet that gets the money. */
  zelvoMerchantNumber: string;
}

/** What a payment begins with: a shop that was picked or scanned, or an order. */
export interface ToPay {
  receiver?: Person;
  code?: BanglaQrCode;
  order?: OrderData;
  /** As a decimal text. Can't be changed. */
  presetAmount?: string;
  /** Asked right before the money is: a text says why it may not go. */
  mayGo?: () => Promise<string | undefined>;
  /** Whether something else is to be paid by now than a bank's page asks for. */
  isOutdated?: () => Promise<boolean>;
}

/** Of an amount that is typed. */
const mostDigits = { payment: 6, addMoney: 5 };

/** One payment to a shop. */
export class MerchantPaymentController {
  receiver: Person;
  amount: string;
  reference = "";
  /** What is taken from a linked account, which may be more or less than the payment. */
  passThroughAmount = "";
  isEditingPassThroughAmount = false;
  readonly sources: PaymentSources;
  readonly code: BanglaQrCode | undefined;
  readonly order: OrderData | undefined;
  readonly isAmountFixed: boolean;
  /** What the code or the order asks for: that may be a fraction. */
  private readonly askedAmount: string;
  readonly road: MoneyRoad<AmlResForPaymentAndPassThroughData>;

  constructor(context: ViewContext, { receiver, code, order, presetAmount, mayGo, isOutdated }: ToPay) {
    // The payment of an order has its sources from the feature that pays shops, whatever the wallet offers.
    this.sources = new PaymentSources(order && "1");
    this.code = code;
    this.order = order;
    this.receiver = receiver ?? { name: code?.merchantName ?? "", number: order?.zelvoMerchantNumber ?? code?.mobileNumber ?? "" };
    this.amount = this.askedAmount = presetAmount ?? code?.amount ?? "";
    this.isAmountFixed = order !== undefined || (code?.serviceType === "mPay" && code.amount !== "");
    const execution = new MerchantPaymentExecution(this);
    const checking = () => ({ title: this.isFromWallet ? "Validating PIN..." : "Verifying" });
    this.road = new MoneyRoad(context, {
      get checking() {
        return checking();
      },
      checkCharge: (pin) => execution.checkAml(pin),
      review: <MerchantPaymentReviewSummary visit={this} />,
      moving: { title: "Please Wait", message: "Processing your payment..." },
      purpose: () => execution.purpose,
      mayGo,
      isOutdated,
      move: (pin, asked) => execution.makePaymentTrigger(pin, asked),
      leave: order && (() => void ZPayNavigationUtil.popUntil("OrderPaymentView", execution.end)),
    });
    observeState(this);
    void this.sources.offered.load();
    context.keepFresh(this.sources.refresh);
  }

  get serviceType(): ServiceType {
    return this.code?.serviceType ?? "mPay";
  }

  get isFromWallet(): boolean {
    return this.sources.chosen === undefined;
  }

  /** Below the receiver's name. */
  get receiverDetail(): string {
    if (this.order) return "Zelvo";
    return this.receiver.number || `Merchant Id: ${this.code?.merchantId ?? ""}`;
  }

  setAmount(text: string): void {
    this.amount = text;
  }

  setReference(reference: string): void {
    this.reference = reference;
  }

  /** Why the amount can't be paid. What the wallet holds may not be known: then the service decides. */
  get amountFault(): string | undefined {
    const fault = this.amount === this.askedAmount ? undefined : sumFault(this.amount, mostDigits.payment);
    if (fault) return fault;
    if (this.isFromWallet && this.payAmount > (this.currentBalance ?? Infinity)) return "Insufficient balance";
    return this.payAmount < 1 ? "Minimum: ৳1" : undefined;
  }

  get isReadyForPin(): boolean {
    return !this.amountFault && (this.isFromWallet || (this.payAmount > 0 && this.sources.selected !== undefined));
  }

  goToPin(): void {
    const { selected } = this.sources;
    // Lists that come later must not choose another.
    if (selected) this.sources.select(selected);
    this.isEditingPassThroughAmount = false;
    this.passThroughAmount = this.amount;
  }

  editPassThroughAmount(): void {
    this.isEditingPassThroughAmount = true;
    this.passThroughAmount = String(Math.ceil(toNonNullDouble(this.passThroughAmount)));
  }

  setPassThroughAmount(text: string): void {
    this.passThroughAmount = text;
  }

  get passThroughFault(): string | undefined {
    if (!this.isEditingPassThroughAmount) return undefined;
    return sumFault(this.passThroughAmount, mostDigits.addMoney) ?? (toNonNullDouble(this.passThroughAmount) < 1 ? "Minimum: ৳1" : undefined);
  }

  // ---- What the wallet holds before and after

  get payAmount(): number {
    return toNonNullDouble(this.amount);
  }

  get currentBalance(): number | undefined {
    return find(BalanceController).taka;
  }

  get charge(): number {
    return toNonNullDouble(this.road.charge?.ChargeAmount ?? "0");
  }

  /** What arrives of the money from a linked account. */
  get cashInAmount(): number {
    return taka(toNonNullDouble(this.passThroughAmount) - this.charge);
  }

  get balanceAfter(): number | undefined {
    if (this.currentBalance === undefined) return undefined;
    return taka(this.currentBalance + (this.isFromWallet ? -this.charge : this.cashInAmount) - this.payAmount);
  }
}

/** Without the crumbs that adding fractions leaves. */
const taka = (amount: number) => Math.round(amount * 100) / 100;
