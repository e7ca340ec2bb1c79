import { makeObservable, observableRef } from "mobx";
import { touched } from "toolkit/follow.ts";
import type { Category, Service } from "../../models/service_list_response.ts";
import { EventBusUtils, TotalPriceUpdate } from "../../utils/event_bus_utils.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { CartDataManager } from "./cart_data_manager.ts";
import {
  type CartInfo,
  type CategoryOrderAmountLimitsResult,
  noTotals,
  type ServiceIdentity,
  type TotalPriceData,
} from "./datamodel/model_classes_for_oder.ts";
import { newLine, priceOf, showPrice } from "./line_prices.ts";
import { OrderDataManager } from "./order_data_manager.ts";
import { isOptionsService, isSameOption } from "./price_calculation.ts";
import { ServiceDataManager } from "./service_data_manager.ts";

/** One service of a past order. */
export interface OrderedService {
  service_id?: number | null;
  quantity?: number | null;
  /** A JSON list of answers. */
  option?: string | null;
}

const sum = <T>(items: readonly T[], amount: (item: T) => number | undefined) =>
  items.reduce((total, item) => total + (amount(item) ?? 0), 0);
const discountedOf = (line: CartInfo) => line.priceModel?.discountPrices?.discountedPrice;
const originalOf = (line: CartInfo) => line.priceModel?.discountPrices?.originalPrice;

/** The limits that an order of the category would break at this total. Exactly at a limit is fine. */
function limitsBroken(category: Category | undefined, total: number) {
  return {
    isBelowMinOrderAmount: total < (category?.min_order_amount ?? -Infinity),
    isAboveMaxOrderAmount: total > (category?.max_order_amount ?? Infinity),
  };
}

/**
 * The way from a chosen quantity to a priced cart line, and the totals of the cart. The line and the totals
 * have changed when a call returns; the cart service hears of it later.
 */
export class PriceDataManager {
  static readonly instance = new PriceDataManager();

  /** Of all selected lines; with the order-amount and EMI flags. */
  selectedTotals: TotalPriceData = noTotals();
  /** Of the selected lines whose slot still lies ahead; with the grand totals. */
  availableTotals: TotalPriceData = noTotals();
  private emiThreshold = Infinity;

  constructor() {
    makeObservable(this, { selectedTotals: observableRef, availableTotals: observableRef });
  }

  /** Puts so many of the service into the cart; none takes it out. */
  async updateFixedServicePrice(service: Service, quantity: number, onDone?: () => void): Promise<void> {
    this.updatePrice(service, [], quantity);
    onDone?.();
  }

  /**
   * The same for one combination of answers. When the cart holds that quantity already, or the combination has
   * no price, nothing happens and `onDone` isn't called.
   */
  async updateOptionServicePrice(
    service: Service,
    option: number[],
    quantity: number,
    onDone?: () => void,
  ): Promise<void> {
    if (quantity === this.getOptionCartQty(service, option)) return;
    if (this.updatePrice(service, option, quantity)) onDone?.();
  }

  /** Prices the service, shows the price and brings the cart in line with it. */
  private updatePrice(given: Service, option: number[], quantity: number): boolean {
    const identity: ServiceIdentity = { serviceId: given.id, position: given.servicePosition };
    const service = ServiceDataManager.instance.getServiceWithPosition(given.category_id, identity) ?? given;
    const model = priceOf(service, option, quantity);
    if (!model) return false;
    const cart = CartDataManager.instance;
    const line = cart.open().find(
      (line) =>
        line.categoryId === service.category_id && line.serviceId === service.id && isSameOption(line.option, option),
    );
    showPrice(service, model);
    if (line && quantity > 0) void cart.updateCartItem(model, option, line);
    else if (line) void cart.removeCartItem(line);
    else if (quantity > 0) void cart.addCartItem(newLine(service, option, model));
    this.calculateTotalPrices({ categoryId: service.category_id });
    return true;
  }

  getOptionCartQty(service: Service, option: readonly number[]): number {
    const lines = CartDataManager.instance.getCartListFromServiceId(service.id);
    return lines.find((line) => isSameOption(line.option, option))?.quantity ?? 0;
  }

