import type { Bill } from "../../models/bills_response.ts";
import type { Payments } from "../../models/payment_methods_response.ts";
import type { OrderPaymentViewState } from "./order_payment_view.tsx";
import { cashOnDelivery, zelvoCredit, zelvoPay } from "./payment_methods.ts";

/** Takes the payment of the placed order that the screen shows. Done when no call of it runs any more. */
type PaymentRoad = (screen: OrderPaymentViewState) => Promise<void>;

/** The ways to pay that the app knows. A method whose way is missing is listed and can't be used yet. */
export const paymentRoads: Partial<Record<"emi" | "credit" | "wallet" | "inParts" | "gateway", PaymentRoad>> = {};

/** The instalment row has the method name of the card gateway: only its picture tells it apart. */
export function roadFor({ asset, method_name }: Payments, bill: Bill): PaymentRoad | undefined {
  if (method_name === cashOnDelivery) return undefined;
  if (asset === "emi") return paymentRoads.emi;
  if (method_name === zelvoCredit) return paymentRoads.credit;
  if (method_name === zelvoPay) return paymentRoads.wallet;
  return bill.is_partial_payable ? paymentRoads.inParts : paymentRoads.gateway;
}
