/*
 * Turns the state of the login controller into one message and one button label. The checks go
 * from the outermost obstacle inwards, and the first that applies returns: host login, connection,
 * wallet, wallet login, then the open eKYC step. Moving one changes which obstacle the customer
 * hears of first.
 */
import type { ZPayGlobalController } from "./global_controller.tsx";

const register = "To avail Zelvo Pay service, please complete your eKYC registration and verification process";
const underReview = { msg: "Your eKYC verification is under processing", btnText: "Check status" };

const byKyc: Record<number, { msg: string; btnText: string }> = {
  0: { msg: "To avail Zelvo Pay service, please complete your eKYC verification process", btnText: "Complete eKYC" },
  2: underReview,
  3: { msg: "Your NID verification failed, Please Re-Submit", btnText: "Please Re-Submit NID" },
  4: { msg: "Your NID verification have completed, Submit face verification", btnText: "Submit face verification" },
  5: underReview,
};

/** What stands between the customer and the wallet, and the words of the button that does something about it. */
export function toolTapMsgAndButtonText(login: ZPayGlobalController): { msg: string; btnText: string } {
  const { IsRegistered, IsKycVerified } = login.userAppConfig;
  if (!login.isHostLoggedIn) {
    const msg = "1 QR for all your wallets Accepted everywhere you pay, over 10 lac merchant locations\n\n";
    return { msg, btnText: "Login before proceed" };
  }
  if (login.isUnreachable) return { msg: "Please check your connection and try again.", btnText: "Try Again" };
  if (!login.hasWallet || IsRegistered === false) return { msg: register, btnText: "Log In/Create Zelvopay Wallet" };
  if (!login.isWalletLoggedIn) {
    return { msg: `Your Zelvo Pay wallet number is ${login.sourceWallet}`, btnText: "Login to Zelvopay Wallet" };
  }
  // A status of 1 has no entry in the table and falls through, as does a customer whose
  // IsRegistered is missing. With IsRegistered true and 4, the face step is returned even when the
  // calling page is "service_payment".
  const step = IsRegistered && byKyc[IsKycVerified];
  if (step) return step;
  if (login.callingPage === "service_payment") return { msg: "", btnText: "Proceed to Payment" };
  return { msg: register, btnText: "Log In/Create Zelvopay Wallet" };
}
