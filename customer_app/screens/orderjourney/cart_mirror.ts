import { clock } from "toolkit/clock.ts";
import { deviceId } from "toolkit/device.ts";
import { toNonNullInt } from "toolkit/model.ts";
import type { Cart, CartItem } from "../../models/cart/cart.ts";
import { CartRepository } from "../../repository/cart_repository.ts";
import type { Reply } from "../../repository/reply.ts";
import { session } from "../../utils/session.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { adopt, headerNow, isSameHeader, lineFor, loadServicesOf, showSchedule, takeHeader } from "./cart_reading.ts";
import { type CartInfo, type CartResult, OrderJourneyType } from "./datamodel/model_classes_for_oder.ts";
import { showLine } from "./line_prices.ts";

/** A signed-in customer, or a guest's device. */
interface CartOwner {
  customerId?: string;
  guestId?: string;
}

async function currentOwner(): Promise<CartOwner> {
  const customer = await session();
  return customer ? { customerId: customer.id } : { guestId: await deviceId() };
}

let last: Promise<unknown> = Promise.resolve();

/** One after the other, whatever cart it is about: who reads sees all that was to be written before. */
export function inTurn<T>(work: () => Promise<T>): Promise<T> {
  const mine = last.then(work);
  last = mine.catch(() => {});
  return mine;
}

/** A cart has one line for each service, and for each combination of its answers. */
const keyOf = ({ categoryId, serviceId, option }: CartInfo) => `${categoryId}/${serviceId}/${option}`;
const itemKeyOf = ({ categoryId, serviceId, options }: CartItem) => `${categoryId}/${serviceId}/${options}`;
const isFor = (item: CartItem, line: CartInfo) => itemKeyOf(item) === keyOf(line);

const isSameChoice = (item: CartItem, line: CartInfo) =>
  item.quantity === line.quantity &&
  item.scheduleDate === line.scheduleDate &&
  item.slotKey === (line.slot?.key ?? undefined);

const isSame = (item: CartItem, line: CartInfo) => isSameChoice(item, line) && item.isSelected === line.isSelected;

/** One call to the cart service. */
interface Step {
  /** The key of a line, "new cart" or "no cart". After two failures it is left alone for now. */
  subject: string;
  isCreation?: boolean;
  send: () => Promise<Reply<unknown>>;
}

const callsAtOnce = 6;
/** How long a request that the phone has given up may still be on its way. */
const doubtMs = 120_000;

/**
 * The lines on the phone, and their mirror in the cart service.
 *
 * Screens change `lines` at once and call `settle`. There is no list of things to send: `agree` compares the lines
 * with `cart`, what the service is known to hold, sends the calls that would make both the same (`steps`), and
 * compares again until nothing differs. So the last of many quick changes wins.
 *
 * After a failed call nobody knows whether the service did its work. The cart is then read again before anything
 * else is sent (`isSure`). Where the two differ at a reading (`take`), the side that has changed since the last one
 * is right. After a failure that is the phone, in all that the call was about (`doubt`): the lost request may still
 * arrive. The first reading after `doubtMs` shows what became of it and ends the doubt.
 */
export class CartMirror {
  /** All lines, in the order in which they were added. */
  readonly lines: CartInfo[] = [];
  /** What the service is known to hold. */
  cart: Cart | undefined = undefined;
  private owner: CartOwner | undefined = undefined;
  /** False when the service may hold something else than `cart`. */
  private isSure = false;
  /** Until then nobody knows what this owner's cart holds, and a new line may be there already. */
  wasRead = false;
  /** False when the service may hold lines that aren't shown: it or the catalogue gave no answer at the last reading. */
  isComplete = true;
  /** No screen shows the lines until the cart is read again or added to. */
  private isHidden = false;
  /** The customer has emptied the cart. */
  private isUnwanted = false;
  /** Lines taken out whose items the service may still hold, with their place. */
  private readonly removed = new Map<string, { line: CartInfo; at: number }>();
  /** When calls about a line, the header or the cart itself have failed. */
  private readonly failedAt = new Map<string, number>();
  /** The ids of items for which an order was placed: they leave the cart for good. */
  private readonly ordered = new Set<string | undefined>();
  private waiting: Promise<CartResult> | undefined = undefined;

  private readonly onChange: (lines: readonly CartInfo[]) => void;
  private readonly cartRepository = new CartRepository();

