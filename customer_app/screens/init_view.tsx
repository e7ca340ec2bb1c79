/*
 * Shows the splash while the version is checked and the first screen is chosen. initState starts
 * the check and the loading of the car rental ids side by side, and only the check leads on. An
 * offline or failed answer sets a flag, on which Failure covers the splash and offers a new
 * InitView. Any other answer is stored, and then route replaces the whole stack with what
 * firstScreen names, unless a link or notification has already led elsewhere.
 */
import { observer } from "mobx-react-lite";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { carryOn } from "toolkit/unfinished.ts";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import { AppUpdateData } from "../models/app_version_check_response.ts";
import type { Info } from "../models/car_rental_id_info.ts";
import { LoginRepository } from "../repository/login_repository.ts";
import { EventsTracker } from "../utils/events/events_tracker.ts";
import { LottieHelper } from "../utils/helpers/lottie_helper.tsx";
import { NavigationUtil } from "../utils/navigation_util.tsx";
import { NotificationManager } from "../utils/notification/notification_manager.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";
import { versionAnswer } from "../utils/version_check.ts";
import { firstScreen } from "./first_screen.tsx";

/**
 * A dynamic import, so the file is fetched only when the animation is first asked for.
 */
const animation = () => import("../assets/app_logos/zelvo_qiv_animation.json");
/**
 * Stored until the server's ids arrive, and used by idsOf for an id that is missing from its
 * answer.
 */
const defaults = { car_rental: "221", inside_city: "222", outside_city: "223" };

class InitViewState implements ViewState {
  connected = true;
  failed = false;
  /** Only while the version is awaited: the 47 kB that play it would hold up the next screen. */
  isAnimated = false;
  private readonly context: ViewContext;
  private readonly repository = new LoginRepository();
  private animationTimer: ReturnType<typeof setTimeout> | undefined = undefined;

  constructor(context: ViewContext) {
    this.context = context;
    observeState(this);
  }

  initState(): void {
    void this.start();
    // An answer within 300 ms clears this timer, and the animation is then not loaded at all.
    // start runs first, but checkVersion reaches its clearTimeout only after an await, when the
    // timer has long been assigned.
    this.animationTimer = setTimeout(() => (this.isAnimated = true), 300);
    this.context.whenGone(() => clearTimeout(this.animationTimer));
  }

  private async start(): Promise<void> {
    // Neither call is awaited, so a slow id request can't hold up the version check, nor the
    // reverse.
    void this.checkVersion();
    void this.loadCarRentalIds();
    await SharedPreference.setValue("emi_price", "5000");
    EventsTracker.setLogForSplashLanding({ source: "InitViewState" });
  }

  private async checkVersion(): Promise<void> {
    const answer = await versionAnswer();
    // Done for each outcome, so the animation doesn't begin after the answer is in.
    clearTimeout(this.animationTimer);
    if (answer === "offline") this.connected = false;
    else if (answer === "failed") this.failed = true;
    else {
      // Before the next screen opens: that one looks for the notice at once.
      await SharedPreference.setDataAsObject(AppUpdateData.toJson(answer), "critical_update_data");
      await this.route();
    }
  }

  private async route(): Promise<void> {
    const { screen, prepare, routeName } = await firstScreen();
    // A failed preparation is ignored: the screen opens all the same, rather than leaving the
    // customer on the splash.
    await prepare().catch(() => {});
    const notifications = NotificationManager.instance;
    // A link or a tapped notification has taken over, or a retry has replaced this splash.
    if (!(await notifications.hasLed()) && this.context.mounted) {
      NavigationUtil.navigatorKey.replaceAll(screen, { name: routeName, transition: "none" });
    }
    // Reset whether or not this splash did the navigating, but only after hasLed has answered.
    notifications.isLinkNavigation = false;
    // Much may have happened while the app was closed. The screen that opens reads it by itself.
    void carryOn();
  }

  private async loadCarRentalIds(): Promise<void> {
    // The defaults are written only when nothing is stored, so ids from an earlier run survive.
    // They also stay in use when the request below fails.
    if (!(await SharedPreference.getValue("car_rental"))) await store(defaults);
    const reply = await this.repository.getCarRentalCategoryId();
    // Items are stored one after another. Each one writes car_rental, so the last item's parent
    // decides it.
    if (reply.ok) for (const item of reply.data.info ?? []) await store(idsOf(item));
  }
}

/**
 * An item named "Inside City" with id "31" and parentId "30" gives car_rental "30" and inside_city
 * "31". For any other name the comparison is false, and spreading false adds nothing, so the
 * stored id of that city kind isn't touched.
 */
function idsOf({ id, name, parentId }: Info): Record<string, string> {
  return {
    car_rental: parentId ?? defaults.car_rental,
    ...(name === "Inside City" && { inside_city: id ?? defaults.inside_city }),
    ...(name === "Outside City" && { outside_city: id ?? defaults.outside_city }),
  };
}

async function store(values: Record<string, string>): Promise<void> {
  for (const [key, value] of Object.entries(values)) await SharedPreference.setValue(key, value);
}

/** The splash: shows the logo while the version is checked, then makes way for the first real screen. */
export const InitView = observer(function InitViewContent() {
  const state = useViewState((context) => new InitViewState(context));
  // The three dots pulse in turn, with delays of 0, 160 and 320 ms within a round of 1200 ms.
  return (
    <main className="relative flex h-full items-center justify-center bg-white">
      <div className="relative size-56">
        {/* The animation begins with this very tile. */}
        <div className="absolute top-[19.33%] left-[30%] size-[40%] rounded-[25%] bg-linear-135 from-primary-light to-primary" />
        {state.isAnimated && (
          <div className="absolute inset-0">{LottieHelper.fromAssets(animation, { repeat: false })}</div>
        )}
      </div>
      <Failure state={state} />
      <div className="absolute bottom-6 flex gap-1.5" aria-hidden="true">
        {[0, 1, 2].map((dot) => (
          <span
            key={dot}
            className="size-2 animate-[dots_1200ms_ease-in-out_infinite] rounded-full bg-primary"
            style={{ animationDelay: `${dot * 160}ms` }}
          />
        ))}
      </div>
    </main>
  );
});

const Failure = observer(function Failure({ state }: { state: InitViewState }) {
  // The flags are read here, inside an observer of its own, so a change of them redraws this part.
  if (state.connected && !state.failed) return null;
  // A retry brings a new InitView with a new state, which runs the check from the start. That is
  // why the flags are not reset anywhere.
  const again = <InitView />;
  return (
    <div className="absolute inset-0 z-10 bg-white">
      {state.failed ? <ErrorView screen={again} /> : <NoInternetView screen={again} />}
    </div>
  );
});
