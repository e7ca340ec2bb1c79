import type { Address } from "../../models/address_list_response.ts";
import type { Cart, CartItem } from "../../models/cart/cart.ts";
import type { Failure } from "../../repository/reply.ts";
import { itemKeyOf, keyOf, type LineKey } from "./cart_comparison.ts";
import { changeKept, type KeptCart, knownOf, type OrderAtOnce, suggest } from "./cart_decisions.ts";
import type { CartOnPhone } from "./cart_on_phone.ts";
import { choicesIn, followCart, headerNow, isSameChoice, isSameHeader } from "./cart_reading.ts";
import { sendHeader } from "./cart_writes.ts";
import { isOrderNow } from "./datamodel/model_classes_for_oder.ts";
import { type OrderChoices, OrderDataManager } from "./order_data_manager.ts";

const wholeCart = "the whole cart";

/** What is shown of an order at once. */
interface Shown {
  id: string;
  /** What is chosen for the whole cart, which waits. */
  waiting: OrderChoices;
  /** Its choices as it began. */
  first: OrderChoices;
  /** What was chosen for the whole cart as these were made. */
  ofCart: OrderChoices;
}

/**
 * The orders of a cart: the few services that are ordered at once, and the whole cart, which waits meanwhile. Each owns its
 * choices: who takes it, where, and the note. `OrderDataManager` has those of the order that the screens show.
 *
 * The cart service has room for the choices of one order and holds a copy. What it says is news for the order that it was copied
 * from, and for no other.
 */
export class CartOrders {
  private now: Shown | undefined = undefined;
  /** The order that the cart service has the choices of. None when nobody can tell. */
  private copied: string | undefined = wholeCart;
  /** Only the phone knows what is chosen for the whole cart. */
  private isAside = false;
  private readonly phone: CartOnPhone;

  constructor(phone: CartOnPhone) {
    this.phone = phone;
  }

  /** The order at once that the screens show. */
  get atOnce(): string | undefined {
    return this.now?.id;
  }

  /** The order whose choices the screens show. As long as nothing is chosen for the few, the cart's go for them, too. */
  private get shown(): string {
    const isCarts = !this.now || isSameChoice(OrderDataManager.instance.ofCart, this.now.waiting);
    return isCarts ? wholeCart : this.now!.id;
  }

  private get lines(): LineKey[] {
    return this.phone.lines.filter(isOrderNow).map(keyOf);
  }

  // ---- One order makes way for the other

  /** The lines that are marked so are ordered at once. */
  begin(cart: Cart | undefined): Promise<void> {
    const { ofCart } = OrderDataManager.instance;
    this.now = { id: crypto.randomUUID(), waiting: ofCart, first: ofCart, ofCart };
    this.recall(cart);
    return this.keep(cart?.id);
  }

  /** Who began to order one of the lines at once before finds for whom and where, unless they have chosen anew. */
  private recall(cart: Cart | undefined): void {
    const { now, lines } = this;
    const before = knownOf(cart?.id).atOnce?.findLast((known) => known.lines.some((key) => lines.includes(key)));
    if (!now || !before) return;
    now.id = before.id;
    // The app fills an address in anew.
    if (before.suggestedAddressId) void suggest({ cartId: cart?.id, atOnce: before.id }, undefined);
    // What was chosen for a cart of these alone was chosen for them.
    const isReplaced = !this.phone.hasOthers(cart?.cartItems) && !isSameChoice(before.ofCart, now.waiting);
    const hasOwnChoices = !isSameChoice(chosenFor(before, before.ofCart), before.ofCart);
    if (isReplaced || !hasOwnChoices || this.shown !== wholeCart) return;
    OrderDataManager.instance.ofCart = now.first = chosenFor(before, now.waiting);
    now.ofCart = before.ofCart;
  }

  /** The whole cart is shown again, and has its own choices. Where nothing has waited there is one order: the latest ones count. */
  end(cart: Cart | undefined): void {
    if (!this.now) return;
    const { id, waiting } = this.now;
    const order = OrderDataManager.instance;
    const isAlone = !this.phone.hasOthers(cart?.cartItems);
    const isLatest = isChosenLast(this.now);
    void this.keep(cart?.id);
    // Whoever wants again what was ordered or taken out chooses anew.
    if (isAlone || !this.phone.isAnyOrderedNow) void this.forget(cart?.id, id, { isCarts: isAlone && isLatest });
    if (!isAlone || !isLatest) order.ofCart = waiting;
    this.now = undefined;
    this.phone.endOrderNow();
  }

  /** An order at once is no more. What was decided for it `isCarts` where the cart has taken its place. */
  private forget(cartId: string | undefined, atOnce: string, { isCarts }: { isCarts: boolean }): Promise<void> {
    if (isCarts && this.copied === atOnce) this.copied = wholeCart;
    if (isCarts && this.copied === wholeCart) this.isAside = false;
    const { isAside } = this;
    return changeKept(cartId, (kept) => {
      const own = isCarts ? kept.atOnce?.find(({ id }) => id === atOnce) : undefined;
      const choices = isAside ? (own?.choices ?? kept.choices) : undefined;
      const { suggestedAddressId = kept.suggestedAddressId } = own ?? {};
      const promoWishes = kept.promoWishes?.map((wish) => (own && wish.atOnce === atOnce ? { ...wish, atOnce: undefined } : wish));
      return without({ ...kept, choices, suggestedAddressId, promoWishes }, ({ id }) => id === atOnce);
    });
  }

