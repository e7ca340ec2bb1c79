import type { Bill } from "../../models/bills_response.ts";
import type { Payments } from "../../models/payment_methods_response.ts";
import type { OrderPayment } from "./order_payment.ts";
import { cashOnDelivery, zelvoCredit, zelvoPay } from "./payment_methods.ts";
import { payByCredit } from "./roads/credit.tsx";
import { payByGateway } from "./roads/gateway.tsx";
import { payByInstalments } from "./roads/instalments.tsx";
import { payInParts } from "./roads/parts.tsx";
import { payByWallet } from "./roads/wallet.tsx";

/** Takes the payment of placed orders. Done when no call of it runs any more. */
export type PaymentRoad = (payment: OrderPayment) => Promise<void>;

/** The way to pay with a method; none for cash. */
export function roadFor({ asset, method_name }: Payments, bill: Bill): PaymentRoad | undefined {
  if (method_name === cashOnDelivery) return undefined;
  // The instalment row has the method name of the card gateway: only its picture tells it apart.
  if (asset === "emi") return payByInstalments;
  if (method_name === zelvoCredit) return payByCredit;
  if (method_name === zelvoPay) return payByWallet;
  return bill.is_partial_payable ? payInParts : payByGateway;
}
