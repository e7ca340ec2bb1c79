import { inTurn } from "toolkit/in_turn.ts";
import { KeptList } from "toolkit/kept_list.ts";

/** What was decided for a cart and has no place in the cart service. Kept as long as the cart is, through restarts. */
export interface Decisions {
  /**
   * The app filled this address in, or the customer has deleted it since. Any other that the cart names was chosen by the
   * customer, maybe on another phone.
   */
  suggestedAddressId?: number | null;
  /** The promotion that the customer wants, or none at all. As long as they haven't said, the app selects one. */
  offer?: "none" | { code: string; categoryId: number; isTyped: boolean };
}

const kept = new KeptList<Decisions & { id: string }>("cart_decisions");
/** A phone has few open carts: one for each customer who uses it. Older ones have been ordered. */
const carts = 5;

export async function decisionsFor(cartId: string | undefined): Promise<Decisions> {
  await kept.all();
  return knownDecisionsFor(cartId);
}

/** The same for whoever has waited for them before. */
export const knownDecisionsFor = (cartId: string | undefined): Decisions => kept.latest.find(({ id }) => id === cartId) ?? {};

/** One after the other: a decision takes nothing from another. */
export const decide = (cartId: string | undefined, decisions: Decisions): Promise<void> =>
  inTurn("cart decisions", async () => {
    if (!cartId) return;
    const before = await decisionsFor(cartId);
    await kept.put({ ...before, ...decisions, id: cartId }).catch((error: unknown) => console.warn("A decision isn't kept:", String(error)));
    for (const { id } of kept.latest.slice(0, -carts)) await kept.drop(id);
  });
