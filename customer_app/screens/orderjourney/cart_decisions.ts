import { KeptList } from "toolkit/kept_list.ts";
import { inSession } from "toolkit/session.ts";
import type { Address } from "../../models/address_list_response.ts";
import type { LineKey } from "./cart_comparison.ts";
import { choiceBetween, hasPlace } from "./cart_reading.ts";
import type { OrderChoices } from "./order_data_manager.ts";

/** An order of a cart: the whole cart, or a few of its services that are ordered at once. */
export interface OrderKey {
  /** None as long as the cart service has no cart. */
  cartId: string | undefined;
  atOnce?: string;
  /** What is ordered. */
  lines?: readonly LineKey[];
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
   * The app filled this address in, or the customer has deleted the cart's since. Any other that the order names was chosen by the
   * customer, maybe on another phone.
   */
  suggestedAddressId?: number | null;
  /** The latest last. Where the customer hasn't said anything, the app selects a promotion. */
  promoWishes?: readonly PromoWish[];
}

/** A few services that the customer began to order at once. */
export interface OrderAtOnce {
  id: string;
  lines: readonly LineKey[];
  /** What was chosen for just these services: a note; or who takes them at which address, with the note for there. */
  own: Partial<OrderChoices>;
  /** Something was chosen for more of them together since: only these alone, ordered at once, still have it. */
  isReplaced?: boolean;
}

/** What the phone keeps of a cart. It outlives restarts and sign-outs. */
export interface KeptCart extends Decisions {
  id: string;
  /** What the customer has chosen for the whole cart, as long as the cart service may hold another order's choices. */
  choices?: OrderChoices;
  /** The other order, as long as the cart service has all of its choices. */
  copied?: string;
  atOnce?: readonly OrderAtOnce[];
}

/** As earlier versions of the app have kept it. */
interface OlderCart extends Omit<KeptCart, "atOnce"> {
  waiting?: { order: OrderChoices; decisions?: Decisions };
  atOnce?: readonly (OrderAtOnce | OlderOrder)[];
}

interface OlderOrder extends Pick<OrderAtOnce, "id" | "lines">, Pick<Decisions, "suggestedAddressId"> {
  choices: OrderChoices;
  ofCart: OrderChoices;
}

function asNow({ waiting, atOnce, ...cart }: OlderCart): KeptCart {
  const now = { ...cart, atOnce: atOnce?.map((order) => ("own" in order ? order : orderAsNow(order))) };
  return waiting ? { ...now, ...waiting.decisions, choices: waiting.order } : now;
}

function orderAsNow({ id, lines, choices, ofCart, suggestedAddressId }: OlderOrder): OrderAtOnce {
  const isSuggested = suggestedAddressId && choices.selectedAddress?.id === suggestedAddressId;
  return { id, lines, own: choiceBetween(ofCart, isSuggested ? { ...choices, selectedAddress: ofCart.selectedAddress } : choices) };
}

const kept = new KeptList<OlderCart>("cart_decisions");
/** A decision counts before it is written down. */
const unwritten = new Map<string | undefined, KeptCart>();
/** A phone has few open carts: one for each customer who uses it. Older ones have been ordered. */
const carts = 20;

/** With all that was decided so far. */
export async function keptOf(cartId: string | undefined): Promise<Partial<KeptCart>> {
  await inSession(kept.all());
  return knownOf(cartId);
}

/** The same for whoever has waited for it before. */
export function knownOf(cartId: string | undefined): Partial<KeptCart> {
  const known = unwritten.get(cartId) ?? kept.latest.find(({ id }) => id === cartId);
  return known ? asNow(known) : {};
}

export async function decisionsFor(order: OrderKey): Promise<Pick<Decisions, "promoWishes">> {
  await keptOf(order.cartId);
  return knownDecisionsFor(order);
}

export const knownDecisionsFor = (order: OrderKey): Pick<Decisions, "promoWishes"> => ({
  promoWishes: knownOf(order.cartId).promoWishes?.filter((wish) => isOf(order, wish)),
});

