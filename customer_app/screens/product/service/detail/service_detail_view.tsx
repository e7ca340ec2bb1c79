/*
 * Runs the page of one service, from loading it to ordering it. The state starts two loads through
 * its presenter; the detail reply is merged into the service object shared with the list and the
 * cart, and only then do the content and the bottom bar have something to draw. An action in the
 * bar goes through ServiceCartActions, and when the customer returns from the order the stored
 * reply is taken in once more. Leaving the page ends an "Order now", so that all cart lines count
 * again.
 */
import { observer } from "mobx-react-lite";
import { touched } from "toolkit/follow.ts";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import type { CategoryRatingReviewResponse } from "../../../../models/category_rating_review_response.ts";
import type { ServiceDetailResponse } from "../../../../models/service_detail_response.ts";
import type { Service } from "../../../../models/service_list_response.ts";
import { CommonBottomButton } from "../../../../utils/common_bottom_button.tsx";
import { EmiCalculation } from "../../../../utils/emi_calculation.ts";
import { EventsTracker } from "../../../../utils/events/events_tracker.ts";
import { NavigationUtil } from "../../../../utils/navigation_util.tsx";
import { ScreenStates } from "../../../../utils/screen_states_enum.ts";
import { CommonAppBar } from "../../../../widgets/common_app_bar.tsx";
import {
  OrderJourneyType,
  type PriceModel,
  type ServiceDataForPriceModel,
} from "../../../orderjourney/datamodel/model_classes_for_oder.ts";
import { ServiceDataManager } from "../../../orderjourney/service_data_manager.ts";
import { OptionListView } from "../../../screens.tsx";
import { ServiceOrderBottomView } from "../widgets/order_bottom_view.tsx";
import { clearOrderNowCarts, ServiceCartActions } from "./service_cart_actions.ts";
import type { ServiceDetailInterface } from "./service_detail_interface.ts";
import { ServiceDetailPresenter } from "./service_detail_presenter.ts";
import { ServiceDetailSections } from "./service_detail_sections.tsx";

export interface ServiceDetailViewProps {
  /** Where the service's list was opened from. */
  source: string;
  categoryId: number;
  serviceId: number;
  serviceName?: string;
  /** Empty without a discount. */
  discountText: string;
  /**
   * Used only when the shared service has no price model of its own.
   */
  priceModel?: PriceModel;
  serviceWithPriceModel?: ServiceDataForPriceModel;
}

export class ServiceDetailViewState implements ViewState, ServiceDetailInterface {
  screenState: ScreenStates = ScreenStates.LOADING_START;
  /**
   * Kept so that onAction can take it in again after an order without a new request.
   */
  reply: ServiceDetailResponse | undefined = undefined;
  /** The very object that the list and the cart hold. */
  service: Service | undefined = undefined;
  reviews: CategoryRatingReviewResponse | undefined = undefined;
  /**
   * Separate from screenState: it lays a loader over the page while the content stays in place
   * beneath it.
   */
  isLoading = false;
  isEmiOffered = false;
  readonly props: ServiceDetailViewProps;
  private readonly context: ViewContext;
  private readonly presenter = new ServiceDetailPresenter(this);
  /**
   * Unset until a detail reply has been matched to a shared service; before that, onAction does
   * nothing.
   */
  private actions: ServiceCartActions | undefined = undefined;

  constructor(context: ViewContext, props: ServiceDetailViewProps) {
    this.context = context;
    this.props = props;
    observeState(this);
  }

  initState(): void {
    // The handler shows the loader and waits until the cart lines are restored before it gives its
    // answer.
    this.context.guardBack(async () => {
      await clearOrderNowCarts(this.setLoading);
      return false;
    });
    // Neither load is awaited, so the two replies can come in either order and a missing review
    // reply does not hold up the page.
    void this.presenter.getCategoryRatingAndReview(this.props.categoryId);
    void this.presenter.getServiceDetail(this.props.serviceId);
  }

  /**
   * Covers every way the page can end, not just the back handler. No loader is passed, as the page
   * is going away. When no "Order now" cart is left, the selection update is skipped.
   */
  dispose(): void {
    void clearOrderNowCarts();
  }

  onNoInternet(): void {
    this.screenState = ScreenStates.NO_INTERNET;
  }

  onServiceDetailLoadError(): void {
    this.screenState = ScreenStates.ON_ERROR;
  }

