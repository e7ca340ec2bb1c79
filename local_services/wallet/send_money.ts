/*
 * Moves money between two customers' wallets. The route only translates field names and hands over
 * to the exported function, which checks payer, PIN and receiver in this order before the ledger
 * books anything.
 */
import type { World } from "../world.ts";
import { done, middleware } from "./calls.ts";
import { Refused } from "./ledger.ts";
import { chargeFor } from "./money.ts";
import { checkPin, wallets } from "./wallets.ts";

/** Money from one customer to another. */
export function send(world: World, order: { from: unknown; to: unknown; pin: unknown; amount: number; reference?: string }) {
  const { find, ledger } = world.part(wallets);
  const [payer, receiver] = [find(order.from), find(order.to)];
  // An unknown payer gets the same refusal as a wrong PIN. A wrong try counts even if the receiver
  // doesn't exist.
  if (!payer || !checkPin(payer, order.pin)) throw new Refused(102, "Your PIN is wrong.");
  // A merchant's or agent's wallet is refused just like an unknown number.
  if (receiver?.scope !== "C") throw new Refused(107, "No wallet has this number.");
  const { amount, reference } = order;
  return ledger.move({ from: payer.msisdn, to: receiver.msisdn, amount, reference, charge: chargeFor("CSEND"), keyword: "SEND" });
}

export const routes = [
  middleware("POST", "walletpayapi/v1/wallet-transactions/send/c2c", ({ world, body }) => {
    const { sourceWallet, destinationWallet, sourceWalletPin, amount, eventTag } = body;
    const order = { from: sourceWallet, to: destinationWallet, pin: sourceWalletPin, amount: Number(amount), reference: eventTag ?? "" };
    const { id } = send(world, order);
    return done({ data: { zpayTransactionId: id, zpayResponseCode: "100", zpayResponseDetails: "Successful" } });
  }),
];
