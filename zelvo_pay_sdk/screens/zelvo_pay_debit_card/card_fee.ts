import { preferences } from "toolkit/key_value_store.ts";
import { FlavourConfig } from "toolkit/flavour.ts";
import { moneyMovedTo } from "../../money/money_moved.ts";
import { hotline } from "../../wallet_settings.ts";

/**
 * The yearly fee is paid before the application is sent, and an application can fail. So the phone remembers the fee
 * of each wallet until an application has been accepted: the next attempt goes with the same payment.
 */
const keyOf = (wallet: string) => `card_fee.${wallet}`;
const unanswered = "?";

export type CardFee =
  | { is: "due" }
  | { is: "paid"; id: string }
  /** It was asked for, and no answer came. */
  | { is: "unclear" };

export async function cardFeeOf(wallet: string): Promise<CardFee> {
  const stored = await preferences.get(keyOf(wallet));
  if (!stored) return { is: "due" };
  return stored === unanswered ? { is: "unclear" } : { is: "paid", id: stored };
}

/** Written before the money is asked for: the app may not live to see the answer. */
export const feeIsAskedFor = (wallet: string) => preferences.set(keyOf(wallet), unanswered);
export const feeIsPaid = (wallet: string, id: string) => preferences.set(keyOf(wallet), id);
/** An application has it, or no money has moved. */
export const forgetFee = (wallet: string) => preferences.remove(keyOf(wallet));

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
