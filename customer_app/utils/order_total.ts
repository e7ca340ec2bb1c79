import { taka } from "toolkit/amounts.ts";

/** Beside a total that isn't all. */
export const moreFollows = "+ price after inspection";

/** An order as it is listed, shown or billed. */
interface Priced {
  status?: string;
  /** Lists of orders leave it out. */
  is_inspection_service?: number;
  /** Its visits are paid with the subscription. */
  subscription_order_id?: number;
  /** Before discounts: what a voucher pays has a price, too. */
  original_price?: number;
  services?: readonly { price?: number; unit_price?: number }[];
  /** Those that a common bill is for. */
  orders?: Record<string, Priced>;
}

/** Something of the order gets its price after an inspection, and hasn't yet. */
export function hasOpenPrice(order: Priced): boolean {
  const { status = "", is_inspection_service: isInspected, subscription_order_id: subscription, original_price, services = [], orders = {} } = order;
  const jobs = Object.values(orders);
  if (jobs.length) return jobs.some(hasOpenPrice);
  if (isInspected === 0 || subscription || ["Serve Due", "Served", "Cancelled"].includes(status)) return false;
  const ofServices = isInspected ? services.map(({ price, unit_price }) => price ?? unit_price) : [];
  return [original_price, ...ofServices].includes(0);
}

/** The total of an order, as its cart has put it. */
export function totalText(total: number, isOpen: boolean): string {
  if (!isOpen) return taka(total);
  return total ? `${taka(total)} ${moreFollows}` : "Price after inspection";
}
