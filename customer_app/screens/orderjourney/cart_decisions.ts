import { inTurn } from "toolkit/in_turn.ts";
import { KeptList } from "toolkit/kept_list.ts";
import { inSession } from "toolkit/session.ts";
import type { LineKey } from "./cart_comparison.ts";
import type { OrderChoices } from "./order_data_manager.ts";

/** An order of a cart: the whole cart, or a few of its services that are ordered at once. */
export interface OrderKey {
  /** None as long as the cart service has no cart. */
  cartId: string | undefined;
  atOnce?: string;
}

/** What the customer has said of a category's promotions. */
export interface PromoWish {
  categoryId: number;
  /** The promotion that they want. Without a code they want none. */
  code?: string;
  isTyped?: boolean;
  /** They know that it doesn't apply. */
  hasToldOver?: boolean;
  /** The order at once that it was said of. What is said of the cart goes for all its orders. */
  atOnce?: string;
}

/** What was decided for an order and has no place in the cart service. */
export interface Decisions {
  /**
   * The app filled this address in, or the customer has deleted it since. Any other that the order names was chosen by the
   * customer, maybe on another phone.
   */
  suggestedAddressId?: number | null;
  /** The latest last. Where the customer hasn't said anything, the app selects a promotion. */
  promoWishes?: readonly PromoWish[];
}

/** A few services that the customer began to order at once. */
export interface OrderAtOnce extends Pick<Decisions, "suggestedAddressId"> {
  id: string;
  lines: readonly LineKey[];
  choices: OrderChoices;
  /** What was chosen for the whole cart as these were made. */
  ofCart: OrderChoices;
  /** The cart hasn't been read since the customer turned back from it, or since the app was ended. */
  isLatest: boolean;
}

/** What the phone keeps of a cart. It outlives restarts and sign-outs. */
export interface KeptCart extends Decisions {
  id: string;
  /** What the customer has chosen for the whole cart, as long as the cart service may hold another order's choices. */
  choices?: OrderChoices;
  atOnce?: readonly OrderAtOnce[];
}

/** As an earlier version of the app has kept it. */
interface OlderCart extends KeptCart {
  waiting?: { order: OrderChoices; decisions?: Decisions };
}

const asNow = ({ waiting, ...cart }: OlderCart): KeptCart => (waiting ? { ...cart, ...waiting.decisions, choices: waiting.order } : cart);

const kept = new KeptList<OlderCart>("cart_decisions");
/** A phone has few open carts: one for each customer who uses it. Older ones have been ordered. */
const carts = 20;

/** With all that was decided so far. */
export async function keptOf(cartId: string | undefined): Promise<Partial<KeptCart>> {
  await inTurn("cart decisions", () => inSession(kept.all()));
  return knownOf(cartId);
}

/** The same for whoever has waited for it before. */
export function knownOf(cartId: string | undefined): Partial<KeptCart> {
  const known = kept.latest.find(({ id }) => id === cartId);
  return known ? asNow(known) : {};
}

export async function decisionsFor(order: OrderKey): Promise<Decisions> {
  await keptOf(order.cartId);
  return knownDecisionsFor(order);
}

export function knownDecisionsFor({ cartId, atOnce }: OrderKey): Decisions {
  const { suggestedAddressId, promoWishes, atOnce: few } = knownOf(cartId);
  const own = few?.find(({ id }) => id === atOnce);
  return {
    suggestedAddressId: own?.suggestedAddressId === undefined ? suggestedAddressId : own.suggestedAddressId,
    promoWishes: promoWishes?.filter((wish) => isOf(atOnce, wish)),
  };
}

const isOf = (atOnce: string | undefined, wish: PromoWish) => !wish.atOnce || wish.atOnce === atOnce;

/** Nothing (null): the customer has chosen the order's address. Left out, an order at once goes by what is known of the cart's. */
export const suggest = ({ cartId, atOnce }: OrderKey, suggestedAddressId: number | null | undefined): Promise<void> =>
  changeKept(cartId, (cart) =>
    atOnce
      ? { ...cart, atOnce: cart.atOnce?.map((order) => (order.id === atOnce ? { ...order, suggestedAddressId } : order)) }
      : { ...cart, suggestedAddressId },
  );

/** The customer doesn't want an address any more that orders may still name. */
export const addressDeleted = (cartId: string | undefined, id: number): Promise<void> => {
  const isIn = (choices: OrderChoices | undefined) => choices?.selectedAddress?.id === id;
  return changeKept(cartId, (cart) => ({
    ...cart,
    ...(isIn(cart.choices) && { suggestedAddressId: id }),
    atOnce: cart.atOnce?.map((order) => (isIn(order.choices) ? { ...order, suggestedAddressId: id } : order)),
  }));
};

/** The customer's latest word on the promotions of a category. */
export function wish({ cartId, atOnce }: OrderKey, wanted: PromoWish): Promise<void> {
  const isReplaced = (before: PromoWish) => before.categoryId === wanted.categoryId && before.atOnce === atOnce;
  return changeKept(cartId, ({ promoWishes = [], ...cart }) => ({
    ...cart,
    promoWishes: [...promoWishes.filter((before) => !isReplaced(before)), { ...wanted, atOnce }],
  }));
}

/** Changes what was said of the order's promotions. Where nothing is given for a wish, it is over. */
export const changeWishes = ({ cartId, atOnce }: OrderKey, make: (wish: PromoWish) => PromoWish | undefined): Promise<void> =>
  changeKept(cartId, ({ promoWishes = [], ...cart }) => ({
    ...cart,
    promoWishes: promoWishes.flatMap((wish) => (isOf(atOnce, wish) ? (make(wish) ?? []) : wish)),
  }));

/** One after the other: a decision takes nothing from another. */
export function changeKept(cartId: string | undefined, make: (before: Omit<KeptCart, "id">) => Omit<KeptCart, "id">): Promise<void> {
  return inTurn("cart decisions", async () => {
    if (!cartId) return;
    await inSession(kept.all());
    const { id: _, ...before } = knownOf(cartId);
    const now = make(before);
    if (JSON.stringify(now) === JSON.stringify(before)) return;
    await kept.put({ ...now, id: cartId }).catch((error: unknown) => console.warn("A decision isn't kept:", String(error)));
    for (const { id } of kept.latest.slice(0, -carts)) await kept.drop(id);
  });
}
