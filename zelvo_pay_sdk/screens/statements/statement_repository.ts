import { list, maybe, type Model, model, text } from "toolkit/model.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { ZPayApiClient } from "../../utils/networking/api_client.ts";
import { envelope } from "../../utils/networking/api_result.ts";
import { ZPayUrlUtils } from "../../utils/networking/url_utils.ts";

/** A statement that has been asked for. */
export const RequestedStatement = model({
  id: maybe(text),
  /** Where the report service keeps it. Nobody else can read it there. */
  fileUrl: ["file_url", maybe(text)],
  startDate: maybe(text),
  endDate: maybe(text),
});
export type RequestedStatement = Model<typeof RequestedStatement>;

/** Both days "yyyy-MM-dd". */
export interface Period {
  startDate: string;
  endDate: string;
}

export class StatementRepository {
  /** Nothing when they can't be read, or an error with the service's words for why. */
  static async getRequestedStatement(): Promise<RequestedStatement[] | Error | undefined> {
    const query = { user_msisdn: await SharedPrefsHelper.getMsisdn() };
    const reply = await ZPayApiClient.get(ZPayUrlUtils.getRequestForStatementUrl, envelope("data", list(RequestedStatement)), { query });
    if (!reply.ok) return undefined;
    return reply.data.issuccess ? (reply.data.data ?? []) : new Error(reply.data.message);
  }

  static async requestStatementForUser({ startDate, endDate }: Period) {
    const msisdn = Number(await SharedPrefsHelper.getMsisdn()) || null;
    const body = { page: 1, limit: 1000, msisdn, startDate, endDate, userType: "Customer" };
    return ZPayApiClient.post(ZPayUrlUtils.requestForStatementUrl, body, envelope("data", text));
  }

  /** An address under which the PDF can be read for a while. */
  static async getPublicUrlFromSecretFile(pdf: string): Promise<string | undefined> {
    const reply = await ZPayApiClient.get(ZPayUrlUtils.getPdfUrlFromSecret, envelope("data", text), { query: { pdf } });
    return reply.ok && reply.data.issuccess ? reply.data.data : undefined;
  }
}