/** What is said of some services counts wherever one of them is ordered at once, and for a cart that has nothing else. */
export const countsFor = ({ atOnce, lines = [] }: Omit<OrderKey, "cartId">, { id, lines: its }: OrderAtOnce): boolean =>
  atOnce ? id === atOnce || its.some((key) => lines.includes(key)) : lines.length > 0 && lines.every((key) => its.includes(key));

/** The latest choice for some services that counts for the order. One of a place goes before a note alone, which is for another door. */
export function latestFor(order: OrderKey): OrderAtOnce | undefined {
  const { cartId, atOnce, lines } = order;
  const isStill = (one: OrderAtOnce) => !one.isReplaced || (atOnce && countsFor({ lines }, one));
  const its = knownOf(cartId).atOnce?.filter((one) => Object.keys(one.own).length && countsFor(order, one) && isStill(one));
  return its?.findLast(({ own }) => hasPlace(own)) ?? its?.at(-1);
}

export const ownOf = (order: OrderKey): Partial<OrderChoices> => latestFor(order)?.own ?? {};

const isOf = (order: OrderKey, { atOnce }: PromoWish): boolean =>
  !atOnce || Boolean(knownOf(order.cartId).atOnce?.some((one) => one.id === atOnce && countsFor(order, one)));

/** Nothing (null): the customer has chosen the cart's address. */
export const suggest = (cartId: string | undefined, suggestedAddressId: number | null): Promise<void> =>
  changeKept(cartId, (cart) => ({ ...cart, suggestedAddressId }));

/** The customer doesn't want an address any more that orders may still name. */
export const addressDeleted = (cartId: string | undefined, id: number): Promise<void> =>
  changeKept(cartId, (cart) => {
    const isCarts = cart.choices?.selectedAddress?.id === id;
    return withAddress({ ...cart, ...(isCarts && { suggestedAddressId: id }) }, id, (address) => ({ ...address, id: null }));
  });

/** What was chosen to go there has the new words. */
export const addressEdited = (cartId: string | undefined, address: Address): Promise<void> =>
  changeKept(cartId, (cart) => withAddress(cart, address.id, () => address));

function withAddress(cart: Omit<KeptCart, "id">, id: number | null, make: (before: Address) => Address): Omit<KeptCart, "id"> {
  const change = ({ own, ...order }: OrderAtOnce): OrderAtOnce => {
    const { selectedAddress } = own;
    return { ...order, own: selectedAddress && selectedAddress.id === id ? { ...own, selectedAddress: make(selectedAddress) } : own };
  };
  return { ...cart, atOnce: cart.atOnce?.map(change) };
}

/** The customer's latest word on the promotions of a category. */
export function wish({ cartId, atOnce }: OrderKey, wanted: PromoWish): Promise<void> {
  const isReplaced = (before: PromoWish) => before.categoryId === wanted.categoryId && before.atOnce === atOnce;
  return changeKept(cartId, ({ promoWishes = [], ...cart }) => ({
    ...cart,
    promoWishes: [...promoWishes.filter((before) => !isReplaced(before)), { ...wanted, atOnce }],
  }));
}

/** Changes what was said of the order's promotions. Where nothing is given for a wish, it is over. */
export const changeWishes = (order: OrderKey, make: (wish: PromoWish) => PromoWish | undefined): Promise<void> =>
  changeKept(order.cartId, ({ promoWishes = [], ...cart }) => ({
    ...cart,
    promoWishes: promoWishes.flatMap((wish) => (isOf(order, wish) ? (make(wish) ?? []) : wish)),
  }));

/** Counts at once. Done when it is written down. */
export async function changeKept(cartId: string | undefined, make: (before: Omit<KeptCart, "id">) => Omit<KeptCart, "id">): Promise<void> {
  if (!cartId) return;
  const { id: _, ...before } = knownOf(cartId);
  const [now, then] = [make(before), before].map((cart) => JSON.stringify({ ...cart, id: cartId }));
  if (now === then) return;
  const cart: KeptCart = JSON.parse(now!);
  unwritten.set(cartId, cart);
  await kept.put(cart).catch((error: unknown) => console.warn("A decision isn't kept:", String(error)));
  if (unwritten.get(cartId) === cart) unwritten.delete(cartId);
  for (const { id } of kept.latest.slice(0, -carts)) await kept.drop(id);
}
