import { deviceId } from "toolkit/device.ts";
import { toNonNullInt } from "toolkit/model.ts";
import type { Cart, CartItem } from "../../models/cart/cart.ts";
import { CartRepository } from "../../repository/cart_repository.ts";
import type { ApiResult } from "../../utils/networking/api_result.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { adopt, headerNow, isSameHeader, lineFor, loadServicesOf, showSchedule, takeHeader } from "./cart_reading.ts";
import type { CartInfo, CartResult } from "./datamodel/model_classes_for_oder.ts";
import { showLine } from "./line_prices.ts";
import { isSameOption } from "./price_calculation.ts";

/** A signed-in customer, or a guest's device. */
export interface CartOwner {
  customerId?: string;
  guestId?: string;
}

export async function currentOwner(): Promise<CartOwner> {
  const customerId = await SharedPreference.getValue("user_id");
  return customerId ? { customerId } : { guestId: await deviceId() };
}

let last: Promise<unknown> = Promise.resolve();

/** One after the other, whatever cart it is about: who reads sees all that was to be written before. */
export function inTurn<T>(work: () => Promise<T>): Promise<T> {
  const mine = last.then(work);
  last = mine.catch(() => {});
  return mine;
}

const isFor = (item: CartItem, line: CartInfo) =>
  item.serviceId === line.serviceId && item.categoryId === line.categoryId && isSameOption(item.options, line.option);

const isSameChoice = (item: CartItem, line: CartInfo) =>
  item.quantity === line.quantity &&
  item.scheduleDate === line.scheduleDate &&
  item.slotKey === (line.slot?.key ?? undefined);

const isSame = (item: CartItem, line: CartInfo) => isSameChoice(item, line) && item.isSelected === line.isSelected;

/** One call to the cart service. */
interface Step {
  /** What it is about. After two failures it is left alone until the next change. */
  subject: unknown;
  isCreation?: boolean;
  send: () => Promise<ApiResult<unknown>>;
}

const callsAtOnce = 6;

/**
 * Brings the cart service in line with the lines on the phone. There is no list of things to send: each call
 * follows from what differs at that moment, so the last quantity wins. After a failure nobody knows whether the
 * service did its work, so the cart is read again before anything else is sent.
 */
export class CartMirror {
  /** What the service is known to hold. */
  cart: Cart | undefined = undefined;
  private owner: CartOwner | undefined = undefined;
  /** False when the service may hold something else than `cart`. */
  private isSure = false;

  private readonly lines: CartInfo[];
  /** Tells the screens; none once the lines have left them. */
  private onChange: ((lines: readonly CartInfo[]) => void) | undefined;
  /** The customer has emptied the cart. */
  private isUnwanted = false;
  /** Lines taken out whose items the service may still hold, with their place. */
  private readonly removed = new Map<CartInfo, number>();
  /** A failed call about these may still take effect later: what the phone says counts. */
  private readonly doubtful = new WeakSet<object>();
  private settling: Promise<CartResult> | undefined = undefined;
  private isBehind = false;
  /** The owner's other open carts, as seen before one was made here. */
  private otherCarts: Set<string | undefined> | undefined = undefined;
  /** A request to make a cart failed and may still have made one. */
  private hasTwin = false;
  private readonly cartRepository = new CartRepository();

  constructor(lines: CartInfo[], onChange: (lines: readonly CartInfo[]) => void) {
    this.lines = lines;
    this.onChange = onChange;
  }

  remove(line: CartInfo): void {
    const at = this.lines.indexOf(line);
    if (at < 0) return;
    this.lines.splice(at, 1);
    this.removed.set(line, at);
  }

  get isGuests(): boolean {
    return this.owner?.guestId !== undefined;
  }

  /** The cart has gone over to the customer who signed in. */
  changeOwner(): void {
    this.owner = undefined;
    this.otherCarts = undefined;
    this.isSure = false;
  }

  /** Something else has written to the owner's cart. */
  doubt(): void {
    this.isSure = false;
  }

  /** False while the service can't be reached. */
  get isReached(): boolean {
    return this.isSure;
  }

  /** Sends what differs. Done when phone and service agree, or can't. */
  settle(): Promise<CartResult> {
    this.isBehind = true;
    this.settling ??= inTurn(async () => {
      let result: CartResult;
      do {
        this.isBehind = false;
        result = await this.agree();
      } while (this.isBehind);
      this.settling = undefined;
      return result;
    });
    return this.settling;
  }

  /** Reads the cart, then sends what is newer on the phone. */
  reload(): Promise<CartResult> {
    return inTurn(() => this.agree({ isReload: true }));
  }

  /** Like `settle`; and what the service holds but no line shows won't be ordered. */
  settleForOrder(): Promise<CartResult> {
    return inTurn(() => this.agree({ isForOrder: true }));
  }

