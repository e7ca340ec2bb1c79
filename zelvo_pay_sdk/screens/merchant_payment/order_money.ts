import { clock } from "toolkit/clock.ts";
import { fateOf, forget, type OpenMove, openOrderMoves } from "../../money/open_moves.ts";
import { takeBackLastFailure } from "../../utils/networking/api_client.ts";
import { detailsOf, MerchantPaymentRepository } from "./merchant_payment_repository.ts";

/** What was asked to move for any of these orders, and may have, from whatever wallet. */
export async function openPaymentsOf(jobIds: readonly number[]): Promise<OpenMove[]> {
  return (await openOrderMoves()).filter(({ order }) => order!.jobIds.some((id) => jobIds.includes(id)));
}

/** Once orders are paid, no earlier attempt matters. Neither does it when the customer says so. */
export async function forgetPaymentsOf(jobIds: readonly number[]): Promise<void> {
  for (const move of await openPaymentsOf(jobIds)) await forget(move);
}

/** Money that the history doesn't have may take so long to get there. How long a bank takes nobody knows. */
const youngMs = 5 * 60_000;

/**
 * Looks for the money in the wallet's history, and tells the marketplace when it has gone. True when the orders are
 * paid, nothing when that can't be found out yet.
 */
export async function hasPaidOrder(move: OpenMove): Promise<boolean | undefined> {
  const { wallet, account, order, begunMs } = move;
  const { is, lines } = await fateOf(move);
  if (is === "not gone") {
    await forget(move);
    return false;
  }
  if (!lines) return undefined;
  // Another order may have cost the same: its money is refused here.
  for (const { id, amount, createdAt } of lines.filter(({ status }) => status === 0)) {
    const transaction = { transactionId: id, zpayTransactionId: id, amount, status: "success", zpayStatus: "execution_success" };
    const details = detailsOf({ ...transaction, sourceWallet: wallet, destinationWallet: account, settlementDate: createdAt }, "wallet");
    const validation = { status: "success", tran_id: order!.transactionId, details } as const;
    const isValid = await MerchantPaymentRepository.validateServicePaymentWithZelvoPay(validation);
    if (isValid) {
      await forgetPaymentsOf(order!.jobIds);
      // What was said of its lost answer would lie over the good news.
      takeBackLastFailure();
    }
    if (isValid !== false) return isValid;
  }
  const isYoung = order!.isThroughBank || clock.nowMs() - begunMs <= youngMs;
  const mayStillCome = is === "on its way" || (is === "unclear" && isYoung);
  return mayStillCome ? undefined : false;
}
