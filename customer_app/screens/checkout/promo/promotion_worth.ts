import { isUnknown } from "toolkit/answer.ts";
import type { LocationModel } from "../../../models/location_model.ts";
import type { ValidPromotions } from "../../../models/order_promo_list_response.ts";
import { OrderJourneyRepository } from "../../../repository/order_journey_repository.ts";
import { listOf } from "../../../repository/reply.ts";
import { DateTimeUtils } from "../../../utils/date_time_utils.ts";
import { LocationUtil } from "../../../utils/location_util.ts";
import { CartDataManager } from "../../orderjourney/cart_data_manager.ts";
import { changeWishes, type PromoWish } from "../../orderjourney/cart_decisions.ts";
import { OrderDataManager } from "../../orderjourney/order_data_manager.ts";
import { hasOpenPrice } from "../../orderjourney/price_data_manger.ts";
import { PromoDataManager } from "../../orderjourney/promo_data_manager.ts";

// What a promotion applies to, and how the marketplace is asked for it.

/** The services and their prices, as text, that a promotion's amount belongs to. */
export const workedOutFor = new WeakMap<ValidPromotions, string>();
/** What the customer typed. The marketplace needn't list it among its offers. */
export const typed = new WeakSet<ValidPromotions>();

/** What stays in the cart earns no promotion. */
const orderedOf = (categoryId: number) => CartDataManager.instance.getSelectedCartList().filter((line) => line.categoryId === categoryId);

/** What would be ordered of the category, as the marketplace reads it. */
function servicesOf(categoryId: number): string {
  const lines = orderedOf(categoryId);
  return lines.length ? JSON.stringify(lines.map(({ serviceId, option, quantity }) => ({ id: serviceId, option, quantity }))) : "";
}

export const pricedOf = (categoryId: number) =>
  servicesOf(categoryId) + orderedOf(categoryId).map(({ priceModel }) => priceModel?.discountPrices?.discountedPrice);

/** Whether it still applies to what is being ordered. One that doesn't is worked out anew by whoever shows it. */
export async function isOver(promotion: ValidPromotions): Promise<boolean> {
  const { code, category_id, category_name } = promotion;
  const repository = new OrderJourneyRepository();
  const location = await LocationUtil.checkLocation();
  let isTaken: boolean;
  if (typed.has(promotion)) {
    const reply = await repository.applyPromo({ ...codeFor(category_id!, category_name, location), code: code! });
    isTaken = reply.ok || isUnknown(reply);
  } else {
    const reply = listOf(await repository.getOrderPromoList(offersFor(category_id!, category_name, location)), (data) => data.valid_promotions);
    isTaken = !reply.ok || reply.data.some((offered) => offered.code === code);
  }
  if (!isTaken) workedOutFor.delete(promotion);
  return !isTaken;
}

/** A used promotion is no choice for the rest of the cart, whose offers are to be asked for anew. What the customer wants there stays. */
export async function forgetUsed({ code, category_id }: ValidPromotions): Promise<void> {
  const order = OrderDataManager.instance;
  order.selectedPromotion = undefined;
  order.validPromotions = order.validPromotions.filter((offered) => offered.category_id !== category_id);
  PromoDataManager.instance.clearPromos(category_id!);
  const isUsed = (wish: PromoWish) => wish.code === code && wish.categoryId === category_id;
  await changeWishes(CartDataManager.instance.cartId, (wish) => (isUsed(wish) ? undefined : wish));
}

function orderOf(categoryId: number, categoryName: string | undefined, location: LocationModel | undefined) {
  const { locationId = null, latitude = null, longitude = null } = location ?? {};
  const ordered = { services: servicesOf(categoryId), hasOpenPrice: orderedOf(categoryId).some(hasOpenPrice) };
  return { categoryId, categoryName, ...ordered, locationId, latitude, longitude };
}

export const offersFor = (...order: Parameters<typeof orderOf>) => ({
  ...orderOf(...order),
  date: DateTimeUtils.formatCurrentDateToTimeSlot(),
  time: DateTimeUtils.formatCurrentTimeToTimeSlot(),
});

export function codeFor(...order: Parameters<typeof orderOf>) {
  const { selectedDate, selectedSlot } = OrderDataManager.instance.categoryWiseOrderData(order[0]);
  return { ...orderOf(...order), date: selectedDate?.value ?? "", time: selectedSlot?.key ?? "" };
}
