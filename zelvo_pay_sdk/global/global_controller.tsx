import type { ReactElement } from "react";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { clearShared, find, type Shared, watchLogin } from "../global_binding/shared.ts";
import { SharedPrefsHelper } from "../global_binding/shared_prefs_helper.ts";
import type { CustomerIno, HasWalletResponse, UserAppConfigResponseModel } from "../global_model/login.ts";
import { GlobalRepository } from "../global_repository/global_repository.ts";
import { type BannerList, ZelvoBindingRepository } from "../global_repository/zelvo_binding_repository.ts";
import { CustomAlertPopUp } from "../global_widget/alert_popup.tsx";
import { BalanceController } from "../screens/get_balance/balance_controller.ts";
import { checkLogin, checkPin, unbindZelvoAnotherDevice } from "../screens/login/log_in.tsx";
import { PinScreenZelvoPay } from "../screens/login/pin_screen.tsx";
import { ZelvoPayMsisdnInputScreen } from "../screens/msisdn_input_screen/msisdn_input_screen.tsx";
import { FaceScanVerification, KYCNIDFrontImage, KycProcessing } from "../screens/screens.tsx";
import { ZPayToastHelper } from "../utils/helpers/toast_helper.ts";
import { goBackToServicePage, returnToWalletHome, ZPayNavigationUtil } from "../utils/navigation_util.tsx";
import { ZelvoPay } from "../zelvo_pay.ts";
import { toolTapMsgAndButtonText } from "./registration_prompt.ts";

