import { allMoves, fateOf, forget, mayStillMove, type OpenMove } from "../../money/open_moves.ts";
import { detailsOf, MerchantPaymentRepository } from "./merchant_payment_repository.ts";

/** What was asked to move for any of these orders, and may have, from whatever wallet. */
export async function openPaymentsOf(jobIds: readonly number[]): Promise<OpenMove[]> {
  return (await allMoves()).filter(({ order }) => order?.jobIds.some((id) => jobIds.includes(id)));
}

/** Once orders are paid, no earlier attempt matters. Neither does it when the customer says so. */
export async function forgetPaymentsOf(jobIds: readonly number[]): Promise<void> {
  for (const move of await openPaymentsOf(jobIds)) await forget(move);
}

/**
 * Looks for the money in the wallet's history, and tells the marketplace when it has gone. True when the orders are
 * paid, nothing when that can't be found out yet.
 */
export async function hasPaidOrder(move: OpenMove): Promise<boolean | undefined> {
  const { wallet, account, order } = move;
  const fate = await fateOf(move);
  if (fate.is === "not gone") await forget(move);
  if (mayStillMove(move, fate)) return undefined;
  if (fate.is !== "gone") return false;
  // Another order may have cost the same: its money is refused here.
  for (const { id, amount, createdAt } of fate.lines) {
    const transaction = { transactionId: id, zpayTransactionId: id, amount, status: "success", zpayStatus: "execution_success" };
    const details = detailsOf({ ...transaction, sourceWallet: wallet, destinationWallet: account, settlementDate: createdAt }, "wallet");
    const validation = { status: "success", tran_id: order!.transactionId, details } as const;
    const isValid = await MerchantPaymentRepository.validateServicePaymentWithZelvoPay(validation);
    if (isValid) await forgetPaymentsOf(order!.jobIds);
    if (isValid !== false) return isValid;
  }
  return false;
}
