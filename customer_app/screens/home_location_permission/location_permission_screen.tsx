/*
 * Offers three ways on to the home: the current position, a search, or the default location. The
 * state class is also the presenter's listener: takeCurrentLocation starts the reading, and the
 * outcome comes back through the on... methods. A failed reading ends in skip, just as the button
 * does. Answers that arrive after the screen has gone are dropped by checking whether the context
 * is still mounted.
 */
import { observer } from "mobx-react-lite";
import { wait } from "toolkit/clock.ts";
import { toast } from "toolkit/messages.tsx";
import type { Position } from "toolkit/position.ts";
import { Button } from "toolkit/ui/button.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import picture from "../../assets/images/location_permission.svg";
import { LocationUtil } from "../../utils/location_util.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { Network } from "../../utils/networking/network.ts";
import type { LocationInterface } from "../location/location_interface.ts";
import { LocationPresenter } from "../location/location_presenter.ts";
import { LandingView, LocationSelectionScreen } from "../screens.tsx";

class LocationPermissionScreenState implements LocationInterface, ViewState {
  isLoading = false;
  private readonly context: ViewContext;
  /**
   * Field initializers run before the constructor's body, so the presenter receives this object
   * while its context is still unset.
   */
  private readonly presenter = new LocationPresenter(this);
  /**
   * Set by the first skip and not reset, so a failed reading and a tap on the button can't both
   * open the home.
   */
  private isLeaving = false;

  constructor(context: ViewContext) {
    this.context = context;
    observeState(this);
  }

  initState(): void {
    // While a reading runs, back swaps this entry for a new copy of the screen, which begins
    // without the loading overlay. Otherwise false leaves the press to its usual course.
    this.context.guardBack(() => {
      if (!this.isLoading) return false;
      // What comes of the question now is for a screen that is gone.
      this.context.navigator.replace(this.context.entry, <LocationPermissionScreen />, { transition: "none" });
      return true;
    });
  }

  /**
   * The button is handed the bare method, so `this` must already be bound to the state when it
   * renders.
   */
  takeCurrentLocation(): void {
    void this.presenter.getCurrentLocationData();
  }

  async searchLocation(): Promise<void> {
    // The search screen opens only once the network check has passed.
    if (!(await Network.instance.checkNetworkWithToast())) return;
    void NavigationUtil.goToNextScreen(<LocationSelectionScreen purpose="toHomeLocationSet" fromScreen="from Home" />);
  }

  /** Goes on with the default location. */
  async skip(): Promise<void> {
    if (this.isLeaving) return;
    this.isLeaving = true;
    // The default is stored before the home opens. If the screen goes during the half second that
    // follows, the home isn't opened from here, but the default stays set.
    await LocationUtil.setDefaultLocation();
    await wait(500);
    if (!this.context.mounted) return;
    NavigationUtil.navigatorKey.replaceAll(<LandingView fromScreen="Location Permission Screen" />, {
      name: "home-page",
      transition: "platform",
    });
  }

  onShowLoading(isLoading: boolean): void {
    this.isLoading = isLoading;
  }

  onCurrentLocationSuccess({ latitude: lat, longitude: lng, isRough }: Position): void {
    // A position that arrives after back has replaced the screen must not go on to the address
    // lookup, or it would act over the new copy.
    if (!this.context.mounted) return;
    void this.presenter.getGeoAddress(this.context, { purpose: "toHomeLocationSet", lat, lng, isRough });
  }

  /**
   * Goes on without asking the customer again. If a skip is already under way, only the message is
   * added, since isLeaving stops the second one.
   */
  onCurrentLocationError(): void {
    if (!this.context.mounted) return;
    toast.show("Failed to get current location. Continuing with default location.", { milliseconds: 3500 });
    void this.skip();
  }
}

/** Asks where the customer is, before the first home. */
export const LocationPermissionScreen = observer(function LocationPermissionScreen() {
  const state = useViewState((context) => new LocationPermissionScreenState(context));
  return (
    <Page overlay={state.isLoading && <LoadingViewTransparent isVisible />}>
      <div className="flex min-h-full flex-col items-center justify-center p-4 text-center">
        <img src={picture} alt="" width={200} height={200} />
        <h1 className="mt-6 text-xl font-bold">Location access is Important</h1>
        <p className="mt-3 max-w-80 text-sm/[1.6] text-ink-soft">
          Where do you want to take the service? Search your location or select your location from map. You can change
          the location later at any time.
        </p>
        <div className="mt-8 flex w-full flex-col gap-3">
          <Button onTap={state.takeCurrentLocation}>
            My current location
          </Button>
          <Button kind="outlined" onTap={() => void state.searchLocation()}>
            Search Location
          </Button>
          <Button kind="plain" onTap={() => void state.skip()}>
            Skip for now
          </Button>
        </div>
      </div>
    </Page>
  );
});
