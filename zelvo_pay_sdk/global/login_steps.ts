import type { ZPayGlobalController } from "./global_controller.tsx";

/** Where a customer stands on the way into the wallet. The button of the card that leads there takes this step. */
export type LoginStep =
  | "signInToHost"
  | "tryAgain"
  | "openWallet"
  | "openWalletToPay"
  | "logIn"
  | "submitCard"
  | "submitCardAgain"
  | "scanFace"
  | "awaitReview"
  | "payOrder"
  | "lookAgain";

type Known = Pick<
  ZPayGlobalController,
  "isHostLoggedIn" | "isUnreachable" | "hasWallet" | "isWalletLoggedIn" | "userAppConfig" | "callingPage"
>;

export function nextStep({ isHostLoggedIn, isUnreachable, hasWallet, isWalletLoggedIn, userAppConfig, callingPage }: Known): LoginStep {
  const { IsRegistered, IsKycVerified } = userAppConfig;
  const isPaying = callingPage === "service_payment";
  if (!isHostLoggedIn) return "signInToHost";
  if (isUnreachable) return "tryAgain";
  if (!hasWallet || IsRegistered === false) return "openWallet";
  if (!isWalletLoggedIn) return "logIn";
  // The service may leave it open whether somebody is registered.
  if (!IsRegistered) return isPaying ? "openWalletToPay" : "openWallet";
  return stepsOfIdCheck[IsKycVerified] ?? (isPaying ? "payOrder" : "lookAgain");
}

const stepsOfIdCheck: Record<number, LoginStep> = {
  0: "submitCard",
  2: "awaitReview",
  3: "submitCardAgain",
  4: "scanFace",
  5: "awaitReview",
};

interface Prompt {
  msg: string;
  btnText: string;
}

const register: Prompt = {
  msg: "To avail Zelvo Pay service, please complete your eKYC registration and verification process",
  btnText: "Log In/Create Zelvopay Wallet",
};
const pay: Prompt = { msg: "", btnText: "Proceed to Payment" };

/** What the card says at each step, and the words of its button. */
export const prompts = (walletNumber: string): Record<LoginStep, Prompt> => ({
  signInToHost: {
    msg: "1 QR for all your wallets Accepted everywhere you pay, over 10 lac merchant locations\n\n",
    btnText: "Login before proceed",
  },
  tryAgain: { msg: "Please check your connection and try again.", btnText: "Try Again" },
  openWallet: register,
  openWalletToPay: pay,
  logIn: { msg: `Your Zelvo Pay wallet number is ${walletNumber}`, btnText: "Login to Zelvopay Wallet" },
  submitCard: { msg: "To avail Zelvo Pay service, please complete your eKYC verification process", btnText: "Complete eKYC" },
  submitCardAgain: { msg: "Your NID verification failed, Please Re-Submit", btnText: "Please Re-Submit NID" },
  scanFace: { msg: "Your NID verification have completed, Submit face verification", btnText: "Submit face verification" },
  awaitReview: { msg: "Your eKYC verification is under processing", btnText: "Check status" },
  payOrder: pay,
  lookAgain: register,
});

/** Why the service was asked about the wallet: a screen opened, the card's button was tapped, a login has just ended. */
export type Occasion = "opening" | "button" | "login";

/** How this phone comes to the wallet. */
export type WayIn = "enter" | "bindPhone" | "freeFromOtherPhone" | "askNumber" | "forget" | "stay";

interface Asked {
  /** Without an answer, what was known before counts. */
  isAnswered?: boolean;
  /** Whoever taps is signed in already, and known not to be registered. */
  mustRegister?: boolean;
}

export function wayIn(
  occasion: Occasion,
  { isWalletLoggedIn, bindingStatus, sourceWallet }: Pick<ZPayGlobalController, "isWalletLoggedIn" | "bindingStatus" | "sourceWallet">,
  { isAnswered = true, mustRegister = false }: Asked = {},
): WayIn {
  if (isWalletLoggedIn) return mustRegister ? "bindPhone" : "enter";
  if (!isAnswered) return "stay";
  if (bindingStatus === "other_device" || bindingStatus === "unbind_device") return "freeFromOtherPhone";
  // Binding once more after a login would ask for code and PIN without end.
  if (sourceWallet && occasion === "login") return "enter";
  if (sourceWallet && bindingStatus === "same_device") return "bindPhone";
  // A number that no phone is bound to may be an old one.
  if (occasion === "button") return "askNumber";
  return bindingStatus && !sourceWallet ? "forget" : "stay";
}
