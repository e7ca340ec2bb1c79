import { find } from "../global_binding/shared.ts";
import { BalanceController } from "../screens/get_balance/balance_controller.ts";
import { TransactionHistoryController } from "../screens/transaction_history/transaction_history_controller.ts";
import { takeBackLastFailure } from "../utils/networking/api_client.ts";

/** Balance and history as they are now that money has moved. */
export function refreshAfterPayment(): void {
  const [balance, history] = [find(BalanceController), find(TransactionHistoryController)];
  // An alarm over the receipt would seem to speak of the payment. Both say in their own places that they are old.
  const calm = (part: { hasFailed: boolean }) => void (part.hasFailed && takeBackLastFailure());
  void balance.getBalance().then(() => calm(balance));
  void history.getAllTransactionHistory().then(() => calm(history));
}