  /** The app may be closed at any moment. To be called when something has changed about what is ordered at once. */
  async keep(cartId: string | undefined): Promise<void> {
    if (!this.now || !this.phone.isAnyOrderedNow) return;
    const { id, waiting } = this.now;
    const ofCart = isChosenLast(this.now) ? waiting : this.now.ofCart;
    const { lines } = this;
    const choices = OrderDataManager.instance.ofCart;
    await changeKept(cartId, (kept) => {
      const before = kept.atOnce?.find((order) => order.id === id);
      const others = kept.atOnce?.filter((order) => order !== before) ?? [];
      // The address may be one that the app has filled in for the cart.
      const suggestedAddressId = before?.suggestedAddressId === undefined ? kept.suggestedAddressId : before.suggestedAddressId;
      return { ...kept, atOnce: [...others, { id, lines, choices, ofCart, suggestedAddressId, isLatest: true }] };
    });
  }

  /** The app fills an address in, for the order that is shown alone. */
  async suggest(cartId: string | undefined, address: Address): Promise<void> {
    OrderDataManager.instance.selectedAddress = address;
    // Without its record the suggestion would be lost.
    await this.keep(cartId);
    await suggest({ cartId, atOnce: this.atOnce }, address.id);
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
    const isBesides = this.phone.hasOthers(cart.cartItems);
    if (this.now && this.shown !== wholeCart && isBesides) await this.setAside(cart.id, this.now.waiting);
    const hasCopied = this.copying();
    const header = headerNow({ isWhole: !this.isCopied });
    if (!isSameHeader(header, cart)) {
      if (!this.isCopied) this.copied = undefined;
      const reply = await sendHeader(cart, header);
      if (!reply.ok) return reply;
    }
    hasCopied();
    if (this.isAside && this.copied === wholeCart) await this.setAside(cart.id, undefined);
    return undefined;
  }

  private async setAside(cartId: string | undefined, choices: OrderChoices | undefined): Promise<void> {
    this.isAside = choices !== undefined;
    await this.keep(cartId);
    await changeKept(cartId, (kept) => ({ ...kept, choices }));
  }

  /** The cart was read. `known` is what it said before; what is kept of it must have been waited for. */
  take(cart: Cart, known: Cart | undefined, isPhoneRight: boolean): void {
    const order = OrderDataManager.instance;
    const kept = knownOf(cart.id);
    const told = choicesIn(cart);
    const { now, copied } = this;
    const alone = now ? undefined : leftAlone(kept, cart.cartItems);
    const isNew = cart.id !== known?.id;
    // Another phone may have chosen anew for the one order that there is.
    const isCarts = alone !== undefined && isSameChoice(isNew ? told : order.ofCart, alone.ofCart);
    const follow = (mine: OrderChoices, news: OrderChoices) => followCart(mine, news, known && choicesIn(known), isPhoneRight);
    if (isNew) {
      // With a cart that is new to this phone, all orders take over what was chosen for it.
      const ofCart = (!alone && kept.choices) || told;
      this.isAside = kept.choices !== undefined;
      this.copied = this.isAside ? undefined : wholeCart;
      order.ofCart = follow(order.ofCart, isCarts ? alone.choices : ofCart);
      if (now) now.waiting = follow(now.waiting, ofCart);
      this.recall(cart);
    } else if (isCarts) order.ofCart = alone.choices;
    else if (copied === this.shown) {
      order.ofCart = follow(order.ofCart, told);
      if (now && copied === wholeCart) now.waiting = now.first = now.ofCart = order.ofCart;
    } else if (copied === wholeCart && now) now.waiting = follow(now.waiting, told);
    order.paymentMethod = cart.paymentMethod ?? order.paymentMethod;
    if (alone) void this.forget(cart.id, alone.id, { isCarts });
    void this.forgetEnded(cart);
  }

  /** What has left the cart isn't ordered again as it was. */
  private forgetEnded({ id, cartItems = [] }: Cart): Promise<void> {
    const left = new Set([...cartItems.map(itemKeyOf), ...this.phone.lines.map(keyOf)]);
    const { atOnce } = this;
    return changeKept(id, (kept) => {
      const isOver = (order: OrderAtOnce) => order.id !== atOnce && !order.lines.some((key) => left.has(key));
      const read = kept.atOnce?.map((order) => ({ ...order, isLatest: order.id === atOnce }));
      return without({ ...kept, atOnce: read }, isOver);
    });
  }
}

/** What the customer has chosen for it. In place of an address that the app has filled in stands the cart's. */
function chosenFor({ choices, suggestedAddressId }: OrderAtOnce, { selectedAddress }: OrderChoices): OrderChoices {
  return suggestedAddressId && choices.selectedAddress?.id === suggestedAddressId ? { ...choices, selectedAddress } : choices;
}

/** Whether the customer has chosen something for the order at once since they did so for the whole cart. */
const isChosenLast = ({ first, waiting, ofCart }: Shown) =>
  isSameChoice(ofCart, waiting) || !isSameChoice(OrderDataManager.instance.ofCart, first);

/** The order at once that was shown last, if nothing waits beside it any more. */
function leftAlone({ atOnce }: Partial<KeptCart>, items: readonly CartItem[] = []): OrderAtOnce | undefined {
  const last = atOnce?.findLast(({ isLatest }) => isLatest);
  return items.length && items.every((item) => last?.lines.includes(itemKeyOf(item))) ? last : undefined;
}

function without(kept: Omit<KeptCart, "id">, isOver: (order: OrderAtOnce) => boolean): Omit<KeptCart, "id"> {
  const over = new Set(kept.atOnce?.filter(isOver).map(({ id }) => id));
  return {
    ...kept,
    atOnce: kept.atOnce?.filter(({ id }) => !over.has(id)),
    promoWishes: kept.promoWishes?.filter(({ atOnce = "" }) => !over.has(atOnce)),
  };
}
