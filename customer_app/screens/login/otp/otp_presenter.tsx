/*
 * Checks a one-time code and trades the authorization code it yields for one of four endings: a
 * new phone number for an order, a registration through one of two outside accounts, or a plain
 * login. The last three meet in onReply, which saves the login and then leaves the sign-in or asks
 * for the profile. The loader that validate turns on stays on through the follow-up request, so
 * each ending has to turn it off. Failures after the check go through giveUp, which also tells the
 * view that the code is spent.
 */
import { toast } from "toolkit/messages.tsx";
import type { ViewContext } from "toolkit/view_state.ts";
import type { Info, LoginResponse } from "../../../models/login_response.ts";
import { LoginRepository } from "../../../repository/login_repository.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { generalError } from "../../../repository/reply.ts";
import { Network } from "../../../utils/networking/network.ts";
import { SharedPreference } from "../../../utils/shared_preference/shared_preference.ts";
import { saveLoginInformation } from "../../../utils/sign_in.ts";
import { ProfileCompleteView } from "../../screens.tsx";
import { leaveSignIn, signInStep } from "../after_sign_in.tsx";
import type { PhoneStepInputs } from "../phone/phone_presenter.tsx";
import type { OtpInterface } from "./otp_interface.ts";

/** Checks the one-time code, then finishes what the phone step was opened for. */
export class OtpPresenter {
  private readonly view: OtpInterface;
  private readonly inputs: PhoneStepInputs;
  private readonly repository = new LoginRepository();
  private isValidating = false;

  constructor(view: OtpInterface, inputs: PhoneStepInputs) {
    this.view = view;
    this.inputs = inputs;
  }

  /** A code typed and the same code out of the SMS sign in once. */
  async validateOtp(apiToken: string, mobile: string, otp: string, screen: ViewContext): Promise<void> {
    // A second call is dropped, not queued. The flag covers the follow-up requests too, because
    // validate awaits them.
    if (this.isValidating) return;
    this.isValidating = true;
    try {
      await this.validate(apiToken, mobile, otp, screen);
    } finally {
      // Released on early returns and on exceptions as well; otherwise no further code could be
      // tried on this page.
      this.isValidating = false;
    }
  }

