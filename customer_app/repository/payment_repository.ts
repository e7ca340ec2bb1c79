/*
 * Fetches bills and payment methods, starts payments and follows up on their transactions. Calls
 * that concern a customer get the id and token from asCustomer; the others go straight to ask.
 * Bills and payments take different requests for one job and for several, and the bills of several
 * jobs are merged into the shape of a single one, so callers handle one type. billClear,
 * billClearWithZelvoPay and purchaseVoucher start a payment, while checkTransaction, purchase and
 * validate work with a transaction id.
 */
import { realText } from "toolkit/model.ts";
import { BillClearResponse } from "../models/bill_clear_response.ts";
import { type Bill, BillForJobsResponse, type Bills, BillsResponse } from "../models/bills_response.ts";
import { CheckTransactionResponse } from "../models/check_transaction_response.ts";
import { CommonPostResponse } from "../models/common_post_response.ts";
import { EMIResponse } from "../models/emi_response.ts";
import type { Job } from "../models/order_details_responses/job_details_response.ts";
import { PaymentMethodsResponse } from "../models/payment_methods_response.ts";
import { BillClearWithZelvoPayResponse } from "../models/place_order/bill_clear_with_zelvo_pay_response.ts";
import { ZelvoCreditResponse } from "../models/zelvo_credit_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { isPaymentPending } from "../utils/unpaid_visits.ts";
import { OrderDetailsRepository } from "./order_details_repository.ts";
import { asCustomer, ask, refusal, type Reply, success } from "./reply.ts";

/**
 * The number of jobIds and the method together choose the request in billClear.
 */
export interface BillClearRequest {
  jobIds: readonly number[];
  method: string;
  /** For a part of the bill only: whole taka. */
  amount?: number;
  /** For instalments. */
  emiMonths?: string;
}

/** Bills of placed jobs, and the ways to pay them. */
export class PaymentRepository {
  /** The bill of one job as it is, or one bill put together from several. */
  getBills({ jobIds }: { jobIds: readonly number[] }): Promise<Reply<BillsResponse>> {
    const failure = "Failed to get bills";
    return asCustomer(async ({ id, token }) => {
      // A single bill is passed on as it came, without going through merged. An empty list doesn't
      // count as one job and takes the path below.
      if (jobIds.length === 1) return ask(BillsResponse, ApiClient.get(UrlUtils.getBills(id, jobIds[0]!, token)), failure);
      // The list travels as a text inside the JSON.
      const body = { job: JSON.stringify(jobIds), remember_token: token };
      // The first text is for a reply that can't be used, the second for a refusal that comes
      // without a message.
      const reply = await ask(BillForJobsResponse, ApiClient.post(UrlUtils.getBillsFromOrders(id), undefined, body), failure, "No data found");
      return reply.ok ? success({ ...reply.data, bill: merged(reply.data.bill) }) : reply;
    });
  }

  /** The bill, and those of its jobs that nobody comes to before they are paid. */
  async getBillAndUnpaid({ jobIds }: { jobIds: readonly number[] }): Promise<Reply<{ bill: Bill; unpaid: readonly Job[] }>> {
    // Works in two steps: the bill shows which jobs wait for payment, then the details of just
    // those jobs are fetched.
    const reply = await this.getBills({ jobIds });
    if (!reply.ok) return reply;
    const { bill } = reply.data;
    // The model allows a reply without a bill, and the code below needs one.
    if (!bill) return refusal("Failed to get bills");
    // A job is judged by its own entry in orders. Where there is none, the whole bill stands in
    // for it.
    const waiting = jobIds.filter((id) => isPaymentPending(bill.orders?.[id] ?? bill));
    // The requests run side by side, and Promise.all keeps the results in the order of jobIds.
    const jobs = await Promise.all(waiting.map((jobId) => new OrderDetailsRepository().getOrderDetail({ jobId })));
    // One failed lookup fails the whole call, so that a caller never gets a list of unpaid jobs
    // with a gap in it. If several fail, the first in the order of jobIds is returned.
    const lost = jobs.find((job) => !job.ok);
    // The job's details are checked once more, so a job is listed only if both its bill and its
    // details say that payment is pending. With jobs 1, 2 and 3, where the bill names 1 and 3 and
    // the details name 3, unpaid holds job 3. A reply without a job adds nothing.
    return lost ?? success({ bill, unpaid: jobs.flatMap((job) => (job.ok && job.data.job) || []).filter(isPaymentPending) });
  }

  getPaymentMethods({
    payableType,
    categoryIds = [],
  }: {
    payableType: "order" | "voucher";
    categoryIds?: readonly number[];
  }): Promise<Reply<PaymentMethodsResponse>> {
    // Categories 7 and 31 become "7,31". An empty list would join to an empty text, which is
    // turned into undefined so that the parameter is left out.
    const query = { payable_type: payableType, category_ids: categoryIds.join(",") || undefined };
    return ask(PaymentMethodsResponse, ApiClient.get(UrlUtils.getPaymentMethods(), query), "Failed to get payment methods");
  }

