import { type Customer, nusrat } from "./people.ts";
import { categoryOf, serviceOf } from "./catalogue.ts";
import type { PricedLine } from "./sale.ts";
import type { World } from "../world.ts";

export interface Promotion {
  id: number;
  code: string;
  title: string;
  /** For every category when absent. */
  categories?: number[];
  /** Taka, or a percentage of the services with a limit in taka. */
  off: number | { percent: number; cap: number };
  /** What the services must cost at least. */
  from?: number;
  firstOrderOnly?: boolean;
  /** Nobody is offered it: it must be typed. */
  isSecret?: boolean;
  isOver?: boolean;
}

/** `world.part(promotions)`: the better one comes first. */
export const promotions = (): Promotion[] => [
  { id: 31, code: "CLEAN100", title: "৳100 off Home Cleaning above ৳1,000", categories: [7], off: 100, from: 1000 },
  { id: 32, code: "FRESH10", title: "10% off any cleaning, up to ৳250", categories: [7, 8, 9, 10], off: { percent: 10, cap: 250 } },
  { id: 33, code: "SAVE15", title: "15% off AC care, up to ৳300", categories: [15], off: { percent: 15, cap: 300 }, from: 500 },
  { id: 40, code: "CAR200", title: "৳200 off your next trip", categories: [222, 223], off: 200 },
  { id: 34, code: "FIXIT50", title: "৳50 off electricians and plumbers", categories: [30, 31], off: 50 },
  { id: 35, code: "WELCOME200", title: "৳200 off your first order above ৳800", off: 200, from: 800, firstOrderOnly: true },
  { id: 36, code: "EID300", title: "৳300 off for the festival, above ৳1,500", off: 300, from: 1500, isSecret: true },
  { id: 37, code: "WINTER10", title: "10% off in winter", off: { percent: 10, cap: 200 }, isSecret: true, isOver: true },
  { id: 38, code: "COOL20", title: "20% off two ACs or more, up to ৳500", categories: [15], off: { percent: 20, cap: 500 }, from: 1200, isSecret: true },
  { id: 39, code: "WASH50", title: "50% off your laundry, up to ৳300", categories: [11], off: { percent: 50, cap: 300 }, isSecret: true },
];

/** However the code is written. */
export function promotionByCode(code: unknown, world: World): Promotion | undefined {
  const typed = String(code ?? "").trim().toUpperCase();
  return world.part(promotions).find((promotion) => promotion.code === typed);
}

/** The codes that each customer has added, oldest first. A secret one is offered to its holders only. */
export const heldCodes = () => new Map([[nusrat.id, new Set(["CLEAN100", "FRESH10"])]]);

/** What a promotion takes off these lines of one category, or why it doesn't apply. */
export function judge(promotion: Promotion, lines: PricedLine[], customer: Customer): { amount: number } | { refusal: string } {
  const category = serviceOf(lines[0]?.id ?? 0)?.category_id;
  if (category === undefined) return { refusal: "There is no service to apply the promo code to." };
  if (promotion.isOver) return { refusal: "This promo code has expired." };
  if (promotion.categories && !promotion.categories.includes(category)) {
    return { refusal: `This promo code is not valid for ${categoryOf(category)!.name}.` };
  }
  if (promotion.firstOrderOnly && customer.orderCount) return { refusal: "This promo code is for your first order only." };
  if (lines.some(({ discount }) => discount)) return { refusal: "The services are discounted already." };
  const total = lines.reduce((sum, { price }) => sum + price, 0);
  if (total < (promotion.from ?? 0)) return { refusal: `This promo code needs an order of at least ৳${promotion.from}.` };
  const { off } = promotion;
  return { amount: typeof off === "number" ? Math.min(off, total) : Math.min((total * off.percent) / 100, off.cap) };
}
