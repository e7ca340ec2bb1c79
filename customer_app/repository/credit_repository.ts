/*
 * Reads pages of a customer's credit history, the FAQs and the vouchers. Each call runs through
 * `asCustomer` and sends the token in the query; only the history also needs the customer's id,
 * for its URL.
 */
import { CreditResponse } from "../models/credit_response.ts";
import { FaqResponse } from "../models/faq_response.ts";
import { VoucherResponse } from "../models/voucher_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { asCustomer, ask, type Reply } from "./reply.ts";

export type CreditType = "credit" | "debit";

interface HistoryPage {
  offset: number;
  limit: number;
  /** Only what came in, or only what went out. */
  type?: CreditType;
}

/** The customer's marketplace credit, and the vouchers that fill it. */
export class CreditRepository {
  getCreditHistory({ offset, limit, type }: HistoryPage): Promise<Reply<CreditResponse>> {
    const urls = { credit: UrlUtils.creditInHistory, debit: UrlUtils.creditOutHistory };
    // Without a type, the history isn't narrowed to one direction. The three URL builders take the
    // same id, offset and limit, so the single call below serves whichever is picked.
    const urlOf = type ? urls[type] : UrlUtils.creditHistory;
    return asCustomer(({ id, token }) => ask(CreditResponse, ApiClient.get(urlOf(id, offset, limit), { remember_token: token })));
  }

  getFaqs(): Promise<Reply<FaqResponse>> {
    return asCustomer(({ token }) => ask(FaqResponse, ApiClient.get(UrlUtils.faqs, { remember_token: token })));
  }

  getVouchers(): Promise<Reply<VoucherResponse>> {
    return asCustomer(({ token }) => ask(VoucherResponse, ApiClient.get(UrlUtils.vouchers, { remember_token: token })));
  }
}
