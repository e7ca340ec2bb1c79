import type { TransactionHistoryPayloadItem } from "../screens/transaction_history/transaction.ts";
import { TransactionHistoryRepository } from "../screens/transaction_history/transaction_history_repository.ts";

const failed = 8;

/**
 * For a payment whose answer never came: what the wallet's history has of money for `receiver`, settled or on its way.
 * Nothing when the history can't be read.
 */
export async function moneyMovedTo(receiver: string, wallet: string): Promise<TransactionHistoryPayloadItem[] | undefined> {
  const { data } = await TransactionHistoryRepository.getTransactionHistoryListing(wallet);
  return data?.payload?.filter(({ to, status }) => to === receiver && status !== failed);
}
