import { makeAutoObservable } from "mobx";
import { wait } from "toolkit/clock.ts";
import { toNonNullDouble } from "toolkit/model.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import { FeatureManagerProvider } from "../../core/feature_manager/feature_manager_provider.ts";
import { find } from "../../global_binding/shared.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import type { Person } from "../../money/contact_picker.tsx";
import { MoneyRoad } from "../../money/money_road.tsx";
import { atGateway, type Checked, done, type Outcome, outcomeOf, passed, refused, unknown } from "../../money/outcome.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { ZPayNumberFormatterUtil } from "../../utils/number_formatter_util.ts";
import { BalanceController } from "../get_balance/balance_controller.ts";
import type { BanglaQrCode } from "./bangla_qr.ts";
import { MerchantPaymentReviewSummary } from "./merchant_payment_review_summary.tsx";
import {
  type AmlResForPaymentAndPassThroughData,
  type BanglaQrSendModel,
  detailsOf,
  MerchantPaymentRepository,
  type PaidTransaction,
  textOf,
} from "./merchant_payment_repository.ts";
import { MerchantMoneyPassThroughSuccess, MerchantMoneySuccess } from "./payment_receipts.tsx";
import { PaymentSources } from "./payment_sources.ts";

/** What the marketplace hands over for the payment of its orders. */
export interface OrderData {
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
}

/** How a payment for an order ended, for the page it was opened from. */
export interface OrderPaid {
  /** The marketplace has the money. */
  success: boolean;
  /** Asks the marketplace once more. Nothing when it doesn't answer. */
  validate: () => Promise<boolean | undefined>;
}

const failed = "Payment Failed, please try again.";
/** The service took the order and didn't finish it: it may still do so. */
const unsettled = refused("Payment Failed, please look at your history before you try again.", { leadsTo: "home" });

/** One payment to a shop. */
export class MerchantPaymentController {
  receiver: Person;
  amount: string;
  reference = "";
  /** What is taken from a linked account, which may be more or less than the payment. */
  passThroughAmount = "";
  isEditingPassThroughAmount = false;
  readonly sources = new PaymentSources();
  readonly code: BanglaQrCode | undefined;
  readonly order: OrderData | undefined;
  readonly isAmountFixed: boolean;
  /** What goes back to the order. Nothing as long as no money has moved. */
  private orderPaid: OrderPaid | undefined = undefined;
  readonly road: MoneyRoad<AmlResForPaymentAndPassThroughData>;

  constructor(context: ViewContext, { receiver, code, order, presetAmount }: ToPay) {
    this.code = code;
    this.order = order;
    this.receiver = receiver ?? { name: code?.merchantName ?? "", number: order?.zelvoMerchantNumber ?? code?.mobileNumber ?? "" };
    this.amount = presetAmount ?? code?.amount ?? "";
    this.isAmountFixed = order !== undefined || (code?.serviceType === "mPay" && code.amount !== "");
    const checking = () => ({ title: this.isFromWallet ? "Validating PIN..." : "Verifying" });
    this.road = new MoneyRoad(context, {
      get checking() {
        return checking();
      },
      checkCharge: (pin) => this.checkAml(pin),
      review: <MerchantPaymentReviewSummary visit={this} />,
      moving: { title: "Please Wait", message: "Processing your payment..." },
      move: (pin) => this.makePayment(pin),
      leave: order && (() => void ZPayNavigationUtil.popUntil("OrderPaymentView", this.orderPaid)),
    });
    makeAutoObservable<this, "orderPaid">(
      this,
      { sources: false, code: false, order: false, isAmountFixed: false, orderPaid: false, road: false },
      { autoBind: true },
    );
    void this.sources.load(order ? "1" : find(FeatureManagerProvider).idOf("PAYMENT"));
    void find(BalanceController).getBalance();
  }

