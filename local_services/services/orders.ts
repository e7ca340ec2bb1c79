/*
 * Turns the selected items of a customer's cart into orders. The route checks the cart, the way of
 * payment and the contact first, then groups the items by category and has the orders part place
 * one group after the other. Each group ends in its placed jobs or in a refusal, and the answer
 * lists both. The order count and the cart change last, so a request that fails the first checks
 * leaves them as they were.
 */
import { refuse, route } from "../route.ts";
import { type CartItem, carts } from "../seed/carts.ts";
import { type Job, orders } from "../seed/orders.ts";
import { forCustomer } from "../seed/people.ts";

interface PromoCode {
  category_id: number;
  voucher: number;
}

/** What the app hears of an order that was taken. */
export const placed = (job: Job) => ({
  code: 200,
  message: "Order placed successfully",
  job_id: job.id,
  order_code: job.code,
  payment: null,
  order: { id: job.orderId, code: job.code, job: { id: job.id } },
});

export const routes = [
  /** Orders what the cart holds as selected: one order for each category and time. What is ordered leaves the cart. */
  route(
    "POST",
    "/cart/api/v1/carts/carts/:cart/checkout",
    forCustomer((customer, { params, body, world }) => {
      const cart = world.part(carts).byId(params.cart);
      if (!cart || cart.customer_id !== customer.id) return refuse(404, "There is no such open cart.");
      if (!["pay_now", "pay_later"].includes(body.pay_type)) return refuse(400, "Is the order paid now or later?");
      if (!cart.address_id || !cart.name || !cart.mobile) return refuse(422, "The address and the contact are required.");
      const selected = Map.groupBy(
        cart.cart_items.filter(({ status }) => status === "created"),
        (item) => item.category_id,
      );
      if (!selected.size) return refuse(422, "Nothing in the cart is selected.");

      const promoCodes: PromoCode[] = body.promo_codes ?? [];
      // Holds the very item objects of the cart, so the filter further down finds them again by
      // identity.
      const isOrdered = new Set<CartItem>();
      // Drawn once before the loop: the groups of one checkout share this invoice.
      const invoice = `INV-${world.newId()}`;
      const answers = [...selected].flatMap(([category, items]) => {
        const voucher = promoCodes.find(({ category_id }) => category_id === category)?.voucher;
        const jobs = world.part(orders).place({ customer, cart, payType: body.pay_type, voucher, items, invoice });
        // A refused group becomes one entry among the answers. Its items aren't marked as ordered,
        // so they stay in the cart while the other groups go through.
        if ("refusal" in jobs) return refuse(422, jobs.refusal);
        for (const item of items) isOrdered.add(item);
        return jobs.map(placed);
      });
      // Counts jobs, not checkouts: one that yields three placed jobs adds 3.
      customer.orderCount += answers.filter(({ code }) => code === 200).length;
      cart.cart_items = cart.cart_items.filter((item) => !isOrdered.has(item));
      // Items that weren't selected or were refused keep the cart's status as it was.
      if (!cart.cart_items.length) cart.status = "ordered";
      return { cart_id: cart.id, orders: answers };
    }),
  ),
];
