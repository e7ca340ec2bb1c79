import type { Bill } from "../../models/bills_response.ts";
import type { Faqs } from "../../models/faq_response.ts";
import type { Job } from "../../models/order_details_responses/job_details_response.ts";
import type { Logs as Event } from "../../models/order_details_responses/timeline_logs_response.ts";
import type { Logs as Milestone } from "../../models/order_details_responses/timeline_order_logs_response.ts";
import type { GroupedAds } from "../ad_banner/model/ad_banner_response.ts";

export interface OrderDetailsInterface {
  showLoader(isLoading: boolean): void;
  onNoInternet(): void;
  jobDataLoadingSuccess(job: Job | undefined): void;
  jobDataLoadingFailure(reason?: string): void;
  faqLoadingSuccess(faqs: Faqs[]): void;
  billsDataLoadingSuccess(bill: Bill | undefined): void;
  orderLogsLoadingSuccess(logs: Milestone[]): void;
  /** Whether the question for the bill, or for the milestones, got no answer. */
  onBillLost(isLost: boolean): void;
  onOrderLogsLost(isLost: boolean): void;
  onAdBannerSuccess(ads: GroupedAds): void;
  /** Covers the order until the answer is there. Whoever turns back meanwhile hears no more of it. */
  whileReading<T>(read: () => Promise<T>): Promise<T>;
  logsLoadingSuccess(logs: Event[]): void;
  invoiceLoadingSuccess(link: string): void;
  onPromoAddSuccess(): void;
}