  /** The lines have left the screens. What the service lacks of them is still sent. */
  close(): Promise<CartResult> {
    this.onChange = undefined;
    return this.settle();
  }

  /** The customer wants none of it any more. */
  discard(): Promise<CartResult> {
    this.isUnwanted = true;
    return this.close();
  }

  /** Sends contact, address, payment method and note when they have changed. */
  updateHeader(): Promise<CartResult> {
    return inTurn(async () => {
      const settled = await this.agree();
      if (!settled.success) return settled;
      const { cart } = this;
      if (!cart) return { success: false, message: "Cart not found" };
      const header = headerNow();
      if (!isSameHeader(header, cart)) {
        const { code, msg } = await this.cartRepository.updateCart(cart.id!, { ...cart, ...header });
        if (code !== 200) {
          this.doubtful.add(this);
          return { success: false, message: msg ?? "Failed to update cart" };
        }
        Object.assign(cart, header);
      }
      return { success: true, message: "Cart updated successfully" };
    });
  }

  private async agree({ isReload = false, isForOrder = false } = {}): Promise<CartResult> {
    const failures = new Map<unknown, number>();
    let message = "";
    let mustRead = isReload;
    // Another phone may have begun a cart since.
    if (!this.cart) this.isSure = false;
    for (;;) {
      const isInUse = this.lines.length > 0 || this.removed.size > 0 || this.isUnwanted;
      if (mustRead || (!this.isSure && isInUse)) {
        const failure = await this.read(isReload);
        if (failure !== undefined) return this.giveUp(failure);
        mustRead = false;
      }
      const steps = this.steps(isForOrder);
      if (!steps.length) {
        for (const line of this.removed.keys()) if (!this.doubtful.has(line)) this.removed.delete(line);
        return { success: true, message: "success" };
      }
      const possible = steps.filter(({ subject }) => (failures.get(subject) ?? 0) < 2);
      const changes = possible.filter((step) => !step.isCreation).slice(0, callsAtOnce);
      // Two new lines at once could become two carts, or change places.
      const next = [...changes, ...possible.filter((step) => step.isCreation).slice(0, 1)];
      if (!next.length) return this.giveUp(message);
      await Promise.all(
        next.map(async ({ subject, send }) => {
          const { code, msg } = await send();
          if (code === 200) return;
          message = msg ?? "Something went wrong";
          failures.set(subject, (failures.get(subject) ?? 0) + 1);
          this.isSure = false;
        }),
      );
    }
  }

  /** Lines that could not be taken out come back: the service would order them. */
  private giveUp(message: string): CartResult {
    const isHeld = (line: CartInfo) => this.cart?.cartItems?.some((item) => isFor(item, line));
    const back = this.isUnwanted ? [] : [...this.removed].filter(([line]) => isHeld(line));
    for (const [line, at] of back) {
      this.removed.delete(line);
      this.doubtful.add(line);
      const again = line.toCartItem();
      if (!this.lines.some((other) => isFor(again, other))) this.lines.splice(at, 0, line);
    }
    if (back.length) this.show(this.lines);
    return { success: false, message };
  }

  /** The calls that would make phone and service agree. */
  private steps(isForOrder: boolean): Step[] {
    const { cart } = this;
    if (this.isUnwanted) return cart ? [{ subject: this, send: () => this.deleteCart(cart) }] : [];
    if (!cart) return this.lines.length ? [{ subject: this, isCreation: true, send: () => this.createCart() }] : [];

    const items = cart.cartItems ?? [];
    const itemOf = this.link(items);
    const shown = new Set(itemOf.values());
    const steps: Step[] = [];
    for (const item of items) {
      if (shown.has(item)) continue;
      // Taken out of the cart, or made twice by a request whose answer was lost.
      if (this.isKnown(item)) steps.push({ subject: item.id, send: () => this.deleteItem(cart, item) });
      else if (isForOrder && item.isSelected) {
        steps.push({ subject: item.id, send: () => this.updateItem(cart, item, { ...item, isSelected: false }) });
      }
    }
    for (const line of this.lines) {
      const item = itemOf.get(line);
      if (!item) steps.push({ subject: line, isCreation: true, send: () => this.addItem(cart, line) });
      else if (!isSame(item, line)) steps.push({ subject: line, send: () => this.updateItem(cart, item, line.toCartItem(), line) });
    }
    return steps;
  }

  private isKnown(item: CartItem): boolean {
    return [...this.lines, ...this.removed.keys()].some((line) => isFor(item, line));
  }

