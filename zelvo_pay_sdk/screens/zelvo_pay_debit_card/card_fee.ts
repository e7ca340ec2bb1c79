import { clock } from "toolkit/clock.ts";
import { FlavourConfig } from "toolkit/flavour.ts";
import { fateOf, forget, keepFee, type OpenMove, openMoves, remember } from "../../money/open_moves.ts";
import { hotline } from "../../wallet_settings.ts";

/**
 * The yearly fee is paid before the application is sent, and an application can fail. So the phone remembers the fee
 * of a wallet until an application has been accepted: the next attempt goes with the same payment.
 */
/** A payment without an answer may take so long to get into the history. */
const youngMs = 5 * 60_000;

/** The fee that the signed-in wallet has paid, or was asked for. */
export async function openFee(): Promise<OpenMove | undefined> {
  return (await openMoves()).find(({ cardFee }) => cardFee);
}

/** To be awaited before the money is asked for: the app may not live to see the answer. */
export const feeIsAskedFor = (amount: number) =>
  remember({ kind: "pay", amount, account: FlavourConfig.text("cardFeeWallet"), isReceiver: true }, { cardFee: {} });
export const feeIsPaid = keepFee;

/** An application has it, or no money has moved. */
export async function forgetFee(): Promise<void> {
  const fee = await openFee();
  if (fee) await forget(fee);
}

export const feeIsKept = "You have paid the card fee with an earlier attempt. It won't be taken again.";
/** Its payment can't be named to the card service. */
export const feeIsLost = `Your card fee has been paid already. Please contact Customer Care - ${hotline}.`;

/** For those who are about to fill in another application. */
export async function noteOfFee(): Promise<string | undefined> {
  const fee = await openFee();
  if (fee?.cardFee?.paidAs) return feeIsKept;
  return fee && (await hasMovedFee(fee)) ? feeIsLost : undefined;
}

/** Looks for the fee in the wallet's history. Nothing as long as that can't tell. */
export async function hasMovedFee(fee: OpenMove): Promise<boolean | undefined> {
  const fate = await fateOf(fee);
  if (fate.is === "gone") return true;
  const isDecided = fate.is === "not gone" || (fate.is === "not there" && clock.nowMs() - fee.askedAtMs > youngMs);
  return isDecided ? false : undefined;
}
