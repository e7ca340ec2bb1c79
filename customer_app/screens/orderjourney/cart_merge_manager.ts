import { toNonNullInt } from "toolkit/model.ts";
import { ofSession } from "toolkit/session.ts";
import type { Cart, CartItem } from "../../models/cart/cart.ts";
import { CartRepository } from "../../repository/cart_repository.ts";
import { signedIn } from "../../utils/signed_in.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import type { CartResult } from "./datamodel/model_classes_for_oder.ts";
import { guestCartMoved, readGuestCarts, takeGuestCart } from "./guest_carts.ts";
import { OrderDataManager } from "./order_data_manager.ts";
import { isSameOption } from "./price_calculation.ts";

const done = (message: string): CartResult => ({ success: true, message });
const failed = (message: string): CartResult => ({ success: false, message });

/** Moves a guest's cart to the customer who has just signed in. Can be repeated until it succeeds. */
export class CartMergeManager {
  static get instance(): CartMergeManager {
    return ofSession(CartMergeManager);
  }
  private readonly cartRepository = new CartRepository();

  /** A guest who has several carts sees one of them: that one is moved. */
  async mergeGuestCartWithCustomerCart(shownCartId?: string): Promise<CartResult> {
    const customerId = (await signedIn())?.id;
    if (!(toNonNullInt(customerId ?? "") > 0)) return failed("Customer ID not found");
    const leftBehind = await takeGuestCart(customerId!);
    const [customers, guests] = await Promise.all([this.cartRepository.getCartList({ customerId }), readGuestCarts()]);
    // A cart that couldn't be read is not a missing one.
    if (!customers.ok) return failed(`Failed to merge cart: ${customers.message}`);
    if (!guests.ok) return failed(`Failed to merge cart: ${guests.message}`);
    const customerCart = customers.data[0];
    const guestCart = guests.data.find(({ id }) => id === shownCartId) ?? guests.data[0];
    const isOlder = leftBehind.includes(guestCart?.id ?? "");
    const result = await this.merge(customerCart, guestCart, Number(customerId), isOlder);
    const others = guests.data.flatMap(({ id }) => (id && id !== guestCart?.id ? id : []));
    if (result.success) await guestCartMoved(customerId!, others.filter((id) => leftBehind.includes(id)));
    return result;
  }

  private async merge(customerCart: Cart | undefined, guestCart: Cart | undefined, customerId: number, isOlder: boolean): Promise<CartResult> {
    if (!guestCart?.cartItems?.length) return done("No guest cart to merge");
    return customerCart
      ? this.mergeCartsData(customerCart, guestCart, isOlder)
      : this.convertGuestCartToCustomerCart(guestCart, customerId);
  }

  private async convertGuestCartToCustomerCart(guestCart: Cart, customerId: number): Promise<CartResult> {
    const reply = await this.cartRepository.updateCart(guestCart.id!, {
      customerId,
      name: (await SharedPreference.getValue("user_name")) ?? "",
      mobile: (await SharedPreference.getValue("phone")) ?? "",
      paymentMethod: "cod",
      additionalInfo: OrderDataManager.instance.additionalInfo,
    });
    return reply.ok
      ? done("Carts merged successfully and guest cart converted to customer cart")
      : failed(reply.message);
  }

  /** What the guest chose takes the place of the same service in the customer's cart, unless that was chosen later. */
  private async mergeCartsData(customerCart: Cart, guestCart: Cart, isOlder: boolean): Promise<CartResult> {
    const cartId = customerCart.id!;
    const isSameLine = (one: CartItem, other: CartItem) =>
      one.serviceId === other.serviceId && one.categoryId === other.categoryId && isSameOption(one.options, other.options);
    for (const item of guestCart.cartItems ?? []) {
      const there = customerCart.cartItems?.find((other) => isSameLine(other, item));
      if (there && isOlder) continue;
      const reply = there
        ? await this.cartRepository.updateCartItem(cartId, there.id!, item)
        : await this.cartRepository.addCartItem(cartId, item);
      // The guest's cart holds the rest: it stays for the next attempt.
      if (!reply.ok) return failed(`Error merging carts: ${reply.message}`);
    }
    return (await this.isDeleted(guestCart.id!))
      ? done("Carts merged successfully and guest cart deleted")
      : failed("Error merging carts: the guest cart could not be deleted");
  }

  private async isDeleted(cartId: string): Promise<boolean> {
    for (let attempt = 1; attempt <= 2; attempt++) {
      if ((await this.cartRepository.deleteCart(cartId)).ok) return true;
    }
    // Only the answer may have been lost.
    const left = await readGuestCarts();
    return left.ok && !left.data.some(({ id }) => id === cartId);
  }
}
