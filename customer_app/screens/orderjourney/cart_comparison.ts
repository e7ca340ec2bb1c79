import type { CartItem } from "../../models/cart/cart.ts";
import type { CartInfo } from "./datamodel/model_classes_for_oder.ts";

// Compares the lines on the phone with the items in the cart service. Nothing here changes or sends anything.

/** A cart has one line for each service, and for each combination of its answers. */
export type LineKey = `${string}/${string}/${string}`;
export const keyOf = ({ categoryId, serviceId, option }: CartInfo): LineKey => `${categoryId}/${serviceId}/${option}`;
export const itemKeyOf = ({ categoryId, serviceId, options }: CartItem): LineKey => `${categoryId}/${serviceId}/${options}`;

const hasId = (item: CartItem, line: CartInfo) => item.id === line.cartItemId;
const hasKey = (item: CartItem, line: CartInfo) => itemKeyOf(item) === keyOf(line);

export type Links = ReadonlyMap<CartInfo, CartItem>;

/** Finds the item of each line: by its id, else the same service with the same answers. */
export function link(lines: readonly CartInfo[], items: readonly CartItem[]): Links {
  const itemOf = new Map<CartInfo, CartItem>();
  const free = new Set(items);
  for (const fits of [hasId, hasKey]) {
    for (const line of lines) {
      const item = itemOf.has(line) ? undefined : items.find((item) => free.has(item) && fits(item, line));
      if (!item) continue;
      itemOf.set(line, item);
      free.delete(item);
    }
  }
  return itemOf;
}

const isSameChoice = (item: CartItem, line: CartInfo) =>
  item.quantity === line.quantity &&
  item.scheduleDate === line.scheduleDate &&
  item.slotKey === (line.slot?.key ?? undefined);

const isSame = (item: CartItem, line: CartInfo) => isSameChoice(item, line) && item.isSelected === line.isSelected;

/** Where phone and service are not the same. */
export type Difference = { key: LineKey } & (
  /** Taken out of the cart, or made twice by a request whose answer was lost. */
  | { kind: "surplus item"; item: CartItem }
  /** No line shows it, and yet it would be ordered: its service couldn't be loaded, or isn't offered any more. */
  | { kind: "unseen item"; item: CartItem }
  | { kind: "new line"; line: CartInfo }
  | { kind: "changed line"; line: CartInfo; item: CartItem }
);

/** `removed` has the keys of the lines that were taken out. */
export function differences(
  lines: readonly CartInfo[],
  removed: { has(key: LineKey): boolean },
  items: readonly CartItem[],
  itemOf: Links,
): Difference[] {
  const found: Difference[] = [];
  const linked = new Set(itemOf.values());
  for (const item of items) {
    if (linked.has(item)) continue;
    const key = itemKeyOf(item);
    if (removed.has(key) || lines.some((line) => keyOf(line) === key)) found.push({ kind: "surplus item", key, item });
    else if (item.isSelected) found.push({ kind: "unseen item", key, item });
  }
  for (const line of lines) {
    const key = keyOf(line);
    const item = itemOf.get(line);
    if (!item) found.push({ kind: "new line", key, line });
    else if (!isSame(item, line)) found.push({ kind: "changed line", key, line, item });
  }
  return found;
}

/** What is known of a line when the cart has been read. */
export interface Evidence {
  /** Its item as the phone knew it until now. */
  before: CartItem | undefined;
  /** Its item as it was just read. */
  now: CartItem | undefined;
  /** Nothing was known of this owner's cart until now. */
  isFirstReading: boolean;
  /** A call about the line has failed, and may still arrive: `before` proves nothing. */
  isInDoubt: boolean;
  /** An order of the item was being placed. */
  isBeingOrdered: boolean;
}

export type Verdict =
  /** The line stays as it is. What differs is sent. */
  | "phone is right"
  /** The line becomes what the service has. */
  | "service is right"
  /** The service has more of it than was just added: the line takes that quantity. */
  | "was there already"
  /** Ordered, or taken out on another phone: the line goes. */
  | "has left"
  /** The same, but the customer didn't know and has changed it since: they are told. */
  | "has left unnoticed"
  /** The same, but a request that is still on its way could add it once more. */
  | "has left and may return"
  /** The service has yet to get it. */
  | "is missing";

/** The side that has changed since the last reading is right; when both have, the phone. */
export function judge(line: CartInfo, { before, now, isFirstReading, isInDoubt, isBeingOrdered }: Evidence): Verdict {
  if (now) {
    // "ADD" was meant for an empty place.
    if (isFirstReading && now.quantity! > line.quantity) return "was there already";
    const isChangedHere = isInDoubt || !before || !isSame(before, line);
    return isChangedHere || isSame(now, line) ? "phone is right" : "service is right";
  }
  if (!before) return "is missing";
  // The selection doesn't count: a line that has only been deselected since has left all the same.
  const isChangedHere = !isSameChoice(before, line);
  // Whoever changes what they have ordered themselves wants it once more.
  if (isChangedHere && (isInDoubt || isBeingOrdered)) return "is missing";
  if (!isInDoubt) return isChangedHere ? "has left unnoticed" : "has left";
  return isBeingOrdered ? "has left and may return" : "is missing";
}
