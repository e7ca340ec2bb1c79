/*
 * Shows the page of one order and keeps what it displays in one state object. The presenter loads
 * and reports through the interface's methods, these write the fields, and the observer components
 * redraw from them. The job decides what fills the page, while the bill and the milestones arrive
 * on their own and have their own marks for a failed load. Coming back to the page, a refresh
 * event or a retry loads again, and the order on screen stays meanwhile, unless the event names a
 * job: then the old data is cleared first.
 */
import { observer } from "mobx-react-lite";
import type { ComponentProps } from "react";
import { isWebAddress } from "toolkit/foreign_page.tsx";
import { launch } from "toolkit/launcher.ts";
import { toast } from "toolkit/messages.tsx";
import { toNonNullInt } from "toolkit/model.ts";
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import bottomPicture from "../../assets/images/bottom_image.svg";
import type { Bill } from "../../models/bills_response.ts";
import type { Faqs } from "../../models/faq_response.ts";
import type { Job } from "../../models/order_details_responses/job_details_response.ts";
import type { Logs as Event } from "../../models/order_details_responses/timeline_logs_response.ts";
import type { Logs } from "../../models/order_details_responses/timeline_order_logs_response.ts";
import { EventBusUtils, OrderDetailsRefresh } from "../../utils/event_bus_utils.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { canMove, isMissed } from "../../utils/unpaid_visits.ts";
import { PromoCodeSheet } from "../../widgets/promo_code_sheet.tsx";
import { AdAnalytics } from "../ad_banner/ad_anlytics.ts";
import { AdBannerView } from "../ad_banner/ad_banner_view.tsx";
import { AdBannerData, type GroupedAds } from "../ad_banner/model/ad_banner_response.ts";
import { LandingView, OrderPaymentView, RatingReviewView, SupportView } from "../screens.tsx";
import { chooseAnotherTime } from "../support/another_time.tsx";
import { BillSection } from "./bill_section.tsx";
import type { OrderDetailsInterface } from "./order_details_interface.ts";
import { OrderDetailsPresenter } from "./order_details_presenter.ts";
import { PaymentBar } from "./payment_bar.tsx";
import { SectionList } from "./section_list.tsx";
import { ContactSection, FaqSection, ScheduleSection } from "./sections.tsx";
import { ServiceSection } from "./service_section.tsx";
import { SupportButton } from "./support_button.tsx";
import { TimelineLogsDetailsView } from "./timeline_details/timeline_details_view.tsx";
import { TimelineSection } from "./timeline_section.tsx";
import { OrderMapView } from "./widgets/order_map_view.tsx";

export interface OrderDetailsViewProps {
  jobId?: string;
  /** Who opened it: "from OrderList", "fromNotiList", "from Link" or another. */
  source?: string;
  /** Opened to choose another time for it. */
  choosesTime?: boolean;
}

/** Screens that are shown again on the way back. From anywhere else the way leads home. */
const returnsTo = new Set(["from OrderList", "fromNotiList"]);

export class OrderDetailsViewState implements OrderDetailsInterface, ViewState {
  /**
   * Changes when a refresh event names a job. The presenter keeps the id it was made with, so a
   * change here takes effect only through load.
   */
  jobId: string | undefined;
  screenState: ScreenStates = ScreenStates.LOADING_START;
  job: Job | undefined = undefined;
  bill: Bill | undefined = undefined;
  orderLogs: Logs[] = [];
  /** Why it couldn’t be loaded, where the service says so. */
  reason: string | undefined = undefined;
  /**
   * Says nothing about whether there is a bill: after a failed refresh the earlier one is still
   * held, and the page shows it below a line for trying again.
   */
  isBillLost = false;
  areOrderLogsLost = false;
  /** What is shown of the order may have changed since. */
  isOld = false;
  faqs: Faqs[] = [];
  ads: GroupedAds = new Map();
  isPaidWithExpanded = false;
  showPartialPaymentBanner = true;
  /**
   * Once set it stays set, and the way back leads home whatever the source was.
   */
  private isJobChanged = false;
  private choosesTime: boolean;
  private readonly source: string | undefined;
  private readonly context: ViewContext;
  /**
   * Replaced with each load, so callbacks that live longer should read this field when they run
   * and not keep its value.
   */
  private presenter: OrderDetailsPresenter;

