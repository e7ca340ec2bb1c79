/*
 * Sends the bill requests of both services and names the model by which each answer is read.
 * Paying through the middleware for electricity takes two calls: an initiating one that carries
 * the PIN and brings back a transaction id, then an executing one that takes only this id. Cards
 * are paid in a single call. The payer's number is read from the stored preferences for each
 * request that needs it. Both histories come back in one shape, so they can be merged.
 */
import { describeDevice } from "../../global/app_and_device_info.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { ZPayApiClient } from "../../utils/networking/api_client.ts";
import type { ZPayApiResult } from "../../utils/networking/api_result.ts";
import { ZPayUrlUtils } from "../../utils/networking/url_utils.ts";
import {
  CreditCardPaymentMiddlewareResponse,
  ExecuteBREBPostPaidResponse,
  GetBillResponseModel,
  GetPostPaidBillResponse,
  NewMiddlewareBillInitiateResModel,
  NewMiddlewarePayInitiatedBillResModel,
  type PostpaidBillData,
  UtilityBillHistoryModel,
  type UtilityBillHistoryPayload,
} from "./bill_records.ts";
import { type BillInputs, middlewareBillers } from "./biller.ts";

/** Bills of the older gateway. */
export class BillPaymentRepository {
  /**
   * The inputs go out just as the form named them, so a renamed field there changes this request.
   */
  static getBill(inputs: BillInputs) {
    return ZPayApiClient.post(ZPayUrlUtils.getBillUrl, inputs, GetBillResponseModel);
  }

  /** Ten a page, from 1. Nothing when the page can't be loaded. */
  static async utilityBillPaymentHistoryList(page: number): Promise<UtilityBillHistoryPayload[] | undefined> {
    const query = { page, limit: 10 };
    return paidBills(await ZPayApiClient.get(ZPayUrlUtils.gteBillPaymentHistoryListUrl, UtilityBillHistoryModel, { query }));
  }
}

/**
 * Keeps "couldn't be loaded" apart from "there are none": a failed reply, or one without
 * issuccess, gives undefined, while a successful one without a payload gives an empty list.
 */
const paidBills = (reply: ZPayApiResult<UtilityBillHistoryModel>) =>
  reply.ok && reply.data.issuccess ? (reply.data.payload ?? []) : undefined;

export interface CardBill {
  pin: string;
  amount: number;
  /**
   * Sent beside the amount and not added to it here.
   */
  chargeAmount: number;
  cardMaskNumber: string | undefined;
  cardToken: string | undefined;
}

/** Electricity and credit cards. */
export class BillNewMiddlewareRepository {
  /** Nothing when they can't be loaded. */
  static async middlewareBillPayHistory(): Promise<UtilityBillHistoryPayload[] | undefined> {
    // The billers are named in the address. By the table of billers these are BREB and BPDB: BREB
    // is there twice, prepaid and postpaid, and is sent once.
    const address = ZPayUrlUtils.middlewareBillPayHistoryGetUrl(await SharedPrefsHelper.getMsisdn(), middlewareBillers);
    return paidBills(await ZPayApiClient.get(address, UtilityBillHistoryModel));
  }

  static async getPostPaidBillDetails(inputs: BillInputs) {
    // The wallet's number comes after the spread, so it wins over an input of the same name.
    const body = { ...inputs, sourceWallet: await SharedPrefsHelper.getMsisdn() };
    return ZPayApiClient.post(ZPayUrlUtils.getBREBPostPaidBillUrl, body, GetPostPaidBillResponse);
  }

  /**
   * First step for a meter. The amount arrives as typed text and must be a plain number: "500"
   * becomes 500, but "1,500" would become NaN. The meter's number stays text, which keeps the
   * leading zero of "01234"; the reference is then BREB_PREPAID_01234.
   */
  static async billInitiate({ billType = "", billerType = "", meterNo = "", amount }: BillInputs, pin: string) {
    const { fullName, appVersion, phoneBrand, osVersion } = await describeDevice();
    const bill = { billType, amount: Number(amount), meterNo };
    const payer = { sourceWallet: await SharedPrefsHelper.getMsisdn(), pin };
    const device = { fullName, appVersion, phoneBrand, phoneOs: osVersion, osVersion };
    const body = { ...bill, ...payer, reference: `${billerType}_${billType}_${meterNo}`, billerType, ...device };
    return ZPayApiClient.post(ZPayUrlUtils.initiateBrebPostpaidUrl, body, NewMiddlewareBillInitiateResModel);
  }

  /**
   * Second step for a meter. A missing id is sent as null, because JSON would drop an undefined
   * field altogether.
   */
  static payInitiatedBill(zpayTransactionId: string | undefined) {
    const body = { zpayTransactionId: zpayTransactionId ?? null };
    return ZPayApiClient.post(ZPayUrlUtils.postpaidBillExecuteUrl, body, NewMiddlewarePayInitiatedBillResModel);
  }

  /**
   * First step for a postpaid bill, at the same address as for a meter. The amount sent is the
   * bill's totalPaidAmount, not its own amount field.
   */
  static async initiateMiddlePostpaidBillPayment(bill: PostpaidBillData, pin: string) {
    const { billProvider = "", billType = "", billNo = "", billMonth = "", billYear = "", trxId = "" } = bill;
    const body = {
      billerType: billProvider,
      billType,
      chargeAmount: bill.chargeAmount ?? 0,
      billNo,
      amount: bill.totalPaidAmount ?? 0,
      billMonth,
      billYear,
      trxId,
      sourceWallet: await SharedPrefsHelper.getMsisdn(),
      pin,
      reference: `${billProvider}_${billType}_${billNo}`,
    };
    return ZPayApiClient.post(ZPayUrlUtils.initiateBrebPostpaidUrl, body, NewMiddlewareBillInitiateResModel);
  }

  /**
   * Second step for a postpaid bill. The address is that of payInitiatedBill, but the answer is
   * read by another model, with a status in it.
   */
  static postPaidBillExecute(zpayTransactionId = "") {
    return ZPayApiClient.post(ZPayUrlUtils.postpaidBillExecuteUrl, { zpayTransactionId }, ExecuteBREBPostPaidResponse);
  }

  static async payCreditCard({ pin, amount, chargeAmount, cardMaskNumber, cardToken }: CardBill) {
    const payer = { zpayWalletNumber: await SharedPrefsHelper.getMsisdn(), walletPin: pin, firstName: null, lastName: null };
    const body = { ...payer, keyword: "ssl", amount, cardMaskNumber, chargeAmount, cardToken };
    return ZPayApiClient.post(ZPayUrlUtils.creditCardBillPay, body, CreditCardPaymentMiddlewareResponse);
  }
}