  constructor(onChange: (lines: readonly CartInfo[]) => void) {
    this.onChange = onChange;
  }

  get shown(): readonly CartInfo[] {
    return this.isHidden ? [] : this.lines;
  }

  /** Nobody has moved the cart to the customer who signed in. */
  get isGuests(): boolean {
    return this.owner?.guestId !== undefined;
  }

  /** The guest's cart has become the customer's, or must wait for another attempt. */
  async merged(isDone: boolean): Promise<void> {
    // The customer's own cart knows nothing of the guest's note.
    this.doubt(isDone ? "header" : "merge");
    if (!isDone) this.owner ??= { guestId: await deviceId() };
    else if (this.isGuests) this.forgetOwner();
  }

  private forgetOwner(): void {
    this.owner = undefined;
    this.failedAt.delete("new cart");
    this.isSure = false;
  }

  remove(line: CartInfo): void {
    const at = this.lines.indexOf(line);
    if (at < 0) return;
    this.lines.splice(at, 1);
    this.removed.set(keyOf(line), { line, at });
  }

  /** Takes the lines from the screens. What the service lacks of them is still sent. */
  hide(): void {
    for (const line of this.lines) line.orderJourneyType = OrderJourneyType.addToCart;
    this.isHidden = true;
  }

  /** Gives the lines back to the screens. */
  unhide(): void {
    if (!this.isHidden) return;
    this.isHidden = false;
    this.show(this.lines);
  }

  /** The customer wants none of it any more. */
  discard(): void {
    for (const line of this.lines.splice(0)) this.removed.set(keyOf(line), { line, at: 0 });
    this.isUnwanted = true;
  }

  /** Sends what differs. Done when phone and service agree, or can't. */
  settle(): Promise<CartResult> {
    // One that still waits for its turn finds this change too.
    this.waiting ??= inTurn(() => {
      this.waiting = undefined;
      return this.agree();
    });
    return this.waiting;
  }

  /** Reads the cart, then sends what is newer on the phone. */
  reload(): Promise<CartResult> {
    return inTurn(() => this.agree({ isReload: true }));
  }