/** Who is signed in to the wallet, and what they may do: `find(ZPayGlobalController)`. */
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
  /** "service_payment" for the payment of an order. */
  callingPage: string | undefined = undefined;

  private readonly places = new Set<ViewContext>();
  private isConfigKnown = false;

  constructor() {
    observeState(this);
    ZelvoPay.login = this;
  }

  get hasWallet(): boolean {
    return ["same_device", "other_device"].includes(this.hasWalletResponse?.payload?.deviceBindingStatus ?? "");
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
    return toolTapMsgAndButtonText(this);
  }

  /**
   * For a screen that the wallet opens with: the dashboard, the payment of an order. Finds out who is signed in,
   * asks for the PIN and loads what belongs to the customer. Nothing of this outlives the screen.
   */
  async open(place: ViewContext, callingPage?: string): Promise<void> {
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

  private async load(place: ViewContext): Promise<void> {
    const isStillHere = watchLogin();
    this.isPageLoading = true;
    try {
      this.isHostLoggedIn = await ZelvoPay.host.isLoggedIn();
      if (!this.isHostLoggedIn || !(await this.checkZelvoBinding(place))) return;
      if (this.isWalletLoggedIn) await this.getInitialDataAfterLogin(place);
      else void checkLogin(place, this.sourceWallet);
    } finally {
      if (isStillHere()) this.isPageLoading = false;
    }
  }

  /**
   * Finds the wallet of the host's customer. True when this phone may use it. With `fetchNumber`, a customer
   * without one says which number it is to be, and true means that there is a number.
   */
  private async checkZelvoBinding(place: ViewContext, { fetchNumber = false } = {}): Promise<boolean> {
    const isStillHere = watchLogin();
    const reply = await ZelvoBindingRepository.checkWallet();
    if (!isStillHere()) return false;
    const isAnswered = reply.ok && reply.statusCode < 300 && reply.data.payload !== undefined;
    // An order can be paid without the wallet: nobody there has asked for it yet.
    if (!isAnswered && (fetchNumber || this.callingPage !== "service_payment")) {
      ZPayToastHelper.showError((reply.ok ? reply.data.message : reply.message) || "Something went wrong");
    }
    this.isUnreachable = !isAnswered && !this.hasWallet;
    // What was known of the wallet stays, and so does the login. No number is asked for.
    if (!isAnswered) return this.isWalletLoggedIn;
    this.hasWalletResponse = reply.data;
    const { deviceBindingStatus: status, platformInfo } = reply.data.payload ?? {};
    this.sourceWallet = (platformInfo?.msisdn ?? "").replaceAll("+", "");
    const isBound = status === "same_device" && this.sourceWallet !== "";
    if (isBound) await SharedPrefsHelper.saveBasicTokenAfterLogin(platformInfo?.activeDevice?.basicToken ?? "");
    this.isWalletLoggedIn = isBound && (await SharedPrefsHelper.getBasicToken()) !== "";
    if (isBound || !place.mounted) return isBound;

    if (status === "other_device" || status === "unbind_device") {
      await unbindZelvoAnotherDevice(place, this.sourceWallet, { onCancel: goBackToServicePage });
      return false;
    }
    if (fetchNumber) this.sourceWallet = ((await place.push(<ZelvoPayMsisdnInputScreen />)) as string | undefined) ?? "";
    if (status && !this.sourceWallet) await this.logoutZelvoPay();
    return this.sourceWallet !== "";
  }

  /** The button of the card that leads to the wallet: takes the customer one step further. */
  async checkRegistrationSteps(place: ViewContext): Promise<void> {
    if (!this.isHostLoggedIn) return void CustomAlertPopUp.errorAlert("Log into Zelvo QIV first");
    if (this.isUnreachable) return this.load(place);
    const { IsRegistered, IsKycVerified } = this.userAppConfig;
    const wasLoggedIn = this.isWalletLoggedIn;
    if (!this.hasWallet || !wasLoggedIn || !IsRegistered) {
      if (!(await this.checkZelvoBinding(place, { fetchNumber: true }))) return;
      // The login was there all along, only the services could not be reached before.
      if (this.isWalletLoggedIn && (!wasLoggedIn || !this.isConfigKnown)) return this.getInitialDataAfterLogin(place);
      return checkLogin(place, this.sourceWallet);
    }
    const step = kycSteps[IsKycVerified];
    if (step) await place.push(step);
    else if (this.callingPage === "service_payment") return this.load(place);
    await this.getConfigData();
  }

  /** After a right PIN or a new registration. */
  async loginZelvoPay(place: ViewContext): Promise<void> {
    if (await this.checkZelvoBinding(place)) await this.getInitialDataAfterLogin(place);
  }

  private async getInitialDataAfterLogin(place: ViewContext): Promise<void> {
    await this.getConfigData();
    if (!this.userAppConfig.IsRegistered || !place.mounted) return;
    if (!this.isPinVerified) {
      await place.push(<PinScreenZelvoPay submit={(pin) => checkPin(place, this.sourceWallet, pin, { verifyPinOnly: true })} />);
      if (!this.isPinVerified) return goBackToServicePage();
    }
    void this.getCustomerInfo();
    void this.getZelvoPaySlider();
    // Hidden until somebody asks: nobody waits for it.
    void find(BalanceController).getBalance();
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

  /**
   * Takes the wallet off this phone. The phone forgets it first: when the service answers, the next customer may have
   * signed in. Of several who ask at once, as failed calls do, only the first finds a wallet.
   */
  async unbindZelvo({ routeToHome = false } = {}): Promise<void> {
    await ZPayNavigationUtil.navigatorKey.whileLoading("Please Wait", async () => {
      const bound = this.hasWallet ? this.sourceWallet : await SharedPrefsHelper.getSignedInMsisdn();
      await this.logoutZelvoPay();
      const isStillHere = watchLogin();
      const problem = bound && (await ZelvoBindingRepository.unbindPlatform(bound));
      if (problem && isStillHere()) ZPayToastHelper.showError(problem);
    });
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
    this.isPinVerified = false;
  }
}

/** What is next for each state of the check of the customer's ID card. */
const kycSteps: Record<number, ReactElement> = {
  0: <KYCNIDFrontImage />,
  2: <KycProcessing />,
  3: <KYCNIDFrontImage />,
  4: <FaceScanVerification />,
  5: <KycProcessing />,
};
