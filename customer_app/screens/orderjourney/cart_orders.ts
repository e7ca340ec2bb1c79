import type { Address } from "../../models/address_list_response.ts";
import type { Cart } from "../../models/cart/cart.ts";
import type { Failure } from "../../repository/reply.ts";
import { itemKeyOf, keyOf, type LineKey } from "./cart_comparison.ts";
import { changeKept, countsFor, type KeptCart, knownOf, latestFor, type OrderAtOnce, type OrderKey, ownOf, suggest } from "./cart_decisions.ts";
import type { CartOnPhone } from "./cart_on_phone.ts";
import { choiceBetween, choicesIn, followCart, hasPlace, headerNow, isSameChoice, isSameHeader } from "./cart_reading.ts";
import { sendHeader } from "./cart_writes.ts";
import { isOrderNow } from "./datamodel/model_classes_for_oder.ts";
import { type OrderChoices, OrderDataManager } from "./order_data_manager.ts";

const wholeCart = "the whole cart";
const whatIsLeft = "what is left of the cart";

/** What is shown over the choices of the whole cart. */
interface Shown {
  /** What is chosen for the whole cart. */
  carts: OrderChoices;
  /** What was shown as the customer's choices were last kept. */
  kept: OrderChoices;
  /** An address that the app has filled in for what is ordered at once. */
  filledIn?: Pick<OrderChoices, "selectedAddress">;
}

/**
 * The orders of a cart: the few services that are ordered at once, and the whole cart, which waits meanwhile. An order shows the cart's
 * choices (who takes it, where, and the note), and over them what was chosen for just its services. So does a cart that has nothing
 * else left. `OrderDataManager` has what the screens show.
 *
 * The cart service has room for the choices of one order and holds a copy. What it says is news for the order that it was copied
 * from, and for no other.
 */
export class CartOrders {
  /** The order at once that the screens show. */
  atOnce: string | undefined = undefined;
  /** None where the cart's own choices are shown. */
  private now: Shown | undefined = undefined;
  /** The order that the cart service has the choices of. None when nobody can tell. */
  private copied: string | undefined = wholeCart;
  private readonly phone: CartOnPhone;

  constructor(phone: CartOnPhone) {
    this.phone = phone;
  }

  /** The order whose choices the screens show. As long as nothing is chosen for the few, the cart's go for them, too. */
  private get shown(): string {
    const isCarts = !this.now || isSameChoice(OrderDataManager.instance.ofCart, this.now.carts);
    return isCarts ? wholeCart : (this.atOnce ?? whatIsLeft);
  }

  /** Something waits beside what is ordered at once. */
  private isBesides(cart: Cart | undefined): boolean {
    return this.atOnce !== undefined && this.phone.hasOthers(cart?.cartItems);
  }

  /** The order that the screens show, with all that is to be ordered. */
  keyIn(cart: Cart | undefined): OrderKey & { lines: readonly LineKey[] } {
    const { atOnce, phone } = this;
    const items = atOnce ? [] : (cart?.cartItems ?? []).map(itemKeyOf).filter((key) => !phone.removed.has(key));
    return { cartId: cart?.id, atOnce, lines: [...phone.lines.filter((line) => !atOnce || isOrderNow(line)).map(keyOf), ...items] };
  }

  // ---- One order makes way for the other

  /** The lines that are marked so are ordered at once. */
  begin(cart: Cart | undefined): Promise<void> {
    const lines = this.phone.lines.filter(isOrderNow).map(keyOf);
    const isSame = (one: OrderAtOnce) => one.lines.length === lines.length && countsFor({ lines }, one);
    this.atOnce = knownOf(cart?.id).atOnce?.find(isSame)?.id ?? crypto.randomUUID();
    this.show(cart);
    return this.keep(cart);
  }

  /** The whole cart is shown again. */
  end(cart: Cart | undefined): void {
    void this.keep(cart);
    const { atOnce, phone } = this;
    if (atOnce) {
      // Whoever wants again what was ordered or taken out chooses anew.
      if (!phone.isAnyOrderedNow) void changeKept(cart?.id, (kept) => without(kept, ({ id }) => id === atOnce));
      // What was said while nothing waited was said of the cart.
      else if (!this.isBesides(cart))
        void changeKept(cart?.id, ({ promoWishes, ...kept }) => ({
          ...kept,
          promoWishes: promoWishes?.map((wish) => (wish.atOnce === atOnce ? { ...wish, atOnce: undefined } : wish)),
        }));
      this.atOnce = undefined;
      phone.endOrderNow();
    }
    this.show(cart);
  }

  /** To be called when lines have come or left: what is left of a cart may have choices of its own. */
  followLines(cart: Cart | undefined): void {
    void this.keep(cart);
    const order = OrderDataManager.instance;
    const { ofCart } = order;
    this.show(cart);
    // What has left an order takes its choices along, also from the cart service.
    if (this.atOnce && !isSameChoice(ofCart, order.ofCart)) this.copied = undefined;
  }

