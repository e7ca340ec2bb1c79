import { find } from "../global_binding/shared.ts";
import { BalanceController } from "../screens/get_balance/balance_controller.ts";
import { TransactionHistoryController } from "../screens/transaction_history/transaction_history_controller.ts";

/** Balance and history as they are now that money has moved. */
export function refreshAfterPayment(): void {
  void find(BalanceController).getBalance();
  void find(TransactionHistoryController).getAllTransactionHistory();
}
