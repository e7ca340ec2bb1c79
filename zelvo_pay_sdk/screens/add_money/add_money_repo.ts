import { looseText, maybe, model, real, text } from "toolkit/model.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { AddMoneyCardInitiateResponseModel } from "../../global_model/money.ts";
import type { BankAccount } from "../../money/bank_account.ts";
import type { BankCard } from "../../money/bank_card.ts";
import { ZPayApiClient } from "../../utils/networking/api_client.ts";
import { envelope } from "../../utils/networking/api_result.ts";
import { ZPayUrlUtils } from "../../utils/networking/url_utils.ts";

/** The address of the gateway's page. */
const PageReply = envelope("payload", maybe(text));
/** 100: done. 998 and 999: under process. */
const ExecuteMoneyResponse = envelope("payload", model({ ResponseCode: maybe(real), PaymentTransectionId: maybe(looseText) }));
const LinkedMfs = envelope("payload", model({ customer_id: maybe(looseText), account_no: maybe(text) }));

const bankKeyword = "mtb";
const mfsKeyword = "nagadtn";

interface CardPayment {
  amount: number;
  linkedAccountEnabled: boolean;
  /** Of the gateway. */
  brand: string;
}

/** Money in. Nothing moves before the customer has agreed to it on the gateway's page. */
export class AddMoneyRepo {
  static async addMoneyFromBank(zpayId: string, amount: string) {
    const body = { Keyword: bankKeyword, Amount: amount, Msisdn: await SharedPrefsHelper.getMsisdn(), id: zpayId };
    return ZPayApiClient.post(ZPayUrlUtils.addMoneyFromBankUrl, body, PageReply);
  }

  static async addMoneyMFS(zpayId: string, amount: number) {
    const body = { Amount: amount, id: Number(zpayId), Msisdn: await SharedPrefsHelper.getMsisdn(), Keyword: mfsKeyword };
    return ZPayApiClient.post(ZPayUrlUtils.addMoneyToMfsUrl, body, PageReply);
  }

  /** From a mobile wallet that isn't linked. */
  static async addMoneyMiddlewareNagadCheckOut(amount: string) {
    const body = { msisdn: await SharedPrefsHelper.getMsisdn(), amount };
    return ZPayApiClient.post(ZPayUrlUtils.addMoneyNagadCheckOutTrx, body, PageReply);
  }

  static async fromCard({ number, holder, cvv, expiry }: BankCard, { brand, amount, linkedAccountEnabled }: CardPayment) {
    const card = { cardType: brand.toLowerCase(), cardNumber: Number(number), cardHolderName: holder.trim(), cavv: cvv, expiry };
    const msisdn = await SharedPrefsHelper.getMsisdn();
    const body = { amount, msisdn, ...card, description: `${brand} Add Money`, linkedAccountEnabled };
    return ZPayApiClient.post(ZPayUrlUtils.addMoneyMiddlewareCardInitiate, body, AddMoneyCardInitiateResponseModel);
  }

  static fromLinkedCard(id: string, { amount, linkedAccountEnabled }: CardPayment) {
    const body = { linkedAccountId: Number(id), amount, linkedAccountEnabled };
    return ZPayApiClient.post(ZPayUrlUtils.addMoneyMiddlewareCardInitiate, body, AddMoneyCardInitiateResponseModel);
  }

  /** Asks the middleware whether a card or a checkout has paid. */
  static addMoneyMiddlewareCardCheckTrx(zpayTransactionId: string) {
    const reads = envelope("payload", maybe(model({ PaymentTransectionId: maybe(looseText) })));
    return ZPayApiClient.post(ZPayUrlUtils.addMoneyMiddlewareCardCheckTrx, { zpayTransactionId }, reads);
  }

  /** Has the older gateway fetch the money, with what its page ended with. */
  static execute(from: "bank" | "mfs", result: Record<string, string>) {
    const isBank = from === "bank";
    const address = isBank ? ZPayUrlUtils.executeBankMoneyUrl : ZPayUrlUtils.executeMfsMoneyUrl;
    return ZPayApiClient.post(address, { ...result, Keyword: isBank ? bankKeyword : mfsKeyword }, ExecuteMoneyResponse);
  }

  static async bankAdd({ holder, number, routing }: BankAccount, { idNumber, birthday }: { idNumber: string; birthday: string }) {
    const msisdn = await SharedPrefsHelper.getMsisdn();
    const account = { accountHolderName: holder.trim(), accountLinkName: "Link Account", accountNumber: number };
    const owner = { bank_msisdn: msisdn, dob: birthday, keyword: bankKeyword, msisdn, nid1: idNumber };
    return ZPayApiClient.post(ZPayUrlUtils.addBankUrl, { ...account, ...owner, routing_number: routing }, PageReply);
  }

  static executeBankLink(result: Record<string, string>) {
    return ZPayApiClient.post(ZPayUrlUtils.linkVerifyUrl, { ...result, Keyword: bankKeyword }, ExecuteMoneyResponse);
  }

  static createLinkNagad(keyword = mfsKeyword) {
    return ZPayApiClient.post(ZPayUrlUtils.createLinkNagadUrl, { keyword }, PageReply);
  }

  static executeNagadLink(result: Record<string, string>, keyword = mfsKeyword) {
    return ZPayApiClient.post(ZPayUrlUtils.verifyLinkNagadUrl, { ...result, Keyword: keyword }, LinkedMfs);
  }
}