  private show(cart: Cart | undefined): void {
    const order = OrderDataManager.instance;
    const { carts = order.ofCart, filledIn } = this.now ?? {};
    const own = ownOf(this.keyIn(cart));
    order.ofCart = { ...carts, ...(this.atOnce && filledIn), ...own };
    this.now = this.atOnce || Object.keys(own).length ? { carts, kept: order.ofCart, filledIn } : undefined;
  }

  /** To be called when something has changed about an order: what was chosen is kept, for the app may be closed at any moment. */
  async keep(cart: Cart | undefined): Promise<void> {
    const { now, atOnce } = this;
    if (!now) return;
    const choices = OrderDataManager.instance.ofCart;
    const chosen = choiceBetween(now.kept, choices);
    const order = this.keyIn(cart);
    const { lines } = order;
    const isBesides = this.isBesides(cart);
    // What is chosen while nothing waits is chosen for the cart, but for a note for another place.
    const shown = latestFor(order);
    const isForPlace = shown !== undefined && hasPlace(shown.own) && !hasPlace(chosen);
    const isCarts = !isBesides && !isForPlace;
    if (isCarts) now.carts = { ...now.carts, ...chosen };
    // It is kept once there is a cart.
    else if (!cart) return;
    now.kept = choices;
    if (hasPlace(chosen)) now.filledIn = undefined;
    await changeKept(cart?.id, ({ atOnce: before = [], ...others }) => {
      const kept = { ...others, choices: others.choices && now.carts, atOnce: atOnce ? join(before, atOnce, lines) : before };
      if (!Object.keys(chosen).length) return kept;
      // A note for a place that was chosen for some of them alone stays with these.
      const isOnlyShown = isForPlace && !countsFor({ lines }, shown);
      const isIts = (one: OrderAtOnce) => (isOnlyShown ? one.id === shown.id : isBesides ? one.id === atOnce : countsFor({ lines }, one));
      const own = isCarts ? {} : { ...(isForPlace && shown.own), ...chosen };
      const its = kept.atOnce.filter(isIts).map((one) => ({ ...one, own, isReplaced: one.isReplaced && !hasPlace(chosen) }));
      const isReplaced = (one: OrderAtOnce) => one.isReplaced || (isCarts && one.lines.every((key) => lines.includes(key)));
      const left = kept.atOnce.filter((one) => !isIts(one)).map((one) => ({ ...one, isReplaced: isReplaced(one) }));
      return { ...kept, copied: undefined, atOnce: [...left, ...its] };
    });
  }

  /** The app fills an address in, for the order that is shown alone. */
  async suggest(cart: Cart | undefined, selectedAddress: Address): Promise<void> {
    void this.keep(cart);
    OrderDataManager.instance.selectedAddress = selectedAddress;
    const { now } = this;
    if (now) Object.assign(now, { kept: { ...now.kept, selectedAddress }, filledIn: { selectedAddress } });
    if (this.isBesides(cart)) return;
    if (now) now.carts = { ...now.carts, selectedAddress };
    await suggest(cart?.id, selectedAddress.id);
  }

  /** Nobody has chosen the address that is shown, neither for these services nor for the cart; or they have deleted it since. */
  isAddressSuggested(cart: Cart | undefined): boolean {
    const { id } = OrderDataManager.instance.selectedAddress ?? {};
    const own = ownOf(this.keyIn(cart)).selectedAddress;
    if (own) return !own.id;
    return id === knownOf(cart?.id).suggestedAddressId || (this.now !== undefined && id !== this.now.carts.selectedAddress?.id);
  }

  /** The customer has chosen the address that is shown, be it the one that the app has filled in. */
  async confirm(cart: Cart | undefined): Promise<void> {
    // Also the same one is chosen.
    if (this.now) this.now.kept = { ...this.now.kept, selectedAddress: undefined };
    void this.keep(cart);
    if (this.isBesides(cart)) return;
    const selected = this.phone.lines.filter(({ isSelected }) => isSelected).map(keyOf);
    const change = (one: OrderAtOnce) => ({ ...one, isReplaced: one.isReplaced || one.lines.every((key) => selected.includes(key)) });
    await changeKept(cart?.id, (kept) => ({ ...kept, suggestedAddressId: null, atOnce: kept.atOnce?.map(change) }));
  }

  // ---- The copy in the cart service

  /** Whether the cart service has the choices of the order that is shown, but for the latest. */
  get isCopied(): boolean {
    return this.copied === this.shown;
  }

  /** To be called with what is sent: gives what to call once the cart service has it. */
  copying(): () => void {
    const { shown } = this;
    return () => void (this.copied = shown);
  }

