/*
 * Keeps the state of the home in one observed object and draws the page from it. The presenter
 * reports to that object, which sets the screen state, the settings and the ads; the body picks
 * its layout by the screen state and the list draws the merged entries. Loading begins when the
 * update check answers, and again when a refresh comes over the event bus. Open orders and bills
 * load separately and report their failures inside the list. A job to rate is held until the home
 * is on top.
 */
import { observer } from "mobx-react-lite";
import { type ReactNode, useRef } from "react";
import { usePainted } from "toolkit/after_paint.ts";
import type { Loaded } from "toolkit/loaded.ts";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import AllServices from "../../assets/images/bottom_more_inactive.svg?react";
import type { Settings } from "../../models/home_settings_responses/home_settings_responses.ts";
import type { RatingResponse, RatingReviewJob } from "../../models/rating_response.ts";
import { EventBusUtils, GuestLoginInfo, HomeRefresh, SliderOffManage } from "../../utils/event_bus_utils.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { GuestUserLoginManager } from "../../utils/guest_user_login_manager.tsx";
import { LifecycleEventHandler } from "../../utils/life_cycle_handler.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { AppUpdateDialog } from "../../widgets/app_update_dialog.tsx";
import { AllTopServices } from "../../widgets/top_services/all_top_services.tsx";
import { NewBrandingTopFrameBgWidget } from "../../widgets/top_services/new_branding_top_frame_bg_widget.tsx";
import { AdAnalytics } from "../ad_banner/ad_anlytics.ts";
import { AdBannerView } from "../ad_banner/ad_banner_view.tsx";
import type { GroupedAds } from "../ad_banner/model/ad_banner_response.ts";
import { useFullyVisible } from "../ad_banner/use_fully_visible.ts";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import { LandingView, ZpayDashBoardView } from "../screens.tsx";
import type { HomeInterface } from "./home_interface.ts";
import { type HomeEntry, homeList } from "./home_list.ts";
import { HomePresenter } from "./home_presenter.tsx";
import { OpenBusiness } from "./open_business.ts";
import { rememberAskedFor, wasAskedFor } from "./asked_ratings.ts";
import { RatingPrompt } from "./rating_prompt.tsx";
import { HomeSettingsBanner } from "./widgets/home_settings_banner.tsx";
import { HomeSettingsCategoryGroupNew } from "./widgets/home_settings_category_group_new.tsx";
import { HomeSettingsGridNew } from "./widgets/home_settings_grid_new.tsx";
import { HomeSettingsMenu } from "./widgets/home_settings_menu.tsx";
import { HomeOngoingOrders } from "./widgets/home_settings_ongoingorder.tsx";
import { HomeSettingsPaymentDue } from "./widgets/home_settings_payment_due.tsx";
import { HomeSettingsSlider } from "./widgets/home_settings_slider_new.tsx";
import { HomeShimmerLoader } from "./widgets/home_shimmer.tsx";
import { LocationTopBarNew } from "./widgets/location_topbar.tsx";
import { NeedHelpCard } from "./widgets/need_help_card.tsx";

export interface HomeViewProps {
  /** The screen or the tab that was shown before. */
  fromScreen: string;
}

/**
 * Serves as the presenter's view and as the source that the components below read.
 */
class HomeViewState implements ViewState, HomeInterface {
  screenState: ScreenStates = ScreenStates.LOADING_START;
  settings: Settings | undefined = undefined;
  ads: GroupedAds = new Map();
  readonly source: string;
  readonly presenter: HomePresenter;
  readonly openBusiness: OpenBusiness;
  private readonly context: ViewContext;
  private jobToRate: RatingReviewJob | undefined = undefined;
  private scrollTimer: ReturnType<typeof setTimeout> | undefined = undefined;

  constructor(context: ViewContext, { fromScreen }: HomeViewProps) {
    this.context = context;
    this.source = fromScreen;
    // The object is handed over before it is complete, which works because the presenter's
    // constructor merely stores it.
    this.presenter = new HomePresenter(this);
    this.openBusiness = OpenBusiness.of(context.entry);
    // Comes last, when the fields have their values. onScroll and askForRating are passed on as
    // bare functions and use this, so they must stay bound to the object.
    observeState(this);
  }

  /**
   * Derived from both sources, so settings and ads may arrive in either order. Until there are
   * settings the section list counts as empty.
   */
  get entries(): HomeEntry[] {
    return homeList(this.settings?.sections ?? [], this.ads);
  }

