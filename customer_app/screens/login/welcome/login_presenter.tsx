import type { RouteName } from "toolkit/navigator.ts";
import { toast } from "toolkit/messages.tsx";
import { inSession } from "toolkit/session.ts";
import type { SocialAccount, SocialSignIn } from "toolkit/social_sign_in.ts";
import type { FbLoginRequestBody } from "../../../models/fb_login_request_body.ts";
import type { Info, LoginResponse } from "../../../models/login_response.ts";
import type { LoginRepository } from "../../../repository/login_repository.ts";
import { type Failure, generalError, type Reply } from "../../../repository/reply.ts";
import { FacebookLoginManager } from "../../../utils/facebook_login_manager.ts";
import { GoogleSignInManager } from "../../../utils/google_login_manager.ts";
import { goToPolicy, goToTerms } from "../../../utils/legal_pages.tsx";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { Network } from "../../../utils/networking/network.ts";
import { signedIn } from "../../../utils/signed_in.ts";
import { saveLoginInformation } from "../../../utils/sign_in.ts";
import { PhoneView, ProfileCompleteView } from "../../screens.tsx";
import { leaveSignIn, signInStep } from "../after_sign_in.tsx";
import type { LoginInterface } from "./login_interface.ts";

interface PhoneStep {
  loginType?: string;
  from?: string;
  token?: string;
  email?: string;
  guestLoginRoute?: RouteName;
}

/** The marketplace has read the account's token and doesn't know the account. A status of 400 only says that it couldn't read it. */
const isNewcomer = ({ isRead, code }: Failure) => isRead && code === 400;

/** How often the phone was asked for an account. */
let questions = 0;

/**
 * Lets the customer choose an account of the phone. The phone needn't answer when its list is left by the home key, or may do so
 * late: nothing more is heard of a question once there is a newer one.
 */
async function chooseAccount(client: SocialSignIn): Promise<SocialAccount | undefined> {
  const question = ++questions;
  try {
    // Otherwise the account chosen last time would be taken without asking.
    await client.signOut().catch(() => {});
    return await inSession(client.signIn());
  } finally {
    if (question !== questions) await new Promise(() => {});
  }
}

/** The choices of the welcome screen and of the guest login sheet. */
export class LoginPresenter {
  private readonly view: LoginInterface;
  private readonly repository: LoginRepository;
  /** The screen that asked a guest to sign in; none on the welcome screen. */
  private readonly returnRoute: RouteName | undefined;

  constructor(view: LoginInterface, repository: LoginRepository, returnRoute?: RouteName) {
    this.view = view;
    this.repository = repository;
    this.returnRoute = returnRoute;
  }

  async goToTerms(): Promise<void> {
    if (await Network.instance.checkNetworkWithToast()) goToTerms();
  }

  async goToPolicy(): Promise<void> {
    if (await Network.instance.checkNetworkWithToast()) goToPolicy();
  }

  async navigateToPhoneNumberView(step: PhoneStep = {}): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    const { loginType, from, token, email, guestLoginRoute } = step;
    const view = <PhoneView loginType={loginType} token={token} from={from} email={email} fromScreen={guestLoginRoute} />;
    void NavigationUtil.goToNextScreen(view, { data: signInStep() });
  }

  async googleLoginVerification(): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    let account: SocialAccount | undefined;
    try {
      account = await chooseAccount(GoogleSignInManager.instance.googleSignIn);
    } catch {
      return toast.show(generalError);
    }
    if (account) await this.googleLogin(account.email ?? "", account.token);
  }

  async googleLogin(email: string, idToken: string): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    await this.socialLogin("google", () => this.repository.gmailLogin({ idToken }), { loginType: "gmail", token: idToken, email });
  }

  async fbLoginVerification(): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    let account: SocialAccount | undefined;
    try {
      account = await chooseAccount(FacebookLoginManager.instance.facebookSignIn);
    } catch (error) {
      return toast.show((error instanceof Error && error.message) || generalError);
    }
    if (account) await this.fbLogin(this.getFbLoginRequestBody(account));
    else toast.show(generalError);
  }

  getFbLoginRequestBody({ token, id, name, email, gender, picture }: SocialAccount): FbLoginRequestBody {
    return { fbId: id, name, email, gender, picture, from: "customer-app", accessToken: token };
  }

  async fbLogin(body: FbLoginRequestBody): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    await this.socialLogin("fb", () => this.repository.fbLogin(body), { loginType: "facebook", token: body.accessToken });
  }

  private async socialLogin(method: string, logIn: () => Promise<Reply<LoginResponse>>, registration: PhoneStep): Promise<void> {
    this.view.onShowLoading(true);
    const reply = await logIn();
    this.view.onShowLoading(false);
    // A sign-in by phone number or by another account was finished first, and counts.
    if (await signedIn()) return;
    if (reply.ok) await this.onReply(reply.data, method);
    else if (isNewcomer(reply)) await this.register(registration);
    else toast.show(reply.message);
  }

  /** The marketplace doesn't know the account: a verified number registers it. */
  private register(step: PhoneStep): Promise<void> {
    return this.navigateToPhoneNumberView({ ...step, from: "customer-app", guestLoginRoute: this.returnRoute });
  }

  private async onReply({ info, message }: LoginResponse, method: string): Promise<void> {
    if (info) await this.onLoginSuccess(info, method);
    else toast.show(message || generalError);
  }

  async onLoginSuccess(info: Info, method: string): Promise<void> {
    if (!info.name) {
      // Over the screen that the sign-in began on, so that there is a way back to it.
      const view = <ProfileCompleteView info={info} fromClassRoute={this.returnRoute} registrationMethod={method} />;
      return void NavigationUtil.goToNextScreen(view, { data: signInStep() });
    }
    await saveLoginInformation(info);
    await leaveSignIn(this.returnRoute, "LandingView");
  }
}
