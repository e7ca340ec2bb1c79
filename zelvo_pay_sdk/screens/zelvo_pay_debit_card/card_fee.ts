import { preferences } from "toolkit/key_value_store.ts";
import { FlavourConfig } from "toolkit/flavour.ts";
import { openPayments } from "../../global_binding/shared_prefs_helper.ts";
import { moneyMovedTo } from "../../money/money_moved.ts";
import { hotline } from "../../wallet_settings.ts";

/**
 * The yearly fee is paid before the application is sent, and an application can fail. So the phone remembers the fee
 * of each wallet until an application has been accepted: the next attempt goes with the same payment.
 */
const key = openPayments.cardFees;
const unanswered = "?";

export type CardFee =
  | { is: "due" }
  | { is: "paid"; id: string }
  /** It was asked for, and no answer came. */
  | { is: "unclear" };

async function fees(): Promise<Record<string, string>> {
  return JSON.parse((await preferences.get(key)) ?? "{}") as Record<string, string>;
}

async function note(wallet: string, fee: string | undefined): Promise<void> {
  await preferences.set(key, JSON.stringify({ ...(await fees()), [wallet]: fee }));
}

export async function cardFeeOf(wallet: string): Promise<CardFee> {
  const stored = (await fees())[wallet];
  if (!stored) return { is: "due" };
  return stored === unanswered ? { is: "unclear" } : { is: "paid", id: stored };
}

/** Written before the money is asked for: the app may not live to see the answer. */
export const feeIsAskedFor = (wallet: string) => note(wallet, unanswered);
export const feeIsPaid = (wallet: string, id: string) => note(wallet, id);
/** An application has it, or no money has moved. */
export const forgetFee = (wallet: string) => note(wallet, undefined);

export const feeIsKept = "You have paid the card fee with an earlier attempt. It won't be taken again.";
/** Its payment can't be named to the card service. */
export const feeIsLost = `Your card fee has been paid already. Please contact Customer Care - ${hotline}.`;

/** For those who are about to fill in another application. */
export async function noteOfFee(wallet: string): Promise<string | undefined> {
  const fee = await cardFeeOf(wallet);
  if (fee.is === "paid") return feeIsKept;
  return fee.is === "unclear" && (await hasMovedFee(wallet)) ? feeIsLost : undefined;
}

/** Looks for the fee in the wallet's history. Nothing when that can't be read. */
export async function hasMovedFee(wallet: string): Promise<boolean | undefined> {
  const moves = await moneyMovedTo(FlavourConfig.text("cardFeeWallet"), wallet);
  return moves && moves.length > 0;
}
