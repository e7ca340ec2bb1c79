import type { ViewContext } from "toolkit/view_state.ts";
import type { OrderData } from "./screens/merchant_payment/merchant_payment_controller.tsx";
import type { OrderPaid } from "./screens/merchant_payment/merchant_payment_execution.tsx";
import { MerchantPaymentMoney } from "./screens/entrances.tsx";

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
