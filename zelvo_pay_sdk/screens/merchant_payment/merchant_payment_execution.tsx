/*
 * Carries out one payment for its controller: it describes the payment as a purpose, has the
 * charge checked, and then moves the money by one of three requests. A wallet payment goes out
 * plainly or, for a bPay code, with the code's data, while a linked account goes through a
 * gateway's page. Amounts, source and receiver are read from the controller at the time of each
 * call, not copied at construction. The ways meet again once the money has gone: an order is
 * reported to the marketplace, and any other payment ends in a receipt. `makePaymentTrigger` has
 * to run first, because it stores the open move that the order step needs.
 */
import { soon } from "toolkit/ask_again.ts";
import { toNonNullDouble } from "toolkit/model.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { claim, note, type OpenMove, type Purpose } from "../../money/open_moves.ts";
import { atGateway, type Checked, done, notBegun, type Outcome, outcomeOf, passed, refused } from "../../money/outcome.ts";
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
  transactionIdOf,
} from "./merchant_payment_repository.ts";
import { tellMarketplace } from "./order_money.ts";
import { checkPassThrough, paidOr, readRedirect } from "./pass_through.ts";
import { MerchantMoneyPassThroughSuccess, MerchantMoneySuccess } from "./payment_receipts.tsx";

const failed = "Payment Failed, please try again.";

/** Moves the money of a payment to a shop: from the wallet, or through it from a linked account. */
export class MerchantPaymentExecution {
  /** For the page of the order: whether the marketplace has taken the money. Nothing as long as that isn't known. */
  end: { success: boolean } | undefined = undefined;
  /**
   * Set by `makePaymentTrigger` before any request goes out. `checkTransactionForServicePay` reads
   * it without a check, so it must be there whenever an order is paid.
   */
  private asked: OpenMove | undefined = undefined;
  private readonly visit: MerchantPaymentController;

  constructor(visit: MerchantPaymentController) {
    this.visit = visit;
  }

  /**
   * Worked out anew on each read, since source, amount and charge can still change until the money
   * moves.
   */
  get purpose(): Purpose {
    const { order, code, receiver, payAmount: amount, isFromWallet, cashInAmount, sources } = this.visit;
    const { keyword = "", nameEn } = sources.selected?.way.featureGateway ?? {};
    // Only a linked account fills the wallet first. The fill is what arrives after the charge:
    // with 510 taken and a charge of 10 it is 500, whatever the shop is paid.
    const fill = isFromWallet ? undefined : { amount: cashInAmount, account: keyword, name: nameEn };
    const common = { kind: "pay", amount, fill } as const;
    if (order) {
      // The merchant number is taken out so that it doesn't travel with the order's fields, and
      // the long transaction key is stored as `transactionId`.
      const { transactionIdForZelvoPayServicePayment: transactionId, zelvoMerchantNumber: _, ...orders } = order;
      return { ...common, account: this.dest, name: "Zelvo", isReceiver: true, order: { ...orders, transactionId } };
    }
    // A shop of another institution stands in the history by its name.
    if (code?.serviceType === "bPay") return { ...common, account: code.merchantId, name: receiver.name };
    return { ...common, account: this.dest, name: receiver.name, isReceiver: true };
  }

  private get dest(): string {
    return ZPayNumberFormatterUtil.formatNumberWith88(this.visit.receiver.number);
  }

  /**
   * The charge depends on the source. From the wallet it is asked for the payment itself, sent as
   * trimmed text with the service type; from a linked account it is asked for the amount taken
   * there, sent as a number with the gateway's keyword in lower case.
   */
  async checkAml(pin: string): Promise<Checked<AmlResForPaymentAndPassThroughData>> {
    const { serviceType, isFromWallet, amount, passThroughAmount, sources } = this.visit;
    const common = { source: await SharedPrefsHelper.getMsisdn(), dest: this.dest, pin };
    const cardType = sources.selected?.way.featureGateway?.keyword?.toLowerCase() ?? "";
    const reply = isFromWallet
      ? await MerchantPaymentRepository.amlForMerchantPaymentAndPassThrough({ ...common, amount: amount.trim(), serviceType })
      : await MerchantPaymentRepository.getAmlForPassThrough({ ...common, amount: toNonNullDouble(passThroughAmount), cardType });
    // A request that failed says nothing about the payment, so it is kept apart from a refusal by
    // the service.
    if (!reply.ok) return chargeNotChecked;
    const answer = reply.data.data ?? reply.data.payload;
    // Only the code "100" passes. Any other code is refused with the service's description, and so
    // is an answer found under neither key, with an empty text.
    return answer?.ResponseCode === "100" ? passed(answer) : refused(answer?.ResponseDescription ?? "", { title: "Failed" });
  }

