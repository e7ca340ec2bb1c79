import { clock } from "toolkit/clock.ts";
import { inTurn } from "toolkit/in_turn.ts";
import type { Cart } from "../../models/cart/cart.ts";
import { CartRepository } from "../../repository/cart_repository.ts";
import type { Reply } from "../../repository/reply.ts";
import { signedIn } from "../../utils/signed_in.ts";
import { differences, judge, keyOf } from "./cart_comparison.ts";
import { CartDoubts } from "./cart_doubts.ts";
import type { CartOnPhone } from "./cart_on_phone.ts";
import { changeKept, readKept } from "./cart_decisions.ts";
import type { CartOrders } from "./cart_orders.ts";
import { loadServicesOf } from "./cart_reading.ts";
import { CartSending, type Step } from "./cart_sending.ts";
import { createCart, sendDifference } from "./cart_writes.ts";
import { guestId, readGuestCarts } from "./guest_carts.ts";
import { OrderDataManager } from "./order_data_manager.ts";
import type { CartInfo, CartResult } from "./datamodel/model_classes_for_oder.ts";

/** A signed-in customer, or a guest's device. */
interface CartOwner {
  customerId?: string;
  guestId?: string;
}

async function currentOwner(): Promise<CartOwner> {
  const customer = await signedIn();
  return customer ? { customerId: customer.id } : { guestId: await guestId() };
}

/** One after the other: who reads sees all that was to be written before. */
export const cartInTurn = <T>(work: () => Promise<T>) => inTurn("cart", work);

/**
 * The mirror of the phone's lines in the cart service.
 *
 * The lines change at once, then `settle` is called. There is no list of things to send: `agree` compares the lines
 * with `cart`, what the service is known to hold, sends the calls that would make both the same (`steps`), and
 * compares again until nothing differs. So the last of many quick changes wins.
 *
 * After a failed call nobody knows whether the service did its work. The cart is then read again before anything
 * else is sent (`isSure`). Where the two differ at a reading (`take`), the side that has changed since the last one
 * is right. After a failure that is the phone, in all that the call was about (`doubts`): the lost request may still
 * arrive.
 */
export class CartMirror {
  private readonly phone: CartOnPhone;
  private readonly orders: CartOrders;
  /** What the service is known to hold. */
  cart: Cart | undefined = undefined;
  private owner: CartOwner | undefined = undefined;
  /** False when the service may hold something else than `cart`. */
  private isSure = false;
  /** Until then nobody knows what this owner's cart holds, and a new line may be there already. */
  wasRead = false;
  /** False when the service may hold lines that aren't shown: it or the catalogue gave no answer at the last reading. */
  isComplete = true;
  /** The customer has emptied the cart. */
  private isUnwanted = false;
  private readonly doubts = new CartDoubts();
  /** The ids of items for which an order was placed: they leave the cart for good. */
  private readonly ordered = new Set<string | undefined>();
  private waiting: Promise<CartResult> | undefined = undefined;
  private readonly cartRepository = new CartRepository();

  constructor(phone: CartOnPhone, orders: CartOrders) {
    this.phone = phone;
    this.orders = orders;
  }

  /** The customer wants none of it any more. */
  discard(): void {
    this.phone.removeAll();
    this.isUnwanted = true;
    this.orders.followLines();
  }

  /** None once the customer has emptied it: what they say from then on is said for the next one. */
  get wantedCart(): Cart | undefined {
    return this.isUnwanted ? undefined : this.cart;
  }

  /** An order of these items is being placed: when they leave the cart, they were ordered. */
  expectToLeave(itemIds: readonly string[]): void {
    for (const id of itemIds) this.ordered.add(id);
  }

  /** The customer adds what no screen showed: it is wanted, whatever has become of the one from before. */
  expectAnew(line: CartInfo): void {
    this.doubts.begin(keyOf(line));
  }

  // ---- Making phone and service agree

  /** Sends what differs. Done when phone and service agree, or can't. */
  settle(): Promise<CartResult> {
    // One that still waits for its turn finds this change too.
    this.waiting ??= cartInTurn(() => {
      this.waiting = undefined;
      return this.agree();
    });
    return this.waiting;
  }