  /**
   * Runs for the first reply and again after each completed add, so every step has to bear
   * repeating: fields are overwritten with the same values, gaps are filled only once, and the
   * actions object is kept.
   */
  onServiceDetailLoadSuccess(reply: ServiceDetailResponse): void {
    if (!this.context.mounted) return;
    // Holds because the presenter reports a reply without a service as an error, and onAction
    // passes only a reply that came through here.
    const told = reply.service!;
    // Searches by the category and id that the reply names, not by those in the props. It finds
    // only services already held by ServiceDataManager; for others the page shows NO_DATA.
    const service = ServiceDataManager.instance.getServiceWithId(told.category?.id, told.id);
    if (!service) {
      this.screenState = ScreenStates.NO_DATA;
      return;
    }
    this.logLanding(told, service);
    // Copies three fields onto the shared object instead of replacing it, so its other holders see
    // them too and its price and cart quantity are left alone.
    Object.assign(service, { avg_rating: told.avg_rating, order_count: told.order_count, usp: told.usp });
    // The stored price knows what is in the cart; the one that this page was opened with may be older.
    service.priceModel ??= this.props.priceModel;
    service.serviceWithPriceModel ??= this.props.serviceWithPriceModel;
    // Comes after the last change to the service, so whoever follows it reads the finished object.
    touched(service);

    this.reply = reply;
    this.service = service;
    // Made once and kept, because it notes the time of its creation and measures the seconds spent
    // from there. Created at 10,000 ms, an add logged at 25,000 ms reports 15 seconds; a new
    // object after each order would start again from zero.
    this.actions ??= new ServiceCartActions(service, this.setLoading);
    // Set after service and reply, since the sections read the service without a check in this
    // state.
    this.screenState = ScreenStates.HAS_DATA;
    // Not awaited: the page appears first and the EMI part joins it if the check says so. The
    // check is repeated after an order, with the price the service holds then.
    void EmiCalculation.emiCheck(service.priceModel?.discountPricesWithMinQty?.discountedPrice).then(this.setEmiOffered);
  }

  onCategoryRatingAndReviewLoadSuccess(reply: CategoryRatingReviewResponse): void {
    this.reviews = reply;
  }

  private setEmiOffered(isOffered: boolean): void {
    this.isEmiOffered = isOffered;
  }

  setLoading(isLoading: boolean): void {
    this.isLoading = isLoading;
  }

  openQuestions(): void {
    const { categoryId, serviceId } = this.props;
    void NavigationUtil.goToNextScreen(<OptionListView categoryId={categoryId} serviceId={serviceId} />, {
      routeName: "OptionListView",
    });
  }

  /**
   * An inspection service is added as a quotation, which starts the order at the address check;
   * other services go through the cart. The result is undefined before a service is loaded and
   * false when no order came about, and in both cases nothing is refreshed.
   */
  async onAction(type: OrderJourneyType): Promise<void> {
    const wasAdded = await this.actions?.addServiceToCart({
      isQuotation: this.service?.is_inspection_service === 1,
      isOrderNow: type === OrderJourneyType.orderNow,
    });
    // Looks the shared service up again and repeats the merge, so the page shows the state the
    // order left behind.
    if (wasAdded && this.reply) this.onServiceDetailLoadSuccess(this.reply);
  }

  /**
   * Takes its figures from the reply but the name and id of the second event from the shared
   * service. Missing numbers are logged as 0 and missing texts as empty.
   */
  private logLanding(told: Service, { id, name }: Service): void {
    EventsTracker.setLogForUserLandsOnServiceDetail({
      content_id: String(told.id ?? ""),
      name: this.props.serviceName,
      quantity: told.min_quantity ?? 0,
      value: told.min_price ?? 0,
    });
    EventsTracker.setLogForServiceDetailLanding({
      source: "_ServiceDetailViewState",
      service_id: id ?? 0,
      service_name: name ?? "",
    });
  }
}

/** All about one service, with the way into the cart. */
export const ServiceDetailView = observer(function ServiceDetailView(props: ServiceDetailViewProps) {
  const state = useViewState((context) => new ServiceDetailViewState(context, props));
  return (
    <Page
      appBar={CommonAppBar.getAppBar(props.serviceName ?? "", { elevation: 2 })}
      bottom={<BottomBar state={state} />}
      overlay={state.isLoading && <LoadingViewTransparent isVisible />}
    >
      <Body state={state} />
    </Page>
  );
});

const Body = observer(function Body({ state }: { state: ServiceDetailViewState }) {
  switch (state.screenState) {
    case ScreenStates.HAS_DATA:
      return <ServiceDetailSections state={state} />;
    // No shared service and a failed load look the same to the customer. The page handed on has
    // the same props, so it would load the same service.
    case ScreenStates.NO_DATA:
    case ScreenStates.ON_ERROR:
      return <ErrorView screen={<ServiceDetailView {...state.props} />} />;
    case ScreenStates.NO_INTERNET:
      return <NoInternetView screen={<ServiceDetailView {...state.props} />} />;
    default:
      return <LoadingView />;
  }
});

const BottomBar = observer(function BottomBar({ state }: { state: ServiceDetailViewState }) {
  // No bar until a service has been found, so nothing can be ordered while the page loads or after
  // a first load that failed.
  if (!state.service) return null;
  // Such a service needs its questions answered first, so the button leads to them and skips
  // onAction; every other type gets the order buttons.
  if (state.service.variable_type === "Options") {
    return <CommonBottomButton text="CONTINUE" onTap={state.openQuestions} />;
  }
  return <ServiceOrderBottomView onAction={(type) => void state.onAction(type)} />;
});
