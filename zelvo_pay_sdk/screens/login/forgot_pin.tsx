import type { ViewContext } from "toolkit/view_state.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import type { CodeResponse } from "../../global_model/login.ts";
import { GlobalRepository } from "../../global_repository/global_repository.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { PinPicture, SuccessPicture } from "../../global_widget/pictures.tsx";
import { returnToWalletHome } from "../../utils/navigation_util.tsx";
import type { ZPayApiResult } from "../../utils/networking/api_result.ts";
import { hotline } from "../../wallet_settings.ts";
import { MobileNumberPage } from "../msisdn_input_screen/mobile_number_page.tsx";
import { OTPScreenZelvoPay } from "./otp_screen.tsx";
import { mayHaveChanged, PinStepsScreen } from "./pin_steps_screen.tsx";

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
      return reply.data?.ResponseCode === 100 ? undefined : (wordsOf(reply) ?? "Please enter valid OTP");
    });
  const submit = ({ newPIN }: { newPIN: string }) => setNewPin(place, number, newPIN);
  const newPin = <PinStepsScreen title="Reset PIN" steps={["newPIN", "confirmPIN"]} submit={submit} startsOver />;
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
  const code = reply.data?.ResponseCode;
  if (code === 100) return true;
  const words = (code !== undefined && refusals[code]) || reply.data?.ResponseDescription || "OTP send failed!, Please try again!";
  void CustomAlertPopUp.errorAlert(words);
  return false;
}

/** Gives what went wrong. */
async function setNewPin(place: ViewContext, number: string, pin: string): Promise<string | undefined> {
  const reply = await place.whileLoading("Please Wait", () => GlobalRepository.resetPin(number, pin));
  if (reply.isUnknown) return `Something went wrong. ${mayHaveChanged}`;
  if (reply.data?.ResponseCode !== 100) return reply.data?.ResponseDescription ?? "Something went wrong, Please try again!";
  await CustomAlertPopUp.ask({
    picture: <SuccessPicture />,
    title: "PIN code updated!",
    message: "Your PIN code has been changed successfully.",
    button: "Ok, login in",
  });
  returnToWalletHome();
  return undefined;
}

const wordsOf = ({ data, message }: ZPayApiResult<CodeResponse>) => data?.ResponseDescription ?? message;