  /** Reads the cart, then sends what is newer on the phone. */
  reload(): Promise<CartResult> {
    return cartInTurn(() => this.agree({ isReload: true }));
  }

  /** Sends contact, address, payment method and note when they have changed. */
  updateHeader(): Promise<CartResult> {
    return cartInTurn(() => this.agreeOnAll());
  }

  /**
   * Like `updateHeader`; and what the service holds but no line shows won't be ordered. With `order` the cart is read once
   * more, for another phone may have changed it, and no change is sent before that is done.
   */
  settleForOrder(order?: () => Promise<unknown>): Promise<CartResult> {
    return cartInTurn(async () => {
      if (order) this.isSure = false;
      const settled = await this.agreeOnAll({ isForOrder: true });
      if (settled.success) await order?.();
      return settled;
    });
  }

  private async agreeOnAll({ isForOrder = false } = {}): Promise<CartResult> {
    const settled = await this.agree({ isForOrder });
    if (!settled.success) return settled;
    if (!this.cart) return { success: false, message: "Cart not found" };
    const failure = await this.orders.copyTo(this.cart);
    if (!failure) return { success: true, message: "Cart updated successfully" };
    this.doubts.begin("header");
    this.isSure = false;
    // Another phone may have emptied or ordered the cart: then the screens see it now.
    if (failure.kind === "refused") await this.agree();
    return { success: false, message: failure.message };
  }

  private async agree({ isReload = false, isForOrder = false } = {}): Promise<CartResult> {
    this.owner ??= await currentOwner();
    const { lines, removed } = this.phone;
    const sending = new CartSending(this.doubts);
    // Without a cart: another phone may have begun one since.
    if (isReload || !this.cart || (isForOrder && this.isAnyLineInDoubt)) this.isSure = false;
    for (;;) {
      const isNeeded = isReload || lines.length > 0 || removed.size > 0 || this.isUnwanted;
      if (!this.isSure && isNeeded) {
        const failure = await this.read(isReload);
        if (failure !== undefined) return this.giveUp(failure);
      }
      const steps = this.steps(isForOrder);
      if (!steps.length) {
        const left = [...removed.keys()].filter((key) => !this.doubts.has(key));
        for (const key of left) removed.delete(key);
        return { success: true, message: "success" };
      }
      const next = sending.choose(steps);
      if (!next.length) {
        this.isUnwanted = false;
        return this.giveUp(sending.message);
      }
      if (!(await sending.send(next))) this.isSure = false;
    }
  }

  private get isAnyLineInDoubt(): boolean {
    return this.phone.removed.size > 0 || this.phone.lines.some((line) => this.doubts.has(keyOf(line)));
  }

  /** Lines that could not be taken out come back: the service would order them. */
  private giveUp(message: string): CartResult {
    if (!this.isUnwanted) {
      const back = this.phone.restore(this.cart?.cartItems ?? []);
      for (const line of back) this.doubts.begin(keyOf(line));
      this.orders.followLines();
      this.phone.show(back);
    }
    return { success: false, message };
  }

  // ---- Reading

  /** Gives the text of a failure; nothing has changed then. */
  private async read(isReload: boolean): Promise<string | undefined> {
    const readAt = clock.nowMs();
    const customerId = this.owner?.customerId;
    const reply = await (customerId ? this.cartRepository.getCartList({ customerId }) : readGuestCarts());
    if (!reply.ok) {
      this.isComplete = this.isUnwanted;
      return reply.message;
    }
    const carts = reply.data;
    // A cart is made only when there is none. When that failed it may exist all the same, beside the next one.
    const mayHaveTwins = this.doubts.has("new cart");
    const cart = carts.find(({ id }) => id === this.cart?.id) ?? (this.cart && mayHaveTwins ? undefined : carts[0]);
    this.isComplete = this.isUnwanted || (await loadServicesOf(cart, isReload));
    await readKept();
    this.take(cart, isReload);
    if (mayHaveTwins) for (const twin of carts) if (twin !== cart) await this.cartRepository.deleteCart(twin.id!);
    this.doubts.endSettled(readAt);
    return undefined;
  }

