import { any, bool, looseText, maybe, type Model, model, optional } from "toolkit/model.ts";
import { AddMoneyCardInitiateResponseModel } from "../../global_model/money.ts";
import { ZPayApiClient } from "../../utils/networking/api_client.ts";
import { hasNoVerdict } from "../../utils/networking/api_result.ts";
import { ZPayUrlUtils } from "../../utils/networking/url_utils.ts";
import type { ServiceType } from "./bangla_qr.ts";

const AmlResForPaymentAndPassThroughData = model({
  DestinationMsisdn: optional(looseText),
  Amount: optional(looseText),
  ChargeAmount: optional(looseText),
  /** Amount and charge. */
  ConvertedAmount: optional(looseText),
  /** "100": it may go on. */
  ResponseCode: optional(looseText),
  /** For the customer. */
  ResponseDescription: optional(looseText),
});
export type AmlResForPaymentAndPassThroughData = Model<typeof AmlResForPaymentAndPassThroughData>;

const AmlResForPaymentAndPassThrough = model({
  data: optional(AmlResForPaymentAndPassThroughData),
  payload: optional(AmlResForPaymentAndPassThroughData),
});

/** What the marketplace is told of a payment for one of its orders, in the order it expects. */
const walletPaymentKeys = [
  ..."id transactionId partnerId transactionSource cardType partnerName amount zpayUserWallet status zpayStatus".split(" "),
  ..."partnerStatus zpayTransactionId zpayTransactionDate zpayResponseCode zpayResponseDetails partnerTransactionId".split(" "),
  ..."partnerSuccessIndicator partnerSessionId cardNumber cardHolderName cardCavv cardExpiry sourceWallet".split(" "),
  ..."destinationWallet sourceAmount destinationAmount currentBalance rewardPoint chargeAmount commissionAmount".split(" "),
  ..."convenienceFee chargePayer rtValues partnerResponse transactionType billerType billType virtualAccountNumber".split(" "),
  ..."depositBranchName paymentMethod branchCode reference paymentServiceProvider isPulled retryCount transferType".split(" "),
  ..."transferChannel settlementDate eventTag isExecuted uniqueStatementIdentity passThrough partnerResponseCode".split(" "),
  ..."reverseZpayTransactionId lockToReverse message".split(" "),
];
const passThroughKeys = [
  ..."id transactionId transactionSource amount status zpayStatus zpayTransactionId zpayResponseCode".split(" "),
  ..."zpayResponseDetails sourceWallet destinationWallet transactionType reference isPulled retryCount isExecuted".split(" "),
  ..."createdAt updatedAt".split(" "),
];

/**
 * A payment as the services keep it. The money has moved when this is read, so nothing but what decides is looked at:
 * an amount with a fraction must not turn a paid transaction into a failure.
 */
export type PaidTransaction = Record<string, unknown>;

const TransactionRes = model({ issuccess: maybe(bool), data: optional(any), message: optional(looseText) });

const AddMoneyCheck = model({ issuccess: maybe(bool), message: optional(looseText) });

export const textOf = (transaction: PaidTransaction, key: string): string => String(transaction[key] ?? "");
/** As receipts show it and the history lists it. Empty when the answer names none. */
export const transactionIdOf = (paid: PaidTransaction): string => textOf(paid, "zpayTransactionId") || textOf(paid, "transactionId");

/** Everything that is blank is sent as null. */
export function detailsOf(transaction: PaidTransaction, kind: "wallet" | "pass-through"): Record<string, unknown> {
  const keys = kind === "wallet" ? walletPaymentKeys : passThroughKeys;
  const asSent = (value: unknown) => {
    if (value === undefined || value === null || String(value).trim() === "") return null;
    if (typeof value === "object") return JSON.stringify(value);
    return kind === "wallet" && typeof value === "number" ? String(value) : value;
  };
  return Object.fromEntries(keys.map((key) => [key, asSent(transaction[key])]));
}

