import type { World } from "../world.ts";
import { type Customer, nusrat, people } from "./people.ts";

export interface CreditEntry {
  id: number;
  customer_id: number;
  type: "Credit" | "Debit";
  amount: number;
  log: string;
  /** "yyyy-MM-dd HH:mm:ss" */
  created_at: string;
  valid_till: string | null;
  order_code: string | null;
}

/** Days ago, what came in or went out, and what for. */
const earlier: [number, number, string][] = [
  [210, 500, "Voucher purchase"],
  [205, -300, "Paid for order D-871204"],
  [188, 100, "Welcome back bonus"],
  [160, -200, "Paid for order D-875530"],
  [152, 1000, "Voucher purchase"],
  [150, -640, "Paid for order D-878012"],
  [121, -260, "Paid for order D-881377"],
  [96, 250, "Refund of order D-884109"],
  [90, -250, "Paid for order D-886641"],
  [71, 500, "Voucher purchase"],
  [64, -420, "Paid for order D-890258"],
  [40, 200, "Referral bonus"],
  [33, -180, "Paid for order D-896770"],
  [12, 50, "Rating bonus"],
];

/** What came into the customers' marketplace credit and what went out; the balance is kept with the customer. */
export class Credit {
  private readonly entries: CreditEntry[] = [];
  private readonly world: World;

  constructor(world: World) {
    this.world = world;
    const owner = world.part(people).byId(nusrat.id)!;
    for (const [daysAgo, amount, log] of earlier) this.note(owner, amount, log, { daysAgo });
  }

  /** The latest first. */
  of(customer: Customer, type?: string): CreditEntry[] {
    const own = this.entries.filter((entry) => entry.customer_id === customer.id);
    return own.filter((entry) => !type || entry.type.toLowerCase() === type).reverse();
  }

  /** A negative amount is spent. */
  change(customer: Customer, amount: number, log: string, orderCode?: string): void {
    customer.credit += amount;
    this.note(customer, amount, log, { orderCode });
  }

  private note(customer: Customer, amount: number, log: string, { daysAgo = 0, orderCode }: { daysAgo?: number; orderCode?: string }): void {
    const time = new Intl.DateTimeFormat("en-GB", { timeStyle: "medium", timeZone: "Asia/Dhaka" }).format(this.world.now());
    this.entries.push({
      id: 48_000 + this.entries.length,
      customer_id: customer.id,
      type: amount > 0 ? "Credit" : "Debit",
      amount: Math.abs(amount),
      log,
      created_at: `${this.world.day(-daysAgo)} ${time}`,
      valid_till: amount > 0 ? this.world.day(365 - daysAgo) : null,
      order_code: orderCode ?? null,
    });
  }
}

/** `world.part(credit)` */
export const credit = (world: World) => new Credit(world);

export const vouchers = [
  { id: 7, image: "/pictures/voucher_500.svg", type: "gift_card", credit: 500, price: 475 },
  { id: 8, image: "/pictures/voucher_1000.svg", type: "gift_card", credit: 1000, price: 930 },
  { id: 9, image: "/pictures/voucher_2500.svg", type: "gift_card", credit: 2500, price: 2250 },
].map((voucher) => ({ ...voucher, validity_in_months: 12, validity: "12 months" }));

export const instructions = [
  { question: "Choose a voucher", answer: "Each voucher gives more credit than it costs." },
  { question: "Pay online", answer: "The credit is yours as soon as the payment is through." },
  { question: "Spend it on any service", answer: "Choose Zelvo Credit when you pay an order." },
];

export const creditQuestions = [
  { question: "What is Zelvo Credit?", answer: "Money that you keep with us and spend on any of our services." },
  { question: "How do I get credit?", answer: "Buy a voucher, invite a friend, or look out for bonuses." },
  { question: "How long is my credit valid?", answer: "A year from the day you get it. The history shows the day for each amount." },
  { question: "Can I pay a part of an order with credit?", answer: "Yes. If your credit doesn't cover the bill, you pay the rest another way." },
  { question: "Can I get my credit paid out?", answer: "No. Credit can only be spent on services." },
];
