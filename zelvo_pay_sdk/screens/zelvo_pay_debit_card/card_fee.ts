import { FlavourConfig } from "toolkit/flavour.ts";
import { fateOf, forget, keepFee, mayStillMove, type OpenMove, openMoves, remember } from "../../money/open_moves.ts";
import { hotline } from "../../wallet_settings.ts";

/**
 * The yearly fee that the signed-in wallet has paid, or was asked for. It is paid before the application is sent, and
 * an application can fail: the phone remembers it until one has been accepted, and the next attempt goes with it.
 */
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
  return mayStillMove(fee, fate) ? undefined : fate.is === "gone";
}
