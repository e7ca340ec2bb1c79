import { anAddress } from "../../models/address_list_response.ts";
import type { Cart, CartItem } from "../../models/cart/cart.ts";
import { aDay, aSlot, type Slots } from "../../models/schedule_response.ts";
import { DateTimeUtils } from "../../utils/date_time_utils.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { CartInfo } from "./datamodel/model_classes_for_oder.ts";
import { newLine, priceOf } from "./line_prices.ts";
import { type OrderChoices, OrderDataManager } from "./order_data_manager.ts";
import { ServiceDataManager } from "./service_data_manager.ts";

/**
 * A cart's lines can only be shown with their services: false when some couldn't be loaded. Only a reload changes
 * which category is the current one.
 */
export async function loadServicesOf(cart: Cart | undefined, isReload: boolean): Promise<boolean> {
  const services = ServiceDataManager.instance;
  let isComplete = true;
  for (const categoryId of new Set(cart?.cartItems?.map((item) => item.categoryId))) {
    if (categoryId === undefined || (!isReload && services.getCategory(categoryId))) continue;
    const current = services.currentCategory;
    if (!(await services.getCategoryServices(categoryId))) isComplete = false;
    if (!isReload && services.currentCategory?.id === categoryId) services.currentCategory = current;
  }
  return isComplete;
}

function slotOf({ slotKey }: CartItem, known?: Slots): Slots | undefined {
  if (!slotKey || slotKey === known?.key) return slotKey ? known : undefined;
  return aSlot({ key: slotKey, value: DateTimeUtils.to12HourRange(slotKey) });
}

/** None as long as nobody knows whether the service is still offered. */
export function lineFor(item: CartItem): CartInfo | undefined {
  const { categoryId, serviceId, options: option } = item;
  const services = ServiceDataManager.instance;
  const category = services.getCategory(categoryId);
  if (!category || !item.quantity) return undefined;
  const service = services.getServiceWithId(categoryId, serviceId);
  const model = service && priceOf(service, option, item.quantity);
  const line = model ? newLine(service, option, model) : new CartInfo({ categoryId, serviceId, option, isOffered: false });
  line.categoryName ??= category.name;
  line.serviceName ??= service?.name ?? "A service you chose";
  adopt(line, item);
  return line;
}

/** The line takes what the cart service says. */
export function adopt(line: CartInfo, item: CartItem): void {
  const service = ServiceDataManager.instance.getServiceWithId(line.categoryId, line.serviceId);
  if (item.quantity && item.quantity !== line.quantity) {
    line.quantity = item.quantity;
    line.priceModel = (service && priceOf(service, line.option, item.quantity)) ?? line.priceModel;
  }
  line.cartItemId = item.id;
  line.isSelected = item.isSelected;
  line.salesChannel = item.salesChannel;
  line.scheduleDate = item.scheduleDate;
  line.slot = slotOf(item, line.slot);
}

type Scheduled = Pick<CartInfo, "categoryId" | "serviceId"> & Partial<Pick<CartInfo, "scheduleDate" | "slot">>;

/** The service and its category take the line's day and time. */
export function showSchedule({ categoryId, serviceId, scheduleDate, slot }: Scheduled): void {
  const service = ServiceDataManager.instance.getServiceWithId(categoryId, serviceId);
  if (service) Object.assign(service, { scheduleDate, scheduleSlot: slot });
  const order = OrderDataManager.instance.categoryWiseOrderData(categoryId);
  order.selectedDate = scheduleDate ? aDay(scheduleDate) : undefined;
  order.selectedSlot = slot;
}

/** The contact is the customer, unless the order names another. */
export async function nameContact(): Promise<void> {
  const [name, mobile] = [await SharedPreference.getValue("user_name"), await SharedPreference.getValue("phone")];
  const order = OrderDataManager.instance;
  order.isContactSuggested ||= !order.contactName;
  order.contactName ||= name ?? undefined;
  order.contactMobile ||= mobile ?? undefined;
}

/** What a cart says besides its lines. */
export type CartHeader = Pick<Cart, "name" | "mobile" | "addressId" | "address" | "paymentMethod" | "additionalInfo">;

