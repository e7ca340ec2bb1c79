import { toast } from "toolkit/messages.tsx";
import { type Deed, settleOpenDeeds } from "../repository/open_deeds.ts";
import { EventBusUtils, HomeRefresh, PaymentRefresh, ZelvoCreditHomeRefresh } from "./event_bus_utils.ts";

const news: Record<Deed["kind"], string> = {
  payment: "Your last payment has arrived.",
  voucher: "Your voucher is paid, and its credit is yours.",
  order: "Your order was placed.",
  booking: "Your car is booked.",
};

/** Finds out what became of all that was begun before the app was closed or lost its connection, and tells the customer. */
export async function tellSettled(): Promise<void> {
  const settled = await settleOpenDeeds();
  if (!settled.length) return;
  toast.show([...new Set(settled.map(({ kind }) => news[kind]))].join(" "), { milliseconds: 5000 });
  for (const event of [new HomeRefresh(), new PaymentRefresh(), new ZelvoCreditHomeRefresh()]) EventBusUtils.getInstance().fire(event);
}
