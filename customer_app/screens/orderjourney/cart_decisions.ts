import { inTurn } from "toolkit/in_turn.ts";
import { KeptList } from "toolkit/kept_list.ts";
import { inSession } from "toolkit/session.ts";
import type { OrderChoices } from "./order_data_manager.ts";

/** What the customer has said of a category's promotions. */
export interface PromoWish {
  categoryId: number;
  /** The promotion that they want. Without a code they want none. */
  code?: string;
  isTyped?: boolean;
  /** They know that it doesn't apply. */
  hasToldOver?: boolean;
}

/** What was decided for a cart and has no place in the cart service. It outlives restarts and sign-outs. */
export interface Decisions {
  /**
   * The app filled this address in, or the customer has deleted it since. Any other that the cart names was chosen by the
   * customer, maybe on another phone.
   */
  suggestedAddressId?: number | null;
  /** One for each category, the latest last. Where the customer hasn't said anything, the app selects a promotion. */
  promoWishes?: readonly PromoWish[];
  /**
   * The order of what waits in the cart while something else is ordered at once. It is kept until the cart service has it
   * back; `decisions` are only there until the phone has.
   */
  waiting?: { order: OrderChoices; decisions?: Omit<Decisions, "waiting"> };
}

const kept = new KeptList<Decisions & { id: string }>("cart_decisions");
/** A phone has few open carts: one for each customer who uses it. Older ones have been ordered. */
const carts = 20;

export async function decisionsFor(cartId: string | undefined): Promise<Decisions> {
  await inSession(kept.all());
  return knownDecisionsFor(cartId);
}

/** The same for whoever has waited for them before. */
export const knownDecisionsFor = (cartId: string | undefined): Decisions => kept.latest.find(({ id }) => id === cartId) ?? {};

export const decide = (cartId: string | undefined, decisions: Decisions): Promise<void> =>
  change(cartId, (before) => ({ ...before, ...decisions }));

/** The customer's latest word on the promotions of a category. */
export const wish = (cartId: string | undefined, wanted: PromoWish): Promise<void> =>
  changeWishes(cartId, (wishes) => [...wishes.filter(({ categoryId }) => categoryId !== wanted.categoryId), wanted]);

export const changeWishes = (cartId: string | undefined, make: (wishes: readonly PromoWish[]) => PromoWish[]): Promise<void> =>
  change(cartId, (before) => ({ ...before, promoWishes: make(before.promoWishes ?? []) }));

/** The cart's order makes way for another. One that already waits stays, unless this is what has become of it. */
export const setAside = (cartId: string | undefined, order: OrderChoices, { isLatest = false } = {}): Promise<void> =>
  change(cartId, ({ waiting, ...decisions }) => ({ ...decisions, waiting: isLatest || !waiting ? { order, decisions } : waiting }));

/** The phone has the order again that has waited. Its decisions are those of the cart; the order itself is kept until `isBack`. */
export const takeBack = (cartId: string | undefined): Promise<void> =>
  change(cartId, ({ waiting, ...now }) => ({ ...(waiting?.decisions ?? now), waiting: waiting && { order: waiting.order } }));

export const isBack = (cartId: string | undefined): Promise<void> => decide(cartId, { waiting: undefined });

/** One after the other: a decision takes nothing from another. */
function change(cartId: string | undefined, make: (before: Decisions) => Decisions): Promise<void> {
  return inTurn("cart decisions", async () => {
    if (!cartId) return;
    const decisions = make(await decisionsFor(cartId));
    await kept.put({ ...decisions, id: cartId }).catch((error: unknown) => console.warn("A decision isn't kept:", String(error)));
    for (const { id } of kept.latest.slice(0, -carts)) await kept.drop(id);
  });
}