  /** What changed on the phone since the last reading stays; the rest is as the service says. */
  private take(cart: Cart | undefined, isReload: boolean): void {
    const { phone, doubts } = this;
    const known = this.cart;
    const isFirstReading = !this.wasRead;
    this.cart = cart;
    this.isSure = true;
    this.wasRead = true;
    if (isReload) phone.unhide();
    // All that the phone has was added since.
    if (this.isUnwanted) return;
    // Added and taken out again before anyone knew that the service has some.
    if (isFirstReading) phone.removed.clear();

    const itemBefore = phone.link(known?.cartItems ?? []);
    const itemNow = phone.link(cart?.cartItems ?? []);
    const isAllInDoubt = doubts.has("merge") || (!cart && doubts.has("no cart"));
    const changed = new Set<CartInfo>(isReload ? this.phone.lines : []);
    let isAnyOrdered = false;
    for (const line of [...this.phone.lines]) {
      const [before, now] = [itemBefore.get(line), itemNow.get(line)];
      const isInDoubt = isAllInDoubt || doubts.has(keyOf(line));
      const isBeingOrdered = before !== undefined && this.ordered.has(before.id);
      isAnyOrdered ||= isBeingOrdered && !now;
      const verdict = judge(line, { before, now, isFirstReading, isInDoubt, isBeingOrdered });
      if (phone.carryOut(verdict, line, now)) changed.add(line);
    }
    const added = phone.addLinesFor(cart?.cartItems ?? []);
    if (cart) this.orders.take(cart, { isOther: cart.id !== known?.id, isPhoneRight: doubts.has("header") });
    else if (known && phone.lines.length && this.orders.isOpen) this.orders.takeAlong(known);
    if (isAnyOrdered) this.orders.endCheckouts();
    this.orders.followLines();
    phone.deselectWaiting();
    phone.show([...changed, ...added]);
    // Its address and its note go with a cart that was ordered or emptied elsewhere.
    if (known && !cart && !phone.lines.length) OrderDataManager.instance.clearOrderData({ hasCart: false });
  }

  // ---- Writing

  /** The calls that would make phone and service agree. */
  private steps(isForOrder: boolean): Step[] {
    const { cart, phone } = this;
    if (this.isUnwanted && cart) return [{ subject: "no cart", send: () => this.deleteCart(cart) }];
    this.isUnwanted = false;
    if (!cart) return this.phone.lines.length ? [{ subject: "new cart", isCreation: true, send: () => this.beginCart() }] : [];
    const items = cart.cartItems ?? [];
    const found = differences(this.phone.lines, phone.removed, items, phone.link(items));
    return found
      .filter(({ kind }) => isForOrder || kind !== "unseen item")
      .map((difference) => ({
        subject: difference.key,
        isCreation: difference.kind === "new line",
        isChange: difference.kind === "changed line",
        send: () => {
          // No order has taken the item: it only leaves the cart now.
          if (difference.kind === "surplus item") this.ordered.delete(difference.item.id);
          return sendDifference(cart, difference);
        },
      }));
  }

  private async beginCart(): Promise<Reply<unknown>> {
    const reply = await createCart(this.owner?.customerId, this.phone.lines);
    if (!reply.ok) return reply;
    this.cart = reply.data;
    this.orders.take(reply.data, { isOther: true });
    return reply;
  }

  private async deleteCart(cart: Cart): Promise<Reply<unknown>> {
    const reply = await this.cartRepository.deleteCart(cart.id!);
    if (!reply.ok) return reply;
    void changeKept(cart.id, () => ({ said: {} }));
    this.cart = undefined;
    this.isUnwanted = false;
    // There may be another one.
    this.isSure = false;
    return reply;
  }

  // ---- Whose cart it is

  /** Nobody has moved the cart to the customer who signed in. */
  get isGuests(): boolean {
    return this.owner?.guestId !== undefined;
  }

  /** The guest's cart has become the customer's, or must wait for another attempt. */
  async merged(isDone: boolean): Promise<void> {
    // The customer's own cart knows nothing of what the guest has said.
    this.doubts.begin(isDone ? "header" : "merge");
    if (!isDone) this.owner ??= { guestId: await guestId() };
    else if (this.isGuests) {
      this.orders.takeAlong(this.cart);
      this.owner = undefined;
      this.doubts.end("new cart");
      this.isSure = false;
    }
  }
}