  private async validate(apiToken: string, mobile: string, otp: string, screen: ViewContext): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    this.view.onShowLoader(true);
    this.view.onStart();
    const reply = await this.repository.validateOtp({ apiToken, mobile, otp });
    // Who has left doesn't want to be signed in any more.
    if (!screen.mounted) return;
    this.view.updateButtonState(true);
    if (reply.ok) {
      const { authorizationCode } = reply.data;
      const { isFromOrderJourney, loginType } = this.inputs;
      // The order journey comes before the login type, since there the customer is already signed
      // in and only the number changes.
      if (isFromOrderJourney) await this.updateNumber(authorizationCode, mobile, screen);
      else if (loginType === "facebook") await this.registerWithFb(screen, authorizationCode);
      else if (loginType === "gmail") await this.registerWithGmail(screen, authorizationCode);
      else await this.loginWithOtp(authorizationCode, screen);
      return;
    }
    const { code, message } = reply;
    this.view.onShowLoader(false);
    // 406 shows the reply's message as a wrong code and 429 reports the block; other codes end in
    // a toast. All of them are logged below.
    if (code === 406) this.view.wrongOtp(message);
    else if (code === 429) this.view.onOtpBlock();
    else toast.show(message);
    EventsTracker.logForFormSubmissionError({ code, message, source: "OTPView" });
  }

  async resendOtp(apiToken: string, mobile: string): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    this.view.onStart();
    this.view.onShowLoader(true);
    const reply = await this.repository.shootOtp({ apiToken, mobile });
    this.view.onShowLoader(false);
    this.view.updateButtonState(true);
    EventsTracker.setLogForResendOTP({ is_any_error: reply.ok, message: reply.ok ? "success" : generalError });
    // Too many requests lead to the block; after other failures the view learns how many seconds
    // to wait before the next try.
    if (!reply.ok) return reply.code === 429 ? this.view.onOtpBlock() : this.view.canRetryAfter(reply.retryAfter);
    const { message, canRetryAfter } = reply.data;
    // A reply that is ok isn't enough: its message must contain "good" in upper or lower case.
    // Without it, or with no message at all, the general error is shown and no waiting time is
    // set.
    if (message?.toLowerCase().includes("good")) return this.view.canRetryAfter(canRetryAfter ?? 0);
    toast.show(generalError);
    EventsTracker.setLogForResendOTP({ is_any_error: false, message: generalError });
  }

  async loginWithOtp(kitCode: string, screen: ViewContext): Promise<void> {
    if (!(await this.isOnline())) return;
    this.view.onStart();
    const reply = await this.repository.login({ kitCode });
    // The page may have been left during the request; then the login is neither saved nor followed
    // by a change of page.
    if (!screen.mounted) return;
    if (reply.ok) return this.onReply(reply.data, "otp", screen);
    this.failed(reply.message);
  }

  async registerWithFb(screen: ViewContext, kitCode: string): Promise<void> {
    // When offline, isOnline has already cleared the loader and marked the code as used, so there
    // is nothing left to do here.
    if (!(await this.isOnline())) return;
    const { token = "", from = "" } = this.inputs;
    const reply = await this.repository.fbRegistration({ accessToken: token, kitCode, from });
    if (!screen.mounted) return;
    if (reply.ok) await this.onReply(reply.data, "fb", screen);
    else this.failed(reply.message);
  }

  async registerWithGmail(screen: ViewContext, kitCode: string): Promise<void> {
    if (!(await this.isOnline())) return;
    const { email = "", token = "", from = "" } = this.inputs;
    const reply = await this.repository.gmailRegistration({ email, idToken: token, kitCode, from });
    if (!screen.mounted) return;
    if (reply.ok) await this.onReply(reply.data, "google", screen);
    else this.failed(reply.message);
  }

  /** Gives a signed-in customer the number that an order needs. */
  async updateNumber(kitCode: string, mobile: string, screen: ViewContext): Promise<void> {
    const jwt = await this.repository.getJwt();
    if (!screen.mounted) return;
    if (!jwt.ok) return this.failed(jwt.message);
    // The new token is stored before the request that changes the number begins.
    await SharedPreference.setValue("jwt", jwt.data.token ?? "");
    await this.phoneUpdateApiCall(kitCode, mobile, screen);
  }

  private async phoneUpdateApiCall(kitCode: string, mobile: string, screen: ViewContext): Promise<void> {
    const reply = await screen.whileLoading("Please wait...", () => this.repository.updatePhoneNumber({ kitCode }));
    if (!reply.ok) return this.failed(reply.message);
    this.view.onShowLoader(false);
    // Saved only after the server has accepted the number, and before the screen that needs it
    // comes back into view.
    await SharedPreference.setValue("phone", mobile);
    NavigationUtil.popUntil(this.inputs.fromScreen);
  }

  private async onReply({ info, message }: LoginResponse, method: string, screen: ViewContext): Promise<void> {
    this.view.onShowLoader(false);
    this.view.updateButtonState(true);
    // A successful reply can still lack the customer's info; then nobody is signed in and the
    // message, or the general error, is shown.
    if (info) await this.onLoginSuccess(screen, info, method);
    else toast.show(message || generalError);
  }

  async onLoginSuccess(screen: ViewContext, info: Info, method: string): Promise<void> {
    // Has to finish first: leaveSignIn goes on to merge the guest's cart and tells the open
    // screens that somebody has signed in.
    await saveLoginInformation(info);
    const { fromScreen } = this.inputs;
    // A customer with a name is done. Without one the profile page follows, and it receives the
    // info, the return route and the method.
    if (info.name) return leaveSignIn(fromScreen, "OtpView");
    // Takes the place of the code page, so going back doesn't lead to a spent code. The new entry
    // carries the sign-in mark by which leaveSignIn finds the pages to close.
    screen.navigator.replace(
      screen.entry,
      <ProfileCompleteView info={info} fromClassRoute={fromScreen} registrationMethod={method} />,
      { args: signInStep() },
    );
  }

  /** The connection can go between the check of the code and what follows. */
  private async isOnline(): Promise<boolean> {
    const isOnline = await Network.instance.checkNetworkWithToast();
    if (!isOnline) this.giveUp();
    return isOnline;
  }

  private failed(message: string): void {
    this.giveUp();
    toast.show(message);
  }

  /**
   * Shared end of the failures after a correct code: the page becomes usable again, but the same
   * code can't be sent a second time.
   */
  private giveUp(): void {
    this.view.onShowLoader(false);
    this.view.onCodeUsed();
  }
}
