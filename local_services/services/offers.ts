/*
 * Lists offers, shows one in detail, and keeps the promo codes that each customer has added. An
 * offer may point to a promotion, which decides whether the offer is over and which code it
 * carries. Promotions and held codes are read through the world at each request, so a change there
 * shows in the next answer. Adding a code is the one step that writes: it changes the customer's
 * set of held codes, which the lists then read for `is_applied`.
 */
import { momentOf } from "../dhaka.ts";
import { refuse, route } from "../route.ts";
import { type Customer, forCustomer } from "../seed/people.ts";
import { datesOf, type Offer, offers, picturesOf } from "../seed/offers.ts";
import { heldCodes, type Promotion, promotionByCode, promotions } from "../seed/promotions.ts";
import type { World } from "../world.ts";

const done = { code: 200, message: "Successful" };
/**
 * Undefined for an offer without a promotion, so callers read the result with `?.`.
 */
const promotionOf = ({ promotion }: Offer, world: World) => world.part(promotions).find(({ id }) => id === promotion);
/**
 * An offer without a promotion gives undefined here, which counts as not ended.
 */
const hasEnded = (offer: Offer, world: World) => promotionOf(offer, world)?.isOver;
/**
 * An offer without a code is never held, nor is anything by a customer who has no set yet.
 */
const holds = (customer: Customer, code: string | undefined, world: World) =>
  code !== undefined && (world.part(heldCodes).get(customer.id)?.has(code) ?? false);
/**
 * The first part of the title is bold and the rest are not: two parts give `is_bold` 1, then 0.
 */
const titleOf = ({ title }: Offer) => title.map((value, at) => ({ value, is_bold: at ? 0 : 1 }));

/**
 * `type_id` prefers the promotion's id and falls back to the target's. Flags are 1 or 0 here,
 * whereas the detailed form sends `is_applied` as a boolean.
 */
function listed(offer: Offer, customer: Customer, world: World) {
  const code = promotionOf(offer, world)?.code;
  return {
    id: offer.id,
    title: offer.title.join(" "),
    short_description: offer.description,
    ...picturesOf(offer),
    type: offer.target,
    type_id: offer.promotion ?? offer.targetId,
    target_link: null,
    ...datesOf(offer, world),
    gradient: offer.colours,
    structured_title: titleOf(offer),
    is_flash: 0,
    is_applied: holds(customer, code, world) ? 1 : 0,
    is_campaign: 0,
    promo_code: code,
    slug: `offer-${offer.id}`,
  };
}

function detailed(offer: Offer, customer: Customer, world: World) {
  const promotion = promotionOf(offer, world);
  const { thumb, banner } = picturesOf(offer);
  return {
    id: offer.id,
    thumb,
    banner,
    original_banner: banner,
    title: offer.title.join(" "),
    structured_title: titleOf(offer),
    short_description: offer.description,
    target_link: null,
    detail_description: offer.description,
    structured_description: offer.details.map(([title, contents]) => ({ title, contents })),
    target_type: offer.target,
    target_id: offer.promotion ?? offer.targetId,
    amount: offer.amount,
    amount_text: "Save up to",
    is_amount_percent: offer.isPercent ?? false,
    has_cap: typeof promotion?.off === "object",
    ...datesOf(offer, world),
    is_applied: holds(customer, promotion?.code, world),
    code: promotion?.code,
    voucher_title: promotion?.title,
    category_id: offer.targetId,
    is_category_master: false,
    slug: `offer-${offer.id}`,
  };
}

/** As one of the customer's own promotions. */
function held({ id, code, title, off, categories }: Promotion, customer: Customer, world: World) {
  // `off` is either a plain amount or an object with a percentage and a cap.
  const isPercent = typeof off === "object";
  // Spreads the last days by id, from 14 to 50 in steps of 6: id 31 leaves 3 after division by 7,
  // so 14 + 18 = 32.
  const lastDay = world.day(14 + (id % 7) * 6);
  // The id joins customer and promotion, and stays unique while promotion ids are below 100.
  return {
    id: customer.id * 100 + id,
    voucher_id: id,
    customer_id: customer.id,
    valid_till: `${lastDay} 23:59:59`,
    valid_till_timestamp: momentOf(`${lastDay}T23:59:59`).getTime() / 1000,
    usage_left: categories ? "2" : "1",
    voucher: {
      id,
      code,
      amount: isPercent ? off.percent : off,
      title,
      is_amount_percentage: isPercent ? 1 : 0,
      cap: isPercent ? off.cap : 0,
      max_order: categories ? 2 : 1,
    },
  };
}

export const routes = [
  route(
    "GET",
    "/marketplace/v1/offers",
    forCustomer((customer, { query, world }) => {
      if (query.user !== String(customer.id) || query.user_type !== "customer") return refuse(403, "Whose offers?");
      if (!Number(query.lat) || !Number(query.lng)) return refuse(400, "Tell us where you are.");
      const open = offers.filter((offer) => !hasEnded(offer, world));
      const fitting = open.filter(({ targetId }) => !query.category || query.category === String(targetId));
      // An empty result is answered with 404, not with an empty list.
      if (!fitting.length) return refuse(404, "No offer found.");
      return { ...done, offers: fitting.map((offer) => listed(offer, customer, world)) };
    }),
  ),

  route(
    "GET",
    "/marketplace/v1/offers/:offer",
    forCustomer((customer, { params, query, world }) => {
      const offer = offers.find(({ id }) => String(id) === params.offer);
      if (!offer || hasEnded(offer, world) || query.customer !== String(customer.id)) return refuse(404, "This offer has ended.");
      return { ...done, offer: detailed(offer, customer, world) };
    }),
  ),

  route(
    "GET",
    "/marketplace/v2/customers/:customer/promotions",
    forCustomer((customer, { world }) => {
      const codes = [...(world.part(heldCodes).get(customer.id) ?? [])];
      // The `!` relies on held codes being stored in the promotion's own spelling, as the POST
      // route below does.
      const own = codes.map((code) => promotionByCode(code, world)!);
      return { ...done, promotions: own.filter(({ isOver }) => !isOver).map((promotion) => held(promotion, customer, world)) };
    }),
  ),

  route(
    "POST",
    "/marketplace/v2/customers/:customer/promotions",
    forCustomer((customer, { query, world }) => {
      const promotion = promotionByCode(query.promo, world);
      if (!promotion) return refuse(404, "Invalid promo code.");
      if (promotion.isOver) return refuse(403, "This promo code has expired.");
      if (promotion.firstOrderOnly && customer.orderCount) return refuse(403, "This promo code is for your first order only.");
      if (holds(customer, promotion.code, world)) return refuse(409, "You have added this promo code already.");
      const codes = world.part(heldCodes);
      // Builds a new set from the old one, or from nothing for a first code, and leaves the old
      // set untouched. It stores the promotion's spelling, not the typed one, so that `holds`
      // finds it again.
      codes.set(customer.id, new Set(codes.get(customer.id)).add(promotion.code));
      return { code: 200, message: "Promo code added successfully." };
    }),
  ),
];