  constructor(context: ViewContext, { jobId, source, choosesTime = false }: OrderDetailsViewProps) {
    this.context = context;
    this.jobId = jobId;
    this.source = source;
    this.choosesTime = choosesTime;
    this.presenter = new OrderDetailsPresenter(this, jobId);
    // Comes after the fields have their values. Methods such as goBackHome, reload and load are
    // handed on without their object, so they need to be bound to it.
    observeState(this);
  }

  initState(): void {
    this.context.guardBack(this.goBackHome);
    // Looks the presenter up only when the screen goes, since load may have replaced the present
    // one by then.
    this.context.whenGone(() => this.presenter.leave());
    // What `on` gives back ends the listening, so a closed screen doesn't load again at a later
    // event.
    this.context.whenGone(EventBusUtils.getInstance().on(OrderDetailsRefresh, this.reload));
    // Stays with the same presenter and asks only for order, bill and milestones; the ads are left
    // as they are.
    this.context.keepFresh(() => this.presenter.loadOrder());
    // An id that comes out as 0, as "abc" does, is logged as undefined.
    EventsTracker.setLogForOrderDetailLanding({ medium: this.source, order_id: toNonNullInt(this.jobId ?? "") || undefined });
    // Last, so that the listeners are in place before the first answer can arrive.
    this.presenter.init();
  }

  get isWorkCompleted(): boolean {
    return this.orderLogs.some(({ status }) => status === "work_completed");
  }

  /** A car comes to no address. The bill says whether the order is a car's; until the bill is there, the job does. If neither says no, it is. */
  get isCarRental(): boolean {
    // The choice is between whole objects, not fields: a bill without isRentCar gives undefined,
    // which isn't 0, so the order is a car's even if the job says 0.
    return (this.bill ?? this.job)?.isRentCar !== 0;
  }

  /** The order that is shown stays until there is a newer answer. */
  showLoader(isLoading: boolean): void {
    // False changes nothing, because the arriving job or failure sets the next state itself.
    if (isLoading && !this.job) this.screenState = ScreenStates.LOADING_START;
  }

  whileReading<T>(read: () => Promise<T>): Promise<T> {
    return this.context.whileReading("Please wait...", read);
  }

  onNoInternet(): void {
    this.fail(ScreenStates.NO_INTERNET);
  }

  private fail(otherwise: ScreenStates, reason?: string): void {
    this.reason = reason;
    // With an order on the page, a failure keeps it and only marks it as old. Offline with job 101
    // shown, the state is HAS_DATA with a line for trying again; offline at the first load, it is
    // NO_INTERNET.
    this.isOld = this.job !== undefined;
    this.screenState = this.isOld ? ScreenStates.HAS_DATA : otherwise;
  }

  jobDataLoadingSuccess(job: Job | undefined): void {
    this.job = job;
    this.isOld = false;
    // A good answer without a job also takes away the order that was shown, unlike a failure.
    this.screenState = job ? ScreenStates.HAS_DATA : ScreenStates.NO_DATA;
    if (!job || !this.choosesTime) return;
    // Used up by the first job that arrives, even if nothing opens below. Otherwise each refresh
    // would bring up the choice of a time again.
    this.choosesTime = false;
    // The answer may come when another page lies on top, and the choice must not open over that
    // one.
    if (this.context.isSeen && canMove(job)) void chooseAnotherTime(this.context, job);
  }

  jobDataLoadingFailure(reason?: string): void {
    this.fail(ScreenStates.ON_ERROR, reason);
  }

  faqLoadingSuccess(faqs: Faqs[]): void {
    this.faqs = faqs;
  }

  billsDataLoadingSuccess(bill: Bill | undefined): void {
    // Unlike the milestones, an answer without a bill does replace the one that was there.
    this.bill = bill;
  }

  orderLogsLoadingSuccess(logs: Logs[]): void {
    // An empty answer doesn't wipe the milestones already shown. Only a refresh event that names a
    // job clears them.
    if (logs.length) this.orderLogs = logs;
  }

