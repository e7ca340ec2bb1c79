import type { Bill } from "../../models/bills_response.ts";
import type { Payments } from "../../models/payment_methods_response.ts";
import type { Confirmed, OrderPayment } from "./order_payment.ts";
import { cashOnDelivery, zelvoCredit, zelvoPay } from "./payment_methods.ts";
import { payByCredit } from "./roads/credit.tsx";
import { payByGateway } from "./roads/gateway.tsx";
import { payByInstalments } from "./roads/instalments.tsx";
import { payInParts } from "./roads/parts.tsx";
import { payByWallet } from "./roads/wallet.tsx";
import { isStopped } from "./why_not_now.ts";

/** A way to pay placed orders. A new one gets a file in `roads/` and a line below. Done when no call of it runs any more. */
type PaymentRoad = (payment: OrderPayment, confirmed: Confirmed) => Promise<void>;

/** Pays what is due in the way that the customer has confirmed, unless what was being read at their tap speaks against it. */
export function makePayment(payment: OrderPayment, confirmed: Confirmed): Promise<void> {
  return payment.page.act(async (found) => {
    if (found && isStopped({ payment, confirmed, found })) return;
    if (payment.due > 0) await roadFor(confirmed.method, payment.bill)?.(payment, confirmed);
  });
}

/** The way to pay with a method; none for cash. */
function roadFor({ asset, method_name }: Payments, bill: Bill): PaymentRoad | undefined {
  if (method_name === cashOnDelivery) return undefined;
  // The instalment row has the method name of the card gateway: only its picture tells it apart.
  if (asset === "emi") return payByInstalments;
  if (method_name === zelvoCredit) return payByCredit;
  if (method_name === zelvoPay) return payByWallet;
  return bill.is_partial_payable ? payInParts : payByGateway;
}
