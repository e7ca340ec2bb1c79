import { any, bool, list, looseReal, maybe, type Model, model, text } from "toolkit/model.ts";
import { clock } from "toolkit/clock.ts";
import { formatDate, inDhaka } from "toolkit/dates.ts";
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

/** Nobody moves money so often in the time that is asked for. */
const mostPages = 40;

export class TransactionHistoryRepository {
  /** 25 up to today in Dhaka, where it may be tomorrow already, the newest first. */
  static getTransactionHistoryListing(msisdn: string, page = 1) {
    const period = { FromDate: null, ToDate: formatDate(inDhaka(clock.now()), "yyyy-MM-dd") };
    const body = { Msisdn: msisdn, ...period, Page: page, PageSize: "25", Pin: "" };
    return ZPayApiClient.post(ZPayUrlUtils.transactionHistoryUrl, body, TransactionHistoryResponse);
  }

  /** The latest lines, as many pages as it takes to have enough, the newest first. Nothing when a page can't be read. */
  static async backTo(isEnough: (lines: readonly TransactionHistoryPayloadItem[]) => boolean, msisdn: string): Promise<TransactionHistoryPayloadItem[] | undefined> {
    const lines: TransactionHistoryPayloadItem[] = [];
    for (let page = 1; page <= mostPages; page++) {
      const reply = await TransactionHistoryRepository.getTransactionHistoryListing(msisdn, page);
      if (!reply.ok || !reply.data.issuccess) return undefined;
      const { payload = [] } = reply.data;
      // A service without pages gives the first one for ever.
      if (!payload.length || (lines.length && payload[0]!.id === lines[0]!.id)) return lines;
      lines.push(...payload);
      if (isEnough(lines)) return lines;
    }
    return undefined;
  }

  /** What the middleware still works on. Nothing when it can't be read. */
  static async middlewarePendingTrxHistoryGet(): Promise<PendingTrxHistoryResData[] | undefined> {
    const address = ZPayUrlUtils.middlewarePendingTrxHistoryGetUrl(await SharedPrefsHelper.getMsisdn());
    const reply = await ZPayApiClient.get(address, PendingTrxHistoryRes);
    return reply.ok && reply.data.issuccess ? (reply.data.data?.transactions ?? []) : undefined;
  }
}
