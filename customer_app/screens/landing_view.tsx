/*
 * Forms the shell of the app: one tab at a time over a bottom bar. LandingViewState holds the
 * selected index and the element of that tab, and setTab replaces both, with a serial that serves
 * as React key, so the old tab is unmounted. A tap on the cart goes through the checks of
 * onCartClick before the switch. The order data on the phone is cleared when a shell starts and
 * when the last open one is disposed.
 */
import { observer } from "mobx-react-lite";
import type { ReactElement } from "react";
import { exitApp } from "toolkit/app_life.ts";
import { leaveMessageBehind, toast } from "toolkit/messages.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import HomeActive from "../assets/images/bottom_home_active.svg?react";
import HomeInactive from "../assets/images/bottom_home_inactive.svg?react";
import MoreActive from "../assets/images/bottom_more_active.svg?react";
import MoreInactive from "../assets/images/bottom_more_inactive.svg?react";
import OrderActive from "../assets/images/bottom_order_active.svg?react";
import OrderInactive from "../assets/images/bottom_order_inactive.svg?react";
import OfferActive from "../assets/svgs/offer_active.svg?react";
import OfferInactive from "../assets/svgs/offer_inactive.svg?react";
import { Config } from "../utils/config.ts";
import { EventBusUtils, HomeRefresh } from "../utils/event_bus_utils.ts";
import { EventsInitialization } from "../utils/events/events_initialization.ts";
import { CartDataManager } from "./orderjourney/cart_data_manager.ts";
import { CartIconView, CartIconViewState } from "./product/service/widgets/cart_icon_view.tsx";
import { AppCycleManagement } from "./home/utils/app_cycle_management.ts";
import { CarRentalDataManager } from "./car_rental/order_journey_manager/car_rental_data_manager.ts";
import { CheckoutView, HomeView, MoreView, OfferListView, OrderView } from "./screens.tsx";

export interface LandingViewProps {
  /** The tab to begin with; Home when absent. */
  initialIndex?: number;
  /** The screen that opened the shell. */
  fromScreen?: string;
}

interface Tab {
  label: string;
  /**
   * A function, so Config.appName is read when the title is needed and not when this module loads.
   */
  title: () => string;
  hasAppBar: boolean;
  /** A whole page, with a bar and a `main` of its own. */
  isPage?: boolean;
  /**
   * Receives the title of the tab that was left, or at first the screen that opened the shell.
   * Only the home uses it.
   */
  view: (cameFrom: string) => ReactElement;
}

/**
 * Has a name of its own because it is also the fallback for an index outside the list.
 */
const home: Tab = {
  label: "Home",
  title: () => Config.appName,
  hasAppBar: false,
  view: (cameFrom) => <HomeView fromScreen={cameFrom} />,
};
/**
 * Must match the cart's place in tabs and the gap in icons. If the cart moves, all three have to
 * change together.
 */
const cartIndex = 3;
const tabs: Tab[] = [
  home,
  { label: "Offers", title: () => "Offers For You", hasAppBar: true, view: () => <OfferListView from="from Home" /> },
  { label: "Orders", title: () => "My Orders", hasAppBar: true, view: () => <OrderView /> },
  { label: "Cart", title: () => "My Cart", hasAppBar: false, isPage: true, view: () => <CheckoutView /> },
  { label: "Menu", title: () => "MoreView", hasAppBar: false, isPage: true, view: () => <MoreView /> },
];

/** Shells that are open. While one replaces another both live for a moment, and the cart is the newer one's. */
let openShells = 0;

/** On the phone only. The promotions and schedules stay known. */
function clearOrderJourney(): void {
  CarRentalDataManager.instance.clearOrderData();
  void CartDataManager.instance.clearCart();
}

export class LandingViewState implements ViewState {
  selectedIndex: number;
  /** Made anew at each switch: tabs don't keep their state. */
  view: { element: ReactElement; serial: number };
  isLoading = false;
  /**
   * What the next tab is told it came from. It begins as fromScreen and then follows the title of
   * the shown tab.
   */
  private screenName: string;
  /**
   * With 0 here, a first back press 1.5 seconds after the page loaded would already count as the
   * second. From -Infinity the distance is infinite, so the first press only warns.
   */
  private lastBack = -Infinity;
  private readonly context: ViewContext;

  constructor(context: ViewContext, { initialIndex = 0, fromScreen = "no-screen" }: LandingViewProps) {
    this.context = context;
    this.screenName = fromScreen;
    this.selectedIndex = initialIndex;
    // Needs selectedIndex, which the tab getter reads. The first element is made with fromScreen,
    // and only then does screenName take the tab's own title.
    this.view = { element: this.tab.view(fromScreen), serial: 0 };
    this.screenName = this.tab.title();
    // Counted as soon as the shell is made, and undone in dispose. When one shell replaces another
    // the count goes 1, 2, 1, so disposing of the old one doesn't empty the new one's cart.
    openShells++;
    observeState(this);
  }

  get tab(): Tab {
    // An index without a tab, such as 9, shows the home.
    return tabs[this.selectedIndex] ?? home;
  }

  initState(): void {
    this.context.guardBack(this.onBack);
    // Clearing comes before the cart is read from the API. In the other order it could throw away
    // what was just read.
    clearOrderJourney();
    void CartDataManager.instance.getCartFromApi();
  }

