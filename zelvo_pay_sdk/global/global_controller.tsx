import { reaction } from "mobx";
import type { ReactElement } from "react";
import { inTime } from "toolkit/in_time.ts";
import { leaveMessageBehind } from "toolkit/messages.tsx";
import { inSession } from "toolkit/session.ts";
import { isAnybodyWaiting } from "toolkit/unfinished.ts";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { clearShared, type Shared, watchLogin } from "../global_binding/shared.ts";
import { SharedPrefsHelper } from "../global_binding/shared_prefs_helper.ts";
import type { CustomerIno, HasWalletResponse, UserAppConfigResponseModel } from "../global_model/login.ts";
import { GlobalRepository } from "../global_repository/global_repository.ts";
import { type BannerList, ZelvoBindingRepository } from "../global_repository/zelvo_binding_repository.ts";
import { CustomAlertPopUp } from "../global_widget/alert_popup.tsx";
import { checkLogin, checkPin, unbindZelvoAnotherDevice } from "../screens/login/log_in.tsx";
import { PinScreenZelvoPay } from "../screens/login/pin_screen.tsx";
import { ZelvoPayMsisdnInputScreen } from "../screens/msisdn_input_screen/msisdn_input_screen.tsx";
import { FaceScanVerification, KYCNIDFrontImage, KycProcessing } from "../screens/screens.tsx";
import { ZPayToastHelper } from "../utils/helpers/toast_helper.ts";
import { goBackToServicePage, pageBelowOwn, returnToWalletHome, ZPayNavigationUtil } from "../utils/navigation_util.tsx";
import { ZelvoPay } from "../zelvo_pay.ts";
import { type LoginStep, nextStep, type Occasion, prompts, type WayIn, wayIn } from "./login_steps.ts";

/**
 * Who is signed in to the wallet, and what they may do: `find(ZPayGlobalController)`. What comes next on the way in is
 * decided in `login_steps.ts`, and carried out here.
 */
export class ZPayGlobalController implements Shared {
  /** The wallet's number in use: "88" and eleven digits. */
  sourceWallet = "";
  isHostLoggedIn = false;
  /** This phone is bound to the wallet and holds its token. */
  isWalletLoggedIn = false;
  hasWalletResponse: HasWalletResponse | undefined = undefined;
  userAppConfig: UserAppConfigResponseModel = { IsKycVerified: 0 };
  customerInfo: CustomerIno = {};
  bannerList: BannerList[] = [];
  /** Who is signed in is being found out. */
  isPageLoading = false;
  /** No service could say whether there is a wallet, or how it stands: nobody is sent to register for that. */
  isUnreachable = false;
  /** Counts as long as one of the screens that opened the wallet is there. */
  isPinVerified = false;
  /** In the words of the services that have signed it out. Whatever page one signs in from says so, until somebody does. */
  signedOutBecause: string | undefined = undefined;
  /** "service_payment" for the payment of an order. */
  callingPage: string | undefined = undefined;

  private readonly places = new Set<ViewContext>();
  private isConfigKnown = false;
  /** The customer has signed out: the home that this leads to doesn't ask them in again. */
  private hasJustLeft = false;
  private leaving: Promise<void> | undefined = undefined;

  constructor() {
    observeState(this);
    // Its pages are of no use then. Whoever waits for money hears first what has become of it.
    reaction(
      () => (this.signedOutBecause === undefined || isAnybodyWaiting(this.places) ? undefined : pageBelowOwn()),
      (page) => page && ZPayNavigationUtil.navigatorKey.popUntil((entry) => entry === page),
    );
  }

  get bindingStatus(): string | undefined {
    return this.hasWalletResponse?.payload?.deviceBindingStatus;
  }

  get hasWallet(): boolean {
    return this.bindingStatus === "same_device" || this.bindingStatus === "other_device";
  }

  /** Once the services have said that there is one. */
  get knownWallet(): string | undefined {
    return this.hasWallet ? this.sourceWallet : undefined;
  }

  /** Signed in with the PIN, and known by an ID card. */
  get hasWalletAccess(): boolean {
    return this.isWalletLoggedIn && this.isPinVerified && this.userAppConfig.IsKycVerified === 1;
  }

  get customerFullName(): string {
    const { First_Name = "", Last_Name = "" } = this.customerInfo;
    return `${First_Name} ${Last_Name}`.trim();
  }

  /** What the card says that leads to the wallet, and what its button does next: `checkRegistrationSteps`. */
  get toolTapMsgAndButtonText() {
    return prompts(this.sourceWallet)[nextStep(this)];
  }