/** Who takes the cart's order, and where, as the cart itself says. */
export const choicesIn = ({ name, mobile, addressId, address, additionalInfo }: CartHeader): OrderChoices => ({
  contactName: name || undefined,
  contactMobile: mobile || undefined,
  isContactSuggested: false,
  selectedAddress: addressId || address ? anAddress({ id: addressId, address }) : undefined,
  additionalInfo,
});

const headerOf = ({ contactName, contactMobile, selectedAddress, additionalInfo }: OrderChoices): CartHeader => ({
  name: contactName,
  mobile: contactMobile,
  addressId: selectedAddress?.id ?? undefined,
  address: selectedAddress?.address ?? undefined,
  additionalInfo,
});

/** The order's own; without what isn't known yet, unless what is empty is to be emptied in the cart, too. */
export function headerNow({ isWhole = false } = {}): CartHeader {
  const { ofCart, paymentMethod } = OrderDataManager.instance;
  const header = { ...headerOf(ofCart), paymentMethod };
  return isWhole ? header : Object.fromEntries(Object.entries(header).filter(([, value]) => value !== undefined));
}

export const isSameHeader = (header: CartHeader, other: CartHeader): boolean =>
  Object.entries(header).every(([part, value]) => (value || undefined) === (other[part as keyof CartHeader] || undefined));

/** An address that is only worded anew is the same. */
export function isSameChoice(one: OrderChoices, other: OrderChoices): boolean {
  const [mine, theirs] = [headerOf(one), headerOf(other)];
  const isSamePlace = mine.addressId !== undefined && mine.addressId === theirs.addressId;
  return isSameHeader(isSamePlace ? { ...mine, address: theirs.address } : mine, theirs);
}

/**
 * What the customer has chosen between `before` and `now`: nothing, a note, or who takes an order at which address. That is one choice,
 * and the note goes along with it: a door code belongs to its door.
 */
export function choiceBetween(before: OrderChoices, now: OrderChoices): Partial<OrderChoices> {
  const { contactName, contactMobile, isContactSuggested, additionalInfo = "" } = now;
  // Nobody has chosen the name that the app has filled in.
  const known = isContactSuggested ? { ...before, contactName, contactMobile } : before;
  if (isSameChoice(known, now)) return {};
  return isSameChoice({ ...known, additionalInfo }, now) ? { additionalInfo } : { ...now, additionalInfo };
}

/** Whether it says who takes an order, and where; and not a note alone. */
export const hasPlace = (chosen: Partial<OrderChoices>): boolean => chosen.isContactSuggested !== undefined;

/**
 * An order's choices with the `news` of its cart, except what the customer has chosen since it was last read or sent. `before`
 * is what it said then: none at the first reading, when the contact is only the profile's.
 */
export function followCart(mine: OrderChoices, news: OrderChoices, before: OrderChoices | undefined, isPhoneRight: boolean): OrderChoices {
  const [held, told, known] = [headerOf(mine), headerOf(news), before && headerOf(before)];
  const isNewer = (part: keyof CartHeader) =>
    held[part] !== undefined && (isPhoneRight || (held[part] || undefined) !== (known?.[part] || undefined));
  const isChosen = before !== undefined && !mine.isContactSuggested;
  const isSamePlace = held.addressId === told.addressId && held.address === told.address;
  // Who has only edited the address here hasn't chosen it against another one.
  const isOther = !isPhoneRight && told.addressId !== known?.addressId && held.addressId === known?.addressId;
  const isChosenHere = !isOther && (isNewer("addressId") || isNewer("address"));
  return {
    contactName: (isChosen && isNewer("name") && held.name) || told.name || held.name,
    contactMobile: (isChosen && isNewer("mobile") && held.mobile) || told.mobile || held.mobile,
    isContactSuggested: mine.isContactSuggested || news.isContactSuggested,
    selectedAddress: isSamePlace || isChosenHere ? mine.selectedAddress : news.selectedAddress,
    additionalInfo: isNewer("additionalInfo") ? held.additionalInfo : told.additionalInfo,
  };
}
