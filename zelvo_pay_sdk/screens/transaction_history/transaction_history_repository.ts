import { any, bool, list, looseReal, maybe, type Model, model, text } from "toolkit/model.ts";
import { clock } from "toolkit/clock.ts";
import { formatDate } from "toolkit/dates.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { ZPayApiClient } from "../../utils/networking/api_client.ts";
import { envelope } from "../../utils/networking/api_result.ts";
import { ZPayUrlUtils } from "../../utils/networking/url_utils.ts";
import { TransactionHistoryPayloadItem } from "./transaction.ts";

const TransactionHistoryResponse = model({
  issuccess: maybe(bool),
  statusCode: any,
  payload: maybe(list(TransactionHistoryPayloadItem)),
  message: maybe(text),
});

const PendingTrxHistoryResData = model({
  id: maybe(text),
  /** In capitals, with underscores. */
  transactionType: maybe(text),
  amount: maybe(looseReal),
  createdAt: maybe(text),
});
export type PendingTrxHistoryResData = Model<typeof PendingTrxHistoryResData>;
const PendingTrxHistoryRes = envelope("data", model({ transactions: maybe(list(PendingTrxHistoryResData)) }));

export class TransactionHistoryRepository {
  /** The newest 25 up to today. */
  static getTransactionHistoryListing(msisdn: string) {
    const period = { FromDate: null, ToDate: formatDate(clock.now(), "yyyy-MM-dd") };
    const body = { Msisdn: msisdn, ...period, Page: 1, PageSize: "25", Pin: "" };
    return ZPayApiClient.post(ZPayUrlUtils.transactionHistoryUrl, body, TransactionHistoryResponse);
  }

  /** What the middleware still works on. Nothing when it can't be read. */
  static async middlewarePendingTrxHistoryGet(): Promise<PendingTrxHistoryResData[] | undefined> {
    const address = ZPayUrlUtils.middlewarePendingTrxHistoryGetUrl(await SharedPrefsHelper.getMsisdn());
    const { data } = await ZPayApiClient.get(address, PendingTrxHistoryRes);
    return data?.issuccess ? (data.data?.transactions ?? []) : undefined;
  }
}