  /** Finds the item of each line: by its id, else the same service with the same answers. */
  private link(items: readonly CartItem[]): Map<CartInfo, CartItem> {
    const itemOf = new Map<CartInfo, CartItem>();
    const free = new Set(items);
    for (const fits of [(item: CartItem, line: CartInfo) => item.id === line.cartItemId, isFor]) {
      for (const line of this.lines) {
        const item = itemOf.has(line) ? undefined : items.find((item) => free.has(item) && fits(item, line));
        if (!item) continue;
        itemOf.set(line, item);
        free.delete(item);
      }
    }
    for (const [line, item] of itemOf) line.cartItemId = item.id;
    return itemOf;
  }

  /** Gives the text of a failure; nothing has changed then. */
  private async read(isReload: boolean): Promise<string | undefined> {
    this.owner ??= await currentOwner();
    const { data, code, msg } = await this.cartRepository.getCartList(this.owner.customerId, this.owner.guestId);
    if (code === undefined) return msg ?? "Something went wrong";
    const carts = data ?? [];
    const cart = carts.find(({ id }) => id === this.cart?.id) ?? carts[0];
    if (this.onChange) await loadServicesOf(cart, isReload);
    this.take(cart, isReload);

    const others = carts.filter((other) => other !== cart);
    this.otherCarts ??= new Set(others.map(({ id }) => id));
    const twins = this.hasTwin ? others.filter(({ id }) => !this.otherCarts!.has(id)) : [];
    for (const { id } of twins) await this.cartRepository.deleteCart(id!);
    return undefined;
  }

  /** What changed on the phone since the last reading stays; the rest is as the service says. */
  private take(cart: Cart | undefined, isReload: boolean): void {
    const known = this.link(this.cart?.cartItems ?? []);
    const items = cart?.cartItems ?? [];
    const itemOf = this.link(items);
    const changed = new Set<CartInfo>(isReload ? this.lines : []);
    for (const line of [...this.lines]) {
      const [before, now] = [this.doubtful.has(line) ? undefined : known.get(line), itemOf.get(line)];
      if (now) {
        if (!before || !isSame(before, line) || isSame(now, line)) continue;
        adopt(line, now);
        changed.add(line);
      } else if (before && isSameChoice(before, line)) {
        // Ordered, or taken out on another phone.
        this.lines.splice(this.lines.indexOf(line), 1);
        if (this.onChange) showLine(line, false);
        changed.add(line);
      } else {
        line.cartItemId = undefined;
      }
    }
    if (this.onChange) {
      for (const item of items) {
        const line = this.isKnown(item) ? undefined : lineFor(item);
        if (line) this.lines.push(line);
        if (line) changed.add(line);
      }
      if (cart) takeHeader(cart, this.doubtful.has(this) ? {} : this.cart);
    }
    this.cart = cart;
    this.isSure = true;
    this.show([...changed]);
  }

  private show(changed: readonly CartInfo[]): void {
    if (!this.onChange) return;
    for (const line of changed) {
      if (!this.lines.includes(line)) continue;
      showLine(line);
      showSchedule(line);
    }
    if (changed.length) this.onChange(changed);
  }

  private async createCart(): Promise<ApiResult<unknown>> {
    const customerId = toNonNullInt(this.owner?.customerId ?? "");
    const header = headerNow();
    const result = await this.cartRepository.createCart({
      ...header,
      customerId,
      guestId: customerId ? undefined : await deviceId(),
      name: header.name ?? (await SharedPreference.getValue("user_name")) ?? "",
      mobile: header.mobile ?? (await SharedPreference.getValue("phone")) ?? "",
      paymentMethod: header.paymentMethod ?? "cod",
      cartItems: this.lines.map((line) => line.toCartItem()),
    });
    if (result.data) this.cart = result.data;
    else this.hasTwin = true;
    return result;
  }

  private async addItem(cart: Cart, line: CartInfo): Promise<ApiResult<unknown>> {
    const sent = line.toCartItem();
    const result = await this.cartRepository.addCartItem(cart.id!, sent);
    if (result.data) (cart.cartItems ??= []).push({ ...sent, id: result.data.id });
    else this.doubtful.add(line);
    return result;
  }

  private async updateItem(cart: Cart, item: CartItem, wanted: CartItem, line?: CartInfo): Promise<ApiResult<unknown>> {
    const result = await this.cartRepository.updateCartItem(cart.id!, item.id!, wanted);
    if (result.data) Object.assign(item, wanted);
    else if (line) this.doubtful.add(line);
    return result;
  }

  private async deleteItem(cart: Cart, item: CartItem): Promise<ApiResult<unknown>> {
    const result = await this.cartRepository.deleteCartItem(cart.id!, item.id!);
    if (result.data) cart.cartItems = cart.cartItems?.filter((other) => other !== item);
    return result;
  }

  private async deleteCart(cart: Cart): Promise<ApiResult<unknown>> {
    const result = await this.cartRepository.deleteCart(cart.id!);
    if (result.data) this.cart = undefined;
    return result;
  }
}
