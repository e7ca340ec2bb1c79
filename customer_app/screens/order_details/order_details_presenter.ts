/*
 * Asks the service for what an order's page needs and hands the answers to the view. The order,
 * the bill, the milestones and the ads are asked for side by side; the FAQs follow once the order
 * is there. Order, bill and milestones each have a counter, so an answer that a newer question has
 * overtaken is dropped, and leaving silences all loading still under way. The event log and the
 * invoice, which a tap asks for, check the network first and cover the page while they wait.
 */
import { mayBeDone } from "toolkit/answer.ts";
import { toast } from "toolkit/messages.tsx";
import { toNonNullInt } from "toolkit/model.ts";
import type { Logs } from "../../models/order_details_responses/timeline_logs_response.ts";
import { CreditRepository } from "../../repository/credit_repository.ts";
import { OrderDetailsRepository } from "../../repository/order_details_repository.ts";
import { PaymentRepository } from "../../repository/payment_repository.ts";
import { isNone, reasonOf, type Reply } from "../../repository/reply.ts";
import { EventBusUtils, OrderDetailsRefresh } from "../../utils/event_bus_utils.ts";
import { Network } from "../../utils/networking/network.ts";
import { AdBannerData } from "../ad_banner/model/ad_banner_response.ts";
import { AdBannerRepository } from "../ad_banner/repository/ad_banner_repository.ts";
import type { OrderDetailsInterface } from "./order_details_interface.ts";

/** The job that is asked for when nobody said which. */
const noJob = -999;

/** Loads one order and what is shown around it. Another load takes another presenter. */
export class OrderDetailsPresenter {
  private readonly view: OrderDetailsInterface;
  private readonly jobId: number;
  private readonly repository = new OrderDetailsRepository();
  /**
   * Never goes back to false: after leave, loading delivers nothing more, so the view state has to
   * make a new presenter.
   */
  private isGone = false;
  /**
   * Turns true only with a good answer. FAQs that failed are therefore asked for again with the
   * next load of the order, and those that came are not.
   */
  private hasFaqs = false;
  /** How often each question was asked. */
  private readonly asked = { order: 0, bill: 0, milestones: 0 };

  constructor(view: OrderDetailsInterface, jobId: string | undefined) {
    this.view = view;
    // No id asks for job -999, while text that is no number, such as "abc", asks for job 0.
    this.jobId = jobId === undefined ? noJob : toNonNullInt(jobId);
  }

  /** What arrives from now on is dropped. */
  leave(): void {
    this.isGone = true;
  }

  init(): void {
    this.loadOrder();
    void this.getAdBanner();
  }

  /** How it stands, and what is to be paid. */
  loadOrder(): void {
    // None of the three is awaited, so a slow or failed one doesn't hold up the others.
    void this.getOrderDetail();
    void this.getBills();
    void this.getTimelineOrderLogs();
  }

  async getTimelineLogs(): Promise<void> {
    const reply = await this.act(() => this.repository.getTimelineLogs({ jobId: this.jobId }));
    // Offline the reply is undefined and neither branch speaks, because act has already brought up
    // a message.
    if (reply?.ok) this.view.logsLoadingSuccess(reply.data.logs ?? []);
    else if (reply) toast.show(isNone(reply) ? "No logs found" : (reasonOf(reply) ?? "The log couldn’t be loaded"));
  }

  /** For whoever has them open. */
  async readTimelineLogs(): Promise<Logs[] | undefined> {
    // Goes past act, so nothing covers the page, and a failure gives undefined without a toast.
    const reply = await this.repository.getTimelineLogs({ jobId: this.jobId });
    return reply.ok ? reply.data.logs : undefined;
  }

  async getDownloadURL(): Promise<void> {
    const reply = await this.act(() => this.repository.getDownloadURL({ jobId: this.jobId }));
    if (reply?.ok) this.view.invoiceLoadingSuccess(reply.data.invoice?.link ?? "");
    else if (reply) toast.show(reply.message);
  }

  /** Gives what is wrong with the code, if anything is. */
  async applyPromo(code: string): Promise<string | undefined> {
    const reply = await this.repository.addPromo({ jobId: this.jobId, code });
    // A reply that leaves open whether the code was taken counts as a change too, so the bill is
    // loaded again to settle it. A plain refusal fires nothing and only gives its message back.
    const isOld = reply.ok || mayBeDone(reply);
    // The view state answers this event by leaving this presenter for a new one. The lines below
    // must not depend on isGone, or the success message would be lost.
    if (isOld) EventBusUtils.getInstance().fire(new OrderDetailsRefresh());
    if (!reply.ok) return isOld ? "No answer yet. Your bill shows whether the code was added." : reply.message;
    this.view.onPromoAddSuccess();
    return undefined;
  }

  /** Gives the way to find out that an answer isn't wanted any more: the same was asked again since, or the screen has gone. */
  private ask(question: keyof typeof this.asked): () => boolean {
    // Two loads of the order get 1 and 2. When the answer to the first arrives, the counter says
    // 2, so it is late. A new question for the bill leaves the order's counter alone.
    const mine = ++this.asked[question];
    return () => this.isGone || this.asked[question] !== mine;
  }

  private async getOrderDetail(): Promise<void> {
    const isLate = this.ask("order");
    const isOnline = await Network.instance.checkNetwork();
    // Needed after each wait: a newer load may have begun during the network check, and this one
    // must not put "no internet" over it.
    if (isLate()) return;
    if (!isOnline) return this.view.onNoInternet();
    this.view.showLoader(true);
    const reply = await this.repository.getOrderDetail({ jobId: this.jobId });
    if (isLate()) return;
    if (!reply.ok) return this.view.jobDataLoadingFailure(reasonOf(reply));
    this.view.jobDataLoadingSuccess(reply.data.job);
    // Comes after the job is handed over, so the page doesn't wait for the FAQs.
    if (!this.hasFaqs) await this.getFaQ();
  }

  private async getFaQ(): Promise<void> {
    const reply = await new CreditRepository().getFaqs();
    if (this.isGone || !reply.ok) return;
    this.hasFaqs = true;
    this.view.faqLoadingSuccess(reply.data.faqs ?? []);
  }

  async getBills(): Promise<void> {
    const isLate = this.ask("bill");
    const reply = await new PaymentRepository().getBills({ jobIds: [this.jobId] });
    if (isLate()) return;
    if (reply.ok) this.view.billsDataLoadingSuccess(reply.data.bill);
    // Reported with good answers as well, which clears the mark of an earlier failure. A reply of
    // "none" is an answer, not a loss.
    this.view.onBillLost(!reply.ok && !isNone(reply));
  }

  async getTimelineOrderLogs(): Promise<void> {
    const isLate = this.ask("milestones");
    const reply = await this.repository.getTimelineOrderLogs({ jobId: this.jobId });
    if (isLate()) return;
    if (reply.ok) this.view.orderLogsLoadingSuccess(reply.data.logs ?? []);
    this.view.onOrderLogsLost(!reply.ok && !isNone(reply));
  }

  private async getAdBanner(): Promise<void> {
    const ads = await new AdBannerRepository().getAdBanners("order");
    // Asked only from init, so loadOrder can run again without fetching the ads anew.
    if (!this.isGone) this.view.onAdBannerSuccess(AdBannerData.filterByPosition(ads));
  }

  /** Something the customer asked for. Nothing without a network: they have been told. */
  private async act<T>(call: () => Promise<Reply<T>>): Promise<Reply<T> | undefined> {
    if (!(await Network.instance.checkNetworkWithToast())) return undefined;
    return this.view.whileReading(call);
  }
}
