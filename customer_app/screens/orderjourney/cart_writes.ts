import { toNonNullInt } from "toolkit/model.ts";
import type { Cart, CartItem } from "../../models/cart/cart.ts";
import { CartRepository } from "../../repository/cart_repository.ts";
import type { Reply } from "../../repository/reply.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import type { Difference } from "./cart_comparison.ts";
import { knownOf } from "./cart_decisions.ts";
import { type CartHeader, headerNow } from "./cart_reading.ts";
import type { CartInfo } from "./datamodel/model_classes_for_oder.ts";
import { guestId } from "./guest_carts.ts";

// The changes of a cart in the cart service. `cart`, what the phone knows of it, follows those that succeed.

const repository = new CartRepository();

/** Without a customer it becomes the device's. */
export async function createCart(customer: string | undefined, lines: readonly CartInfo[]): Promise<Reply<Cart>> {
  const customerId = toNonNullInt(customer ?? "");
  // What is shown may be for a few of them.
  const header = headerNow(knownOf(undefined).said.ofCart);
  return repository.createCart({
    ...header,
    customerId,
    guestId: customerId ? undefined : await guestId(),
    name: header.name ?? (await SharedPreference.getValue("user_name")) ?? "",
    mobile: header.mobile ?? (await SharedPreference.getValue("phone")) ?? "",
    paymentMethod: header.paymentMethod ?? "cod",
    cartItems: lines.map((line) => line.toCartItem()),
  });
}

export async function sendHeader(cart: Cart, header: CartHeader): Promise<Reply<unknown>> {
  const reply = await repository.updateCart(cart.id!, { ...cart, ...header });
  if (reply.ok) Object.assign(cart, header);
  return reply;
}

/** Gives the service what the phone has. */
export function sendDifference(cart: Cart, difference: Difference): Promise<Reply<unknown>> {
  switch (difference.kind) {
    case "surplus item":
      return deleteItem(cart, difference.item);
    case "unseen item":
      return updateItem(cart, difference.item, { ...difference.item, isSelected: false });
    case "new line":
      return addItem(cart, difference.line.toCartItem());
    case "changed line": {
      const { item } = difference;
      const wanted = difference.line.toCartItem();
      // What isn't offered any more has no price but its old one.
      return updateItem(cart, item, { ...wanted, price: wanted.price ?? item.price });
    }
  }
}

async function addItem(cart: Cart, added: CartItem): Promise<Reply<unknown>> {
  const reply = await repository.addCartItem(cart.id!, added);
  if (reply.ok) (cart.cartItems ??= []).push({ ...added, id: reply.data.id });
  return reply;
}

async function updateItem(cart: Cart, item: CartItem, wanted: CartItem): Promise<Reply<unknown>> {
  const reply = await repository.updateCartItem(cart.id!, item.id!, wanted);
  if (reply.ok) Object.assign(item, wanted);
  return reply;
}

async function deleteItem(cart: Cart, item: CartItem): Promise<Reply<unknown>> {
  const reply = await repository.deleteCartItem(cart.id!, item.id!);
  if (reply.ok) cart.cartItems = cart.cartItems?.filter((other) => other !== item);
  return reply;
}
