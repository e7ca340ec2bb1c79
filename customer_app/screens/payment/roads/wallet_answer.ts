/*
 * Turns the wallet's three possible answers into a reply: true is a success, false a refusal, and
 * undefined an unanswered request, so that doubt isn't taken for a refusal.
 */
import { type Reply, refusal, success } from "../../../repository/reply.ts";

const unclear = "We can’t find out yet whether your wallet has paid. Please try again.";

/** What became of a payment from the wallet, for `OrderPayment.goesOut`. */
export async function walletAnswer(ask: () => Promise<boolean | undefined>): Promise<Reply<unknown>> {
  const isPaid = await ask();
  if (isPaid === undefined) return { ok: false, kind: "unanswered", code: 500, message: unclear };
  return isPaid ? success(undefined) : refusal("The payment was not accepted.");
}
