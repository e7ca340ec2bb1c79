import type { Address } from "../../models/address_list_response.ts";
import type { Cart } from "../../models/cart/cart.ts";
import type { Failure } from "../../repository/reply.ts";
import { itemKeyOf, keyOf, type LineKey } from "./cart_comparison.ts";
import { changeKept, joinWishes, knownOf, type OrderKey } from "./cart_decisions.ts";
import type { CartOnPhone } from "./cart_on_phone.ts";
import { choicesIn, filled, headerNow, isAddressSaid, isSameCopy, isSameDoor, isSameHeader, isSameWord, withoutProfile } from "./cart_reading.ts";
import { sendHeader } from "./cart_writes.ts";
import { type CartInfo, isOrderNow } from "./datamodel/model_classes_for_oder.ts";
import { forget, lastWord, reword, say, type Words } from "./last_word.ts";
import { type OrderChoices, OrderDataManager } from "./order_data_manager.ts";

const nothing = choicesIn({});

/** Its page still slides away after it was left. */
export interface Checkout {
  readonly mounted: boolean;
}

/**
 * Who takes an order, where, and the note. The last word counts: what a customer says at a checkout is said for the services that are
 * selected there (`last_word.ts`). `OrderDataManager` has what is shown, and an open checkout changes only by the customer's hand.
 */
export class CartOrders {
  /** Some services are ordered at once, and nothing else is shown. */
  isAtOnce = false;
  private readonly checkouts = new Set<Checkout>();
  private readonly phone: CartOnPhone;
  private readonly cart: () => Cart | undefined;

  constructor(phone: CartOnPhone, cart: () => Cart | undefined) {
    this.phone = phone;
    this.cart = cart;
  }

  /** The order that is shown. */
  get key(): OrderKey {
    const cart = this.cart();
    const isWhole = !this.isAtOnce || !this.phone.hasOthers(cart?.cartItems);
    // One whose time has passed is only deselected until it has a new one.
    const selected = this.lines.filter(({ isSelected, isScheduleAvailable }) => isSelected || !isScheduleAvailable).map(keyOf);
    const all = this.lines.map(keyOf);
    return { cartId: cart?.id, selected, all, atOnce: isWhole ? undefined : all };
  }

  private get lines(): readonly CartInfo[] {
    return this.isAtOnce ? this.phone.lines.filter(isOrderNow) : this.phone.lines;
  }

  // ---- What is shown

  /** The lines that are marked so are ordered at once. */
  begin(): void {
    this.isAtOnce = true;
    this.show();
  }

  /** The whole cart is shown again. */
  end(): void {
    this.isAtOnce = false;
    this.phone.endOrderNow();
    this.show();
  }

  /** Whoever begins a cart from the page of an empty one adds to no order. */
  open(checkout: Checkout): void {
    if (this.phone.lines.length) this.checkouts.add(checkout);
  }

  close(checkout: Checkout): void {
    if (this.checkouts.delete(checkout)) this.followLines();
  }

  /** What they show is ordered. One that still lies below opens anew, for what is left. */
  endCheckouts(): void {
    this.checkouts.clear();
  }

  /** Also while the way to its checkout is still being found. */
  get isOpen(): boolean {
    return this.isAtOnce || this.hasCheckout;
  }

  private get hasCheckout(): boolean {
    return [...this.checkouts].some(({ mounted }) => mounted);
  }

  /** To be called when lines have come or left. */
  followLines(): void {
    if (!this.phone.lines.length) this.checkouts.clear();
    if (this.isAtOnce && !this.phone.isAnyOrderedNow) this.end();
    else if (!this.isOpen) this.show();
  }

  private show(): void {
    const { said } = knownOf(this.cart()?.id);
    // What was added since goes along with the others that are ordered at once.
    const lines = this.lines.map(keyOf).filter((key) => !this.isAtOnce || !said.added?.includes(key));
    OrderDataManager.instance.show(lastWord(said, lines, isSameDoor) ?? nothing);
  }

  // ---- What is said

  /**
   * The customer says what is shown now, instead of `before`: for all where nothing is selected, as when their times have passed. What
   * can't be ordered with the rest of the cart, for its time has passed, goes along only if it went to the door that was shown. A note
   * alone is for that door, too: what goes elsewhere keeps its own.
   */
  say(before: OrderChoices, { isNote = false } = {}): Promise<void> {
    const now = OrderDataManager.instance.choices;
    const { selected, all, atOnce } = this.key;
    const ordered = this.lines.filter(({ isSelected }) => isSelected).map(keyOf);
    const goAnyway = this.isAtOnce || !ordered.length ? all : ordered;
    const door = { ...before, additionalInfo: undefined };
    const wentThere = (one = nothing) => isSameDoor(one, door);
    return this.change((said) => {
      const isMeant = (key: LineKey) => (!isNote && goAnyway.includes(key)) || wentThere(said.own?.[key] ?? said.ofCart);
      const meant = (selected.length ? selected : all).filter(isMeant);
      return say(said, now, { selected: meant, all: atOnce || (isNote && !wentThere(said.ofCart)) ? undefined : all, isSame: isSameWord });
    });
  }