  initState(): void {
    EventsTracker.setLogForHomePageLanding({ medium: this.source });
    // The first load waits for the answer of the update check, and a critical update keeps it from
    // starting. The answer may come after the view is gone, hence the look at mounted.
    void new AppUpdateDialog((isCritical) => {
      if (!isCritical && this.context.mounted) this.loadAll();
    }).getCriticalUpdateInfo();

    const bus = EventBusUtils.getInstance();
    this.context.whenGone(bus.on(HomeRefresh, ({ isTrue }) => isTrue && this.reload()));
    // A guest's login is passed on as a refresh, so this home reloads through the subscription
    // above and other listeners of HomeRefresh hear of it too.
    this.context.whenGone(bus.on(GuestLoginInfo, ({ isTrue }) => isTrue && bus.fire(new HomeRefresh())));
    // Fires the same event as onVisibility, so sliders are told to rest both when the app is
    // paused and when the page is not fully visible.
    const lifecycle = new LifecycleEventHandler({
      onResumed: () => bus.fire(new SliderOffManage(true)),
      onPaused: () => bus.fire(new SliderOffManage(false)),
    });
    this.context.whenGone(lifecycle.listen());
    // Gives a job another chance that arrived while something covered the home and was kept in
    // jobToRate.
    this.context.watchTop(this.askForRating);
    this.context.keepFresh(() => this.openBusiness.load());
  }

  dispose(): void {
    // A timer still running would log a scroll for a home that is gone.
    clearTimeout(this.scrollTimer);
    void CartDataManager.instance.updateCartSelectStatus();
  }

  private reload(): void {
    // Whoever asks for it may be about to put a new home in the place of this one.
    setTimeout(() => {
      if (this.context.mounted) this.loadAll();
    });
  }

  private loadAll(): void {
    this.presenter.loadAll();
    this.openBusiness.load();
  }

  /** A home that is shown stays while it is compared with the server's. */
  showLoader(): void {
    // After an error, a lost network or an empty reply, a new load does go back to the loading
    // state.
    if (this.screenState !== ScreenStates.HAS_DATA) this.screenState = ScreenStates.LOADING_START;
  }

  /**
   * With data on the screen a lost network changes nothing, so the full-page notice appears just
   * when there is no home to keep.
   */
  noInternet(): void {
    if (this.screenState !== ScreenStates.HAS_DATA) this.screenState = ScreenStates.NO_INTERNET;
  }

  onHomeSettingsSuccess(settings: Settings): void {
    // A missing list and an empty one are treated alike, and settings keeps its earlier value
    // then.
    if (settings.sections?.length) {
      this.settings = settings;
      this.screenState = ScreenStates.HAS_DATA;
    } else {
      this.screenState = ScreenStates.NO_DATA;
    }
  }

  onHomeSettingsError(): void {
    this.screenState = ScreenStates.ON_ERROR;
  }

  onAdBannerSuccess(ads: GroupedAds): void {
    this.ads = ads;
    // The groups are joined into one list for the event, in the order of the map. This runs with
    // each arrival of ads, reloads included.
    void AdAnalytics.triggerLoadAdEvent([...ads.values()].flat());
  }

  onRatingReviewShow({ job }: RatingResponse): void {
    // The newest reply wins: one without a job also clears a job that was still waiting.
    this.jobToRate = job;
    void this.askForRating();
  }

  /** Waits until nothing else is on the screen. */
  private async askForRating(): Promise<void> {
    const job = this.jobToRate;
    // onTop is read after the await, because another page or sheet may have covered the home
    // meanwhile. When this returns for that reason, jobToRate stays set for the next try. The id
    // is compared with undefined, so a job 0 would count.
    if (job?.id === undefined || (await wasAskedFor(job.id)) || !this.context.onTop) return;
    // Cleared before the sheet is shown, so a later call finds no job and doesn't open a second
    // sheet.
    this.jobToRate = undefined;
    void rememberAskedFor(job.id);
    void this.context.navigator.show("sheet", <RatingPrompt job={job} />);
  }

  async openWallet(): Promise<void> {
    // The login is read at each tap, so a guest who has signed in since reaches the wallet, and
    // others get the login dialog.
    if (await SharedPreference.isLoggedIn()) {
      void NavigationUtil.goToNextScreen(<ZpayDashBoardView openedFrom="commingSoon" />, { routeName: "zelvoPayHome" });
      return;
    }
    await GuestUserLoginManager.instance.showDialog();
  }

  onVisibility(isFull: boolean): void {
    EventBusUtils.getInstance().fire(new SliderOffManage(isFull));
  }

  /**
   * The list is taken out of the event at once, since React clears currentTarget after the handler
   * and the timer runs later. Each scroll restarts the timer, so the position is measured 250 ms
   * after the last movement.
   */
  onScroll({ currentTarget: list }: { currentTarget: Element }): void {
    clearTimeout(this.scrollTimer);
    this.scrollTimer = setTimeout(() => {
      // scrollTop can be fractional while the two heights are rounded, so the end is rarely hit
      // exactly. With heights of 2000 and 600 and a scrollTop of 1399.5 the rest is 0.5, which
      // counts as the bottom.
      const rest = list.scrollHeight - list.clientHeight - list.scrollTop;
      if (rest < 1) EventsTracker.setLogForScrollToBottom({ medium: this.source, source: "from Home" });
    }, 250);
  }
}

