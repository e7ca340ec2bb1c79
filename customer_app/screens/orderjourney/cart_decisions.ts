import { KeptList } from "toolkit/kept_list.ts";

/** What was decided for a cart and has no place in the cart service. Kept as long as the cart is, through restarts. */
export interface Decisions {
  /** The app filled this address in. Any other that the cart names was chosen by the customer, maybe on another phone. */
  suggestedAddressId?: number | null;
  /** The promotion that the customer wants, or none at all. As long as they haven't said, the app selects one. */
  offer?: "none" | { code: string; categoryId: number; isTyped: boolean };
}

const kept = new KeptList<Decisions & { id: string }>("cart_decisions");
/** A phone has few open carts: one for each customer who uses it. Older ones have been ordered. */
const carts = 5;

export async function decisionsFor(cartId: string | undefined): Promise<Decisions> {
  return (await kept.all()).find(({ id }) => id === cartId) ?? {};
}

export async function decide(cartId: string | undefined, decisions: Decisions): Promise<void> {
  if (!cartId) return;
  const others = (await kept.all()).filter(({ id }) => id !== cartId);
  for (const { id } of others.slice(0, -carts)) await kept.drop(id);
  await kept.put({ ...(await decisionsFor(cartId)), ...decisions, id: cartId }).catch((error: unknown) => console.warn("A decision isn't kept:", String(error)));
}
