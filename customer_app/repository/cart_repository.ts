import { Cart, CartItem } from "../models/cart/cart.ts";
import { ApiClient, ConnectionFailure } from "../utils/networking/api_client.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { failureOf, generalFailure, type Reply, success, thrown } from "./reply.ts";

/** Every change waits for the one before: a call that stalls must not hold them for long. It is repeated anyway. */
const patience = { timeoutMs: 10_000 };

async function ask<T>(call: Promise<unknown>, fromJson: (json: unknown) => T): Promise<Reply<T>> {
  try {
    const json = await call;
    // A refusal is no cart, though it would read as an empty one.
    const { code = 200 } = (json ?? {}) as { code?: number };
    if (code !== 200) return failureOf(code, generalFailure);
    return success(fromJson(json));
  } catch (error) {
    const failure = thrown(error);
    // What the service says of an error is written for nobody who looks at a cart.
    return error instanceof ConnectionFailure ? failure : { ...failure, message: generalFailure };
  }
}

/** The calls of the cart service. */
export class CartRepository {
  /** The open carts of a customer, or of a guest's device. */
  getCartList({ customerId, guestId }: { customerId?: string; guestId?: string }): Promise<Reply<Cart[]>> {
    const query = { customer_id: customerId || undefined, guest_id: guestId || undefined, status: "created" };
    return ask(ApiClient.getCall(UrlUtils.getCartList, query, patience), (json) => {
      if (json === null) return [];
      if (!Array.isArray(json)) throw new TypeError("The carts are no list");
      return json.map(Cart.fromJson);
    });
  }

  createCart(cart: Cart): Promise<Reply<Cart>> {
    return ask(ApiClient.postCall(UrlUtils.createCart, Cart.toJson(cart), patience), Cart.fromJson);
  }

  /** Changes whose the cart is and where it goes; its lines stay. */
  updateCart(cartId: string, cart: Cart): Promise<Reply<Cart>> {
    return ask(ApiClient.patch(UrlUtils.getCart(cartId), Cart.toJsonForUpdate(cart), patience), Cart.fromJson);
  }

  deleteCart(cartId: string): Promise<Reply<Cart>> {
    return ask(ApiClient.deleteCall(UrlUtils.getCart(cartId), patience), Cart.fromJson);
  }

  /** The reply's id is that of the new item. */
  addCartItem(cartId: string, item: CartItem): Promise<Reply<Cart>> {
    return ask(ApiClient.postCall(UrlUtils.addCartItem(cartId), CartItem.toJson(item), patience), Cart.fromJson);
  }

  updateCartItem(cartId: string, itemId: string, item: CartItem): Promise<Reply<Cart>> {
    return ask(ApiClient.patch(UrlUtils.getCartItem(cartId, itemId), CartItem.toJsonForUpdate(item), patience), Cart.fromJson);
  }

  deleteCartItem(cartId: string, itemId: string): Promise<Reply<Cart>> {
    return ask(ApiClient.deleteCall(UrlUtils.getCartItem(cartId, itemId), patience), Cart.fromJson);
  }
}