export interface AmlForMerchantPayment {
  source: string;
  amount: string;
  dest: string;
  pin: string;
  serviceType: ServiceType;
}

export interface AmlBodyPassThrough {
  cardType: string;
  pin: string;
  source: string;
  dest: string;
  amount: number;
}

export interface MerchantPaymentReq {
  sourceWalletPin: string;
  amount: string;
  sourceWallet: string;
  destinationWallet: string;
  reference: string | null;
}

/** For a merchant of another institution. */
export interface BanglaQrSendModel {
  dest_pan: string;
  source_pan: string;
  amount: string;
  merchant_category: string;
  point_of_initiation_method: string;
  dest_business_name: string;
  dest_address: string;
  currency_code: string;
  pin: string;
  emvData: object;
  loyaltyNumber: string;
  referenceLabel: string;
  terminalLabel: string;
  purposeTransaction: string;
}

/** Money from a linked account that goes straight on to a merchant. */
export interface MakePaymentLinkedPassTroughBody {
  linkedAccountId: number | null;
  amount: number;
  passThrough: {
    source: string;
    dest: string;
    serviceType: ServiceType;
    reference: string | null;
    bqrBody: BanglaQrSendModel | null;
    amount: number;
  };
  linkedAccountEnabled: boolean;
}

export class MerchantPaymentRepository {
  /** `number` in its "88" form. Nothing when there is no answer. */
  static async hasMerchantWallet(number: string): Promise<boolean | undefined> {
    const reply = await ZPayApiClient.get(ZPayUrlUtils.zelvoPayHasMerchantData(number), model({ payload: optional(any) }));
    return reply.ok && !hasNoVerdict(reply) ? reply.data.payload !== undefined && reply.data.payload !== null : undefined;
  }

  static amlForMerchantPaymentAndPassThrough = (body: AmlForMerchantPayment) =>
    ZPayApiClient.post(ZPayUrlUtils.amlForMerchantPaymentAndPassThrough, body, AmlResForPaymentAndPassThrough);

  static getAmlForPassThrough = (body: AmlBodyPassThrough) =>
    ZPayApiClient.post(ZPayUrlUtils.middlewareAmlForPassThrough, body, AmlResForPaymentAndPassThrough);

  static makeMerchantPayment = (body: MerchantPaymentReq) =>
    ZPayApiClient.post(ZPayUrlUtils.merchantPayment(""), body, TransactionRes);

  static makeMerchantPaymentBqrOffUs = (body: BanglaQrSendModel) =>
    ZPayApiClient.post(ZPayUrlUtils.merchantPayment("bqr"), body, TransactionRes);

  static makePaymentPassThrough = (body: MakePaymentLinkedPassTroughBody) =>
    ZPayApiClient.post(ZPayUrlUtils.addMoneyMiddlewareCardInitiate, body, AddMoneyCardInitiateResponseModel);

  static passThroughMiddlewareCardCheckTrx = (id: string) =>
    ZPayApiClient.get(ZPayUrlUtils.passThroughMakePaymentMiddlewareCardCheckTrx(id), TransactionRes);

  /** Whether the wallet was filled from a linked account. */
  static addMoneyMiddlewareCardCheckTrx = (id: string) =>
    ZPayApiClient.post(ZPayUrlUtils.addMoneyMiddlewareCardCheckTrx, { zpayTransactionId: id }, AddMoneyCheck);

  /** Tells the marketplace that an order has been paid. True when it agrees, nothing when it didn't answer. */
  static async validateServicePaymentWithZelvoPay(body: { status: "success"; tran_id: string | null; details: object }): Promise<boolean | undefined> {
    const reply = await ZPayApiClient.post(ZPayUrlUtils.validateServicePaymentWithZelvoPay, body, model({ status: optional(looseText) }));
    if (hasNoVerdict(reply)) return undefined;
    return reply.ok && reply.statusCode === 200 && reply.data.status === "success";
  }
}
