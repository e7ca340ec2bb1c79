/*
 * Finds the promotions that fit the services a customer is about to order, and takes codes that
 * the customer enters. Both routes read and price the lines first and then let judge decide;
 * offered turns a promotion that fits into the entry for the app. A secret promotion is listed
 * only if its code is among the customer's held codes, which the second route fills and the first
 * one reads.
 */
import { type Incoming, refuse, route } from "../route.ts";
import { categoryOf, serviceOf } from "../seed/catalogue.ts";
import { type Customer, forCustomer } from "../seed/people.ts";
import { heldCodes, judge, type Promotion, promotionByCode, promotions } from "../seed/promotions.ts";
import { type Line, type PricedLine, sale } from "../seed/sale.ts";
import type { World } from "../world.ts";

/** The services travel as a text of JSON inside the body. */
function linesOf({ body, world }: Incoming): PricedLine[] | undefined {
  try {
    const lines: unknown = JSON.parse(body?.services || "[]");
    const isLine = (line: Line) => Number.isInteger(line?.id) && Array.isArray(line.option) && line.quantity > 0;
    if (!Array.isArray(lines)) return undefined;
    // A trip for which no car is chosen yet costs what the first one costs.
    for (const line of lines) line.option ??= [0];
    // One bad line spoils the whole list, and both routes answer that with a 400. Pricing starts
    // after every line has passed.
    return lines.every(isLine) ? lines.map((line) => world.part(sale).priced(line)) : undefined;
  } catch {
    // Text that doesn't parse, a null among the lines and an error while pricing end here alike
    // and read as missing services.
    return undefined;
  }
}

/**
 * Returns a list of one entry or none, so that flatMap drops the promotions that judge refuses.
 * The category shown is that of the first line.
 */
function offered(promotion: Promotion, lines: PricedLine[], customer: Customer, world: World) {
  const judged = judge(promotion, lines, customer);
  if ("refusal" in judged) return [];
  const category = categoryOf(serviceOf(lines[0]!.id)!.category_id)!;
  const { id, title, code } = promotion;
  const all = world.part(promotions);
  // Earlier promotions rank higher: of five, the first gets priority 5 and the last gets 1.
  const priority = all.length - all.indexOf(promotion);
  return [{ id, title, amount: judged.amount, code, priority, category_id: category.id, category_name: category.name }];
}

/** Both calls say where and when the work is done. */
const isComplete = ({ body }: Incoming) =>
  typeof body?.lat === "number" && typeof body.lng === "number" && body.sales_channel === "App";

export const routes = [
  route(
    "POST",
    "/marketplace/v3/customers/:customer/orders/promotions",
    forCustomer((customer, request) => {
      const lines = linesOf(request);
      if (!lines || !isComplete(request)) return refuse(400, "The services and the place are required.");
      const held = request.world.part(heldCodes).get(customer.id);
      // A customer who has added no code may have no set at all; the secret promotions then drop
      // out.
      const open = request.world.part(promotions).filter(({ isSecret, code }) => !isSecret || held?.has(code));
      const fitting = open.flatMap((one) => offered(one, lines, customer, request.world));
      if (!fitting.length) return refuse(404, "No promotion found.");
      // The first that fits has the highest priority, which need not mean the largest amount.
      const best = fitting[0]!;
      const voucher = { id: best.id, code: best.code, amount: best.amount };
      return { code: 200, message: "Successful", voucher, valid_promotions: fitting };
    }),
  ),

  route(
    "POST",
    "/marketplace/v3/customers/:customer/orders/promotions/add",
    forCustomer((customer, request) => {
      const lines = linesOf(request);
      if (!lines || !isComplete(request)) return refuse(400, "The services and the place are required.");
      const promotion = promotionByCode(request.body.code, request.world);
      if (!promotion) return refuse(404, "Invalid promo code.");
      const judged = judge(promotion, lines, customer);
      if ("refusal" in judged) return refuse(403, judged.refusal);
      const codes = request.world.part(heldCodes);
      // Copying from undefined gives an empty set, so the first code needs no case of its own. A
      // code that is added twice is held once.
      codes.set(customer.id, new Set(codes.get(customer.id)).add(promotion.code));
      const [applied] = offered(promotion, lines, customer, request.world);
      return { code: 200, message: "Successful", promotion: applied, valid_promotions: [applied] };
    }),
  ),
];
