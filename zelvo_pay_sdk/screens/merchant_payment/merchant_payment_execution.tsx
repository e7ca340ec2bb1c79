import { toNonNullDouble } from "toolkit/model.ts";
import { standSoon } from "toolkit/unfinished.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { notePaid, type OpenMove, type OrderMove, type Purpose } from "../../money/open_moves.ts";
import { atGateway, type Checked, done, notBegun, type Outcome, outcomeAtGateway, outcomeOf, passed, pending, refused, saysFailed, unknown } from "../../money/outcome.ts";
import { chargeNotChecked } from "../../money/read_charge.ts";
import { ZPayNumberFormatterUtil } from "../../utils/number_formatter_util.ts";
import type { BanglaQrCode } from "./bangla_qr.ts";
import type { MerchantPaymentController } from "./merchant_payment_controller.tsx";
import {
  type AmlResForPaymentAndPassThroughData,
  type BanglaQrSendModel,
  detailsOf,
  MerchantPaymentRepository,
  type PaidTransaction,
  textOf,
} from "./merchant_payment_repository.ts";
import { MerchantMoneyPassThroughSuccess, MerchantMoneySuccess } from "./payment_receipts.tsx";

const failed = "Payment Failed, please try again.";

/** Moves the money of a payment to a shop: from the wallet, or through it from a linked account. */
export class MerchantPaymentExecution {
  /** For the page of the order: whether the marketplace has taken the money. Nothing as long as that isn't known. */
  end: { success: boolean } | undefined = undefined;
  private asked: OpenMove | undefined = undefined;
  private readonly visit: MerchantPaymentController;

  constructor(visit: MerchantPaymentController) {
    this.visit = visit;
  }

  get purpose(): Purpose {
    const { order, code, receiver, payAmount: amount, isFromWallet } = this.visit;
    if (order) {
      const { jobIds, transactionIdForZelvoPayServicePayment: transactionId } = order;
      return { kind: "pay", amount, account: this.dest, isReceiver: true, order: { jobIds, transactionId, isThroughBank: !isFromWallet } };
    }
    // A shop of another institution stands in the history by its name.
    if (code?.serviceType === "bPay") return { kind: "pay", amount, account: code.merchantId, name: receiver.name };
    return { kind: "pay", amount, account: this.dest, name: receiver.name, isReceiver: true };
  }

  private get dest(): string {
    return ZPayNumberFormatterUtil.formatNumberWith88(this.visit.receiver.number);
  }

  async checkAml(pin: string): Promise<Checked<AmlResForPaymentAndPassThroughData>> {
    const { serviceType, isFromWallet, amount, passThroughAmount, sources } = this.visit;
    const common = { source: await SharedPrefsHelper.getMsisdn(), dest: this.dest, pin };
    const cardType = sources.selected?.way.featureGateway?.keyword?.toLowerCase() ?? "";
    const reply = isFromWallet
      ? await MerchantPaymentRepository.amlForMerchantPaymentAndPassThrough({ ...common, amount: amount.trim(), serviceType })
      : await MerchantPaymentRepository.getAmlForPassThrough({ ...common, amount: toNonNullDouble(passThroughAmount), cardType });
    if (!reply.ok) return chargeNotChecked;
    const answer = reply.data.data ?? reply.data.payload;
    return answer?.ResponseCode === "100" ? passed(answer) : refused(answer?.ResponseDescription ?? "", { title: "Failed" });
  }

  async makePaymentTrigger(pin: string, asked: OpenMove | undefined): Promise<Outcome> {
    this.asked = asked;
    const { isFromWallet, code, mayGo } = this.visit;
    const objection = await mayGo?.();
    if (objection) return refused(objection, { title: "Nothing was paid", leadsTo: "home" });
    if (!isFromWallet) return this.makePaymentPassThrough(pin);
    return code?.serviceType === "bPay" ? this.makeMerchantPaymentBqrOffUs(code, pin) : this.makeMerchantPayment(pin);
  }

