/*
 * Keeps a ledger of credit entries, oldest first, beside the balance that each customer carries.
 * The constructor writes a fixed history for one customer and leaves the balance as it is; later
 * movements go through change, which alters customer.credit and adds the entry together.
 * firstToEnd needs both to agree, because it sets the balance against the entries that of returns.
 * The vouchers and the questions and answers further down are plain data.
 */
import { dateAndTime } from "../dhaka.ts";
import type { World } from "../world.ts";
import { type Customer, nusrat, people } from "./people.ts";

export interface CreditEntry {
  id: number;
  customer_id: number;
  type: "Credit" | "Debit";
  /**
   * Without a sign: note stores the absolute value and type tells the direction, so -300 becomes a
   * Debit of 300.
   */
  amount: number;
  log: string;
  /** "yyyy-MM-dd HH:mm:ss" */
  created_at: string;
  valid_till: string | null;
  order_code: string | null;
}

/** Days ago, what came in or went out, and what for. */
const earlier: [number, number, string][] = [
  [490, 500, "Voucher purchase"],
  [485, -300, "Paid for order D-598432"],
  [460, 100, "Welcome back bonus"],
  [440, -200, "Paid for order D-599699"],
  [424, 1000, "Voucher purchase"],
  [420, -640, "Paid for order D-600257"],
  [395, -260, "Paid for order D-600943"],
  [372, 250, "Refund of order D-601587"],
  [366, -250, "Paid for order D-601759"],
  [345, 500, "Voucher purchase"],
  [300, -420, "Paid for order D-603605"],
  [130, 200, "Referral bonus"],
  [120, -180, "Paid for order D-608650"],
  [18, 50, "Rating bonus"],
];

/** What came into the customers' marketplace credit and what went out; the balance is kept with the customer. */
export class Credit {
  private readonly entries: CreditEntry[] = [];
  private readonly world: World;

  constructor(world: World) {
    this.world = world;
    const owner = world.part(people).byId(nusrat.id)!;
    // note doesn't touch the balance, and that is needed here: the amounts in earlier add up to
    // 350, the credit nusrat already starts with. Whoever changes one has to change the other.
    for (const [daysAgo, amount, log] of earlier) this.note(owner, amount, log, { daysAgo });
  }

  /** The latest first. */
  of(customer: Customer, type?: string): CreditEntry[] {
    const own = this.entries.filter((entry) => entry.customer_id === customer.id);
    // type has to come in lower case, since only the entry's side is lowered; without it, both
    // kinds are listed. filter has made a new array, so reverse leaves the ledger in its order.
    return own.filter((entry) => !type || entry.type.toLowerCase() === type).reverse();
  }

  /** What is left of the oldest credit, and the day it ends. The oldest is spent first. */
  firstToEnd(customer: Customer): { amount: number; day: string } | undefined {
    // With the oldest spent first, the balance consists of the newest credits, so they are taken
    // off until one covers the rest. Nusrat's 350 at the start: 50 leaves 300, 200 leaves 100, and
    // the 500 from 345 days ago covers that. So 100 ends in 365 - 345 = 20 days.
    let left = customer.credit;
    for (const { amount, valid_till: day } of this.of(customer, "credit")) {
      if (amount >= left) return left > 0 ? { amount: left, day: day! } : undefined;
      left -= amount;
    }
    return undefined;
  }

  /** A negative amount is spent. */
  change(customer: Customer, amount: number, log: string, orderCode?: string): void {
    customer.credit += amount;
    this.note(customer, amount, log, { orderCode });
  }

  private note(customer: Customer, amount: number, log: string, { daysAgo = 0, orderCode }: { daysAgo?: number; orderCode?: string }): void {
    // What came before the first start has come at all times of the day.
    const now = dateAndTime(this.world.now()).slice(11);
    // Hours run from 10 to 19 and minutes from 10 to 56, so both have two digits: 18 days ago
    // gives 18:28:00.
    const time = daysAgo ? `${10 + (daysAgo % 10)}:${10 + (daysAgo % 47)}:00` : now;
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

/**
 * The 12 months have to agree with the 365 days that note gives a credit.
 */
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
  { question: "Can I pay a part of an order with credit?", answer: "Yes. If your credit doesn’t cover the bill, you pay the rest another way." },
  { question: "Can I get my credit paid out?", answer: "No. Credit can only be spent on services." },
];