  /** Gives the cart service the choices of the order that is shown, and tells why it may not have them. */
  async copyTo(cart: Cart): Promise<Failure | undefined> {
    // From now on only the phone knows what is chosen for what waits.
    const { carts } = this.now ?? {};
    if (this.shown !== wholeCart) await changeKept(cart.id, (kept) => ({ ...kept, choices: carts, copied: undefined }));
    const hasCopied = this.copying();
    const header = headerNow({ isWhole: !this.isCopied });
    if (!isSameHeader(header, cart)) {
      if (!this.isCopied) this.copied = undefined;
      const reply = await sendHeader(cart, header);
      if (!reply.ok) return reply;
    }
    hasCopied();
    const { copied } = this;
    await changeKept(cart.id, (kept) => (copied === wholeCart ? { ...kept, choices: undefined, copied: undefined } : { ...kept, copied }));
    return undefined;
  }

  /** The cart was read. `known` is what it said before; what is kept of it must have been waited for. */
  take(cart: Cart, known: Cart | undefined, isPhoneRight: boolean): void {
    const order = OrderDataManager.instance;
    const kept = knownOf(cart.id);
    const told = choicesIn(cart);
    const { now, copied } = this;
    const follow = (mine: OrderChoices, news: OrderChoices) => followCart(mine, news, known && choicesIn(known), isPhoneRight);
    if (cart.id !== known?.id) {
      void this.keep(known);
      // Only what a guest has chosen goes along to another cart.
      const guests = known && !known.customerId && cart.customerId ? knownOf(known.id).atOnce : undefined;
      if (guests) void changeKept(cart.id, ({ atOnce = [], ...others }) => ({ ...others, atOnce: [...atOnce, ...guests] }));
      // With a cart that is new to this phone, all orders take over what was chosen for it.
      this.copied = kept.choices ? kept.copied : wholeCart;
      const carts = kept.choices ?? told;
      order.ofCart = follow(order.ofCart, carts);
      if (now) now.carts = now.kept = follow(now.carts, carts);
      if (this.shown === wholeCart) this.show(cart);
      // Another phone may have chosen since.
      if (this.copied === whatIsLeft && this.isCopied && !isSameChoice(order.ofCart, told)) order.ofCart = told;
    } else if (copied === this.shown) {
      order.ofCart = follow(order.ofCart, told);
      if (now && copied === wholeCart) now.carts = now.kept = order.ofCart;
    } else if (copied === wholeCart && now) {
      void this.keep(cart);
      const carts = follow(now.carts, told);
      order.ofCart = now.kept = { ...now.kept, ...choiceBetween(now.carts, carts), ...ownOf(this.keyIn(cart)) };
      now.carts = carts;
    }
    order.paymentMethod = cart.paymentMethod ?? order.paymentMethod;
  }

  /** What has left the cart isn't ordered again as it was. */
  forgetEnded({ id, cartItems = [] }: Cart): Promise<void> {
    const left = new Set([...cartItems.map(itemKeyOf), ...this.phone.lines.map(keyOf)]);
    return this.forgetLines(id, (key) => !left.has(key));
  }

  forgetLines(cartId: string | undefined, haveLeft: (key: LineKey) => boolean): Promise<void> {
    const { atOnce } = this;
    return changeKept(cartId, (kept) =>
      without({ ...kept, atOnce: freed(kept.atOnce, haveLeft) }, ({ id, lines }) => id !== atOnce && !lines.length),
    );
  }
}

/** Without the lines that nothing is chosen for any more. */
const freed = (orders: readonly OrderAtOnce[] = [], isFree: (key: LineKey) => boolean): OrderAtOnce[] =>
  orders.map((order) => ({ ...order, lines: order.lines.filter((key) => !isFree(key)) }));

/** The lines are ordered at once, too. Those that join others take their choices for their own. */
function join(orders: readonly OrderAtOnce[], id: string, lines: readonly LineKey[]): readonly OrderAtOnce[] {
  const its = orders.find((one) => one.id === id);
  if (!its) return [...orders, { id, lines, own: {} }];
  const joined = lines.filter((key) => !its.lines.includes(key));
  return freed(orders, (key) => joined.includes(key)).map((one) => (one.id === id ? { ...one, lines: [...one.lines, ...joined] } : one));
}

function without(kept: Omit<KeptCart, "id">, isOver: (order: OrderAtOnce) => boolean): Omit<KeptCart, "id"> {
  const over = kept.atOnce?.filter(isOver).map(({ id }) => id);
  return {
    ...kept,
    atOnce: kept.atOnce?.filter(({ id }) => !over?.includes(id)),
    promoWishes: kept.promoWishes?.filter(({ atOnce = "" }) => !over?.includes(atOnce)),
  };
}
