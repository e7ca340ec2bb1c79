import { observer } from "mobx-react-lite";
import { follow } from "toolkit/follow.ts";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import type { CategoryDetails } from "../../../../models/category_details_response.ts";
import type { CategoryRatingReviewResponse } from "../../../../models/category_rating_review_response.ts";
import type { Offers } from "../../../../models/offer_list_response.ts";
import type { Category, Service } from "../../../../models/service_list_response.ts";
import { EventsTracker } from "../../../../utils/events/events_tracker.ts";
import { ScreenStates } from "../../../../utils/screen_states_enum.ts";
import { CommonAppBar } from "../../../../widgets/common_app_bar.tsx";
import { UnAvailableService } from "../../../../widgets/unavailable_service.tsx";
import { AdAnalytics } from "../../../ad_banner/ad_anlytics.ts";
import type { GroupedAds } from "../../../ad_banner/model/ad_banner_response.ts";
import { CartDataManager } from "../../../orderjourney/cart_data_manager.ts";
import { OrderJourneyEnum, OrderJourneyManager } from "../../../orderjourney/order_journey_manager.tsx";
import { PriceDataManager } from "../../../orderjourney/price_data_manger.ts";
import { ServiceDataManager } from "../../../orderjourney/service_data_manager.ts";
import { OptionListView, ServiceDetailView } from "../../../screens.tsx";
import { EmiNotice } from "../widgets/emi_notice.ts";
import { OrderBottomView } from "../widgets/order_bottom_view.tsx";
import { detailOf, discountTextOf } from "../widgets/service_item_view.tsx";
import type { ServiceListInterface } from "./service_list_interface.ts";
import { ServiceListPresenter } from "./service_list_presenter.ts";
import { ServiceListSections } from "./service_list_sections.tsx";
import { VoucherStrip } from "./voucher_strip.tsx";

export interface ServiceListViewProps {
  /** Who opened the screen. */
  source: string;
  categoryId: number;
  /** A service to open on arrival; -999 is none. */
  serviceId?: number;
  /** The title until the category is there. */
  name?: string;
  /** "forServiceDetail" opens the service's own page. */
  mode?: string;
}

const screenName = "ServiceListViewState";
const noService = -999;

export class ServiceListViewState implements ViewState, ServiceListInterface {
  screenState: ScreenStates = ScreenStates.LOADING_START;
  category: Category | undefined = undefined;
  details: CategoryDetails | undefined = undefined;
  reviews: CategoryRatingReviewResponse | undefined = undefined;
  voucher: Offers | undefined = undefined;
  ads: GroupedAds = new Map();
  isLoading = false;
  /** Set while the service's own page, opened on arrival, lies over the list. */
  pendingServiceId: number | undefined;
  readonly emi = new EmiNotice();
  readonly props: ServiceListViewProps;
  private readonly context: ViewContext;
  private readonly presenter: ServiceListPresenter;

  constructor(context: ViewContext, props: ServiceListViewProps) {
    this.context = context;
    this.presenter = new ServiceListPresenter(this, context);
    this.props = props;
    this.pendingServiceId = props.serviceId === noService ? undefined : props.serviceId;
    observeState(this);
  }

  get services(): readonly Service[] {
    return this.category?.services ?? [];
  }

  get title(): string {
    const isListShown = this.category && this.pendingServiceId === undefined;
    return (isListShown ? this.category?.name : this.props.name) ?? "";
  }

  /** The list is only the way to a service's own page, until that turns out to be missing. */
  get isWayToService(): boolean {
    return this.props.mode === "forServiceDetail" && this.screenState === ScreenStates.LOADING_START;
  }

  initState(): void {
    const cart = CartDataManager.instance;
    // A link can open this list over the checkout of what is ordered at once. Nobody comes back to that checkout.
    if (cart.isOrderNowCartAvailable()) void cart.setCartsForAddToCart();
    ServiceDataManager.instance.clearSelectedServiceData();
    const { categoryId, name } = this.props;
    EventsTracker.setLogForServiceListLanding({
      source: screenName,
      secondary_category_id: categoryId,
      secondary_category_name: name,
    });
    EventsTracker.logForSecondaryCategoryFB({ event_name: name ?? "" });
    this.context.guardBack(() => {
      this.logLeaving();
      return false;
    });
    void this.presenter.getServices(categoryId);
    void this.presenter.getOffers(categoryId);
    void this.presenter.getAdBanner(categoryId);
  }

  onServiceListLoadSuccess(category: Category): void {
    this.logArrival(category);
    ServiceDataManager.instance.storeServiceData(category);
    // "ADD" must not stand at a service that is in the cart.
    void CartDataManager.instance.readOnce();
    if (!this.context.mounted) return;
    const pending = ServiceDataManager.instance.getServiceWithId(category.id, this.pendingServiceId);
    if (pending && this.props.mode === "forServiceDetail") return void this.openDetail(pending);
    this.pendingServiceId = undefined;
    this.setViewData(category);
  }

  /** The list is only the way to the service's page: it goes when that page goes. */
  private async openDetail(service: Service): Promise<void> {
    await this.context.navigator.push(detailOf(service, this.props.source), { name: "service-detail", transition: "fade" });
    this.logLeaving();
    this.context.close();
  }

