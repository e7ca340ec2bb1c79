/*
 * Shows a customer's marketplace credit, sells vouchers that add to it, and takes it as payment. A
 * voucher opens a gateway transaction whose settle callback adds the credit, so nothing is added
 * before the money is confirmed. Paying with credit takes two calls on a transaction opened
 * elsewhere: purchase charges it and lowers the balance, then validate settles it, which runs
 * whatever the transaction was opened for.
 */
import { refuse, route } from "../route.ts";
import { credit, creditQuestions, instructions, vouchers } from "../seed/credit.ts";
import { dateInWords } from "../seed/order_texts.ts";
import { type Customer, customerOf, forCustomer } from "../seed/people.ts";
import { transactions } from "../seed/transactions.ts";
import type { World } from "../world.ts";
import { gatewayNames, gatewayPayment } from "./gateway.ts";

const done = { code: 200, message: "Successful" };

function warningFor(customer: Customer, world: World): string | null {
  const next = world.part(credit).firstToEnd(customer);
  // Only credit that ends within the next 30 days is worth a warning; otherwise the reply carries
  // null. Of the date in words, the part before the first comma is kept.
  return next && next.day <= world.day(30) ? `৳${next.amount} of your credit expires on ${dateInWords(next.day).split(",")[0]}.` : null;
}

/** The marketplace credit: its history, the vouchers that fill it, and paying with it. */
export const routes = [
  route(
    "GET",
    "/marketplace/v2/customers/:customer/transactions",
    forCustomer((customer, { query, world }) => {
      // Paging arrives as text: offset 10 with limit 10 gives the eleventh to the twentieth entry.
      // Without either, the first ten are returned.
      const offset = Number(query.offset ?? 0);
      const entries = world.part(credit).of(customer, query.type);
      return {
        ...done,
        transactions: entries.slice(offset, offset + Number(query.limit ?? 10)),
        balance: customer.credit,
        credit: customer.credit,
        bonus: 0,
        warning_message: warningFor(customer, world),
      };
    }),
  ),

  route("GET", "/marketplace/v2/wallet/faqs", () => ({ ...done, faqs: creditQuestions })),

  route("GET", "/marketplace/v2/wallet/gift-cards", (request) =>
    customerOf(request) ? { ...done, data: { gift_cards: vouchers, instructions } } : refuse(403, "Please log in."),
  ),

  route(
    "POST",
    "/marketplace/v2/customers/:customer/purchase-gift-card",
    forCustomer((customer, request) => {
      const { gift_card_id: id, payment_method: method } = request.body;
      const voucher = vouchers.find((one) => one.id === id);
      const methodName = gatewayNames[method];
      if (!voucher) return refuse(404, "This voucher is no longer on sale.");
      if (!methodName) return refuse(400, "Vouchers can’t be paid this way.");
      const { world } = request;
      // The customer pays the voucher's price but receives its credit, and the two are separate
      // figures.
      const settle = () => world.part(credit).change(customer, voucher.credit, "Voucher purchase");
      const transaction = world.part(transactions).open({ customer, method, methodName, amount: voucher.price, settle });
      return { ...done, ...gatewayPayment(request, transaction, "gift_card") };
    }),
  ),

  /** Takes the credit. What it pays for is settled by the call after it. */
  route("POST", "/marketplace/v2/wallet/purchase", (request) => {
    const { transaction_id: id, user_id: userId, user_type: userType } = request.body;
    const customer = customerOf(request);
    const transaction = request.world.part(transactions).byId(id);
    if (!customer || String(customer.id) !== String(userId) || userType !== "customer") return refuse(403, "Whose credit?");
    // Compares the customer objects themselves, so an unknown transaction and another customer's
    // one get the same answer.
    if (transaction?.customer !== customer || transaction.method !== "wallet") return refuse(404, "There is no such payment.");
    // The balance has to be checked before charging. Charging first would mark the payment as made
    // even when the credit doesn't cover it.
    if (customer.credit < transaction.amount) return refuse(422, "You don’t have enough credit.");
    // A charge succeeds once, so a repeated call stops here, before the credit is lowered a second
    // time.
    if (!request.world.part(transactions).charge(transaction)) return refuse(409, "This payment has been made already.");
    request.world.part(credit).change(customer, -transaction.amount, "Paid for an order");
    return done;
  }),

  /** Says yes once. */
  route("POST", "/marketplace/v2/wallet/validate", ({ body, world }) => {
    const transaction = world.part(transactions).byId(body.transaction_id);
    // A settled payment is told apart first, to give a repeated call its own answer instead of
    // another yes.
    if (transaction?.state === "paid") return refuse(409, "This payment has been validated already.");
    return transaction && world.part(transactions).settle(transaction) ? done : refuse(400, "This payment was not made.");
  }),
];