  dispose(): void {
    if (--openShells === 0) clearOrderJourney();
  }

  private setTab(index: number): void {
    leaveMessageBehind();
    this.selectedIndex = index;
    // Made before screenName changes, so it still names the tab being left. Going from Orders to
    // Home with serial 4 gives HomeView "My Orders" and serial 5, and after that screenName is the
    // app's name.
    this.view = { element: this.tab.view(this.screenName), serial: this.view.serial + 1 };
    // The navigation entry has to follow each change of view, and onBack keeps to this too.
    this.context.entry.args.tab = this.view;
    this.screenName = this.tab.title();
  }

  async onItemTapped(index: number): Promise<void> {
    if (index === cartIndex) {
      // Remembers the view the wait began on. After a tab switch or a back press this.view is
      // another object, and late loading reports no longer match.
      const { view } = this;
      await CartIconViewState.onCartClick({
        fromScreen: "landingView",
        // A wait that was given up doesn't end the next one.
        onLoading: (isLoading) => this.view === view && this.setLoading(isLoading),
        onAllChecked: (passed) => passed && this.setTab(cartIndex),
      });
      return;
    }
    // Home tapped while it is shown is told to refresh and stays mounted. Any other tab tapped
    // again is made anew by setTab, apart from the cart, which goes through its checks first.
    if (index === 0 && this.selectedIndex === 0) {
      AppCycleManagement.instance.refreshHomeSettings = true;
      EventBusUtils.getInstance().fire(new HomeRefresh());
      void EventsInitialization.init();
      return;
    }
    this.setTab(index);
  }

  setLoading(isLoading: boolean): void {
    this.isLoading = isLoading;
  }

  /** Ends the wait for the cart. Leaving takes two presses within two seconds. */
  private onBack(): boolean {
    if (this.isLoading) {
      // The spread below keeps element and serial, so the key is unchanged and the tab stays
      // mounted with its state. Only the object's identity differs, and that is what the waiting
      // cart check is compared with.
      this.isLoading = false;
      // To whoever still waits for the cart this is another screen, over which nothing opens.
      this.context.entry.args.tab = this.view = { ...this.view };
      return true;
    }
    const now = performance.now();
    // After a press at 5000 ms, one at 6500 ms is 1500 ms later and exits. One at 7100 ms is 2100
    // ms later, so it warns again and becomes the new first press.
    if (now - this.lastBack < 2000) {
      void exitApp();
    } else {
      this.lastBack = now;
      toast.show("Press again to exit the program");
    }
    // The press counts as handled in each case, so back doesn't go past the shell to an earlier
    // screen.
    return true;
  }
}

/** The app's home: five tabs over one bar. */
export const LandingView = observer(function LandingView(props: LandingViewProps) {
  const state = useViewState((context) => new LandingViewState(context, props));
  const { tab, selectedIndex, view } = state;
  // A tab that is a whole page brings its own `main`, and a second one around it would nest the
  // landmarks.
  const Frame = tab.isPage ? "div" : "main";
  return (
    <div className="flex h-full flex-col bg-white">
      {tab.hasAppBar && (
        <header className="pt-safe shrink-0">
          <h1 className="flex h-14 items-center justify-center text-lg font-bold">{tab.title()}</h1>
        </header>
      )}
      <Frame key={view.serial} className="relative min-h-0 flex-1">
        {view.element}
      </Frame>
      <nav
        aria-label="Main"
        className={`z-10 flex h-[60px] shrink-0 bg-white ${selectedIndex === cartIndex ? "border-t border-line" : "shadow-[0_-2px_16px_rgb(20_26_51/0.12)]"}`}
      >
        {tabs.map(({ label }, index) => (
          <button
            key={label}
            type="button"
            aria-current={index === selectedIndex ? "page" : undefined}
            className={`flex flex-1 flex-col items-center justify-center gap-1 text-[10px] uppercase text-ink ${index === selectedIndex ? "font-medium" : ""}`}
            onClick={() => void state.onItemTapped(index)}
          >
            <TabIcon index={index} isSelected={index === selectedIndex} />
            {label}
          </button>
        ))}
      </nav>
      {state.isLoading && <LoadingViewTransparent isVisible />}
    </div>
  );
});

/** Where they are absent, the cart draws its own. */
const icons = [
  { Active: HomeActive, Inactive: HomeInactive },
  { Active: OfferActive, Inactive: OfferInactive },
  { Active: OrderActive, Inactive: OrderInactive },
  undefined,
  { Active: MoreActive, Inactive: MoreInactive },
];

/**
 * The icons are matched to the tabs by position alone, so both lists must keep the same order. The
 * entry left undefined takes the first branch, where CartIconView draws the icon in a box of the
 * same height.
 */
function TabIcon({ index, isSelected }: { index: number; isSelected: boolean }) {
  const icon = icons[index];
  if (!icon) {
    return (
      <span className="flex h-6 items-center">
        <CartIconView fromScreen="landingView" isSelected={isSelected} />
      </span>
    );
  }
  const Icon = isSelected ? icon.Active : icon.Inactive;
  return <Icon width={24} />;
}
