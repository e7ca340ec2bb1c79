import type { CartItem } from "../../models/cart/cart.ts";
import { SnackBarUtils } from "../../utils/snack_bar_utils.ts";
import { itemKeyOf, keyOf, type LineKey, link, type Links, type Verdict } from "./cart_comparison.ts";
import { adopt, lineFor, showSchedule } from "./cart_reading.ts";
import { type CartInfo, isOrderNow, OrderJourneyType } from "./datamodel/model_classes_for_oder.ts";
import { showLine } from "./line_prices.ts";

export const cartChanged = "Your cart has changed. Please check it again.";

/** The phone's side of the cart: its lines, those taken out, and what the screens see of them. */
export class CartOnPhone {
  /** All lines, in the order in which they were added. */
  readonly lines: CartInfo[] = [];
  /** Lines taken out whose items the service may still hold, with their place. */
  readonly removed = new Map<LineKey, { line: CartInfo; at: number }>();
  /** No screen shows the lines until the cart is read again or added to. */
  isHidden = false;

  private readonly onChange: (lines: readonly CartInfo[]) => void;

  constructor(onChange: (lines: readonly CartInfo[]) => void) {
    this.onChange = onChange;
  }

  get shown(): readonly CartInfo[] {
    return this.isHidden ? [] : this.lines;
  }

  /** Takes the lines from the screens. What the service lacks of them is still sent. */
  hide(): void {
    this.isHidden = true;
  }

  get isAnyOrderedNow(): boolean {
    return this.lines.some(isOrderNow);
  }

  /** Another phone may select what waits here: it isn't ordered with the few. */
  deselectWaiting(): void {
    if (this.isAnyOrderedNow) for (const line of this.lines) line.isSelected &&= isOrderNow(line);
  }

  /** Whether there is more than what is ordered at once, on the phone or among the items of the service. */
  hasOthers(items: readonly CartItem[] = []): boolean {
    const known = new Set([...this.lines.map(keyOf), ...this.removed.keys()]);
    return this.lines.some((line) => !isOrderNow(line)) || items.some((item) => !known.has(itemKeyOf(item)));
  }

  /** Every line counts again, also one that was taken out and may come back. */
  endOrderNow(): void {
    const removed = [...this.removed.values()].map(({ line }) => line);
    for (const line of [...this.lines, ...removed]) line.orderJourneyType = OrderJourneyType.addToCart;
  }

  /** Gives the lines back to the screens. */
  unhide(): void {
    if (!this.isHidden) return;
    this.isHidden = false;
    this.show(this.lines);
  }

  /** Tells the screens what has changed. Lines may be among it that are gone. */
  show(changed: readonly CartInfo[]): void {
    if (this.isHidden) return;
    for (const line of changed) {
      if (!this.lines.includes(line)) continue;
      showLine(line);
      showSchedule(line);
    }
    if (changed.length) this.onChange(changed);
  }

  /** Takes a line out. Its item is still to leave the service. */
  remove(line: CartInfo): void {
    const at = this.lines.indexOf(line);
    if (at < 0) return;
    this.lines.splice(at, 1);
    this.removed.set(keyOf(line), { line, at });
    showLine(line, false);
  }

  removeAll(): void {
    for (const line of this.lines.splice(0)) {
      this.removed.set(keyOf(line), { line, at: 0 });
      this.hasLeft(line);
    }
  }

  /** Puts lines back that were taken out, but whose items are still there. Gives them. */
  restore(items: readonly CartItem[]): CartInfo[] {
    const left = new Set(items.map(itemKeyOf));
    for (const line of this.lines) left.delete(keyOf(line));
    const back = [...this.removed].filter(([key]) => left.has(key));
    for (const [key, { line, at }] of back) {
      this.removed.delete(key);
      this.lines.splice(at, 0, line);
    }
    return back.map(([, { line }]) => line);
  }

  /** Forgets a line: the service has nothing of it. */
  drop(line: CartInfo): void {
    this.lines.splice(this.lines.indexOf(line), 1);
    this.hasLeft(line);
  }

  private hasLeft(line: CartInfo): void {
    showLine(line, false);
    this.forgetSchedule(line);
  }

  /** Day and time were chosen for this order: whoever wants the service again chooses anew. */
  private forgetSchedule({ categoryId, serviceId }: CartInfo): void {
    const others = this.lines.filter((line) => line.categoryId === categoryId);
    if (!others.some((line) => line.serviceId === serviceId)) showSchedule({ categoryId, serviceId });
    const other = others.at(-1);
    if (other) showSchedule(other);
  }

  /** Finds the item of each line. The lines remember its id. */
  link(items: readonly CartItem[]): Links {
    const itemOf = link(this.lines, items);
    for (const [line, item] of itemOf) line.cartItemId = item.id;
    return itemOf;
  }

  /** Does to a line what was found about it and its item. True when that changed what the screens show. */
  carryOut(verdict: Verdict, line: CartInfo, item: CartItem | undefined): boolean {
    switch (verdict) {
      case "phone is right":
        return false;
      case "service is right":
        adopt(line, item!);
        return true;
      case "was there already":
        adopt(line, { ...line.toCartItem(), quantity: item!.quantity });
        return true;
      case "has left unnoticed":
        SnackBarUtils.showError(cartChanged);
        this.drop(line);
        return true;
      case "has left":
        this.drop(line);
        return true;
      case "has left and may return":
        this.remove(line);
        this.forgetSchedule(line);
        return true;
      case "is missing":
        line.cartItemId = undefined;
        return false;
    }
  }

  /** Makes lines for items that came from elsewhere. Gives them. */
  addLinesFor(items: readonly CartItem[]): CartInfo[] {
    const added: CartInfo[] = [];
    for (const item of items) {
      const key = itemKeyOf(item);
      const isKnown = this.removed.has(key) || this.lines.some((line) => keyOf(line) === key);
      const line = isKnown ? undefined : lineFor(item);
      if (!line) continue;
      this.lines.push(line);
      added.push(line);
    }
    return added;
  }
}
