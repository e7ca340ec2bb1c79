import type { RouteName } from "toolkit/navigator.ts";
import { wait } from "toolkit/clock.ts";
import { holdsMobileNumber } from "toolkit/typed.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import { LoginRepository } from "../../../repository/login_repository.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { generalError } from "../../../repository/reply.ts";
import { Network } from "../../../utils/networking/network.ts";
import { OtpView } from "../../screens.tsx";
import { signInStep } from "../after_sign_in.tsx";
import type { PhoneInterface } from "./phone_interface.ts";

/** What the number is asked for. Empty texts for a plain sign-in by phone. */
export interface PhoneStepInputs {
  /** "facebook" or "gmail" when the verified number registers such an account. */
  loginType?: string;
  /** Of the social account. */
  token?: string;
  /** "customer-app" for a registration. */
  from?: string;
  email?: string;
  /** The route to come back to after the sign-in. */
  fromScreen?: RouteName;
  /** A signed-in customer without a number gives one to order. */
  isFromOrderJourney?: boolean;
}

export class PhonePresenter {
  private readonly view: PhoneInterface;
  private readonly inputs: PhoneStepInputs;
  private readonly repository = new LoginRepository();
  /** Whoever corrects their number doesn't wait for the code to the one before. */
  private wanted = "";

  constructor(view: PhoneInterface, inputs: PhoneStepInputs) {
    this.view = view;
    this.inputs = inputs;
  }

  validateNumber(text: string): boolean {
    return holdsMobileNumber(text);
  }

  /** `mobile` is "+88" and eleven digits. */
  async shootOtp(mobile: string, screen: ViewContext): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    this.view.onShowLoader(true);
    this.wanted = mobile;
    const reply = await this.repository.getGenerateOtpTokenData();
    if (!reply.ok) {
      this.view.onShowLoader(false);
      return this.view.onError(reply.message, -999);
    }
    // The code can take long to be sent; the screen doesn't wait for it.
    void wait(1000).then(() => this.view.onShowLoader(false));
    await this.sendCode(reply.data.token ?? "", mobile, screen);
  }

  private async sendCode(apiToken: string, mobile: string, screen: ViewContext): Promise<void> {
    const reply = await this.repository.shootOtp({ apiToken, mobile });
    if (mobile !== this.wanted) return;
    if (reply.ok) {
      const { message, canRetryAfter } = reply.data;
      if (message?.toLowerCase().includes("good")) this.openOtpStep(apiToken, mobile, canRetryAfter ?? 0, screen);
      else this.view.onError(generalError, -999);
      return;
    }
    const { code, message, retryAfter } = reply;
    // A code was sent a moment ago: it still counts.
    if (code === 429) this.openOtpStep(apiToken, mobile, retryAfter, screen);
    else this.view.onError(message, -999);
    EventsTracker.logForFormSubmissionError({ code, message, source: "PhoneNumberView" });
  }

  private openOtpStep(apiToken: string, mobile: string, retryAfter: number, screen: ViewContext): void {
    // The customer has left, or a second tap has opened the step already.
    if (!screen.onTop) return;
    const { inputs } = this;
    const view = <OtpView {...inputs} apiToken={apiToken} mobile={mobile} retryAfter={retryAfter} />;
    void NavigationUtil.goToNextScreen(view, { data: signInStep() });
  }
}
