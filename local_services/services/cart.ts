/*
 * Keeps the carts of customers and guests in the world's store and lets callers list, create,
 * change and remove them and their items. Each request body is cut down to known keys, checked for
 * an owner or a faulty item, and only then written, so a refusal leaves the store as it was.
 * Replies are reshaped copies: the stored items keep plain times, and only the answer carries UTC
 * moments and the cart's id.
 */
import { type Incoming, refuse, route } from "../route.ts";
import { type Cart, type CartItem, carts, faultOf } from "../seed/carts.ts";
import { people } from "../seed/people.ts";

/** Answers hold a slot's times as moments in UTC. */
const moment = (time: string) => (time ? `1970-01-01T${time}.000Z` : "");

const shownItem = (cart: Cart, item: CartItem) => ({
  ...item,
  cart_id: cart.id,
  schedule_start_time: moment(item.schedule_start_time),
  schedule_end_time: moment(item.schedule_end_time),
});
const shown = (cart: Cart) => ({ ...cart, cart_items: cart.cart_items.map((item) => shownItem(cart, item)) });

const itemKeys = [
  "service_id", "category_id", "partner_id", "quantity", "price", "schedule_date", "schedule_start_time",
  "schedule_end_time", "sales_channel", "options", "status",
] as const;
const headerKeys = [
  "customer_id", "guest_id", "name", "mobile", "address", "address_id", "payment_method", "additional_info",
] as const;

/**
 * Copies only the listed keys, so a caller can't set fields such as an id. A key the body lacks
 * stays absent instead of becoming undefined, which lets the PATCH routes assign the result over a
 * stored object without wiping what wasn't sent.
 */
function pick<T>(body: any, keys: readonly (keyof T & string)[]): T {
  return Object.fromEntries(keys.filter((key) => key in (body ?? {})).map((key) => [key, body[key]])) as T;
}

/** Finds the cart of the path, and the item when it names one. */
function forCart(handle: (request: Incoming, cart: Cart, item: CartItem | undefined) => unknown) {
  return (request: Incoming): unknown => {
    const { cart: cartId, item: itemId } = request.params;
    const cart = request.world.part(carts).byId(cartId);
    // On a route without an item in its path, itemId is undefined and so is item, and the handler
    // still runs. Where the path names one, a miss ends in the 404, which is why the item handlers
    // may write item! without a check.
    const item = cart?.cart_items.find(({ id }) => id === itemId);
    return cart && (item || !itemId) ? handle(request, cart, item) : refuse(404, "There is no such open cart or item.");
  };
}

function hasOwner({ world }: Incoming, header: Cart): boolean {
  // A customer_id of exactly 0 marks a guest's cart, which then needs a guest_id. Any other id
  // must belong to a known person.
  return header.customer_id === 0 ? Boolean(header.guest_id) : world.part(people).byId(header.customer_id) !== undefined;
}

const collection = "/cart/api/v1/carts";

export const routes = [
  route("GET", collection, ({ world, query }) => {
    const { customer_id: customerId, guest_id: guestId, status } = query;
    if ((!customerId && !guestId) || status !== "created") return refuse(400, "Whose open carts?");
    return world.part(carts).open({ customerId, guestId }).map(shown);
  }),

  route("POST", collection, (request) => {
    const header = pick<Cart>(request.body, headerKeys);
    const items = ((request.body?.cart_items ?? []) as unknown[]).map((item) => pick<CartItem>(item, itemKeys));
    if (!hasOwner(request, header)) return refuse(422, "The cart needs a customer or a guest.");
    const fault = items.map(faultOf).find(Boolean);
    return fault ? refuse(422, fault) : shown(request.world.part(carts).create(header, items));
  }),

  route("PATCH", `${collection}/:cart`, forCart((request, cart) => {
    const header = pick<Cart>(request.body, headerKeys);
    // The owner is judged on a merged copy, because the change may bring only half of what
    // hasOwner reads. The stored cart is touched one line later, once that has passed.
    if (!hasOwner(request, { ...cart, ...header })) return refuse(422, "The cart needs a customer or a guest.");
    return shown(Object.assign(cart, header));
  })),

  route("DELETE", `${collection}/:cart`, forCart(({ world }, cart) => {
    world.part(carts).remove(cart);
    return shown(cart);
  })),

  route("POST", `${collection}/:cart/items`, forCart(({ world, body }, cart) => {
    const item = pick<CartItem>(body, itemKeys);
    const fault = faultOf(item);
    return fault ? refuse(422, fault) : shownItem(cart, world.part(carts).add(cart, item));
  })),

  route("PATCH", `${collection}/:cart/items/:item`, forCart(({ body }, cart, item) => {
    // What an item is stays fixed once it is in the cart: service, category and options are
    // dropped silently from the change, not refused.
    const { service_id: _, category_id: __, options: ___, ...changes } = pick<CartItem>(body, itemKeys);
    const fault = faultOf({ ...item!, ...changes });
    return fault ? refuse(422, fault) : shownItem(cart, Object.assign(item!, changes));
  })),

  route("DELETE", `${collection}/:cart/items/:item`, forCart((_, cart, item) => {
    cart.cart_items.splice(cart.cart_items.indexOf(item!), 1);
    return shownItem(cart, item!);
  })),
];
