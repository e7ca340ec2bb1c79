import type { ViewContext } from "toolkit/view_state.ts";
import type { OrderData } from "./screens/merchant_payment/merchant_payment_controller.tsx";
import type { OrderPaid } from "./screens/merchant_payment/merchant_payment_execution.tsx";
import { MerchantPaymentMoney } from "./screens/entrances.tsx";

/**
 * Finds the payments of these orders from the wallet that no answer came to, and that may have been made. Asking gives
 * true when the orders are paid, and nothing when that can't be found out yet.
 */
export async function unansweredPayment(jobIds: readonly number[]): Promise<OrderPaid["validate"] | undefined> {
  const { hasPaidOrder, openPaymentsOf } = await import("./screens/merchant_payment/order_money.ts");
  if (!(await openPaymentsOf(jobIds)).length) return undefined;
  return async () => {
    for (const move of await openPaymentsOf(jobIds)) {
      const isPaid = await hasPaidOrder(move);
      if (isPaid !== false) return isPaid;
    }
    return false;
  };
}

/**
 * Opens the wallet over the page of an order, to pay it. Gives nothing when the customer came back without paying.
 * `presetAmount` is a decimal text.
 */
export async function payOrderFromWallet(page: ViewContext, order: OrderData, presetAmount: string): Promise<OrderPaid | undefined> {
  const { args } = page.entry;
  // An earlier payment's result must not pass for this one's.
  delete args.data;
  await page.push(<MerchantPaymentMoney order={order} presetAmount={presetAmount} />);
  return args.data as OrderPaid | undefined;
}
