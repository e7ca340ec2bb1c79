import type { Orders } from "../../models/order_response.ts";

/** The orders of one checkout. Without an invoice number an order stands alone. */
export interface GroupOrder {
  invoiceNumber: string | undefined;
  orders: Orders[];
}

/** Where an order stands among those of its invoice; `NONE` has no invoice. */
export type OrderType = "SINGLE" | "FIRST" | "MIDDLE" | "LAST" | "NONE";

/** Groups come in the order of their first order. */
export function getGroupedOrders(orders: readonly Orders[]): GroupOrder[] {
  const groups = new Map<unknown, GroupOrder>();
  for (const order of orders) {
    const invoiceNumber = order.invoice_number;
    const key = invoiceNumber ?? order;
    const known = groups.get(key);
    if (known) known.orders.push(order);
    else groups.set(key, { invoiceNumber, orders: [order] });
  }
  return [...groups.values()];
}

/** The orders as they are listed, those of one invoice next to each other. */
export function modifyGroupedOrders(groups: readonly GroupOrder[]): { order: Orders; orderType: OrderType }[] {
  return groups.flatMap(({ invoiceNumber, orders }) =>
    orders.map((order, at) => ({ order, orderType: invoiceNumber === undefined ? "NONE" : placeOf(at, orders.length) })),
  );
}

function placeOf(at: number, count: number): OrderType {
  if (count === 1) return "SINGLE";
  if (at === 0) return "FIRST";
  return at === count - 1 ? "LAST" : "MIDDLE";
}
