import { toast } from "toolkit/messages.tsx";
import type { ViewContext } from "toolkit/view_state.ts";
import type { Info, LoginResponse } from "../../../models/login_response.ts";
import { LoginRepository } from "../../../repository/login_repository.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { generalError } from "../../../utils/networking/hand_over.ts";
import { Network } from "../../../utils/networking/network.ts";
import { SharedPreference } from "../../../utils/shared_preference/shared_preference.ts";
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
    if (this.isValidating) return;
    this.isValidating = true;
    try {
      await this.validate(apiToken, mobile, otp, screen);
    } finally {
      this.isValidating = false;
    }
  }

  private async validate(apiToken: string, mobile: string, otp: string, screen: ViewContext): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    this.view.onShowLoader(true);
    this.view.onStart();
    await this.repository.validateOtp(
      apiToken,
      mobile,
      otp,
      (message = "", status = -999) => {
        this.view.onShowLoader(false);
        this.view.updateButtonState(true);
        if (status === 406) this.view.wrongOtp(message);
        else if (status === 429) this.view.onOtpBlock();
        else toast.show(message);
        EventsTracker.logForFormSubmissionError({ code: status, message, source: "OTPView" });
      },
      async ({ authorizationCode }) => {
        this.view.updateButtonState(true);
        const { isFromOrderJourney, loginType } = this.inputs;
        if (isFromOrderJourney) await this.updateNumber(authorizationCode, mobile);
        else if (loginType === "facebook") await this.registerWithFb(screen, authorizationCode);
        else if (loginType === "gmail") await this.registerWithGmail(screen, authorizationCode);
        else await this.loginWithOtp(authorizationCode, screen);
      },
    );
  }

  async resendOtp(apiToken: string, mobile: string): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    this.view.onStart();
    this.view.onShowLoader(true);
    await this.repository.shootOtp(
      apiToken,
      mobile,
      (_message, status, retryAfter) => {
        this.view.onShowLoader(false);
        EventsTracker.setLogForResendOTP({ is_any_error: false, message: generalError });
        this.view.updateButtonState(true);
        if (status === 429) this.view.onOtpBlock();
        else this.view.canRetryAfter(retryAfter);
      },
      ({ message, canRetryAfter }) => {
        this.view.onShowLoader(false);
        this.view.updateButtonState(true);
        const isSent = !!message?.toLowerCase().includes("good");
        EventsTracker.setLogForResendOTP({ is_any_error: true, message: "success" });
        if (isSent) return this.view.canRetryAfter(canRetryAfter ?? 0);
        toast.show(generalError);
        EventsTracker.setLogForResendOTP({ is_any_error: false, message: generalError });
      },
    );
  }

  async loginWithOtp(kitCode: string, screen: ViewContext): Promise<void> {
    if (!(await this.isOnline())) return;
    this.view.onStart();
    await this.repository.login(
      kitCode,
      (message) => {
        this.view.onShowLoader(false);
        this.view.updateButtonState(true);
        this.view.wrongOtp(message);
      },
      (reply) => this.onReply(reply, "otp", screen),
    );
  }

  async registerWithFb(screen: ViewContext, kitCode: string): Promise<void> {
    if (!(await this.isOnline())) return;
    const { token = "", from = "" } = this.inputs;
    await this.repository.fbRegistration(token, kitCode, from, this.onFailure, (reply) => this.onReply(reply, "fb", screen));
  }

  async registerWithGmail(screen: ViewContext, kitCode: string): Promise<void> {
    if (!(await this.isOnline())) return;
    const { email = "", token = "", from = "" } = this.inputs;
    await this.repository.gmailRegistration(email, token, kitCode, from, this.onFailure, (reply) =>
      this.onReply(reply, "google", screen),
    );
  }

  /** Gives a signed-in customer the number that an order needs. */
  async updateNumber(kitCode: string, mobile: string): Promise<void> {
    const remember = (await SharedPreference.getValue("remember")) ?? "";
    const userId = (await SharedPreference.getValue("user_id")) ?? "";
    await this.repository.getJwt(remember, userId, this.onFailure, async ({ token }) => {
      await SharedPreference.setValue("jwt", token ?? "");
      await this.phoneUpdateApiCall(kitCode, mobile);
    });
  }

  private async phoneUpdateApiCall(kitCode: string, mobile: string): Promise<void> {
    await this.repository.updatePhoneNumber(kitCode, this.onFailure, async () => {
      this.view.onShowLoader(false);
      await SharedPreference.setValue("phone", mobile);
      NavigationUtil.popUntil(this.inputs.fromScreen);
    });
  }

  private async onReply({ info, message }: LoginResponse, method: string, screen: ViewContext): Promise<void> {
    this.view.onShowLoader(false);
    this.view.updateButtonState(true);
    if (info) await this.onLoginSuccess(screen, info, method);
    else toast.show(message ?? generalError);
  }

  async onLoginSuccess(screen: ViewContext, info: Info, method: string): Promise<void> {
    await SharedPreference.saveLoginInformation(info);
    const { fromScreen } = this.inputs;
    if (info.name) return leaveSignIn(fromScreen, "OtpView");
    screen.navigator.replace(
      screen.entry,
      <ProfileCompleteView info={info} fromClassRoute={fromScreen} registrationMethod={method} />,
      { args: signInStep() },
    );
  }

  /** The connection can go between the check of the code and what follows. */
  private async isOnline(): Promise<boolean> {
    const isOnline = await Network.instance.checkNetworkWithToast();
    if (!isOnline) this.view.onShowLoader(false);
    return isOnline;
  }

  private readonly onFailure = (message: string): void => {
    this.view.onShowLoader(false);
    toast.show(message);
  };
}