  calculateTotalPrices({ categoryId }: { categoryId?: number } = {}): void {
    const cart = CartDataManager.instance;
    const selected = cart.getSelectedCartList();
    const available = selected.filter((line) => line.isScheduleAvailable);
    const delivery = sum(cart.selectedCategories, (category) => category.delivery_charge);
    const promotion = OrderDataManager.instance.selectedPromotion;
    const isPromoted = promotion && cart.isCategorySelected(promotion.category_id ?? undefined);
    const payable = totalsOf(available);

    this.selectedTotals = totalsOf(selected);
    this.availableTotals = {
      ...payable,
      grandTotal: payable.discountedTotal + delivery - (isPromoted ? (promotion.amount ?? 0) : 0),
      originalGrandTotal: payable.originalTotal + delivery,
    };
    this.checkTotalPrice(categoryId);
    EventBusUtils.getInstance().fire(new TotalPriceUpdate());
  }

  /** Sets the flags for the category, or for the one on screen. */
  checkTotalPrice(categoryId?: number): void {
    const services = ServiceDataManager.instance;
    const category = categoryId === undefined ? services.currentCategory : services.getCategory(categoryId);
    const total = this.getCategoryWiseTotalPrice(category?.id);
    this.selectedTotals = { ...this.selectedTotals, ...limitsBroken(category, total) };
    this.markEmi();
    void this.readEmiThreshold();
  }

  private async readEmiThreshold(): Promise<void> {
    const threshold = Number((await SharedPreference.getValue("emi_price")) ?? "5000");
    this.emiThreshold = Number.isNaN(threshold) ? 5000 : threshold;
    this.markEmi();
  }

  private markEmi(): void {
    const isEmiAvailable = this.emiThreshold <= this.selectedTotals.discountedTotal;
    if (isEmiAvailable !== this.selectedTotals.isEmiAvailable) this.selectedTotals = { ...this.selectedTotals, isEmiAvailable };
  }

  /** Of all lines of the category, selected or not. */
  getCategoryWiseTotalPrice(categoryId: number | undefined): number {
    return sum(CartDataManager.instance.getCartListFromCatId(categoryId), discountedOf);
  }

  /** Looks at the first selected category only. */
  checkCategoryOrderAmountLimits(): CategoryOrderAmountLimitsResult {
    const [category] = CartDataManager.instance.selectedCategories;
    return {
      ...limitsBroken(category, this.getCategoryWiseTotalPrice(category?.id)),
      minOrderAmount: category?.min_order_amount,
      maxOrderAmount: category?.max_order_amount,
      categoryName: category?.name,
    };
  }

  /** The totals of any lines, without delivery. */
  getTotalPriceData(lines: readonly CartInfo[]): TotalPriceData {
    const totals = { ...totalsOf(lines), itemCount: 0 };
    const promotion = OrderDataManager.instance.selectedPromotion?.amount ?? 0;
    return { ...totals, grandTotal: totals.discountedTotal - promotion, originalGrandTotal: totals.originalTotal };
  }

  clearPriceData(fire: boolean): void {
    this.selectedTotals = noTotals();
    this.availableTotals = noTotals();
    if (fire) EventBusUtils.getInstance().fire(new TotalPriceUpdate());
  }

  /** Shows every service as not in the cart. The lines keep their own prices. */
  clearCart(): void {
    for (const service of ServiceDataManager.instance.allServices) {
      if (service.priceModel?.cartQty) service.priceModel = priceOf(service, [], 0);
      touched(service);
    }
    this.clearPriceData(true);
  }

  /** Puts the services of a past order into the cart. */
  updateCartFromOrderDetail(categoryId: number, services: readonly OrderedService[]): void {
    for (const { service_id, quantity, option } of services) {
      const service = ServiceDataManager.instance.getServiceWithId(categoryId, service_id ?? undefined);
      if (!service || !quantity) continue;
      if (isOptionsService(service)) void CartDataManager.instance.updateOptionServicePrice(service, answersOf(option), quantity);
      else if (service.variable_type?.toLowerCase() === "fixed") void this.updateFixedServicePrice(service, quantity);
    }
  }
}

function totalsOf(lines: readonly CartInfo[]): TotalPriceData {
  return {
    ...noTotals(),
    discountedTotal: sum(lines, discountedOf),
    originalTotal: sum(lines, originalOf),
    itemCount: lines.length,
  };
}

function answersOf(option: string | null | undefined): number[] {
  try {
    const answers: unknown = JSON.parse(option ?? "[]");
    return Array.isArray(answers) ? answers.filter((answer) => Number.isInteger(answer)) : [];
  } catch {
    return [];
  }
}
