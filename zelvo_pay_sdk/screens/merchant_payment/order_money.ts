import { taka } from "toolkit/amounts.ts";
import { askAgain } from "toolkit/ask_again.ts";
import { clock } from "toolkit/clock.ts";
import type { Stand } from "toolkit/unfinished.ts";
import { fateOf, notePaid, type OrderMove } from "../../money/open_moves.ts";
import { hotline } from "../../wallet_settings.ts";
import { detailsOf, MerchantPaymentRepository } from "./merchant_payment_repository.ts";

/** Money that the history doesn't have may take so long to get there. How long a bank takes nobody knows. */
const youngMs = 5 * 60_000;

/** Money for an order leaves the wallet first, then the marketplace is told of it. That can be repeated until it has heard. */
export async function carryOn(move: OrderMove): Promise<Stand> {
  if (move.details) return tell(move, move.details);
  const { is, lines } = await fateOf(move);
  if (is === "not gone") return { is: "not done" };
  if (!lines) return { is: "unknown" };
  // Another order may have cost the same: its money is refused here.
  for (const { id, amount, createdAt } of lines.filter(({ status }) => status === 0)) {
    const transaction = { transactionId: id, zpayTransactionId: id, amount, status: "success", zpayStatus: "execution_success" };
    const wallets = { sourceWallet: move.wallet, destinationWallet: move.account, settlementDate: createdAt };
    const details = detailsOf({ ...transaction, ...wallets }, "wallet");
    const isValid = await validate(move, details);
    if (isValid) await notePaid(move, details);
    if (isValid !== false) return { is: isValid ? "done" : "unknown", news };
  }
  const isYoung = move.order!.isThroughBank || clock.nowMs() - move.begunMs <= youngMs;
  const mayStillCome = is === "on its way" || (is === "unclear" && isYoung);
  return { is: mayStillCome ? "unknown" : "not done" };
}

/** What has left is never forgotten in silence. */
async function tell(move: OrderMove, details: object): Promise<Stand> {
  const isValid = await validate(move, details);
  if (isValid !== false) return { is: isValid ? "done" : "unknown", news };
  const message = `${taka(move.amount)} have left your wallet, but your order didn’t get them. Please call us at ${hotline}.`;
  return { is: "not done", news: { message, toDo: { title: "Your order isn’t paid", button: "Ok", go() {} } } };
}

async function validate({ order }: OrderMove, details: object): Promise<boolean | undefined> {
  const validation = { status: "success", tran_id: order!.transactionId || null, details } as const;
  const ask = () => MerchantPaymentRepository.validateServicePaymentWithZelvoPay(validation);
  return askAgain(ask, (answer) => answer !== undefined);
}

const news = { message: "Your last payment has arrived." };
