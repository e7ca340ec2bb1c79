import { KeptList } from "toolkit/kept_list.ts";
import { inSession, ofSession } from "toolkit/session.ts";
import type { Address } from "../../models/address_list_response.ts";
import type { LineKey } from "./cart_comparison.ts";
import { isSameCopy, isSameWord, withoutProfile } from "./cart_reading.ts";
import { forget, lastWord, reword, say, type Words } from "./last_word.ts";
import { type OrderChoices, OrderDataManager } from "./order_data_manager.ts";

/** What is ordered: all that is selected in the cart, or among the few services that are ordered at once. */
export interface OrderKey {
  /** None as long as the cart service has no cart. */
  cartId: string | undefined;
  selected: readonly LineKey[];
  /** With those that aren't selected. */
  all: readonly LineKey[];
  /** The few, as long as others wait beside them. Else it is the whole cart. */
  atOnce?: readonly LineKey[];
}

/** What the customer has said of a category's promotions. */
export interface PromoWish {
  categoryId: number;
  /** The promotion that they want. Without a code they want none. */
  code?: string;
  isTyped?: boolean;
  /** They know that it doesn't apply. */
  hasToldOver?: boolean;
}

/** What the phone keeps of a cart. It outlives restarts and sign-outs. */
interface KeptCart {
  /** Who takes an order, where, and the note. */
  said: Words<OrderChoices>;
  /** Of each category, the latest last. Where the customer hasn't said anything, the app selects a promotion. */
  wishes?: readonly Words<PromoWish>[];
  /** What the cart service holds: it has room for the choices of one order. None while nobody can tell. */
  copy?: OrderChoices;
  /** Kept alone where the cart service has the rest. */
  suggestedAddressId?: number | null;
}

/** As earlier versions of the app have kept it. */
interface OlderCart {
  choices?: OrderChoices;
  waiting?: { order: OrderChoices };
  atOnce?: readonly { lines: readonly LineKey[]; own?: OrderChoices; isReplaced?: boolean; choices?: OrderChoices; ofCart?: OrderChoices }[];
  promoWishes?: readonly (PromoWish & { atOnce?: string })[];
  suggestedAddressId?: number | null;
}

function asNow({ waiting, choices = waiting?.order, atOnce = [], promoWishes = [], suggestedAddressId }: OlderCart): KeptCart {
  const own = atOnce.flatMap(({ lines, ofCart, choices: its, own = its, isReplaced }) => {
    const isOwn = own?.selectedAddress && !isReplaced && !(ofCart && isSameCopy(own, ofCart));
    return isOwn ? lines.map((key) => [key, own]) : [];
  });
  const wishes = promoWishes.filter((wish) => !wish.atOnce).map((ofCart) => ({ ofCart }));
  return { said: { ofCart: choices && { ...choices, suggestedAddressId }, own: Object.fromEntries(own) }, wishes, suggestedAddressId };
}

const kept = new KeptList<{ id: string } & (KeptCart | OlderCart)>("cart_decisions");
/** A phone has few open carts: one for each customer who uses it. Older ones have been ordered. */
const carts = 20;

/** What is said counts before it is written down; and before there is a cart, for whose id it waits here. */
class InSession {
  readonly carts = new Map<string | undefined, KeptCart>();
}

/** What the cart service and the profile say is read again: nothing of that stays on the phone after a sign-out. */
function asWritten({ said, copy, ...others }: KeptCart): KeptCart {
  const { ofCart = copy } = said;
  const its = reword(said, withoutProfile);
  const isTold = copy && ofCart && isSameWord(ofCart, copy);
  if (isTold) return { ...others, said: { ...its, ofCart: undefined }, suggestedAddressId: ofCart.suggestedAddressId };
  return { ...others, said: its, copy: copy && withoutProfile(copy) };
}

/** To be awaited before a cart is taken: whoever knows its id from then on can ask for what is kept of it. */
export const readKept = (): Promise<unknown> => inSession(kept.all());

/** With all that was said so far. */
export function knownOf(cartId: string | undefined): KeptCart {
  const known = ofSession(InSession).carts.get(cartId) ?? kept.latest.find(({ id }) => id === cartId) ?? { said: {} };
  return "said" in known ? known : asNow(known);
}

