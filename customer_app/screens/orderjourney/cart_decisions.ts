import { inTurn } from "toolkit/in_turn.ts";
import { KeptList } from "toolkit/kept_list.ts";
import type { OrderDataManager } from "./order_data_manager.ts";

/** What was decided for a cart and has no place in the cart service. It outlives restarts and sign-outs. */
export interface Decisions {
  /**
   * The app filled this address in, or the customer has deleted it since. Any other that the cart names was chosen by the
   * customer, maybe on another phone.
   */
  suggestedAddressId?: number | null;
  /** The promotion that the customer wants, or none at all. As long as they haven't said, the app selects one. */
  offer?: "none" | { code: string; categoryId: number; isTyped: boolean; hasToldOver?: boolean };
  /** Of the cart that waits while something else is ordered at once. */
  waiting?: Omit<Decisions, "waiting"> & { order: OrderDataManager["ofCart"] };
}

const kept = new KeptList<Decisions & { id: string }>("cart_decisions");
/** A phone has few open carts: one for each customer who uses it. Older ones have been ordered. */
const carts = 20;

export async function decisionsFor(cartId: string | undefined): Promise<Decisions> {
  await kept.all();
  return knownDecisionsFor(cartId);
}

/** The same for whoever has waited for them before. */
export const knownDecisionsFor = (cartId: string | undefined): Decisions => kept.latest.find(({ id }) => id === cartId) ?? {};

export const decide = (cartId: string | undefined, decisions: Decisions): Promise<void> =>
  change(cartId, (before) => ({ ...before, ...decisions }));

/** Remembers what was chosen for a cart, until `takeBack`. */
export const setAside = (cartId: string | undefined, order: OrderDataManager["ofCart"]): Promise<void> =>
  change(cartId, ({ waiting, ...decisions }) => ({ ...decisions, waiting: waiting ?? { ...decisions, order } }));

export async function takeBack(cartId: string | undefined): Promise<OrderDataManager["ofCart"] | undefined> {
  const { waiting } = await decisionsFor(cartId);
  if (!waiting) return undefined;
  const { order, ...decisions } = waiting;
  await change(cartId, () => decisions);
  return order;
}

/** One after the other: a decision takes nothing from another. */
function change(cartId: string | undefined, make: (before: Decisions) => Decisions): Promise<void> {
  return inTurn("cart decisions", async () => {
    if (!cartId) return;
    const decisions = make(await decisionsFor(cartId));
    await kept.put({ ...decisions, id: cartId }).catch((error: unknown) => console.warn("A decision isn't kept:", String(error)));
    for (const { id } of kept.latest.slice(0, -carts)) await kept.drop(id);
  });
}
