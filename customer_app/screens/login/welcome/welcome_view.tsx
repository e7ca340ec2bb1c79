import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { watchForeground } from "toolkit/app_life.ts";
import { Button } from "toolkit/ui/button.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import Logo from "../../../assets/app_logos/zelvo_name_white.svg?react";
import { LoginRepository } from "../../../repository/login_repository.ts";
import { Config } from "../../../utils/config.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { Network } from "../../../utils/networking/network.ts";
import { SharedPreference } from "../../../utils/shared_preference/shared_preference.ts";
import { AppUpdateDialog } from "../../../widgets/app_update_dialog.tsx";
import { navigateHomeCheckingLocation } from "../after_sign_in.tsx";
import { FacebookIcon, GoogleIcon, PhoneIcon } from "../login_icons.tsx";
import { TermsLine } from "../terms_line.tsx";
import type { LoginInterface } from "./login_interface.ts";
import { LoginPresenter } from "./login_presenter.tsx";
import picture from "./welcome.svg";

/** What a slow phone may take to list its accounts, and to name the one that was chosen. */
const patienceMs = 8000;

class WelcomeViewState implements LoginInterface, ViewState {
  isLoading = false;
  /** Made once the notice of a newer version has been looked for. */
  presenter: LoginPresenter | undefined = undefined;
  private isAsking = false;
  /** On the clock of `performance`. */
  private answersUntil = 0;
  private readonly context: ViewContext;

  constructor(context: ViewContext) {
    this.context = context;
    observeState(this);
  }

  initState(): void {
    this.context.whenGone(watchForeground(this.onForeground));
    void new AppUpdateDialog(() => (this.presenter = new LoginPresenter(this, new LoginRepository()))).getCriticalUpdateInfo();
    EventsTracker.setLogForLandingOnLandingPage({ source: "_WelcomeViewState" });
  }

  onShowLoading(isLoading: boolean): void {
    this.isLoading = isLoading;
  }

  async skip(): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    await SharedPreference.setBool("is_guest_logged_in");
    EventsTracker.setLogForSkipLoginOnLandingPage();
    await navigateHomeCheckingLocation("LandingView");
  }

  continueWithPhone(): void {
    void this.presenter?.navigateToPhoneNumberView();
    EventsTracker.setLogForSelectLoginOnLandingPage({ option: "phone" });
  }

  /** Accounts are asked for once, however long the phone takes to list them, and the sign-in after them. */
  async askOnce(signIn: () => Promise<void>): Promise<void> {
    if (this.isAsking && performance.now() < this.answersUntil) return;
    this.isAsking = true;
    this.answersUntil = performance.now() + patienceMs;
    await signIn().finally(() => (this.isAsking = false));
  }

  private onForeground(isInFront: boolean): void {
    // A list that was chosen from gives way to the app, and its answer follows. One that was left by the home key is gone.
    if (isInFront) this.answersUntil = performance.now() + patienceMs;
    else this.isAsking = false;
  }

  async continueWithGoogle(): Promise<void> {
    await this.presenter?.googleLoginVerification();
    EventsTracker.setLogForSelectLoginOnLandingPage({ option: "google" });
  }

  async continueWithFacebook(): Promise<void> {
    const asked = this.presenter?.fbLoginVerification();
    EventsTracker.setLogForSelectLoginOnLandingPage({ option: "facebook" });
    await asked;
  }
}

/** The first screen of someone new: sign in, or look around as a guest. */
export const WelcomeView = observer(function WelcomeView() {
  const state = useViewState((context) => new WelcomeViewState(context));
  return (
    <main className="flex h-full flex-col overflow-y-auto bg-white">
      {/* As square as its picture, in whose lower part people stand: a longer text makes the sky higher. */}
      <header className="relative aspect-square w-full shrink-0 pb-[58%]" style={{ background: "#a80a52" }}>
        <img src={picture} alt="" className="absolute inset-x-0 bottom-0 w-full" fetchPriority="high" />
        <div className="pt-safe relative flow-root">
          <button
            type="button"
            className="reach relative float-right mt-4 mr-4 h-9 rounded-full bg-white/20 px-5 text-sm font-medium text-white active:bg-white/35"
            onClick={() => void state.skip()}
          >
            Skip
          </button>
          <Logo label={Config.appName} className="mt-7 ml-5 h-11" />
          <p className="mt-2 px-6 text-base/[1.4] font-medium text-balance text-white">
            Hire reliable service experts for your home &amp; office.
          </p>
        </div>
      </header>
      <div
        className="relative -mt-px flex flex-1 flex-col items-center bg-white px-6 pt-6"
        // Without a presenter a tap would be lost.
        style={{ pointerEvents: state.presenter ? undefined : "none" }}
      >
        <Button icon={<PhoneIcon />} onTap={state.continueWithPhone}>
          Continue with Phone
        </Button>
        <div className="my-6 flex w-full items-center gap-3 text-sm text-ink-muted">
          <span className="h-px flex-1 bg-line" />
          or Connect with
          <span className="h-px flex-1 bg-line" />
        </div>
        <div className="flex gap-4">
          <SocialButton label="Google" onTap={() => void state.askOnce(state.continueWithGoogle)}>
            <GoogleIcon size={26} />
          </SocialButton>
          <SocialButton label="Facebook" onTap={() => void state.askOnce(state.continueWithFacebook)}>
            <FacebookIcon size={26} />
          </SocialButton>
        </div>
        <TermsLine presenter={state.presenter} className="mt-auto pt-5 pb-5" />
      </div>
      {state.isLoading && <LoadingViewTransparent isVisible />}
    </main>
  );
});

function SocialButton({ label, onTap, children }: { label: string; onTap: () => void; children: ReactNode }) {
  return (
    <button
      type="button"
      aria-label={`Continue with ${label}`}
      className="flex size-14 items-center justify-center rounded-2xl border border-line bg-white active:bg-surface"
      onClick={onTap}
    >
      {children}
    </button>
  );
}