  private setViewData(category: Category): void {
    this.category = category;
    this.screenState = category.services?.length ? ScreenStates.HAS_DATA : ScreenStates.NO_DATA;
    void this.emi.check(this.services.map(({ max_price = 0, min_quantity = 0 }) => max_price * min_quantity));
    void this.presenter.getCategoryDetails(category.id!);
    void this.presenter.getCategoryRatingAndReview(category.id!);
    // The next screens open at once then. A lost connection is told when they are opened.
    for (const next of [ServiceDetailView, OptionListView]) void next.prepare().catch(() => {});
  }

  onServiceListLoadError(): void {
    this.screenState = ScreenStates.ON_ERROR;
  }

  onUnavailableServiceArea(): void {
    this.screenState = ScreenStates.UNAVAILABLE_SERVICE;
  }

  onNoInternet(): void {
    this.screenState = ScreenStates.NO_INTERNET;
  }

  onCategoryDetailsLoadSuccess(details: CategoryDetails): void {
    this.details = details;
  }

  onCategoryRatingAndReviewLoadSuccess(reply: CategoryRatingReviewResponse): void {
    this.reviews = reply;
  }

  onOfferListSuccess(offers: Offers[]): void {
    const voucher = offers.find(({ type }) => type === "voucher");
    if (!voucher || !this.context.mounted) return;
    this.voucher = voucher;
    // The checkout chooses this promotion first.
    ServiceDataManager.instance.offerPromoCode = voucher.promo_code ?? "";
  }

  /** A promotion doesn't add to a discount of the services themselves. */
  get takesPromo(): boolean {
    const isDiscounted = CartDataManager.instance.isDiscountAvailableForCategory(this.props.categoryId);
    return !isDiscounted && this.services.some((service) => !discountTextOf(service));
  }

  applyVoucher(): void {
    const code = this.voucher?.promo_code ?? "";
    this.voucher = undefined;
    void this.presenter.addPromo(code, this.props.categoryId);
  }

  onPromoAddSuccess(): void {
    void this.presenter.getOffers(this.props.categoryId);
  }

  onAdBannerSuccess(ads: GroupedAds): void {
    if (!this.context.mounted) return;
    this.ads = ads;
    void AdAnalytics.triggerLoadAdEvent([...ads.values()].flat());
  }

  showPostCallLoader(isLoading: boolean): void {
    this.isLoading = isLoading;
  }

  onCartUpdate(): void {
    if (this.context.onTop) void this.emi.onCartUpdate();
  }

  onOrderNowDone(): void {
    if (this.category) this.onServiceListLoadSuccess(this.category);
  }

  onQuotationAdded(): void {
    const manager = new OrderJourneyManager(this.showPostCallLoader);
    void manager.startJourney(OrderJourneyEnum.CHECK_DELIVERY_ADDRESS, { fromScreen: "ServiceListView" });
  }

  private logArrival(category: Category): void {
    const prices = (category.services ?? []).filter(({ is_add_on }) => is_add_on !== 1).map(({ min_price }) => min_price ?? 0);
    EventsTracker.setLogForUserLandsOnSecondaryCategoryDetail({
      category_id: String(this.props.categoryId),
      category_name: this.props.name,
      value: Math.min(...prices),
    });
  }

  private logLeaving(): void {
    const { itemCount, discountedTotal } = PriceDataManager.instance.selectedTotals;
    const { currentCategory } = ServiceDataManager.instance;
    EventsTracker.logForClearCartConfirmation({
      source: screenName,
      medium: "_CategoryGroupViewState",
      secondary_category_id: currentCategory?.id ?? 0,
      secondary_category_name: currentCategory?.name ?? "",
      cart_amount: discountedTotal,
      cart_quantity: itemCount,
    });
  }
}

/** One category: its services, and what is worth knowing about them. */
export const ServiceListView = observer(function ServiceListView(props: ServiceListViewProps) {
  const state = useViewState((context) => new ServiceListViewState(context, props));
  return (
    <Page
      appBar={CommonAppBar.getAppBar(state.title)}
      bottom={!state.isWayToService && <BottomBar state={state} />}
      overlay={state.isLoading && <LoadingViewTransparent isVisible />}
    >
      <Body state={state} />
    </Page>
  );
});

const Body = observer(function Body({ state }: { state: ServiceListViewState }) {
  const { source, categoryId, name } = state.props;
  const again = <ServiceListView source={source} categoryId={categoryId} name={name} serviceId={state.pendingServiceId} />;
  switch (state.screenState) {
    case ScreenStates.HAS_DATA:
      return <ServiceListSections state={state} />;
    case ScreenStates.NO_DATA:
    case ScreenStates.ON_ERROR:
      return <ErrorView screen={again} />;
    case ScreenStates.NO_INTERNET:
      return <NoInternetView screen={again} />;
    case ScreenStates.UNAVAILABLE_SERVICE:
      return <UnAvailableService source="ServiceListView" categoryName={state.title} categoryId={categoryId} />;
    default:
      return <LoadingView />;
  }
});

const BottomBar = observer(function BottomBar({ state }: { state: ServiceListViewState }) {
  const inCart = state.services.filter((service) => follow(service).priceModel?.cartQty);
  return (
    <>
      {state.screenState === ScreenStates.HAS_DATA && state.voucher && (
        <VoucherStrip voucher={state.voucher} isOfUse={state.takesPromo} onApply={state.applyVoucher} />
      )}
      <OrderBottomView
        serviceIds={inCart.map(({ id }) => id ?? 0)}
        fromScreen="ServiceListView"
        onLoader={state.showPostCallLoader}
        onCartUpdate={state.onCartUpdate}
        onOrderNowDone={state.onOrderNowDone}
      />
    </>
  );
});
