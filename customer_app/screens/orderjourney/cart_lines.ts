import { follow, touched } from "toolkit/follow.ts";
import { groupBy } from "toolkit/group_by.ts";
import type { Service } from "../../models/service_list_response.ts";
import { DateTimeUtils } from "../../utils/date_time_utils.ts";
import { type CartInfo, type CategoryCartInfo, isOrderNow } from "./datamodel/model_classes_for_oder.ts";
import { isSameOption } from "./price_calculation.ts";
import { ScheduleDataManager } from "./schedule_data_manager.ts";

/**
 * The lines of the cart as the screens ask for them. While some are ordered at once, only those count.
 * An `observer` that reads them here is drawn again when they change.
 */
export abstract class CartLines {
  protected abstract readonly shown: readonly CartInfo[];
  /** What the rows of a service follow: a list of hundreds must not be drawn anew for one of them. */
  private readonly services = new Map<number | undefined, object>();

  /** In the order in which they were added. */
  get cartList(): readonly CartInfo[] {
    return follow(this).shown;
  }

  protected changed(...lines: readonly CartInfo[]): void {
    for (const line of lines) {
      touched(line);
      touched(this.ofService(line.serviceId));
    }
    touched(this);
  }

  private ofService(serviceId: number | undefined): object {
    const known = this.services.get(serviceId) ?? {};
    this.services.set(serviceId, known);
    return known;
  }

  isOrderNowCartAvailable(): boolean {
    return this.cartList.some(isOrderNow);
  }

  getOrderNowCarts(): CartInfo[] {
    return this.cartList.filter(isOrderNow);
  }

  /** The lines that are being ordered. */
  get counting(): readonly CartInfo[] {
    return this.isOrderNowCartAvailable() ? this.getOrderNowCarts() : this.cartList;
  }

  get getCartCount(): number {
    return this.counting.length;
  }

  /** Whether the line can be ordered now. */
  checkAvailabilityForCart(line: CartInfo): boolean {
    return line.isOffered && line.isScheduleAvailable && (isOrderNow(line) || !this.isOrderNowCartAvailable());
  }

  checkAvailability(): boolean {
    return !this.isScheduleUnavailable();
  }

  isScheduleUnavailable(): boolean {
    return this.counting.some((line) => !line.isScheduleAvailable);
  }

  isAtLeastOneItemSelected(): boolean {
    return this.counting.some((line) => line.isSelected);
  }

  isAllItemSelected(): boolean {
    return this.counting.every((line) => line.isSelected);
  }

  getSelectedCartList(): CartInfo[] {
    return this.counting.filter((line) => line.isSelected);
  }

  getSelectedCartListFromServiceId(serviceId: number | undefined): CartInfo[] {
    return this.getSelectedCartList().filter((line) => line.serviceId === serviceId);
  }

  getCartListFromServiceId(serviceId: number | undefined): CartInfo[] {
    follow(this.ofService(serviceId));
    return this.shown.filter((line) => line.serviceId === serviceId);
  }

  getOptionCartQty(service: Service, option: readonly number[]): number {
    return this.getCartListFromServiceId(service.id).find((line) => isSameOption(line.option, option))?.quantity ?? 0;
  }

  /** The same of what is being ordered: nothing of what waits in the cart meanwhile. */
  getOrderedQty(service: Service, option: readonly number[]): number {
    return this.counting.find((line) => line.serviceId === service.id && isSameOption(line.option, option))?.quantity ?? 0;
  }

  getCartListFromServiceIdList(serviceIds: readonly number[], options: readonly number[][] = []): CartInfo[] {
    return this.cartList.filter(
      ({ serviceId, option }) =>
        serviceIds.includes(serviceId!) && (!options.length || options.some((one) => isSameOption(one, option))),
    );
  }

  getCartListFromCatId(categoryId: number | undefined): CartInfo[] {
    return this.cartList.filter((line) => line.categoryId === categoryId);
  }

  isCategorySelected(categoryId: number | undefined): boolean {
    return this.cartList.some((line) => line.isSelected && line.categoryId === categoryId);
  }

  isDiscountAvailableForCategory(categoryId: number | undefined): boolean {
    return this.counting.some((line) => line.categoryId === categoryId && line.priceModel?.discountPrices?.hasDiscount);
  }

  /** Whether a day and a time were chosen for the service that still lie ahead. */
  scheduleAdded(serviceId: number | undefined): boolean {
    const lines = this.getCartListFromServiceId(serviceId);
    return lines.some(({ scheduleDate, slot }) => DateTimeUtils.isScheduleAvailable(scheduleDate, slot?.key));
  }

  get cartItemsGroupedByCatId(): Map<number | undefined, CartInfo[]> {
    return byCategory(this.cartList);
  }

  get cartItemsGroupedByCatIdList(): CategoryCartInfo[] {
    const groups = [...this.cartItemsGroupedByCatId.values()].map(groupOf);
    const [first] = this.getOrderNowCarts();
    if (!first) return groups;
    return groups
      .filter(({ categoryId }) => categoryId === first.categoryId)
      .map((group) => ({ ...group, items: group.items.filter(isOrderNow) }));
  }

  get selectedCartItemsGroupedByCatIdList(): CategoryCartInfo[] {
    return [...byCategory(this.cartList.filter((line) => line.isSelected)).values()].map(groupOf);
  }

  /** Every line that can be ordered now becomes selected, and no other. The cart service hears of it with the next change. */
  updateCartSelection(): void {
    this.select((line) => this.checkAvailabilityForCart(line));
  }

  /** The same, but what the customer deselected stays so. */
  deselectUnavailableCart(): void {
    this.select((line) => line.isSelected && this.checkAvailabilityForCart(line));
  }

  protected select(isSelected: (line: CartInfo) => boolean): void {
    const changed = this.shown.filter((line) => line.isSelected !== isSelected(line));
    for (const line of changed) line.isSelected = !line.isSelected;
    if (changed.length) this.changed(...changed);
  }

  /** Looks at the clock and the times that are known to be booked, then selects what can be ordered. */
  updateCartAvailability(): void {
    this.updateScheduleAvailable();
    this.updateCartSelection();
  }

  updateScheduleAvailable(): void {
    const isOpen = ({ categoryId, scheduleDate, slot }: CartInfo) =>
      DateTimeUtils.isScheduleAvailable(scheduleDate, slot?.key) && !ScheduleDataManager.instance.isBooked(categoryId, scheduleDate, slot?.key);
    const changed = this.shown.filter((line) => line.isScheduleAvailable !== isOpen(line));
    for (const line of changed) line.isScheduleAvailable = !line.isScheduleAvailable;
    if (changed.length) this.changed(...changed);
  }
}

const byCategory = (lines: readonly CartInfo[]) => groupBy(lines, ({ categoryId }) => categoryId);

function groupOf(items: CartInfo[]): CategoryCartInfo {
  const { categoryId, categoryName } = items[0]!;
  return { categoryId, categoryName, isAllAvailable: items.every((line) => line.isScheduleAvailable), items };
}
