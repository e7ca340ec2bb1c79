import { anAddress } from "../../models/address_list_response.ts";
import type { Cart, CartItem } from "../../models/cart/cart.ts";
import { aDay, aSlot, type Slots } from "../../models/schedule_response.ts";
import { DateTimeUtils } from "../../utils/date_time_utils.ts";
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

/** What a cart says besides its lines. */
export type CartHeader = Pick<Cart, "name" | "mobile" | "addressId" | "address" | "paymentMethod" | "additionalInfo">;

/** The choices that the cart service holds. What is known of them from before is more than it can tell. */
export function choicesIn({ name, mobile, addressId, address, additionalInfo }: CartHeader, before: Partial<OrderChoices> = {}): OrderChoices {
  const { selectedAddress: known, suggestedAddressId } = before;
  const isKnown = known && (known.id ?? undefined) === addressId && known.address === address;
  return {
    contactName: name || undefined,
    contactMobile: mobile || undefined,
    isContactSuggested: before.isContactSuggested && name === before.contactName && mobile === before.contactMobile,
    selectedAddress: isKnown ? known : addressId || address ? anAddress({ id: addressId, address }) : undefined,
    suggestedAddressId,
    additionalInfo,
  };
}

const headerOf = ({ contactName, contactMobile, selectedAddress, additionalInfo }: OrderChoices): CartHeader => ({
  name: contactName,
  mobile: contactMobile,
  addressId: selectedAddress?.id ?? undefined,
  address: selectedAddress?.address ?? undefined,
  additionalInfo,
});

export const headerNow = (choices = OrderDataManager.instance.choices): CartHeader => ({
  ...headerOf(choices),
  paymentMethod: OrderDataManager.instance.paymentMethod,
});

export const isSameHeader = (header: CartHeader, other: CartHeader): boolean =>
  Object.entries(header).every(([part, value]) => (value || undefined) === (other[part as keyof CartHeader] || undefined));

/** To the letter, as the cart service holds them. */
export const isSameCopy = (one: OrderChoices, other: OrderChoices) => isSameHeader(headerOf(one), headerOf(other));

/** The app knows the customer: their name is filled in again wherever it lacks. */
export const withoutProfile = ({ contactName, contactMobile, ...said }: OrderChoices): OrderChoices =>
  said.isContactSuggested ? { ...said, contactName: undefined, contactMobile: undefined } : { ...said, contactName, contactMobile };

const isReceiverSaid = ({ contactName, isContactSuggested }: OrderChoices) => Boolean(contactName) && !isContactSuggested;
/** Who writes a note has said that door, too. Where the address was deleted since, its text is left. */
export const isAddressSaid = ({ selectedAddress: known, suggestedAddressId, additionalInfo }: OrderChoices) =>
  Boolean(known?.id || known?.address) && (known!.id !== suggestedAddressId || Boolean(additionalInfo));

/** What nobody has said, because it isn't known or the app has filled it in, is as in the other. */
export function filled(said: OrderChoices, other: OrderChoices): OrderChoices {
  const { contactName, contactMobile, isContactSuggested } = isReceiverSaid(said) ? said : other;
  const { selectedAddress, suggestedAddressId } = isAddressSaid(said) ? said : other;
  const additionalInfo = said.additionalInfo || other.additionalInfo;
  return { contactName, contactMobile, isContactSuggested, selectedAddress, suggestedAddressId, additionalInfo };
}

/** Whether both go to the same person at the same address. One that is only worded anew is the same. */
export function isSameDoor(one: OrderChoices, other: OrderChoices): boolean {
  const isSameReceiver = one.contactName === other.contactName && one.contactMobile === other.contactMobile;
  const [mine, theirs] = [one.selectedAddress, other.selectedAddress];
  const isSameAddress = mine?.id ? mine.id === theirs?.id : mine?.address === theirs?.address;
  return (
    (isSameReceiver || (!isReceiverSaid(one) && !isReceiverSaid(other))) &&
    (isSameAddress || (!isAddressSaid(one) && !isAddressSaid(other)))
  );
}

/** An address that the app has filled in isn't the one that somebody has said, though it is the same for now. */
export const isSameWord = (one: OrderChoices, other: OrderChoices) =>
  isSameDoor(one, other) && isAddressSaid(one) === isAddressSaid(other) && (one.additionalInfo || "") === (other.additionalInfo || "");