  /** Like `settle`; and what the service holds but no line shows won't be ordered. */
  settleForOrder(): Promise<CartResult> {
    return inTurn(() => this.agree({ isForOrder: true }));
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
        const reply = await this.cartRepository.updateCart(cart.id!, { ...cart, ...header });
        if (!reply.ok) {
          this.doubt("header");
          return { success: false, message: reply.message };
        }
        Object.assign(cart, header);
      }
      return { success: true, message: "Cart updated successfully" };
    });
  }

  /** An order of these items is being placed: when they leave the cart, they were ordered. */
  expectToLeave(itemIds: readonly string[]): void {
    for (const id of itemIds) this.ordered.add(id);
  }

  private doubt(subject: string): void {
    this.failedAt.set(subject, clock.nowMs());
  }

  private isInDoubt(subject: string): boolean {
    return this.failedAt.has(subject);
  }

  private get isAnyLineInDoubt(): boolean {
    return this.removed.size > 0 || this.lines.some((line) => this.isInDoubt(keyOf(line)));
  }

  private endDoubts(readAt: number): void {
    for (const [subject, failedAt] of this.failedAt) if (readAt - failedAt >= doubtMs) this.failedAt.delete(subject);
  }

  private async agree({ isReload = false, isForOrder = false } = {}): Promise<CartResult> {
    await this.checkOwner();
    const failures = new Map<string, number>();
    let message = "";
    // Without a cart: another phone may have begun one since.
    if (isReload || !this.cart || (isForOrder && this.isAnyLineInDoubt)) this.isSure = false;
    for (;;) {
      const isNeeded = isReload || this.lines.length > 0 || this.removed.size > 0 || this.isUnwanted;
      if (!this.isSure && isNeeded) {
        const failure = await this.read(isReload);
        if (failure !== undefined) return this.giveUp(failure);
      }
      const steps = this.steps(isForOrder);
      if (!steps.length) {
        for (const key of this.removed.keys()) if (!this.isInDoubt(key)) this.removed.delete(key);
        return { success: true, message: "success" };
      }
      const possible = steps.filter(({ subject }) => (failures.get(subject) ?? 0) < 2);
      const changes = possible.filter((step) => !step.isCreation).slice(0, callsAtOnce);
      // Two new lines at once could become two carts, or change places.
      const next = [...changes, ...possible.filter((step) => step.isCreation).slice(0, 1)];
      if (!next.length) {
        this.isUnwanted = false;
        return this.giveUp(message);
      }
      await Promise.all(
        next.map(async ({ subject, send }) => {
          const reply = await send();
          if (reply.ok) return;
          message = reply.message;
          failures.set(subject, (failures.get(subject) ?? 0) + 1);
          this.doubt(subject);
          this.isSure = false;
        }),
      );
    }
  }

  /** A guest's cart waits to be moved to the customer. A customer's stays behind when the customer leaves. */
  private async checkOwner(): Promise<void> {
    const now = await currentOwner();
    this.owner ??= now;
    if (this.isGuests || this.owner.customerId === now.customerId) return;
    this.forgetOwner();
    this.owner = now;
    this.cart = undefined;
    this.wasRead = false;
    this.isUnwanted = false;
    this.removed.clear();
    this.failedAt.clear();
    this.ordered.clear();
    // Only what the next one has chosen since is new.
    const left = this.lines.filter((line) => this.isHidden || line.cartItemId !== undefined);
    for (const line of left) this.drop(line);
    this.show(left);
  }

  /** Lines that could not be taken out come back: the service would order them. */
  private giveUp(message: string): CartResult {
    if (this.isUnwanted) return { success: false, message };
    const items = this.cart?.cartItems ?? [];
    const back = [...this.removed].filter(([key]) => items.some((item) => itemKeyOf(item) === key && !this.hasLineFor(item)));
    for (const [key, { line, at }] of back) {
      this.removed.delete(key);
      this.lines.splice(at, 0, line);
      this.doubt(key);
    }
    this.show(back.map(([, { line }]) => line));
    return { success: false, message };
  }

  private hasLineFor(item: CartItem): boolean {
    return this.lines.some((line) => isFor(item, line));
  }

  /** The calls that would make phone and service agree. */
  private steps(isForOrder: boolean): Step[] {
    const { cart } = this;
    if (this.isUnwanted && cart) return [{ subject: "no cart", send: () => this.deleteCart(cart) }];
    this.isUnwanted = false;
    if (!cart) return this.lines.length ? [{ subject: "new cart", isCreation: true, send: () => this.createCart() }] : [];

    const items = cart.cartItems ?? [];
    const itemOf = this.link(items);
    const linked = new Set(itemOf.values());
    const steps: Step[] = [];
    for (const item of items) {
      if (linked.has(item)) continue;
      // Taken out of the cart, or made twice by a request whose answer was lost.
      if (this.removed.has(itemKeyOf(item)) || this.hasLineFor(item)) {
        steps.push({ subject: itemKeyOf(item), send: () => this.deleteItem(cart, item) });
      } else if (isForOrder && item.isSelected) {
        steps.push({ subject: itemKeyOf(item), send: () => this.updateItem(cart, item, { ...item, isSelected: false }) });
      }
    }
    for (const line of this.lines) {
      const item = itemOf.get(line);
      if (!item) steps.push({ subject: keyOf(line), isCreation: true, send: () => this.addItem(cart, line) });
      else if (!isSame(item, line)) steps.push({ subject: keyOf(line), send: () => this.updateItem(cart, item, line.toCartItem()) });
    }
    return steps;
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
    const readAt = clock.nowMs();
    const { owner } = this;
    const reply = await this.cartRepository.getCartList(owner ?? {});
    if (!reply.ok) {
      this.isComplete = this.isUnwanted;
      return reply.message;
    }
    const carts = reply.data;
    // A cart is made only when there is none. When that failed it may exist all the same, beside the next one.
    const hasTwins = this.cart !== undefined && this.isInDoubt("new cart");
    const cart = carts.find(({ id }) => id === this.cart?.id) ?? (hasTwins ? undefined : carts[0]);
    const isComplete = this.isUnwanted || (await loadServicesOf(cart, isReload));
    await this.checkOwner();
    // Who asked has signed out meanwhile: the next one's cart is another.
    if (this.owner !== owner) return this.read(isReload);
    this.isComplete = isComplete;
    this.take(cart, isReload);
    if (hasTwins) for (const twin of carts) if (twin !== cart) await this.cartRepository.deleteCart(twin.id!);
    this.endDoubts(readAt);
    return undefined;
  }

  /** What changed on the phone since the last reading stays; the rest is as the service says. */
  private take(cart: Cart | undefined, isReload: boolean): void {
    const known = this.cart;
    this.cart = cart;
    this.isSure = true;
    const isFirst = !this.wasRead;
    this.wasRead = true;
    if (this.isUnwanted) return;
    // Added and taken out again before anyone knew that the service has some.
    if (isFirst) this.removed.clear();
    // An order that was cleared knows nothing that is newer.
    if (cart) takeHeader(cart, this.isHidden ? undefined : known, this.isInDoubt("header"));
    if (isReload) this.unhide();
    const before = this.link(known?.cartItems ?? []);
    const now = this.link(cart?.cartItems ?? []);
    const changed = new Set<CartInfo>(isReload ? this.lines : []);
    const isAllInDoubt = this.isInDoubt("merge") || (!cart && this.isInDoubt("no cart"));
    for (const line of [...this.lines]) {
      const [was, is] = [isAllInDoubt || this.isInDoubt(keyOf(line)) ? undefined : before.get(line), now.get(line)];
      if (is) {
        if (isFirst && is.quantity! > line.quantity) {
          // "ADD" was meant for an empty place.
          adopt(line, { ...line.toCartItem(), id: is.id, quantity: is.quantity });
          changed.add(line);
          continue;
        }
        if (!was || !isSame(was, line) || isSame(is, line)) continue;
        adopt(line, is);
        changed.add(line);
      } else if (was && isSameChoice(was, line)) {
        // Ordered, or taken out on another phone.
        this.drop(line);
        changed.add(line);
      } else if (this.isOrdered(line, before.get(line))) {
        // A request that is still on its way could add it once more.
        this.removed.set(keyOf(line), { line, at: this.lines.indexOf(line) });
        this.drop(line);
        changed.add(line);
      } else {
        line.cartItemId = undefined;
      }
    }
    for (const item of cart?.cartItems ?? []) {
      const line = this.hasLineFor(item) || this.removed.has(itemKeyOf(item)) ? undefined : lineFor(item);
      if (!line) continue;
      this.lines.push(line);
      changed.add(line);
    }
    this.show([...changed]);
  }

  private isOrdered(line: CartInfo, item: CartItem | undefined): boolean {
    return item !== undefined && this.ordered.has(item.id) && isSameChoice(item, line);
  }

  private drop(line: CartInfo): void {
    this.lines.splice(this.lines.indexOf(line), 1);
    showLine(line, false);
  }

  private show(changed: readonly CartInfo[]): void {
    if (this.isHidden) return;
    for (const line of changed) {
      if (!this.lines.includes(line)) continue;
      showLine(line);
      showSchedule(line);
    }
    if (changed.length) this.onChange(changed);
  }

  private async createCart(): Promise<Reply<unknown>> {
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
    if (result.ok) this.cart = result.data;
    return result;
  }

  private async addItem(cart: Cart, line: CartInfo): Promise<Reply<unknown>> {
    const sent = line.toCartItem();
    const result = await this.cartRepository.addCartItem(cart.id!, sent);
    if (result.ok) (cart.cartItems ??= []).push({ ...sent, id: result.data.id });
    return result;
  }

  private async updateItem(cart: Cart, item: CartItem, wanted: CartItem): Promise<Reply<unknown>> {
    const result = await this.cartRepository.updateCartItem(cart.id!, item.id!, wanted);
    if (result.ok) Object.assign(item, wanted);
    return result;
  }

  private async deleteItem(cart: Cart, item: CartItem): Promise<Reply<unknown>> {
    // Not ordered after all.
    this.ordered.delete(item.id);
    const result = await this.cartRepository.deleteCartItem(cart.id!, item.id!);
    if (result.ok) cart.cartItems = cart.cartItems?.filter((other) => other !== item);
    return result;
  }

  private async deleteCart(cart: Cart): Promise<Reply<unknown>> {
    const result = await this.cartRepository.deleteCart(cart.id!);
    if (!result.ok) return result;
    this.cart = undefined;
    this.isUnwanted = false;
    // There may be another one.
    this.isSure = false;
    return result;
  }
}