  /** The app fills an address in where nobody has said one. That of a few services isn't the cart's. */
  suggest(selectedAddress: Address): Promise<void> {
    const fill = (one: OrderChoices) => (isAddressSaid(one) ? one : { ...one, selectedAddress, suggestedAddressId: selectedAddress.id });
    const order = OrderDataManager.instance;
    order.show(fill(order.choices));
    const { atOnce } = this.key;
    return this.change((said) => ({ ...reword(said, fill), ...(atOnce && { ofCart: said.ofCart }) }));
  }

  /** Whoever orders says all that is shown, for just that: what is refused stays in the cart for whom and where it was ordered. */
  confirm(ordered: readonly CartInfo[]): Promise<void> {
    return this.sayFor(ordered.map(keyOf), { ...OrderDataManager.instance.choices, suggestedAddressId: undefined });
  }

  /** What joins an open order goes with it, also the next time. For what is added elsewhere nothing has been said yet. */
  join(line: CartInfo): void {
    const key = keyOf(line);
    const { cartId, selected } = this.key;
    const others = this.isOpen ? selected.filter((one) => one !== key) : [];
    void changeKept(cartId, (kept) => ({ ...kept, wishes: joinWishes(kept, key, others) }));
    if (this.isOpen) void this.sayFor([key], OrderDataManager.instance.choices);
    else void this.change(({ added = [], ...said }) => ({ ...forget(said, (one) => one === key), added: [...added, key] }));
    this.followLines();
  }

  private sayFor(selected: readonly LineKey[], now: OrderChoices): Promise<void> {
    return this.change((said) => say(said, now, { selected, isSame: isSameWord }));
  }

  private change(make: (said: Words<OrderChoices>) => Words<OrderChoices>): Promise<void> {
    return changeKept(this.cart()?.id, ({ said, ...kept }) => ({ ...kept, said: make({ ofCart: nothing, ...said }) }));
  }

  // ---- One cart makes way for another

  /** The service has no cart any more, or the customer's instead of the guest's: what was said of this one goes along to the next. */
  takeAlong(cart: Cart | undefined): void {
    const { said } = knownOf(cart?.id);
    const { all, atOnce } = this.key;
    // Who ordered it at once, while nothing waited beside it, has said nothing of what waits there.
    const isForThese = this.isAtOnce && !atOnce;
    const own = Object.fromEntries(all.map((key) => [key, said.own?.[key] ?? said.ofCart ?? nothing]));
    void changeKept(undefined, () => ({ said: isForThese ? { own } : said }));
  }

  // ---- The copy in the cart service, which has room for the choices of one order

  get isCopied(): boolean {
    const { copy } = knownOf(this.cart()?.id);
    return copy !== undefined && isSameCopy(withoutProfile(OrderDataManager.instance.choices), withoutProfile(copy));
  }

  /** Gives the cart service what is shown, and tells why it may not have it. */
  async copyTo(cart: Cart): Promise<Failure | undefined> {
    const copy = OrderDataManager.instance.choices;
    const header = headerNow(copy);
    if (!isSameHeader(header, cart)) {
      // Until it answers, nobody can tell what it has.
      await changeKept(cart.id, (kept) => ({ ...kept, copy: undefined }));
      const reply = await sendHeader(cart, header);
      if (!reply.ok) return reply;
    }
    await changeKept(cart.id, (kept) => ({ ...kept, copy }));
    return undefined;
  }

  /** The cart was read, or made. What is kept of it must have been waited for. */
  take(cart: Cart, { isOther, isPhoneRight = false }: { isOther: boolean; isPhoneRight?: boolean }): void {
    const { copy, suggestedAddressId } = knownOf(cart.id);
    const told = choicesIn(cart, copy ?? { suggestedAddressId });
    if (copy && !isPhoneRight && !isSameCopy(told, copy)) this.hearOther(told, copy);
    const { said: along } = knownOf(undefined);
    const keys = new Set<LineKey>([...(cart.cartItems ?? []).map(itemKeyOf), ...this.phone.lines.map(keyOf)]);
    void changeKept(cart.id, ({ said: { ofCart = told, own, added = [] }, wishes }) => {
      const newer = reword(along, (one) => filled(one, ofCart));
      const all = { ...own, ...newer.own };
      const said = { ofCart: newer.ofCart ?? ofCart, own: all, added: [...added, ...(along.added ?? [])].filter((key) => !all[key]) };
      const hasLeft = (key: LineKey) => !keys.has(key);
      return { wishes: wishes?.map((words) => forget(words, hasLeft)), said: forget(said, hasLeft), copy: told };
    });
    void changeKept(undefined, () => ({ said: {} }));
    if (isOther || !this.isOpen) this.show();
    const order = OrderDataManager.instance;
    order.paymentMethod = cart.paymentMethod ?? order.paymentMethod;
  }

  /** Another phone has changed the choices that were copied: those of the whole cart, or of a few services. */
  private hearOther(told: OrderChoices, copy: OrderChoices): void {
    const follow = (one: OrderChoices) => (isSameWord(one, copy) ? told : one);
    const all = this.phone.lines.map(keyOf);
    void this.change((said) => {
      const whole = lastWord(said, all, isSameDoor) ?? nothing;
      return { ...reword(said, follow), ...(isSameWord(whole, copy) && { ofCart: told }) };
    });
    const order = OrderDataManager.instance;
    if (this.hasCheckout) order.show(follow(order.choices));
    else this.show();
  }
}
