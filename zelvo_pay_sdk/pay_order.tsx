import type { ViewContext } from "toolkit/view_state.ts";
import type { OrderData, ToPay } from "./screens/merchant_payment/merchant_payment_controller.tsx";
import { MerchantPaymentMoney } from "./screens/entrances.tsx";

/**
 * Opens the wallet over the page of an order, to pay it. Gives whether the marketplace has taken the money, and nothing when
 * that isn't known yet or the customer came back without paying: what has left the wallet is carried on with the rest of the
 * unfinished business. `presetAmount` is a decimal text. `mayGo` is asked right before the money is: with a text, nothing
 * moves, and the customer reads it and is back at the order. `isOutdated` is asked whenever they come back to a bank's page that
 * lies open for it: with true, that closes.
 */
export async function payOrderFromWallet(
  page: ViewContext,
  order: OrderData,
  presetAmount: string,
  { mayGo, isOutdated }: Pick<ToPay, "mayGo" | "isOutdated"> = {},
): Promise<boolean | undefined> {
  const { args } = page.entry;
  // An earlier payment's result must not pass for this one's.
  delete args.data;
  await page.push(<MerchantPaymentMoney order={order} presetAmount={presetAmount} mayGo={mayGo} isOutdated={isOutdated} />);
  return (args.data as { success: boolean } | undefined)?.success;
}