  private async makeMerchantPayment(pin: string): Promise<Outcome> {
    const reply = await MerchantPaymentRepository.makeMerchantPayment({
      sourceWalletPin: pin,
      amount: this.visit.amount.replaceAll(",", "").trim(),
      sourceWallet: await SharedPrefsHelper.getMsisdn(),
      destinationWallet: this.dest,
      reference: this.visit.reference || null,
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
      amount: this.visit.amount,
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

  private afterWalletPayment(answer: TransactionAnswer): Outcome | Promise<Outcome> {
    const { order, road, code, receiver } = this.visit;
    const shop = code?.serviceType === "bPay" ? receiver.name : undefined;
    const paid = paidOr(answer, failed);
    if ("is" in paid) return paid;
    if (order) return this.checkTransactionForServicePay(detailsOf(paid.transaction, "wallet"));
    return done(<MerchantMoneySuccess charge={road.charge ?? {}} paid={paid.transaction} shop={shop} />);
  }

  /** On the gateway's page the customer pays; then the money goes on to the merchant by itself. */
  private async makePaymentPassThrough(pin: string): Promise<Outcome> {
    const { account, way } = this.visit.sources.selected ?? {};
    if (!account) return refused(failed);
    const { code, serviceType } = this.visit;
    const id = Number(account.id);
    const reply = await MerchantPaymentRepository.makePaymentPassThrough({
      linkedAccountId: Number.isInteger(id) ? id : null,
      amount: toNonNullDouble(this.visit.passThroughAmount),
      passThrough: {
        source: await SharedPrefsHelper.getMsisdn(),
        dest: this.dest,
        serviceType,
        reference: this.visit.reference || null,
        bqrBody: code?.serviceType === "bPay" ? await this.bqrBody(code, pin) : null,
        amount: this.visit.payAmount,
      },
      linkedAccountEnabled: way?.linkedAccountEnabled === true,
    });
    if (!reply.ok) return notBegun(reply);
    const { issuccess, payload, message = failed } = reply.data;
    if (!issuccess || !payload?.pgwUrl) return refused(message);
    const coveredUntil = payload.serviceProvider === "bbplc" ? payload.otpUrl : undefined;
    const page = { title: "Make Payment", address: payload.pgwUrl, coveredUntil, readResult: readRedirect };
    return atGateway(page, ({ payment, addMoney }) =>
      payment === undefined ? this.makePaymentCardCheckTrx(addMoney) : this.passThroughMakePaymentCardCheckTrx(payment),
    );
  }

  private passThroughMakePaymentCardCheckTrx(id: string): Promise<Outcome> {
    return outcomeAtGateway(() => MerchantPaymentRepository.passThroughMiddlewareCardCheckTrx(id), (answer) => {
      if (!answer.issuccess) return undefined;
      const { order } = this.visit;
      const paid = paidOr(answer, "Failed, please try again");
      if ("is" in paid) return paid;
      if (order) return this.checkTransactionForServicePay(detailsOf(paid.transaction, "pass-through"));
      return done(<MerchantMoneyPassThroughSuccess visit={this.visit} paid={paid.transaction} />);
    });
  }

  /** The gateway has filled the wallet, and the merchant got nothing so far. */
  private makePaymentCardCheckTrx(id: string): Promise<Outcome> {
    let isLate = false;
    return outcomeAtGateway(() => MerchantPaymentRepository.addMoneyMiddlewareCardCheckTrx(id), ({ issuccess }) => {
      isLate ||= !issuccess;
      // What comes late goes on to the merchant by itself.
      if (isLate) return undefined;
      return refused("Add money success, \nBut merchant payment failed, \nYour wallet balance updated successfully", { leadsTo: "home" });
    });
  }

  /** The money has gone. The marketplace is told, and the customer is back at the order. */
  private async checkTransactionForServicePay(details: object): Promise<Outcome> {
    const asked = this.asked as OrderMove;
    await notePaid(asked, details);
    const { is } = await standSoon({ ...asked, details } as OrderMove);
    if (is !== "unknown") this.end = { success: is === "done" };
    return done();
  }
}

interface TransactionAnswer {
  issuccess?: boolean;
  data?: unknown;
}

/** The transaction when its money has arrived, else what became of it. Only the word of a failure is one. */
function paidOr({ issuccess, data }: TransactionAnswer, failure: string): { transaction: PaidTransaction } | Outcome {
  const transaction = (data ?? {}) as PaidTransaction;
  const [status, zpayStatus] = [textOf(transaction, "status"), textOf(transaction, "zpayStatus")];
  if (issuccess === undefined) return unknown;
  if (issuccess && status === "success" && zpayStatus === "execution_success") return { transaction };
  return !issuccess || saysFailed(status + zpayStatus) ? refused(failure) : pending;
}

interface RedirectIds {
  /** Of the merchant's payment. Missing when only the wallet has been filled. */
  payment?: string;
  addMoney: string;
}

/** The one address that ends a gateway's pages. */
export function readRedirect(address: string): RedirectIds | undefined {
  if (!address.includes("cardinapi/add-money/card/redirect?trxid=")) return undefined;
  const parameters = address.split("?")[1]!.split("&");
  const valueOf = (name: string) => parameters.find((parameter) => parameter.startsWith(`${name}=`))?.split("=").at(-1);
  return { payment: valueOf("ptrxid"), addMoney: valueOf("trxid") ?? "" };
}