  onBillLost(isLost: boolean): void {
    this.isBillLost = isLost;
  }

  onOrderLogsLost(isLost: boolean): void {
    this.areOrderLogsLost = isLost;
  }

  loadBill(): void {
    // Asks for the bill alone. The presenter counts it as a newer question, so an earlier answer
    // still on its way can't overwrite this one.
    void this.presenter.getBills();
  }

  loadOrderLogs(): void {
    void this.presenter.getTimelineOrderLogs();
  }

  onAdBannerSuccess(ads: GroupedAds): void {
    // An answer without ads leaves the earlier ones in place and triggers no load event.
    if (!ads.size) return;
    this.ads = ads;
    void AdAnalytics.triggerLoadAdEvent([...ads.values()].flat());
  }

  logsLoadingSuccess(logs: Event[]): void {
    // Held in a constant on purpose: the log page goes on asking about the job it was opened for,
    // even if this state has moved on to another presenter.
    const { presenter } = this;
    void this.context.push(<TimelineLogsDetailsView logs={logs} readAnew={() => presenter.readTimelineLogs()} />);
  }

  /** Documents open outside the app. Other kinds of address could do anything. */
  invoiceLoadingSuccess(link: string): void {
    // Anything that isn't a web address is passed over without a message, and so is the empty text
    // that the presenter gives for a missing link.
    if (isWebAddress(link)) void launch(link);
  }

  onPromoAddSuccess(): void {
    toast.show("Promo added successfully");
  }

  showLogs(): void {
    void this.presenter.getTimelineLogs();
  }

  download(): void {
    void this.presenter.getDownloadURL();
  }

  async addPromo(): Promise<void> {
    // The sheet gets what applyPromo returns: a text when something is wrong, undefined when the
    // code was added. The presenter is looked up when the code is applied, not when the sheet
    // opens.
    await this.context.show("sheet", <PromoCodeSheet title="Add new promo" onApply={(code) => this.presenter.applyPromo(code)} />);
  }

  navigateToRatingReview(stars: number): void {
    // May only be called once a job is there. Missing names and pictures become empty texts, but
    // without an id no page opens.
    const { id, category_name = "", resource_picture = "", resource_name = "" } = this.job!;
    if (id === undefined) return;
    void this.context.push(
      <RatingReviewView stars={stars} resourcePicture={resource_picture} jobId={id} categoryName={category_name} resourceName={resource_name} />,
    );
  }

  follow(address: string): void {
    void this.context.push(<OrderMapView address={address} />);
  }

  navigateToSupport(): void {
    if (this.job) void this.context.push(<SupportView job={this.job} />);
  }

  navigateToPaymentScreen(): void {
    // May only be called once a job is there. The payment page takes lists, which here hold one
    // entry each for the same order; a missing value goes in as null.
    const { id = null, order_code = null, category_id = null } = this.job!;
    const payment = (
      <OrderPaymentView
        from="from OrderDetail"
        jobIds={[id]}
        orderCodes={[order_code]}
        orderIds={[0]}
        categoryIds={[category_id]}
        choosesTime={isMissed(this.job!)}
      />
    );
    void this.context.push(payment, { name: "OrderPaymentView" });
  }

  /** Each tap on the payments hears how they were before it. */
  togglePaidWith(wasExpanded: boolean): void {
    // Sets the opposite of what the tap saw instead of flipping the field, so hearing the same tap
    // twice ends in the same state.
    this.isPaidWithExpanded = !wasExpanded;
  }

  closePartialPaymentBanner(): void {
    this.showPartialPaymentBanner = false;
  }

  private reload({ isTrue, jobId }: OrderDetailsRefresh): void {
    if (!isTrue) return;
    if (jobId !== undefined) {
      this.jobId = String(jobId);
      this.isJobChanged = true;
      // Without this the old job, bill and milestones would stand under the new id until the
      // answers come. With the job gone, showLoader also brings up the loading view. An event
      // without an id skips this, so the order stays visible while it is loaded again.
      Object.assign(this, { job: undefined, bill: undefined, orderLogs: [] });
    }
    this.load();
  }