  get serviceType(): "mPay" | "bPay" {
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

  /** Whole taka. What comes with an amount that was scanned is left behind: 150.00 must never become 15000. */
  setAmount(text: string): void {
    this.amount = wholeDigits(text).slice(0, 6);
  }

  setReference(reference: string): void {
    this.reference = reference;
  }

  /** Why the amount can't be paid from the wallet. */
  get amountFault(): string | undefined {
    if (this.payAmount > this.currentBalance) return "Insufficient balance";
    return this.payAmount < 1 ? "Minimum: ৳1" : undefined;
  }

  get isReadyForPin(): boolean {
    return this.isFromWallet ? !this.amountFault : this.payAmount > 0 && this.sources.selected !== undefined;
  }

  goToPin(): void {
    this.isEditingPassThroughAmount = false;
    this.passThroughAmount = this.amount;
  }

  editPassThroughAmount(): void {
    this.isEditingPassThroughAmount = true;
    this.passThroughAmount = String(Math.ceil(toNonNullDouble(this.passThroughAmount)));
  }

  setPassThroughAmount(text: string): void {
    this.passThroughAmount = wholeDigits(text).slice(0, 5);
  }

  // ---- What the wallet holds before and after

  get payAmount(): number {
    return toNonNullDouble(this.amount.replaceAll(",", ""));
  }

  get currentBalance(): number {
    return toNonNullDouble(find(BalanceController).balance);
  }

  get charge(): number {
    return toNonNullDouble(this.road.charge?.ChargeAmount ?? "0");
  }

  /** What arrives of the money from a linked account. */
  get cashInAmount(): number {
    return taka(toNonNullDouble(this.passThroughAmount) - this.charge);
  }

  get balanceAfter(): number {
    return taka(this.currentBalance + (this.isFromWallet ? -this.charge : this.cashInAmount) - this.payAmount);
  }

  // ---- The road

  private get dest(): string {
    return ZPayNumberFormatterUtil.formatNumberWith88(this.receiver.number);
  }

  private async checkAml(pin: string): Promise<Checked<AmlResForPaymentAndPassThroughData>> {
    const { dest, serviceType } = this;
    const source = await SharedPrefsHelper.getMsisdn();
    const cardType = this.sources.selected?.way.featureGateway?.keyword?.toLowerCase() ?? "";
    const reply = this.isFromWallet
      ? await MerchantPaymentRepository.amlForMerchantPaymentAndPassThrough({ source, amount: this.amount.trim(), dest, pin, serviceType })
      : await MerchantPaymentRepository.getAmlForPassThrough({ cardType, pin, source, dest, amount: toNonNullDouble(this.passThroughAmount) });
    if (!reply.ok) return refused(`An error occurred: ${reply.message}`, { title: "Failed" });
    const answer = reply.data.data ?? reply.data.payload;
    return answer?.ResponseCode === "100" ? passed(answer) : refused(answer?.ResponseDescription ?? "", { title: "Failed" });
  }

  private makePayment(pin: string): Promise<Outcome> {
    if (!this.isFromWallet) return this.makePaymentPassThrough(pin);
    return this.code?.serviceType === "bPay" ? this.makeMerchantPaymentBqrOffUs(this.code, pin) : this.makeMerchantPayment(pin);
  }

  private async makeMerchantPayment(pin: string): Promise<Outcome> {
    const reply = await MerchantPaymentRepository.makeMerchantPayment({
      sourceWalletPin: pin,
      amount: this.amount.replaceAll(",", "").trim(),
      sourceWallet: await SharedPrefsHelper.getMsisdn(),
      destinationWallet: this.dest,
      reference: this.reference || null,
    });
    return outcomeOf(reply, (answer) => this.afterWalletPayment(answer));
  }

  private async makeMerchantPaymentBqrOffUs(code: BanglaQrCode, pin: string): Promise<Outcome> {
    const reply = await MerchantPaymentRepository.makeMerchantPaymentBqrOffUs(await this.bqrBody(code, pin));
    return outcomeOf(reply, (answer) => this.afterWalletPayment(answer));
  }

  private async bqrBody(code: BanglaQrCode, pin: string): Promise<BanglaQrSendModel> {
    const { loyaltyNumber, referenceLabel, terminalLabel, purposeTransaction } = code;
    return {
      dest_pan: code.merchantId,
      source_pan: await SharedPrefsHelper.getMsisdn(),
      amount: this.amount,
      merchant_category: code.merchantCategoryCode,
      point_of_initiation_method: code.pointOfInitiationMethod,
      dest_business_name: code.merchantName,
      dest_address: code.merchantCity,
      currency_code: code.transactionCurrency,
      pin,
      emvData: code.emvData,
      loyaltyNumber,
      referenceLabel,
      terminalLabel,
      purposeTransaction,
    };
  }

  private afterWalletPayment({ issuccess, data }: TransactionAnswer): Outcome | Promise<Outcome> {
    const paid = (data ?? {}) as PaidTransaction;
    if (!issuccess || textOf(paid, "status") !== "success") return refused(failed);
    if (textOf(paid, "zpayStatus") !== "execution_success") return unsettled;
    if (this.order) return this.checkTransactionForServicePay(this.order, detailsOf(paid, "wallet"));
    return done(<MerchantMoneySuccess charge={this.road.charge ?? {}} paid={paid} />);
  }

  /** On the gateway's page the customer pays; then the money goes on to the merchant by itself. */
  private async makePaymentPassThrough(pin: string): Promise<Outcome> {
    const { account, way } = this.sources.selected ?? {};
    if (!account) return refused(failed);
    const { code, serviceType } = this;
    const id = Number(account.id);
    const reply = await MerchantPaymentRepository.makePaymentPassThrough({
      linkedAccountId: Number.isInteger(id) ? id : null,
      amount: toNonNullDouble(this.passThroughAmount),
      passThrough: {
        source: await SharedPrefsHelper.getMsisdn(),
        dest: this.dest,
        serviceType,
        reference: this.reference || null,
        bqrBody: code?.serviceType === "bPay" ? await this.bqrBody(code, pin) : null,
        amount: this.payAmount,
      },
      linkedAccountEnabled: way?.linkedAccountEnabled === true,
    });
    if (!reply.ok) return reply.isUnknown ? unknown : refused(reply.message);
    const { issuccess, payload, message = failed } = reply.data;
    if (!issuccess || !payload?.pgwUrl) return refused(message);
    const coveredUntil = payload.serviceProvider === "bbplc" ? payload.otpUrl : undefined;
    const page = { title: "Make Payment", address: payload.pgwUrl, coveredUntil, readResult: readRedirect };
    return atGateway(page, (ids) => this.checkPassThrough(ids));
  }

  private async checkPassThrough({ payment, addMoney }: RedirectIds): Promise<Outcome> {
    if (payment !== undefined) return this.passThroughMakePaymentCardCheckTrx(payment);
    return addMoney === undefined ? refused("An error occurred.", { leadsTo: "home" }) : this.makePaymentCardCheckTrx(addMoney);
  }

  private async passThroughMakePaymentCardCheckTrx(id: string): Promise<Outcome> {
    const reply = await answerOf(() => MerchantPaymentRepository.passThroughMiddlewareCardCheckTrx(id));
    return outcomeOf(reply, ({ issuccess, data }) => {
      const paid = (data ?? {}) as PaidTransaction;
      const isDone = textOf(paid, "status") === "success" && textOf(paid, "zpayStatus") === "execution_success";
      if (!issuccess || !isDone) return refused("Failed, please try again");
      if (this.order) return this.checkTransactionForServicePay(this.order, detailsOf(paid, "pass-through"));
      return done(<MerchantMoneyPassThroughSuccess visit={this} paid={paid} balance={this.currentBalance} />);
    });
  }

  /** The gateway has filled the wallet, and the merchant got nothing. */
  private async makePaymentCardCheckTrx(id: string): Promise<Outcome> {
    const reply = await answerOf(() => MerchantPaymentRepository.addMoneyMiddlewareCardCheckTrx(id));
    return outcomeOf(reply, ({ issuccess }) =>
      issuccess
        ? refused("Add money success, \nBut merchant payment failed, \nYour wallet balance updated successfully", { leadsTo: "home" })
        : refused("Failed, please try again"),
    );
  }

  /** The money has gone. The marketplace is told, and the customer is back at the order. */
  private async checkTransactionForServicePay(order: OrderData, details: object): Promise<Outcome> {
    const validate = () =>
      MerchantPaymentRepository.validateServicePaymentWithZelvoPay({
        status: "success",
        tran_id: order.transactionIdForZelvoPayServicePayment || null,
        details,
      });
    const isValid = await answerOf(validate, (answer) => answer === undefined);
    this.orderPaid = { success: isValid === true, validate };
    return done();
  }
}

interface TransactionAnswer {
  issuccess?: boolean;
  data?: unknown;
}

interface RedirectIds {
  /** Of the merchant's payment. Missing when only the wallet has been filled. */
  payment?: string;
  addMoney?: string;
}

/** The one address that ends a gateway's pages. */
export function readRedirect(address: string): RedirectIds | undefined {
  if (!address.includes("cardinapi/add-money/card/redirect?trxid=")) return undefined;
  const parameters = address.split("?")[1]!.split("&");
  const valueOf = (name: string) => parameters.find((parameter) => parameter.startsWith(`${name}=`))?.split("=").at(-1);
  return { payment: valueOf("ptrxid"), addMoney: valueOf("trxid") };
}

const pausesMs = [500, 2000];

/** For questions alone: they change nothing when they are asked again. */
async function answerOf<Reply>(ask: () => Promise<Reply>, isMissing = (reply: Reply) => isUnknown(reply)): Promise<Reply> {
  let reply = await ask();
  for (const pause of pausesMs) {
    if (!isMissing(reply)) break;
    await wait(pause);
    reply = await ask();
  }
  return reply;
}

const isUnknown = (reply: unknown) => (reply as { isUnknown?: boolean }).isUnknown === true;

const wholeDigits = (text: string) => text.split(".")[0]!.replaceAll(/\D/g, "");

/** Without the crumbs that adding fractions leaves. */
const taka = (amount: number) => Math.round(amount * 100) / 100;
