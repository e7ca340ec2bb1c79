/*
 * Asks for a mobile number through the shared page and turns down one that already has a wallet.
 */
import { soon } from "toolkit/ask_again.ts";
import { GlobalRepository } from "../../global_repository/global_repository.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { MobileNumberPage } from "./mobile_number_page.tsx";

/** Asks for the number that a wallet is to have. */
export function ZelvoPayMsisdnInputScreen() {
  const accepts = async (number: string) => {
    const isOccupied = await soon(GlobalRepository.checkMsisdnOccupancy(number));
    // The alert isn't awaited: the page gets its answer at once, and its button is free again
    // behind the alert.
    if (isOccupied) void CustomAlertPopUp.errorAlert("This number is already registered with another Zelvo Pay user.");
    return !isOccupied;
  };
  return (
    <MobileNumberPage
      title="Mobile Number"
      heading="Continue with mobile number"
      button="Next"
      hint="Enter your mobile number"
      accepts={accepts}
    />
  );
}