  load(): void {
    // Has to come before the replacement: a presenter that wasn't left could still write its late
    // answers, even those of another job, into this state. The new one starts from nothing, so it
    // asks for the ads and FAQs too.
    this.presenter.leave();
    this.presenter = new OrderDetailsPresenter(this, this.jobId);
    this.presenter.init();
  }

  private goBackHome(): boolean {
    // False leaves the way back to the navigator, true says it was dealt with here. From the order
    // list the customer returns to the list, but after an event has named a job, or from a link,
    // all pages give way to the landing page.
    if (!this.isJobChanged && returnsTo.has(this.source ?? "")) return false;
    this.context.navigator.replaceAll(<LandingView fromScreen="OrderDetails" />);
    return true;
  }
}

/** One order: how far it is, what it costs, and what can be done about it. */
export const OrderDetailsView = observer(function OrderDetailsView(props: OrderDetailsViewProps) {
  const state = useViewState((context) => new OrderDetailsViewState(context, props));
  return (
    <div className="relative flex h-full flex-col bg-white">
      <AppBar title="Order Details" />
      <main className="relative min-h-0 flex-1">
        <Body state={state} />
      </main>
      <PaymentBar state={state} />
    </div>
  );
});

/**
 * An answer without a job looks like a failure here, with the same way to try again. States not
 * named below show the loading view.
 */
const Body = observer(function Body({ state }: { state: OrderDetailsViewState }) {
  switch (state.screenState) {
    case ScreenStates.HAS_DATA:
      return <Sections state={state} />;
    case ScreenStates.NO_DATA:
    case ScreenStates.ON_ERROR:
      return <ErrorView reason={state.reason} onRetry={state.load} />;
    case ScreenStates.NO_INTERNET:
      return <NoInternetView onRetry={state.load} />;
    default:
      return <LoadingView />;
  }
});

/** Ads keep their own distance from the screen's edges. */
const Ads = (props: ComponentProps<typeof AdBannerView>) => (
  <div className="-mx-4">
    <AdBannerView {...props} />
  </div>
);

const Sections = observer(function Sections({ state }: { state: OrderDetailsViewState }) {
  const { job, bill, faqs, ads } = state;
  // Built from whatever has arrived so far: a part whose data is missing gets undefined or false
  // as its content, while its place in the order stays fixed. If the bill is lost and none is
  // held, the retry line stands there alone.
  const sections = [
    {
      label: "Timeline",
      content: (
        <>
          <Ads ads={AdBannerData.getTopPositionAdd(ads)} padding="8px 0 24px" />
          {job && <TimelineSection state={state} job={job} />}
          <Ads ads={AdBannerData.getMiddlePositionAdd(ads)} padding="16px 0 0" />
        </>
      ),
    },
    { label: "Service", content: bill && <ServiceSection bill={bill} job={job} /> },
    { label: "Schedule", content: job && <ScheduleSection job={job} /> },
    { label: "Address", content: job && <ContactSection job={job} isCarRental={state.isCarRental} /> },
    {
      label: "Bill",
      content: (state.isBillLost || bill) && (
        <>
          {state.isBillLost && <RetryLine look="framed" text={bill ? "This bill may be out of date" : "The bill couldn’t be loaded"} onRetry={state.loadBill} />}
          {bill && <BillSection state={state} bill={bill} job={job} />}
        </>
      ),
    },
    { label: faqs.length ? "FAQ" : "", content: faqs.length > 0 && <FaqSection faqs={faqs} /> },
    {
      label: "Get Support",
      content: (
        <>
          {job && <SupportButton count={job.complains.length} onTap={state.navigateToSupport} />}
          {AdBannerData.getBottomPositionAdd(ads).length ? (
            <Ads ads={AdBannerData.getBottomPositionAdd(ads)} padding="0 0 16px" />
          ) : (
            <img src={bottomPicture} alt="" className="-mx-4 w-[calc(100%+32px)] max-w-none" />
          )}
        </>
      ),
    },
  ];
  // The line for trying again concerns the whole order, so it stands above the list and not in one
  // of its sections.
  return (
    <div className="flex h-full flex-col">
      {state.isOld && <RetryLine reason={state.reason} onRetry={state.load} />}
      <SectionList sections={sections} />
    </div>
  );
});
