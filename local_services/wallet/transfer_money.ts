/*
 * Moves money from a wallet to an account outside: a bank, a card or a mobile wallet. Two routes
 * with different field names each build the receiver's text and share one function, which checks
 * the PIN and books the move. The first turns a refusal into an answer with status "failed"; the
 * second lets it be thrown.
 */
import type { World } from "../world.ts";
import { done, gateway, middleware, refused } from "./calls.ts";
import { sourceGateways } from "./features.ts";
import { Refused } from "./ledger.ts";
import { linkedAccountOf } from "./linked_accounts.ts";
import { chargeFor } from "./money.ts";
import { checkPin, wallets } from "./wallets.ts";

interface Transfer {
  msisdn: unknown;
  pin: unknown;
  amount: number;
  /** A bank, a card or a mobile wallet, and the account there. */
  to: string;
  reference?: string;
}

function transfer(world: World, { msisdn, pin, amount, to, reference }: Transfer) {
  const { find, ledger } = world.part(wallets);
  const payer = find(msisdn);
  if (!payer || !checkPin(payer, pin)) throw new Refused(102, "Your PIN is wrong.");
  const move = ledger.move({ from: payer.msisdn, to, amount, reference, charge: chargeFor("TNSM"), keyword: "TNSM" });
  // The ledger can also report a failure by status instead of throwing, so it is checked here.
  // What returns is therefore done or still pending.
  if (move.status === "failed") throw new Refused(101, "The transfer was turned down.");
  return move;
}

export const routes = [
  middleware("POST", "tnsmapi/v1/transfer", ({ world, body }) => {
    const { amount, userPin: pin, reference, linkedAccountNo, gatewayId } = body;
    try {
      const linked = linkedAccountNo && linkedAccountOf(world, linkedAccountNo);
      // gatewayId must be text, as the id is turned into text before comparing. No match leaves
      // the name undefined, which is refused below.
      const name = sourceGateways.find(({ featureGateway }) => String(featureGateway.id) === gatewayId)?.featureGateway.nameEn;
      const typed = body.bankAccountNumber ?? body.mfsAccountNumber ?? body.maskedCardNumber;
      // With a linked account, a typed number is ignored, even if the linked one has no number;
      // that ends in the refusal below.
      const number = linked ? (linked.bankAccountNumber ?? linked.mfsAccountNumber) : typed;
      if (!name || !number) throw new Refused(107, "There is no such account.");
      // A linked account also decides whose wallet pays.
      const msisdn = linked?.zpayUserMsisdn ?? body.zpayUserMsisdn;
      const { id, status } = transfer(world, { msisdn, pin, amount, to: `${name} ${number}`, reference });
      return done({ data: { transactionId: id, zpayTransactionId: id, status: status === "done" ? "success" : "pending" } });
    } catch (error) {
      // Other errors go on, so a fault in the program doesn't pass for a refused transfer.
      if (!(error instanceof Refused)) throw error;
      return refused(error.message, 400, { data: { messageEn: error.message, status: "failed" } });
    }
  }),
  gateway("POST", "mfsinapi/transfer-money", ({ msisdn }, { world, body }) => {
    const { Keyword, Amount: amount, receiver_acc_no, user_pin: pin } = body;
    // Exactly eleven digits: a number with "88" in front has thirteen and is refused.
    if (!/^\d{11}$/.test(receiver_acc_no)) throw new Refused(107, "There is no such account.");
    const { id, status } = transfer(world, { msisdn, pin, amount, to: `${Keyword} ${receiver_acc_no}` });
    return done({ payload: { ResponseCode: 100, referenceNo: id, status: status === "done" ? "COMPLETED" : "PENDING" } });
  }),
];
