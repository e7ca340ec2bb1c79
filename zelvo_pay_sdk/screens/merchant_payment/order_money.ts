import { taka } from "toolkit/amounts.ts";
import { askAgain } from "toolkit/ask_again.ts";
import { isOlder, type Stand } from "toolkit/unfinished.ts";
import type { Fate } from "../../money/fate.ts";
import { failed } from "../../money/money_news.tsx";
import { note, type OpenMove } from "../../money/open_moves.ts";
import { hotline } from "../../wallet_settings.ts";
import { detailsOf, MerchantPaymentRepository } from "./merchant_payment_repository.ts";

/** Money that the history doesn't have may take so long to get there. */
const mostMinutes = { wallet: 5, bank: 24 * 60 };

/** Money for an order leaves the wallet first, then the marketplace is told of it. That can be repeated until it has heard. */
export async function carryOrderOn(move: OpenMove, look: () => Promise<Fate | undefined>): Promise<Stand> {
  if (move.details) return tell(move, move.details);
  const fate = await look();
  if (!fate) return { is: "unknown" };
  const { is, lines } = fate;
  if (is === "not gone") return { is: "not done", news: failed(move) };
  // Another order may have cost the same: its money is refused here.
  for (const { id, amount, createdAt } of lines.filter(({ status }) => status === 0)) {
    const transaction = { transactionId: id, zpayTransactionId: id, amount, status: "success", zpayStatus: "execution_success" };
    const wallets = { sourceWallet: move.wallet, destinationWallet: move.account, settlementDate: createdAt };
    const details = detailsOf({ ...transaction, ...wallets }, "wallet");
    const isValid = await validate(move, details);
    if (isValid) await note(move, { details });
    if (isValid !== false) return { is: isValid ? "done" : "unknown", news };
  }
  const isYoung = !isOlder(move, mostMinutes[move.isThroughBank ? "bank" : "wallet"]);
  if (is === "on its way" || (is === "unclear" && isYoung)) return { is: "unknown" };
  // Whoever has left a bank's page, or wants to pay anyway, doesn't wait for it.
  const isAwaited = !move.isWaived && (!move.isThroughBank || move.gatewayEnd);
  return { is: "not done", news: isAwaited ? failed(move) : undefined };
}

/** What has left is never forgotten in silence. */
async function tell(move: OpenMove, details: object): Promise<Stand> {
  const isValid = await validate(move, details);
  if (isValid !== false) return { is: isValid ? "done" : "unknown", news };
  const message = `${taka(move.amount)} have left your wallet, but your order didn’t get them. Please call us at ${hotline}.`;
  return { is: "not done", news: { message, toDo: { title: "Your order isn’t paid", button: "Ok", go() {} } } };
}

async function validate({ order }: OpenMove, details: object): Promise<boolean | undefined> {
  const validation = { status: "success", tran_id: order!.transactionId || null, details } as const;
  const ask = () => MerchantPaymentRepository.validateServicePaymentWithZelvoPay(validation);
  return askAgain(ask, (answer) => answer !== undefined);
}

const news = { message: "Your last payment has arrived." };