  async makePaymentTrigger(pin: string, asked: OpenMove | undefined): Promise<Outcome> {
    this.asked = asked;
    const { isFromWallet, code } = this.visit;
    // The source is tested before the code, so a bPay code paid from a linked account also takes
    // the gateway's way. Its data then travels inside that request as `bqrBody`.
    if (!isFromWallet) return this.makePaymentPassThrough(pin);
    return code?.serviceType === "bPay" ? this.makeMerchantPaymentBqrOffUs(code, pin) : this.makeMerchantPayment(pin);
  }

  private async makeMerchantPayment(pin: string): Promise<Outcome> {
    const reply = await MerchantPaymentRepository.makeMerchantPayment({
      sourceWalletPin: pin,
      amount: this.visit.amount,
      sourceWallet: await SharedPrefsHelper.getMsisdn(),
      destinationWallet: this.dest,
      reference: this.visit.reference || null,
    });
    return outcomeOf(reply, (answer) => this.afterWalletPayment(answer), refused(failed));
  }

  private async makeMerchantPaymentBqrOffUs(code: BanglaQrCode, pin: string): Promise<Outcome> {
    const reply = await MerchantPaymentRepository.makeMerchantPaymentBqrOffUs(await this.bqrBody(code, pin));
    return outcomeOf(reply, (answer) => this.afterWalletPayment(answer), refused(failed));
  }

  /**
   * Serves both the direct bPay request and the one through a gateway. The amount is what the shop
   * gets, never what is taken from a linked account.
   */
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

  private afterWalletPayment(answer: Parameters<typeof paidOr>[0]): Outcome | Promise<Outcome> {
    const { order, road, code, receiver } = this.visit;
    const shop = code?.serviceType === "bPay" ? receiver.name : undefined;
    const paid = paidOr(answer, failed);
    // `paidOr` gives either a finished outcome, known by its `is` key, or the paid transaction. An
    // outcome is passed on as it stands, so neither a receipt nor a report to the marketplace
    // follows from it.
    if ("is" in paid) return paid;
    if (order) return this.checkTransactionForServicePay(detailsOf(paid.transaction, "wallet"));
    return done(<MerchantMoneySuccess charge={road.charge ?? {}} paid={paid.transaction} shop={shop} />, transactionIdOf(paid.transaction));
  }

  /** On the gateway's page the customer pays; then the money goes on to the merchant by itself. */
  private async makePaymentPassThrough(pin: string): Promise<Outcome> {
    const { account, way } = this.visit.sources.selected ?? {};
    // Without a selected account nothing is sent.
    if (!account) return refused(failed);
    const { code, serviceType } = this.visit;
    // The request takes a whole number or null: an id of "42" goes as 42, while "a1" becomes NaN
    // and goes as null.
    const id = Number(account.id);
    // Two amounts travel here. The outer one is taken from the linked account, the inner one goes
    // on to the shop: 510 outside and 500 inside leave 10 for the charge or the wallet.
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
    // No page has been opened yet at this point, so a failed request is reported through
    // `notBegun`, with the reply's own reason if it has one.
    if (!reply.ok) return notBegun(reply, refused(reply.reason || failed));
    const { issuccess, payload, message } = reply.data;
    // Success alone isn't enough: without an address there is no page to open.
    if (!issuccess || !payload?.pgwUrl) return refused(message || failed);
    const coveredUntil = payload.serviceProvider === "bbplc" ? payload.otpUrl : undefined;
    const page = { title: "Make Payment", address: payload.pgwUrl, coveredUntil, readResult: readRedirect };
    return atGateway(page, (ids) => checkPassThrough(ids, (paid) => this.afterPassThrough(paid)));
  }

  /**
   * Reached only through the check that follows the gateway's page. An order skips the receipt
   * here too, just as it does after a wallet payment.
   */
  private afterPassThrough(paid: PaidTransaction): Outcome | Promise<Outcome> {
    if (this.visit.order) return this.checkTransactionForServicePay(detailsOf(paid, "pass-through"));
    return done(<MerchantMoneyPassThroughSuccess visit={this.visit} paid={paid} />, transactionIdOf(paid));
  }

  /** The money has gone. The marketplace is told, and the customer is back at the order. */
  private async checkTransactionForServicePay(details: PaidTransaction): Promise<Outcome> {
    // The details are noted on the open move before the marketplace is asked, so they are already
    // recorded if that call brings no answer. The move that `note` returns is the one used from
    // here on.
    const asked = await note(this.asked!, { details });
    const line = transactionIdOf(details);
    if (line) await claim(asked, line);
    const { is } = (await soon(tellMarketplace(asked, details))) ?? {};
    // Any other answer, or none, leaves `end` undefined: the order's page must not take silence
    // for a failure.
    if (is === "yes" || is === "no") this.end = { success: is === "yes" };
    // The payment counts as done whatever the marketplace said, because the money has gone. No
    // receipt is given, as the controller's `leave` returns to the order and hands it `end`.
    return done();
  }
}
