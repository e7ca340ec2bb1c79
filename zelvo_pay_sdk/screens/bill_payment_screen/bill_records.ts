import { any, bool, int, list, looseText, map, maybe, type Model, model, or, real, text } from "toolkit/model.ts";
import { envelope } from "../../utils/networking/api_result.ts";

/** A bill as the older gateway knows it. */
export const BillInfoPayload = model({
  trx: maybe(model({ trx_id: maybe(text) })),
  bllr_inf: maybe(
    model({
      bll_amnt_ttl: maybe(text),
      /** "Y" when it has been paid. */
      is_bll_pd: maybe(text),
    }),
  ),
  /** "0000": it was found. */
  resp_status: maybe(model({ rsp_cd: maybe(text) })),
  bill_amount: maybe(text),
  ref: maybe(text),
  /** What the customer is shown of it. */
  common_resp: maybe(list(model({ key_label: maybe(text), key_value: maybe(text) }))),
});
export type BillInfoPayload = Model<typeof BillInfoPayload>;
export const GetBillResponseModel = envelope("payload", BillInfoPayload);

/** What the power company tells of a meter that was charged. */
export const PartnerResponse = model({
  /** Typed into the meter. */
  tokens: maybe(looseText),
  meter_number: maybe(looseText),
  energy_amount: maybe(looseText),
  convenience_fee: maybe(looseText),
  fees: maybe(list(model({ name: maybe(text), amount: maybe(looseText) }))),
});
export type PartnerResponse = Model<typeof PartnerResponse>;

/** A bill that was paid earlier. */
export const UtilityBillHistoryPayload = model({
  Id: maybe(text),
  /** The biller. */
  full_nm: maybe(text),
  bllr_id: maybe(text),
  /** 1 paid, 2 failed, any other pending. */
  Status: maybe(int),
  CreatedAt: maybe(text),
  Zpay_trxid: maybe(text),
  bllr_accno: maybe(text),
  meter_no: maybe(text),
  bll_no: maybe(text),
  bll_amnt: maybe(text),
  bll_amnt_ttl: maybe(text),
  bll_vat: maybe(text),
  demandCharge: maybe(text),
  rebate: maybe(text),
  meterRent: maybe(text),
  energyCost: maybe(text),
  revenue: maybe(text),
  dues: maybe(text),
  chargeAmount: maybe(real),
  totalPaidAmount: maybe(real),
  partner_res: maybe(PartnerResponse),
});
export type UtilityBillHistoryPayload = Model<typeof UtilityBillHistoryPayload>;
export const UtilityBillHistoryModel = envelope("payload", list(UtilityBillHistoryPayload));
export type UtilityBillHistoryModel = Model<typeof UtilityBillHistoryModel>;

/** A postpaid electricity bill. */
export const PostpaidBillData = model({
  /** "not_paid" or "paid" */
  status: maybe(text),
  message: maybe(text),
  billProvider: maybe(text),
  billType: maybe(text),
  billNo: maybe(text),
  amount: maybe(real),
  chargeAmount: maybe(real),
  /** What is to be paid. */
  totalPaidAmount: maybe(real),
  billMonth: maybe(text),
  billYear: maybe(text),
  dueDate: maybe(text),
  trxId: maybe(text),
});
export type PostpaidBillData = Model<typeof PostpaidBillData>;
export const GetPostPaidBillResponse = envelope("data", PostpaidBillData);

const Initiated = model({ zpayTransactionId: maybe(text), message: maybe(text) });
/** The prepaid service has sent its answer under either key. */
export const NewMiddlewareBillInitiateResModel = model({
  issuccess: maybe(bool),
  data: maybe(Initiated),
  payload: maybe(Initiated),
  message: maybe(text),
});

export const PaidPrepaidBill = model({
  zpayTransactionId: maybe(looseText),
  biller_trx_id: maybe(looseText),
  chargeAmount: maybe(looseText),
  totalPaidAmount: maybe(looseText),
  data: maybe(PartnerResponse),
});
export type PaidPrepaidBill = Model<typeof PaidPrepaidBill>;
/** Under "data" lies the paid bill, or a text that says why it wasn't paid. */
export const NewMiddlewarePayInitiatedBillResModel = envelope("data", any);

export const BREBData = model({
  /** "payment_success", "pending" or anything else */
  status: maybe(text),
  zpayTransactionId: maybe(text),
  /** The customer. */
  full_nm: maybe(text),
  billNo: maybe(text),
  bll_type: maybe(text),
  billMonth: maybe(text),
  billYear: maybe(text),
  timestamp: maybe(text),
});
export type BREBData = Model<typeof BREBData>;
export const ExecuteBREBPostPaidResponse = envelope("data", BREBData);

export const CreditCardPaymentMiddlewareResponse = envelope(
  "data",
  model({
    /** "success", "pending" or "failed" */
    status: maybe(text),
    messageEn: maybe(text),
    transactionId: maybe(text),
    zpayTransactionId: maybe(text),
  }),
);

const BillInfo = model({
  /** By which the service knows the saved bill. */
  billNumber: maybe(text),
  customerNo: maybe(text),
  /** The customer's own name for it. */
  name: maybe(text),
  lastPaidDate: or(text, ""),
  hasReminder: or(bool, false),
  /** What was filled in, and who the biller is. */
  info: or(map(any), {}),
});
export type BillInfo = Model<typeof BillInfo>;

export const SavedBillData = model({ id: maybe(text), billInfo: maybe(BillInfo) });
export type SavedBillData = Model<typeof SavedBillData>;
export const GetSavedBillBody = model({ data: or(list(SavedBillData), []) });
