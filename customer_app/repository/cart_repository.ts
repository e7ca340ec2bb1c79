import { Cart, CartItem } from "../models/cart/cart.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { ApiResult } from "../utils/networking/api_result.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";

const failure = "Something went wrong";

/** Every change waits for the one before: a call that stalls must not hold them for long. It is repeated anyway. */
const patience = { timeoutMs: 5000 };

async function ask<T>(reply: Promise<unknown>, read: (json: unknown) => T): Promise<ApiResult<T>> {
  try {
    const json = await reply;
    // A refusal is no cart, though it would read as an empty one.
    const { code = 200 } = (json ?? {}) as { code?: number };
    if (code !== 200) throw new Error(`The cart service refused with code ${code}`);
    return new ApiResult({ data: read(json), msg: "success", code: 200 });
  } catch (error) {
    return ApiResult.error<T>(error, failure);
  }
}

/** The calls of the cart service. Only code 200 is a success; a failed call has no code. */
export class CartRepository {
  /** The open carts of a customer, or of a guest's device. */
  async getCartList(customerId: string | undefined, guestId: string | undefined): Promise<ApiResult<Cart[]>> {
    const query = { customer_id: customerId || undefined, guest_id: guestId || undefined, status: "created" };
    const { data, msg, code } = await ask(ApiClient.getCall(UrlUtils.getCartList, query, patience), (json) => {
      if (json === null) return null;
      if (!Array.isArray(json)) throw new TypeError("The carts are no list");
      return json.map(Cart.fromJson);
    });
    return data === null ? new ApiResult<Cart[]>({ msg: "No data found", code: 404 }) : new ApiResult({ data, msg, code });
  }

  createCart(cart: Cart): Promise<ApiResult<Cart>> {
    return ask(ApiClient.postCall(UrlUtils.createCart, Cart.toJson(cart), patience), Cart.fromJson);
  }

  /** Changes whose the cart is and where it goes; its lines stay. */
  updateCart(cartId: string, cart: Cart): Promise<ApiResult<Cart>> {
    return ask(ApiClient.patch(UrlUtils.getCart(cartId), Cart.toJsonForUpdate(cart), patience), Cart.fromJson);
  }

  deleteCart(cartId: string): Promise<ApiResult<Cart>> {
    return ask(ApiClient.deleteCall(UrlUtils.getCart(cartId), patience), Cart.fromJson);
  }

  /** The reply's id is that of the new item. */
  addCartItem(cartId: string, item: CartItem): Promise<ApiResult<Cart>> {
    return ask(ApiClient.postCall(UrlUtils.addCartItem(cartId), CartItem.toJson(item), patience), Cart.fromJson);
  }

  updateCartItem(cartId: string, itemId: string, item: CartItem): Promise<ApiResult<Cart>> {
    return ask(ApiClient.patch(UrlUtils.getCartItem(cartId, itemId), CartItem.toJsonForUpdate(item), patience), Cart.fromJson);
  }

  deleteCartItem(cartId: string, itemId: string): Promise<ApiResult<Cart>> {
    return ask(ApiClient.deleteCall(UrlUtils.getCartItem(cartId, itemId), patience), Cart.fromJson);
  }
}