  /**
   * For a screen that the wallet opens with: the dashboard, the payment of an order. Finds out who is signed in,
   * asks for the PIN and loads what belongs to the customer. Nothing of this outlives the screen.
   */
  async open(place: ViewContext, callingPage?: string): Promise<void> {
    ZelvoPay.login = this;
    this.places.add(place);
    place.whenGone(() => {
      this.places.delete(place);
      // A fresh shell that takes this one's place is only just coming.
      setTimeout(() => {
        if (!this.places.size) this.isPinVerified = false;
      });
    });
    this.callingPage = callingPage;
    await this.load(place);
  }

  private load(place: ViewContext): Promise<void> {
    return this.whilePageLoads(async () => {
      this.isHostLoggedIn = await ZelvoPay.host.isLoggedIn();
      // Whoever was signed out reads why, and then goes on.
      if (!this.isHostLoggedIn || this.signedOutBecause) return;
      if (this.hasJustLeft) return void (this.hasJustLeft = false);
      const way = await this.checkZelvoBinding("opening");
      const taken = this.take(way, place);
      // The login has screens of its own: this one is drawn below them meanwhile.
      if (way !== "bindPhone") await taken;
    });
  }

  private async whilePageLoads(work: () => Promise<void>): Promise<void> {
    const isStillHere = watchLogin();
    this.isPageLoading = true;
    try {
      await work();
    } finally {
      if (isStillHere()) this.isPageLoading = false;
    }
  }

  /** Asks for the wallet of the host's customer, and gives how this phone comes to it. */
  private async checkZelvoBinding(occasion: Occasion): Promise<WayIn> {
    const isStillHere = watchLogin();
    const mustRegister = occasion === "button" && this.isWalletLoggedIn && this.isConfigKnown;
    const reply = await ZelvoBindingRepository.checkWallet();
    if (!isStillHere()) return "stay";
    const isAnswered = reply.ok && reply.statusCode < 300 && reply.data.payload !== undefined;
    // The payment of an order has a line for it among the other ways to pay, which an alarm would cover.
    const isToldThere = occasion !== "button" && this.callingPage === "service_payment";
    if (isAnswered) leaveMessageBehind();
    else if (!isToldThere) ZPayToastHelper.showError((reply.ok ? reply.data.message : reply.message) || "Something went wrong");
    this.isUnreachable = !isAnswered && !this.hasWallet;
    if (isAnswered) await this.keepWallet(reply.data);
    return wayIn(occasion, this, { isAnswered, mustRegister });
  }

  private async keepWallet(response: HasWalletResponse): Promise<void> {
    this.hasWalletResponse = response;
    const platformInfo = response.payload?.platformInfo;
    this.sourceWallet = (platformInfo?.msisdn ?? "").replaceAll("+", "");
    const isBound = this.bindingStatus === "same_device" && this.sourceWallet !== "";
    if (isBound) await SharedPrefsHelper.storeWallet(this.sourceWallet, { token: platformInfo?.activeDevice?.basicToken });
    this.isWalletLoggedIn = isBound && (await SharedPrefsHelper.getBasicToken()) !== "";
  }

  private async take(way: WayIn, place: ViewContext): Promise<void> {
    if (way === "enter") return this.getInitialDataAfterLogin(place);
    if (way === "stay" || !place.mounted) return;
    if (way === "bindPhone") return checkLogin(place, this.sourceWallet);
    if (way === "freeFromOtherPhone") return unbindZelvoAnotherDevice(place, this.sourceWallet, { onCancel: goBackToServicePage });
    if (way === "forget") return this.logoutZelvoPay();
    this.sourceWallet = ((await place.push(<ZelvoPayMsisdnInputScreen />)) as string | undefined) ?? "";
    return this.take(this.sourceWallet ? "bindPhone" : wayIn("opening", this), place);
  }

  /** The button of the card that leads to the wallet: takes the customer one step further. */
  async checkRegistrationSteps(place: ViewContext): Promise<void> {
    // Coming later, the word that the phone is free would undo the new login.
    if (this.leaving) await place.whileLoading("Please Wait", async () => this.leaving);
    this.signedOutBecause = undefined;
    const step = nextStep(this);
    switch (step) {
      case "signInToHost":
        return void CustomAlertPopUp.errorAlert("Log into Zelvo QIV first");
      case "tryAgain":
      case "lookAgain":
      case "payOrder":
        return this.load(place);
      case "openWallet":
      case "openWalletToPay":
      case "logIn":
        return this.take(await this.checkZelvoBinding("button"), place);
      default:
        await place.push(idCheckScreens[step]);
        await this.getConfigData();
    }
  }

