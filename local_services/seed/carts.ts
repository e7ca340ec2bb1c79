/*
 * Keeps the carts of customers and guests in memory and judges whether a line may go into one.
 * faultOf is separate from Carts: create and add store what they are given, so a line has to be
 * checked before. A cart is found through open or byId only while its status is "created"; once it
 * is "ordered" it stays in the list but neither returns it.
 */
import type { World } from "../world.ts";
import { serviceOf } from "./catalogue.ts";

export interface CartItem {
  id: string;
  service_id: number;
  category_id: number;
  partner_id: number;
  quantity: number;
  price: string | null;
  /** "yyyy-MM-dd" */
  schedule_date: string | null;
  /** "09:00:00", or "" without a slot. */
  schedule_start_time: string;
  schedule_end_time: string;
  sales_channel: string;
  options: number[];
  /** What is selected will be ordered. */
  status: "created" | "unselected";
}

export interface Cart {
  id: string;
  /** 0 for a guest, whom the device tells. */
  customer_id: number;
  guest_id: string | null;
  name: string | null;
  mobile: string | null;
  address: string | null;
  address_id: number | null;
  payment_method: string | null;
  additional_info: string | null;
  status: "created" | "ordered";
  cart_items: CartItem[];
}

/**
 * Hours from 00 to 23, with seconds: "09:00:00" passes, "9:00" and "24:00:00" don't.
 */
const time = /^([01]\d|2[0-3]):[0-5]\d:[0-5]\d$/;

/** Why the cart service won't keep such a line, if so. */
export function faultOf(item: CartItem): string | undefined {
  const service = serviceOf(item.service_id);
  if (!service || service.category_id !== item.category_id) return "There is no such service in the category.";
  if (!Number.isInteger(item.quantity) || item.quantity < 1) return "The quantity must be at least 1.";
  // Options are compared as texts, so [1, 0] becomes "1,0" and their order counts. A service
  // without options needs an empty list.
  const isSold =
    service.variable_type === "Options"
      ? service.option_prices?.some(({ option }) => String(option) === String(item.options))
      : item.options?.length === 0;
  if (!isSold) return "The service isn’t sold with these options.";
  // The point is required: "500.00" passes, "500" and null don't.
  if (!/^\d+\.\d+$/.test(item.price ?? "")) return "The price must be a decimal text.";
  const times = [item.schedule_start_time, item.schedule_end_time];
  // Both times or neither: one time beside an empty text is refused.
  if (!times.every((text) => time.test(text)) && !times.every((text) => text === "")) return "The slot must be two times.";
  if (!["created", "unselected"].includes(item.status)) return "The status is unknown.";
  return undefined;
}

/** Every cart, open or ordered. Nothing keeps an owner from having several. */
export class Carts {
  readonly all: Cart[] = [];
  private readonly world: World;

  constructor(world: World) {
    this.world = world;
  }

  /**
   * With a customerId the guestId is ignored. Without one, only carts with customer 0 and the same
   * guest are found.
   */
  open({ customerId, guestId }: { customerId?: string; guestId?: string }): Cart[] {
    return this.all.filter(
      (cart) =>
        cart.status === "created" &&
        (customerId ? String(cart.customer_id) === customerId : cart.customer_id === 0 && cart.guest_id === guestId),
    );
  }

  byId(id: string | undefined): Cart | undefined {
    return this.all.find((cart) => cart.id === id && cart.status === "created");
  }

  /**
   * The header comes first in the spread, so the new id, status and empty list win over anything
   * it carries.
   */
  create(header: Omit<Cart, "id" | "status" | "cart_items">, items: Omit<CartItem, "id">[]): Cart {
    const cart: Cart = { ...header, id: `cart-${this.world.newId()}`, status: "created", cart_items: [] };
    this.all.push(cart);
    for (const item of items) this.add(cart, item);
    return cart;
  }

  add(cart: Cart, item: Omit<CartItem, "id">): CartItem {
    const added = { ...item, id: `item-${this.world.newId()}` };
    cart.cart_items.push(added);
    return added;
  }

  /**
   * Needs the very cart object from the list: for another, indexOf gives -1 and splice would take
   * out the last cart.
   */
  remove(cart: Cart): void {
    this.all.splice(this.all.indexOf(cart), 1);
  }
}

/** `world.part(carts)` */
export const carts = (world: World) => new Carts(world);
