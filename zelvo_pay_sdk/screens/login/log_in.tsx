import { mayBeDone, whyNot } from "toolkit/answer.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find, watchLogin } from "../../global_binding/shared.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { GlobalRepository } from "../../global_repository/global_repository.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { AlertPicture, WaitingPicture } from "../../global_widget/pictures.tsx";
import { pinNotChecked } from "../../money/pin_check.ts";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { goBackToServicePage } from "../../utils/navigation_util.tsx";
import { SignUpPage } from "../sign_up/sign_up_page.tsx";
import { type CodeFault, OTPScreenZelvoPay } from "./otp_screen.tsx";
import { PinScreenZelvoPay } from "./pin_screen.tsx";

/**
 * Ties this phone to the wallet of a number: a code proves the number, then the PIN opens the wallet. A number
 * without a wallet goes on to the registration. `place` is the screen that it all happens over.
 */
export async function checkLogin(place: ViewContext, number: string, { pin: knownPin = "" } = {}): Promise<void> {
  const reply = await place.whileLoading("Please Wait", () => GlobalRepository.bindDeviceForCustomer(number));
  if (!reply.ok) return void CustomAlertPopUp.errorAlert(reply.message);
  const { Password: password, ResponseCode: code, ResponseDescription: reason, User_Scope = "" } = reply.data.payload?.appRegisterInfo ?? {};
  const scope = User_Scope.toLowerCase();
  const isRegistration = code === 100 || code === 103;
  if (code === 101) {
    // With both, a forgotten PIN can be replaced there.
    await SharedPrefsHelper.storeWallet(number, { password });
    return unbindZelvoAnotherDevice(place, number);
  }
  if (code === 102 && scope !== "c") {
    const kind = scope === "m" ? "merchant" : "agent";
    await CustomAlertPopUp.errorAlert(
      `Sorry, your number is already registered as a ${kind}. You are not authorized to use this app.`,
    );
    return goBackToServicePage();
  }
  if (code !== 102 && !isRegistration) {
    const words = reason ?? reply.data.message ?? "Something wrong, please contact to support";
    return void CustomAlertPopUp.errorAlert(words);
  }

  // The right PIN brings a new token.
  await Promise.all([SharedPrefsHelper.storeWallet(number, { password }), SharedPrefsHelper.saveBasicTokenAfterLogin("")]);
  const askForPin = <PinScreenZelvoPay submit={(pin) => checkPin(place, number, pin)} />;
  const afterCode = async () => {
    if (isRegistration) return <SignUpPage number={number} />;
    return knownPin && (await checkPin(place, number, knownPin)) ? undefined : askForPin;
  };
  const check = (otp: string) => place.whileLoading("Please Wait", () => checkOtpForCustomerLogin(number, otp));
  const isStillHere = watchLogin();
  await place.push(<OTPScreenZelvoPay number={number} check={check} next={afterCode} resend={() => resendOtp(place)} />);
  // Whoever left the form half-way is not signed in, and the service says so.
  if (isRegistration && isStillHere()) await find(ZPayGlobalController).loginZelvoPay(place);
}

async function checkOtpForCustomerLogin(number: string, otp: string): Promise<CodeFault | undefined> {
  const reply = await GlobalRepository.customerLoginValidateOtp(number, otp);
  if (!reply.ok) return reply;
  const { ResponseCode, ResponseDescription } = reply.data.payload?.otpResponse ?? { ResponseDescription: reply.data.message ?? "Error" };
  return ResponseCode === 200 ? undefined : { message: ResponseDescription ?? "Please enter valid OTP" };
}

async function resendOtp(place: ViewContext): Promise<boolean> {
  const reply = await place.whileLoading("Please Wait", () => GlobalRepository.resendOtp());
  if (reply.ok && reply.data.ResponseCode === 200) return true;
  void CustomAlertPopUp.errorAlert(reply.ok ? (reply.data.ResponseDescription ?? "OTP send failed!") : reply.message);
  return false;
}

