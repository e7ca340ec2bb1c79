import { type Codec, int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";
import { DateTimeUtils } from "../../utils/date_time_utils.ts";

/** Given by the cart service, never sent back. */
const given: Codec<string | undefined> = { read: maybe(text).read, write: () => undefined };
/** Must be right, but nobody needs it. */
const unused: Codec<undefined> = { read: (value) => void maybe(text).read(value), write: () => undefined };

const itemRecord = model({
  serviceId: ["service_id", optional(int)],
  categoryId: ["category_id", optional(int)],
  partnerId: ["partner_id", optional(int)],
  quantity: ["quantity", optional(int)],
  price: ["price", optional(text)],
  /** "yyyy-MM-dd" */
  scheduleDate: ["schedule_date", optional(text)],
  scheduleStartTime: ["schedule_start_time", text],
  scheduleEndTime: ["schedule_end_time", text],
  salesChannel: ["sales_channel", optional(text)],
  /** For each question of the service, the place of the chosen answer. */
  options: ["options", list(int)],
  status: ["status", optional(text)],
  id: ["id", given],
  cartId: ["cart_id", unused],
  createdAt: ["created_at", unused],
  updatedAt: ["updated_at", unused],
});

/** One line of the cart as the cart service keeps it. */
export interface CartItem
  extends Omit<Model<typeof itemRecord>, "scheduleStartTime" | "scheduleEndTime" | "status" | "cartId" | "createdAt" | "updatedAt"> {
  /** "09:00:00-11:00:00"; none when no time was chosen. */
  slotKey?: string;
  /** Chosen for the next order. */
  isSelected: boolean;
}

export const CartItem = {
  fromJson(json: unknown): CartItem {
    const { scheduleStartTime: start, scheduleEndTime: end, status, cartId: _, createdAt: __, updatedAt: ___, ...item } =
      itemRecord.fromJson(json);
    const slotKey = start || end ? DateTimeUtils.isoToCustomTimeRange(start, end) : undefined;
    return { ...item, slotKey, isSelected: status !== "unselected" };
  },
  toJson(item: CartItem): Record<string, unknown> {
    const [scheduleStartTime, scheduleEndTime] = DateTimeUtils.convertRangeToTimeOnlyIso(item.slotKey ?? "");
    const status = item.isSelected ? "created" : "unselected";
    return itemRecord.toJson({ ...item, scheduleStartTime, scheduleEndTime, status });
  },
  /** Without what never changes on a line. */
  toJsonForUpdate(item: CartItem): Record<string, unknown> {
    const { service_id: _, category_id: __, options: ___, ...changes } = CartItem.toJson(item);
    return changes;
  },
};

const cartRecord = model({
  /** 0 for a guest. */
  customerId: ["customer_id", optional(int)],
  /** The guest's device. */
  guestId: ["guest_id", optional(text)],
  name: ["name", optional(text)],
  address: ["address", optional(text)],
  addressId: ["address_id", optional(int)],
  mobile: ["mobile", optional(text)],
  paymentMethod: ["payment_method", optional(text)],
  additionalInfo: ["additional_info", optional(text)],
  cartItems: ["cart_items", maybe(list({ read: CartItem.fromJson, write: CartItem.toJson }))],
  id: ["id", given],
  status: ["status", unused],
  createdAt: ["created_at", unused],
  updatedAt: ["updated_at", unused],
});

/** A cart as the cart service keeps it: whose it is, where it goes, and its lines. */
export interface Cart extends Omit<Model<typeof cartRecord>, "status" | "createdAt" | "updatedAt"> {}

export const Cart = {
  fromJson(json: unknown): Cart {
    const { status: _, createdAt: __, updatedAt: ___, ...cart } = cartRecord.fromJson(json);
    return cart;
  },
  toJson: (cart: Cart): Record<string, unknown> => cartRecord.toJson(cart),
  toJsonForUpdate: (cart: Cart): Record<string, unknown> => cartRecord.toJson({ ...cart, cartItems: undefined }),
};
