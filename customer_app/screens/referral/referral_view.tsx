/*
 * Shows customers their referral code with buttons to copy or share it, and shows guests a sign-in
 * view in its place. The state starts the presenter and is also the view that the presenter
 * answers, so each callback changes fields and the observers draw the result. A sign-in event
 * sends the state round the same path again, which is how a guest gets to the code without
 * reopening the screen.
 */
import { observer } from "mobx-react-lite";
import { copyText } from "toolkit/clipboard.ts";
import { snackBar } from "toolkit/messages.tsx";
import { shareText } from "toolkit/share.ts";
import { Button } from "toolkit/ui/button.tsx";
import { FittedText } from "toolkit/ui/fitted_text.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import picture from "../../assets/images/promo_n_referral.svg";
import { Config } from "../../utils/config.ts";
import { EventBusUtils, GuestLoginInfo } from "../../utils/event_bus_utils.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { GuestLoginView } from "../../widgets/guest_login_view.tsx";
import type { ReferralInterface } from "./referral_interface.ts";
import { ReferralPresenter } from "./referral_presenter.ts";

class ReferralViewState implements ReferralInterface, ViewState {
  /**
   * Shown until the presenter answers; `hasCode` is still false then, so both buttons stay
   * disabled.
   */
  code = "TEST CODE";
  /** Without one there is nothing to copy or to share. */
  hasCode = false;
  /**
   * Starts as true, so the code layout comes first and gives way once the stored login says guest.
   */
  isLoggedIn = true;
  isLoading = false;
  private readonly context: ViewContext;
  private readonly source: string;
  /**
   * Created before the constructor body runs. That works because the presenter only stores `this`
   * and calls nothing on it yet.
   */
  private readonly presenter = new ReferralPresenter(this);

  constructor(context: ViewContext, source: string) {
    this.context = context;
    this.source = source;
    observeState(this);
  }

  initState(): void {
    // Listening starts before the first `getCode`, so a sign-in during that read is not missed.
    this.context.whenGone(
      EventBusUtils.getInstance().on(GuestLoginInfo, ({ isTrue }) => {
        // An event that doesn't report a sign-in leaves the guest view as it is.
        if (!isTrue) return;
        this.isLoggedIn = true;
        void this.presenter.getCode();
      }),
    );
    EventsTracker.setLogForReferLanding({ medium: this.source });
    void this.presenter.getCode();
  }

  onReferralSuccess(code: string): void {
    this.code = code;
    this.hasCode = true;
  }

  /**
   * The word "Error" takes the code's place on screen, and clearing `hasCode` keeps it from being
   * copied or shared.
   */
  onReferralError(): void {
    this.code = "Error";
    this.hasCode = false;
  }

  onGuestLogin(): void {
    this.isLoggedIn = false;
  }

  /**
   * Handed to `GuestLoginView` as a bare method, so `this` must already be bound. The flag puts
   * the loading overlay over the page.
   */
  onLoading(isLoading: boolean): void {
    this.isLoading = isLoading;
  }

  copy(): void {
    void copyText(this.code);
    snackBar.show("Refer Code successfully copied", { background: "#000000", milliseconds: 1000 });
  }

  share(): void {
    void shareText(
      "Hello friend, I'm giving you maximum of 100 TK off on your first two orders from Zelvo. " +
        `To accept, use MY CODE: ${this.code} as a promo code after SignIn. ` +
        `Download the app from here: ${Config.storeUrl}`,
    );
  }
}

/** The customer's own code, to be copied or sent to friends. `source` names who opened the screen. */
export const ReferralView = observer(function ReferralView({ source }: { source: string }) {
  const state = useViewState((context) => new ReferralViewState(context, source));
  return (
    <Page
      appBar={CommonAppBar.getAppBar("Refer & Get Discount")}
      overlay={state.isLoading && <LoadingViewTransparent isVisible />}
    >
      {state.isLoggedIn ? <Referral state={state} /> : <GuestLoginView onLoading={state.onLoading} />}
    </Page>
  );
});

/**
 * An observer of its own, so a new code or `hasCode` redraws this part even though the parent
 * reads neither.
 */
const Referral = observer(function Referral({ state }: { state: ReferralViewState }) {
  return (
    <div className="px-4 py-6">
      <p className="text-center text-base/[1.6] text-balance text-ink-soft">
        Celebrate friendship. Send your friends free services and get free services for yourself too.
      </p>
      <img src={picture} alt="" className="mx-auto my-8 h-[200px]" />
      <h2 className="mb-3 text-center text-sm text-ink-muted">Your refer ID</h2>
      <div className="grid h-12 grid-cols-2 gap-3">
        <p className="min-w-0 rounded-lg border border-dashed border-line-strong bg-surface px-2 font-bold whitespace-nowrap select-text">
          <FittedText text={state.code} fontSize={16} />
        </p>
        <Button kind="outlined" disabled={!state.hasCode} onTap={state.copy}>
          COPY TEXT
        </Button>
      </div>
      <Button className="mt-6" disabled={!state.hasCode} onTap={state.share}>
        SHARE NOW
      </Button>
    </div>
  );
});
