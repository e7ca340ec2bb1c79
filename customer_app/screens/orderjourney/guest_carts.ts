import { deviceId } from "toolkit/device.ts";
import { KeptList } from "toolkit/kept_list.ts";
import type { Cart } from "../../models/cart/cart.ts";
import { CartRepository } from "../../repository/cart_repository.ts";
import { picked, type Reply } from "../../repository/reply.ts";
import { session } from "../../utils/session.ts";

/** By the customer's id. */
interface Taken {
  id: string;
  cartIds?: string[];
  /** There may be more than `cartIds`: the first who reads them after that customer has left finds out. */
  hasMore?: boolean;
}

/**
 * The cart service knows a guest by the phone, and so it takes all guests of one phone for the same. But a guest's cart
 * belongs to whoever has signed in with it, also when it couldn't be moved to their account yet.
 */
const taken = new KeptList<Taken>("guest_carts");

const takenBy = async (customerId: string) => (await taken.all()).find(({ id }) => id === customerId);

/** The guest's cart is this customer's from now on, and is still to be moved to them. */
export async function takeGuestCart(customerId: string): Promise<void> {
  await taken.put({ ...(await takenBy(customerId)), id: customerId, hasMore: true });
}

/** Whether there may be one left to move. It is remembered through restarts and sign-outs. */
export const isGuestCartLeft = async (customerId: string) => (await takenBy(customerId)) !== undefined;

/** `others` are the guest carts that are still there. The customer may have left one behind the last time. */
export async function guestCartMoved(customerId: string, others: readonly Cart[]): Promise<void> {
  const left = (await takenBy(customerId))?.cartIds?.filter((id) => others.some((cart) => cart.id === id));
  if (left?.length) await taken.put({ id: customerId, cartIds: left });
  else await taken.drop(customerId);
}

/** Those of this phone that don't belong to somebody else. */
export async function readGuestCarts(): Promise<Reply<Cart[]>> {
  const customer = await session();
  const reply = await new CartRepository().getCartList({ guestId: await deviceId() });
  if (!reply.ok) return reply;
  const others = (await taken.all()).filter(({ id }) => id !== customer?.id);
  for (const other of others) {
    if (!other.hasMore) continue;
    other.cartIds = reply.data.map(({ id }) => id!);
    other.hasMore = false;
    await taken.put(other);
  }
  const theirs = new Set(others.flatMap(({ cartIds }) => cartIds));
  return picked(reply, (carts) => carts.filter(({ id }) => !theirs.has(id)));
}