/** Counts at once. Done when it is written down. */
export async function changeKept(cartId: string | undefined, make: (before: KeptCart) => KeptCart): Promise<void> {
  const before = knownOf(cartId);
  const [now, then] = [make(before), before].map((cart) => JSON.stringify(cart));
  if (now === then) return;
  const cart: KeptCart = JSON.parse(now!);
  ofSession(InSession).carts.set(cartId, cart);
  if (!cartId) return;
  await kept.put({ ...asWritten(cart), id: cartId }).catch((error: unknown) => console.warn("A decision isn't kept:", String(error)));
  for (const { id } of kept.latest.slice(0, -carts)) await kept.drop(id);
}

// ---- What reads differently, though nobody says anything else

/** In what is kept of the cart, and in what is shown. */
export function wordAnew(cartId: string | undefined, make: (said: OrderChoices) => OrderChoices): Promise<void> {
  const order = OrderDataManager.instance;
  order.show(make(order.choices));
  return changeKept(cartId, ({ said, ...others }) => ({ ...others, said: reword(said, make) }));
}

const wordAddressAnew = (cartId: string | undefined, id: number | null, make: (known: Address) => Address): Promise<void> =>
  wordAnew(cartId, ({ selectedAddress: known, ...said }) => ({ ...said, selectedAddress: known && known.id === id ? make(known) : known }));

export const addressEdited = (cartId: string | undefined, address: Address): Promise<void> =>
  wordAddressAnew(cartId, address.id, () => address);

/** Only the customer knows where an order goes instead. */
export const addressDeleted = (cartId: string | undefined, id: number): Promise<void> =>
  wordAddressAnew(cartId, id, (known) => ({ ...known, id: null }));

// ---- Promotions

export const isSameWish = (one: PromoWish, other: PromoWish) => one.categoryId === other.categoryId && one.code === other.code;
const categoryOf = ({ ofCart, own = {} }: Words<PromoWish>) => (ofCart ?? Object.values(own)[0])?.categoryId;
const servicesOf = (categoryId: number | undefined, services: readonly LineKey[]) => services.filter((key) => key.startsWith(`${categoryId}/`));

/** What was last said for what is ordered of each category, the latest last. */
export const wishesOf = (order: OrderKey): PromoWish[] =>
  (knownOf(order.cartId).wishes ?? []).flatMap((words) => lastWord(words, servicesOf(categoryOf(words), order.selected), isSameWish) ?? []);

/** The customer's latest word on the promotions of a category. */
export function wish(order: OrderKey, wanted: PromoWish): Promise<void> {
  const { categoryId } = wanted;
  return changeKept(order.cartId, ({ wishes = [], ...cart }) => {
    const before = wishes.find((words) => categoryOf(words) === categoryId);
    const all = order.atOnce ? undefined : servicesOf(categoryId, order.all);
    const now = say(before ?? {}, wanted, { selected: servicesOf(categoryId, order.selected), all, isSame: isSameWish });
    const others = wishes.filter((words) => words !== before);
    return { ...cart, wishes: order.atOnce ? [now, ...others] : [...others, now] };
  });
}

/** What joins `others` is wished for like them. For what is added for itself nothing has been wished yet. */
export const joinWishes = ({ wishes }: KeptCart, key: LineKey, others: readonly LineKey[]): KeptCart["wishes"] =>
  wishes?.map((words) => {
    const its = servicesOf(categoryOf(words), others);
    const wished = its.length ? lastWord(words, its, isSameWish) : undefined;
    return wished ? say(words, wished, { selected: [key], isSame: isSameWish }) : forget(words, (one) => one === key);
  });

/** Changes what was said of the cart's promotions. Where nothing is given for a wish, it is over. */
export const changeWishes = (cartId: string | undefined, make: (wish: PromoWish) => PromoWish | undefined): Promise<void> =>
  changeKept(cartId, ({ wishes, ...cart }) => ({ ...cart, wishes: wishes?.map((words) => reword(words, make)) }));