  getZelvoCredit(): Promise<Reply<ZelvoCreditResponse>> {
    return asCustomer(({ id, token }) => ask(ZelvoCreditResponse, ApiClient.get(UrlUtils.getZelvoCredit(id, token))));
  }

  /** What instalments cost, for an amount or in general. */
  getEMIInfo({ amount = 0 }: { amount?: number } = {}): Promise<Reply<EMIResponse>> {
    // An amount of 0 means none was given, so it is left out and the answer is about instalments
    // in general.
    const query = { amount: amount ? realText(amount) : undefined };
    return ask(EMIResponse, ApiClient.get(UrlUtils.emiDetail, query), "Failed to get EMI info");
  }

  /** Starts the payment of jobs. */
  billClear({ jobIds, method, amount, emiMonths }: BillClearRequest): Promise<Reply<BillClearResponse>> {
    return asCustomer(({ id, token }) => {
      // emi_month is undefined unless the caller asks for instalments, and then it isn't part of
      // the query.
      const common = { remember_token: token, payment_method: method, emi_month: emiMonths };
      const [jobId] = jobIds;
      if (jobIds.length === 1) {
        // Only the request for one job carries the amount of a part payment.
        return ask(BillClearResponse, ApiClient.get(UrlUtils.billClear(id, jobId!), { ...common, amount }));
      }
      // Both wallet methods take several jobs through one GET address whose last part differs:
      // "wallet" stays as it is, "zelvo_pay" becomes "zelvoPay". payment_method still carries the
      // original spelling.
      if (method === "wallet" || method === "zelvo_pay") {
        const url = UrlUtils.billClearMultipleZelvo(id, method === "wallet" ? "wallet" : "zelvoPay");
        return ask(BillClearResponse, ApiClient.get(url, { ...common, job_ids: jobIds.join(",") || undefined }));
      }
      // Here the ids stay a JSON array, unlike in getBills, where the list is turned into a text
      // first.
      const body = { ...common, job_ids: jobIds };
      return ask(BillClearResponse, ApiClient.post(UrlUtils.billClearMultiple(id), undefined, body));
    });
  }

  /** Hands the bill of jobs over to the wallet. */
  billClearWithZelvoPay({ jobIds }: { jobIds: readonly number[] }): Promise<Reply<BillClearWithZelvoPayResponse>> {
    return asCustomer(({ id, token }) => {
      // Several jobs use the same address as billClear with "zelvo_pay", but no payment method is
      // sent and another model reads the reply.
      const call =
        jobIds.length === 1
          ? ApiClient.get(UrlUtils.billClearForServicePaymentWithZelvoPay(id, jobIds[0]!), { remember_token: token })
          : ApiClient.get(UrlUtils.billClearMultipleZelvo(id, "zelvoPay"), { remember_token: token, job_ids: jobIds.join(",") });
      return ask(BillClearWithZelvoPayResponse, call);
    });
  }

  purchaseVoucher({ giftCardId, method }: { giftCardId: number; method: string }): Promise<Reply<BillClearResponse>> {
    return asCustomer(({ id, token }) => {
      const body = { remember_token: token, payment_method: method, gift_card_id: giftCardId };
      return ask(BillClearResponse, ApiClient.post(UrlUtils.purchaseVoucher(id), undefined, body));
    });
  }

  /**
   * Needs no customer: the transaction id in the address is enough. The caller can set how long to
   * wait for this one call.
   */
  checkTransaction({ transactionId, timeoutMs }: { transactionId: string; timeoutMs?: number }): Promise<Reply<CheckTransactionResponse>> {
    return ask(CheckTransactionResponse, ApiClient.postCall(UrlUtils.checkTransaction(transactionId), undefined, { timeoutMs }));
  }

  purchase({ transactionId }: { transactionId: string }): Promise<Reply<CommonPostResponse>> {
    return asCustomer(({ id, token }) => {
      // The address names no customer, so the body has to say who pays.
      const body = { remember_token: token, transaction_id: transactionId, user_id: id, user_type: "customer" };
      return ask(CommonPostResponse, ApiClient.post(UrlUtils.purchase(), undefined, body));
    });
  }

  validate({ transactionId }: { transactionId: string }): Promise<Reply<CommonPostResponse>> {
    return ask(CommonPostResponse, ApiClient.post(UrlUtils.validate(), undefined, { transaction_id: transactionId }));
  }
}

/** One bill for several jobs: the sums as they are, the services of all jobs in one list. */
function merged(bills: Bills): Bill {
  // Object.values puts whole-number keys in ascending order, so the services follow the job ids
  // and not the order asked for: jobs 102 and 101 give those of 101 first.
  const jobs = Object.values(bills.orders);
  // The sums are copied and not added up from the jobs. A job without services adds an empty list,
  // and orders stays available for getBillAndUnpaid to look up single jobs.
  return {
    total: bills.total,
    total_without_logistic: bills.total_without_logistic,
    original_price: bills.original_price,
    paid: bills.paid,
    due: bills.due,
    total_service_price: bills.total_service_price,
    discount: bills.discount,
    services: jobs.flatMap((job) => job.services ?? []),
    service_list: jobs.flatMap((job) => job.service_list ?? []),
    orders: bills.orders,
  };
}
