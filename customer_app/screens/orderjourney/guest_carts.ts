import { deviceId } from "toolkit/device.ts";
import { KeptList } from "toolkit/kept_list.ts";
import { inSession } from "toolkit/session.ts";
import type { Cart } from "../../models/cart/cart.ts";
import { CartRepository } from "../../repository/cart_repository.ts";
import { picked, type Reply } from "../../repository/reply.ts";
import { signedIn } from "../../utils/signed_in.ts";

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

const takenBy = async (customerId: string) => (await inSession(taken.all())).find(({ id }) => id === customerId);

/** What a cart was still finding out at the sign-out must not go on with the next guest's. */
export const guestId = (): Promise<string> => inSession(deviceId());

/**
 * The guest's cart is this customer's from now on, and is still to be moved to them. Gives the ids of older ones that they
 * had left behind.
 */
export async function takeGuestCart(customerId: string): Promise<readonly string[]> {
  const before = await takenBy(customerId);
  // It is moved now in any case: the record is for when that fails.
  await taken.put({ ...before, id: customerId, hasMore: true }).catch((error: unknown) => console.warn("A guest's cart isn't noted:", String(error)));
  return before?.cartIds ?? [];
}

/** Whether there may be one left to move. It is remembered through restarts and sign-outs. */
export const isGuestCartLeft = async (customerId: string) => (await takenBy(customerId)) !== undefined;

/** `cartIds` are still to be moved. */
export function guestCartMoved(customerId: string, cartIds: string[]): Promise<void> {
  return cartIds.length ? taken.update({ id: customerId, cartIds }) : taken.drop(customerId);
}

/** Those of this phone that don't belong to somebody else. */
export async function readGuestCarts(): Promise<Reply<Cart[]>> {
  const asker = await signedIn();
  const reply = await new CartRepository().getCartList({ guestId: await guestId() });
  if (!reply.ok) return reply;
  const all = await inSession(taken.all());
  // A guest may have signed in meanwhile, and taken these carts along.
  const customer = asker ?? (await signedIn());
  const others = all.filter(({ id }) => id !== customer?.id);
  for (const other of others) {
    if (!other.hasMore) continue;
    other.cartIds = reply.data.map(({ id }) => id!);
    other.hasMore = false;
    await taken.update(other);
  }
  const theirs = new Set(others.flatMap(({ cartIds }) => cartIds));
  return picked(reply, (carts) => carts.filter(({ id }) => !theirs.has(id)));
}
