import { whyNot } from "toolkit/answer.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { GlobalRepository } from "../../global_repository/global_repository.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { PinPicture } from "../../global_widget/pictures.tsx";
import { returnToWalletHome } from "../../utils/navigation_util.tsx";
import { hotline } from "../../wallet_settings.ts";
import { MobileNumberPage } from "../msisdn_input_screen/mobile_number_page.tsx";
import { OTPScreenZelvoPay } from "./otp_screen.tsx";
import { PinStepsScreen, problemIn } from "./pin_steps_screen.tsx";

/** Sets a new PIN for a number that a code proves. `place` is the screen on which the old one is forgotten. */
export async function resetPin(place: ViewContext): Promise<void> {
  const known = (await SharedPrefsHelper.getMsisdn()).replace(/^88/, "");
  const number = (await place.push(
    <MobileNumberPage
      title="Reset PIN"
      heading="Continue with your mobile number"
      button="Continue"
      hint="01XXXXXXXXXXX"
      picture={<PinPicture size={112} />}
      note="To reset your pin, first verify the mobile number associated with this account "
      initial={known}
    />,
  )) as string | undefined;
  if (!number || !(await sendOtpForgetPin(place, number))) return;

  const check = (otp: string) =>
    place.whileLoading("Please Wait", async () => {
      const reply = await GlobalRepository.loginOTPValidateForResetPin(number, otp);
      if (!reply.ok) return reply;
      const { ResponseCode, ResponseDescription, message = "Please enter valid OTP" } = reply.data;
      return ResponseCode === 100 ? undefined : { message: ResponseDescription ?? message };
    });
  const submit = ({ newPIN }: { newPIN: string }) => setNewPin(place, number, newPIN);
  const newPin = <PinStepsScreen title="Reset PIN" steps={["newPIN", "confirmPIN"]} submit={submit} isReset />;
  await place.push(
    <OTPScreenZelvoPay number={number} check={check} next={async () => newPin} resend={() => sendOtpForgetPin(place, number)} />,
  );
}

const refusals: Record<number, string> = {
  0: "No users were found that match this phone number.",
  104: `Your device is already registered, please contact customer care - ${hotline}.`,
};

async function sendOtpForgetPin(place: ViewContext, number: string): Promise<boolean> {
  const reply = await place.whileLoading("Please Wait", () => GlobalRepository.sendOtpForResetPIN(number));
  const { ResponseCode: code, ResponseDescription: reason } = reply.ok ? reply.data : {};
  if (code === 100) return true;
  const words = (code !== undefined && refusals[code]) || reason || whyNot(reply, "OTP send failed!, Please try again!");
  void CustomAlertPopUp.errorAlert(words);
  return false;
}

/** Gives what went wrong. */
async function setNewPin(place: ViewContext, number: string, pin: string) {
  const reply = await place.whileLoading("Please Wait", () => GlobalRepository.resetPin(number, pin));
  const problem = problemIn(reply, reply.ok ? reply.data : undefined, "Something went wrong, Please try again!");
  if (problem) return problem;
  await CustomAlertPopUp.successAlert("Your PIN code has been changed successfully.", { title: "PIN code updated!", button: "Ok, login in" });
  // Whoever was on the way to pay an order is asked for the new PIN, and goes on there.
  if (find(ZPayGlobalController).callingPage === "service_payment") place.navigator.popUntil((entry) => entry === place.entry);
  else returnToWalletHome();
  return undefined;
}
