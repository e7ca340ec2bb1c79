import type { ViewContext } from "toolkit/view_state.ts";
import type { OrderData } from "./screens/merchant_payment/merchant_payment_controller.tsx";
import type { OrderPaid } from "./screens/merchant_payment/merchant_payment_execution.tsx";
import { MerchantPaymentMoney } from "./screens/entrances.tsx";

/**
 * Finds the payments of these orders from a wallet that no answer came to, and that may have been made. Asking gives
 * true when the orders are paid, and nothing when that can't be found out yet: the wallet may be locked or signed out.
 */
export async function unansweredPayment(jobIds: readonly number[]): Promise<OrderPaid["validate"] | undefined> {
  const { hasPaidOrder, openPaymentsOf } = await import("./screens/merchant_payment/order_money.ts");
  const moves = await openPaymentsOf(jobIds);
  if (!moves.length) return undefined;
  return async () => {
    const ends: (boolean | undefined)[] = [];
    // Also those whose end has been found elsewhere by then.
    for (const move of moves) ends.push(await hasPaidOrder(move));
    return ends.includes(true) || (ends.includes(undefined) ? undefined : false);
  };
}

/** The customer's word that these payments weren't made, or that another is wanted all the same. Nobody asks about them again. */
export async function forgetPaymentsOf(jobIds: readonly number[]): Promise<void> {
  const { forgetPaymentsOf: forget } = await import("./screens/merchant_payment/order_money.ts");
  await forget(jobIds);
}

/**
 * Opens the wallet over the page of an order, to pay it. Gives nothing when the customer came back without paying.
 * `presetAmount` is a decimal text. `mayGo` is asked right before the money is: with a text, nothing moves, and the
 * customer reads it and is back at the order.
 */
export async function payOrderFromWallet(
  page: ViewContext,
  order: OrderData,
  presetAmount: string,
  mayGo?: () => Promise<string | undefined>,
): Promise<OrderPaid | undefined> {
  const { args } = page.entry;
  // An earlier payment's result must not pass for this one's.
  delete args.data;
  await page.push(<MerchantPaymentMoney order={order} presetAmount={presetAmount} mayGo={mayGo} />);
  return args.data as OrderPaid | undefined;
}