/** The first tab: what the marketplace offers here, and the customer's open business. */
export const HomeView = observer(function HomeView(props: HomeViewProps) {
  const state = useViewState((context) => new HomeViewState(context, props));
  const page = useRef<HTMLDivElement>(null);
  useFullyVisible(page, state.onVisibility);
  return (
    <div ref={page} className="relative flex h-full flex-col bg-white">
      <NewBrandingTopFrameBgWidget>
        <LocationTopBarNew presenter={state.presenter} />
        <AllTopServices isServicesHighlighted onTapServices={() => {}} onTapWallet={() => void state.openWallet()} />
      </NewBrandingTopFrameBgWidget>
      <Body state={state} />
    </div>
  );
});

/**
 * An observer of its own, so a change of screenState redraws this part without the top bar.
 */
const Body = observer(function Body({ state }: { state: HomeViewState }) {
  const home = <LandingView />;
  const allServicesButton = <AllServicesButton onTap={() => state.presenter.goToCategoryGroup()} />;
  switch (state.screenState) {
    case ScreenStates.HAS_DATA:
      // min-h-0 lets this box become smaller than its content, which makes it the scrolling
      // element that onScroll measures.
      return (
        <div className="min-h-0 flex-1 overflow-y-auto" onScroll={state.onScroll}>
          <SectionList state={state} />
        </div>
      );
    case ScreenStates.NO_DATA:
    case ScreenStates.ON_ERROR:
      return (
        <div className="flex min-h-0 flex-1 flex-col">
          <div className="relative min-h-0 flex-1 overflow-y-auto">
            <ErrorView screen={home} />
          </div>
          {allServicesButton}
        </div>
      );
    // Placed against the relative page element of HomeView, so it covers the top bar as well; the
    // error layout leaves the bar visible.
    case ScreenStates.NO_INTERNET:
      return (
        <div className="absolute inset-0 z-20 bg-white">
          <NoInternetView screen={home} />
        </div>
      );
    // Covers LOADING_START and any state without a case of its own.
    default:
      return (
        <div className="min-h-0 flex-1 overflow-y-auto">
          <HomeShimmerLoader />
          {allServicesButton}
        </div>
      );
  }
});

const SectionList = observer(function SectionList({ state }: { state: HomeViewState }) {
  // What fills the screen is painted first, the rest right after it.
  const entries = usePainted() ? state.entries : state.entries.slice(0, 4);
  // The entry keys let React keep the widgets when ads are put in between. A widget that draws
  // nothing leaves its wrapper empty, and empty:hidden then takes away the padding too.
  return (
    <div className="flex flex-col pt-4">
      {entries.map((entry) => (
        <div key={entry.key} className="pb-6 empty:hidden">
          {viewOf(entry, state)}
        </div>
      ))}
    </div>
  );
});

/**
 * A plain function and not a component, so what it reads from the state is tracked by SectionList.
 * A new kind of entry needs a case here, or nothing is drawn for it.
 */
function viewOf(entry: HomeEntry, state: HomeViewState): ReactNode {
  const { source } = state;
  switch (entry.kind) {
    case "slider":
      return <HomeSettingsSlider section={entry.section} source={source} />;
    case "categoryGroup":
      return <HomeSettingsCategoryGroupNew section={entry.section} />;
    case "banner":
      return <HomeSettingsBanner section={entry.section} source={source} />;
    case "menu":
      return <HomeSettingsMenu section={entry.section} source={source} />;
    case "grid":
      return <HomeSettingsGridNew section={entry.section} source={source} />;
    case "ads":
      return <AdBannerView ads={entry.ads} padding="0" />;
    case "paymentDue":
      return <HomeSettingsPaymentDue due={state.openBusiness.paymentDue} />;
    case "ongoingOrders":
      // homeList adds the bill and order entries together, so one line here can speak for both.
      return (
        <>
          <NothingKnown of={[state.openBusiness.currentOrders, state.openBusiness.paymentDue]} />
          <HomeOngoingOrders orders={state.openBusiness.currentOrders} />
        </>
      );
    case "help":
      return <NeedHelpCard />;
  }
}

/** Who has ordered would miss it here, and think that it is gone. */
const NothingKnown = observer(function NothingKnown({ of }: { of: Loaded<unknown>[] }) {
  // A value from an earlier load hides a failed refresh, and the line also disappears while a
  // retry is running.
  const lost = of.filter(({ value, hasFailed, isLoading }) => !value && hasFailed && !isLoading);
  if (!lost[0]) return null;
  // Loads again just what is lost. With two failures the line gives the reason of the first.
  const retry = () => lost.forEach((one) => void one.load());
  return (
    <div className="mx-4">
      <RetryLine look="framed" text="Some orders and bills couldn’t be loaded" reason={lost[0].reason} onRetry={retry} />
    </div>
  );
});

/**
 * Shown while the home loads and when it failed or came back empty, so the services can be reached
 * without the list.
 */
function AllServicesButton({ onTap }: { onTap: () => void }) {
  return (
    <button
      type="button"
      className="flex h-12 w-full shrink-0 items-center justify-center gap-2.5 bg-surface text-sm font-medium text-ink-soft active:brightness-95"
      onClick={onTap}
    >
      <AllServices width={20} />
      View all services
    </button>
  );
}