  /** After a right PIN or a new registration. */
  loginZelvoPay(place: ViewContext): Promise<void> {
    return this.whilePageLoads(async () => this.take(await this.checkZelvoBinding("login"), place));
  }

  private async getInitialDataAfterLogin(place: ViewContext): Promise<void> {
    await this.getConfigData();
    if (!this.userAppConfig.IsRegistered || !place.mounted) return;
    if (!this.isPinVerified) {
      const isStillHere = watchLogin();
      const submit = (pin: string) => checkPin(place, this.sourceWallet, pin, { verifyPinOnly: true });
      await place.push(<PinScreenZelvoPay submit={submit} />);
      if (!isStillHere()) return;
      if (!this.isPinVerified) return goBackToServicePage();
    }
    void this.getCustomerInfo();
    void this.getZelvoPaySlider();
  }

  /** Gives how the wallet stands, or nothing without an answer: then what was known stays. */
  async getConfigData(): Promise<UserAppConfigResponseModel | undefined> {
    const isStillHere = watchLogin();
    const config = await GlobalRepository.userAppConfigStatus(this.sourceWallet);
    if (!isStillHere()) return undefined;
    this.isConfigKnown ||= config !== undefined;
    this.isUnreachable = !this.isConfigKnown;
    this.userAppConfig = config ?? this.userAppConfig;
    return config;
  }

  private async getCustomerInfo(): Promise<void> {
    const isStillHere = watchLogin();
    const reply = await GlobalRepository.getZelvoCustomerInfo(this.sourceWallet);
    if (isStillHere() && reply.ok) this.customerInfo = reply.data.payload ?? this.customerInfo;
  }

  private async getZelvoPaySlider(): Promise<void> {
    this.bannerList = (await ZelvoBindingRepository.zelvoPayBanners()) ?? this.bannerList;
  }

  /** What the customer reads already, or wouldn't want to know: where one signs in, only the reason counts. */
  isSaid(words: string): boolean {
    return this.signedOutBecause !== undefined && (words === this.signedOutBecause || [...this.places].some(({ isSeen }) => isSeen));
  }

  /**
   * Takes the wallet off this phone. The phone forgets it first: when the service answers, the next customer may have
   * signed in. Of several who ask at once, as failed calls do, only the first is heard. `because`: the services no longer know
   * this phone, and say why.
   */
  async unbindZelvo(how: { routeToHome?: boolean; because?: string } = {}): Promise<void> {
    if (how.because !== undefined && this.signedOutBecause !== undefined) return;
    this.leaving ??= this.leavePhone(how).finally(() => (this.leaving = undefined));
    return this.leaving;
  }

  private async leavePhone({ routeToHome = false, because }: { routeToHome?: boolean; because?: string }): Promise<void> {
    const isRefused = because !== undefined;
    const known = ZelvoPay.getBinding();
    clearShared();
    this.signedOutBecause = because;
    const leave = async () => {
      const bound = await known;
      await SharedPrefsHelper.logoutZelvoPay();
      const isStillHere = watchLogin();
      if (!bound) return;
      const told = inTime(ZelvoBindingRepository.unbindPlatform(bound.msisdn, bound.userMsisdn));
      const problem = await inSession(told).catch(() => undefined);
      if (problem && !isRefused && isStillHere()) ZPayToastHelper.showError(problem);
    };
    // Whoever hasn't asked for it goes on with what they do.
    await (isRefused ? leave() : ZPayNavigationUtil.navigatorKey.whileLoading("Please Wait", leave));
    this.hasJustLeft = routeToHome;
    if (routeToHome) returnToWalletHome();
  }

  /** Forgets the customer on this phone. */
  async logoutZelvoPay(): Promise<void> {
    clearShared();
    await SharedPrefsHelper.logoutZelvoPay();
  }

  clear(): void {
    this.isConfigKnown = this.isUnreachable = this.isPageLoading = false;
    this.sourceWallet = "";
    this.isWalletLoggedIn = false;
    this.hasWalletResponse = undefined;
    this.userAppConfig = { IsKycVerified: 0 };
    this.customerInfo = {};
    this.bannerList = [];
    this.isPinVerified = this.hasJustLeft = false;
    this.signedOutBecause = undefined;
  }
}

const idCheckScreens: Record<Extract<LoginStep, "submitCard" | "submitCardAgain" | "scanFace" | "awaitReview">, ReactElement> = {
  submitCard: <KYCNIDFrontImage />,
  submitCardAgain: <KYCNIDFrontImage />,
  scanFace: <FaceScanVerification />,
  awaitReview: <KycProcessing />,
};