/** True when the PIN is right. It then counts for this visit, and the wallet is signed in unless it was already. */
export async function checkPin(
  place: ViewContext,
  number: string,
  pin: string,
  { verifyPinOnly = false } = {},
): Promise<boolean> {
  const reply = await place.whileReading("Please Wait", () => GlobalRepository.checkPin(number, pin));
  const { pinMatchResult: match, platformInfo } = (reply.ok && reply.data.payload) || {};
  if (!match) {
    const refusal = reply.ok && reply.data.issuccess === false && reply.data.message;
    if (refusal) {
      void CustomAlertPopUp.errorAlert(refusal);
      return false;
    }
    // Nobody has looked at the PIN: whoever tried others now would lock the wallet.
    const retry = { picture: <AlertPicture />, title: "Error", message: pinNotChecked, button: "Try Again", cancel: "Cancel" };
    const again = await CustomAlertPopUp.ask(retry);
    return again && checkPin(place, number, pin, { verifyPinOnly });
  }
  if (match.Passwordmatch !== true) {
    void CustomAlertPopUp.errorAlert(match.AccountStatus === 6 ? "Account Locked" : "PIN or user not matched");
    return false;
  }
  if (match.Wallet_Code !== 100) {
    void CustomAlertPopUp.errorAlert("This user has no permission to access");
    return false;
  }
  const login = find(ZPayGlobalController);
  login.isPinVerified = true;
  const { msisdn = number, id = "", activeDevice: { basicToken: token, password } = {} } = platformInfo ?? {};
  const { storeMsisdn, storeWallet, storeZelvoPayUserID } = SharedPrefsHelper;
  if (verifyPinOnly) {
    await Promise.all([storeMsisdn(msisdn), storeZelvoPayUserID(id)]);
    return true;
  }
  await Promise.all([storeWallet(msisdn, { password, token }), storeZelvoPayUserID(id)]);
  // The customer is signed in by now: turning back only ends the wait for what the wallet's home shows.
  await place.whileLoading("Please Wait", () => place.navigator.unlessLeft(() => login.loginZelvoPay(place)));
  return true;
}

/** For a wallet that is bound to another phone: the PIN sets it free, and the login goes on here. */
export async function unbindZelvoAnotherDevice(
  place: ViewContext,
  number: string,
  { onCancel }: { onCancel?: () => void } = {},
): Promise<void> {
  const wantsIt = await CustomAlertPopUp.ask({
    picture: <AlertPicture />,
    title: "Error",
    message: `You have already logged in with this zelvo wallet number ${number} in another device.`,
    button: "Logout from other devices",
    cancel: "Cancel",
  });
  if (!wantsIt) return onCancel?.();
  let isAnswered = true;
  const submit = async (pin: string) => {
    const reply = await place.whileLoading("Please Wait", () => GlobalRepository.unBindDeviceUsingPin(number, pin));
    isAnswered = !mayBeDone(reply);
    if (!isAnswered || (reply.ok && reply.data.issuccess === true)) return true;
    const { message: reason = "Please check your PIN." } = reply.ok ? reply.data : reply;
    ZPayToastHelper.showError(whyNot(reply, `Wallet disconnect failed, Please try again later. ${reason}`));
    return false;
  };
  const pin = (await place.push(<PinScreenZelvoPay submit={submit} />)) as string | undefined;
  if (!pin) return;
  if (isAnswered) await find(ZPayGlobalController).logoutZelvoPay();
  // The login finds out what nobody has answered, but it may be a long wait again.
  const goesOn = await (isAnswered
    ? CustomAlertPopUp.successAlert("You have logged out from other devices, please login to proceed", { title: "Success", button: "Login" })
    : CustomAlertPopUp.errorAlert("Your other devices may be logged out by now. Please login to find out.", noAnswer));
  if (goesOn) await checkLogin(place, number, { pin });
}

const noAnswer = { title: "No answer so far", button: "Login", picture: <WaitingPicture /> };
