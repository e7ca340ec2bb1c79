/*
 * Adds up what the cart's lines cost and keeps the results for the screens, with flags for order
 * limits and instalments. calculateTotalPrices gets the lines through PriceDataManager.cart, which
 * has to be set before, sums the prices stored in their price models, sets the flags and fires a
 * TotalPriceUpdate. The instalment threshold is read from the preferences at each check and may
 * still change its flag afterwards. No line is priced here, so the price models must be up to date
 * before the totals are calculated.
 */
import { makeObservable, observableRef } from "mobx";
import { touched } from "toolkit/follow.ts";
import { ofSession } from "toolkit/session.ts";
import type { ValidPromotions } from "../../models/order_promo_list_response.ts";
import type { Category } from "../../models/service_list_response.ts";
import { EventBusUtils, TotalPriceUpdate } from "../../utils/event_bus_utils.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import {
  type CartInfo,
  type CategoryOrderAmountLimitsResult,
  noTotals,
  type TotalPriceData,
} from "./datamodel/model_classes_for_oder.ts";
import { priceOf } from "./line_prices.ts";
import { OrderDataManager } from "./order_data_manager.ts";
import { isPricedLater } from "./price_calculation.ts";
import { ServiceDataManager } from "./service_data_manager.ts";

const sum = <T>(items: readonly T[], amount: (item: T) => number | undefined) =>
  items.reduce((total, item) => total + (amount(item) ?? 0), 0);
const discountedOf = (line: CartInfo) => line.priceModel?.discountPrices?.discountedPrice;
const originalOf = (line: CartInfo) => line.priceModel?.discountPrices?.originalPrice;
export const hasOpenPrice = (line: CartInfo) =>
  isPricedLater(ServiceDataManager.instance.getServiceWithId(line.categoryId, line.serviceId), discountedOf(line));

/** What the totals are made of. The cart leans on the prices, not they on it. */
interface PricedCart {
  readonly selectedCategories: readonly Category[];
  readonly promotion: ValidPromotions | undefined;
  getSelectedCartList(): readonly CartInfo[];
  getCartListFromCatId(categoryId: number | undefined): readonly CartInfo[];
  isCategorySelected(categoryId: number | undefined): boolean;
}

/** The totals of the cart. */
export class PriceDataManager {
  static get instance(): PriceDataManager {
    return ofSession(PriceDataManager);
  }

  /** The cart registers itself. */
  static cart: () => PricedCart;

  /** Of all selected lines; with the order-amount and EMI flags. */
  selectedTotals: TotalPriceData = noTotals();
  /** Of the selected lines whose slot still lies ahead; with the grand totals. */
  availableTotals: TotalPriceData = noTotals();
  /**
   * Until the setting has been read no total reaches it, so instalments aren't offered.
   */
  private emiThreshold = Infinity;

  constructor() {
    // Only a new object is noticed, not a changed field; that is why the methods here replace the
    // totals as a whole.
    makeObservable(this, { selectedTotals: observableRef, availableTotals: observableRef });
  }

  calculateTotalPrices({ categoryId }: { categoryId?: number } = {}): void {
    const cart = PriceDataManager.cart();
    const selected = cart.getSelectedCartList();
    const available = selected.filter((line) => line.isScheduleAvailable && line.isOffered);
    const delivery = sum(cart.selectedCategories, (category) => category.delivery_charge);
    const payable = totalsOf(available);

    // totalsOf starts from cleared flags, so checkTotalPrice has to follow.
    this.selectedTotals = totalsOf(selected);
    this.availableTotals = {
      ...payable,
      grandTotal: payable.discountedTotal + delivery - (cart.promotion?.amount ?? 0),
      originalGrandTotal: payable.originalTotal + delivery,
    };
    this.checkTotalPrice(categoryId);
    // After the limits are checked, so that listeners find totals and limit flags that belong
    // together.
    EventBusUtils.getInstance().fire(new TotalPriceUpdate());
  }

  /** Sets the flags for the category, or for the one on screen. */
  checkTotalPrice(categoryId?: number): void {
    const services = ServiceDataManager.instance;
    const category = categoryId === undefined ? services.currentCategory : services.getCategory(categoryId);
    this.selectedTotals = { ...this.selectedTotals, ...this.limitsBroken(category) };
    // First with the threshold known so far; the reading that starts next marks once more when it
    // is done.
    this.markEmi();
    void this.readEmiThreshold();
  }

  private async readEmiThreshold(): Promise<void> {
    const threshold = Number((await SharedPreference.getValue("emi_price")) ?? "5000");
    // A setting that is no number counts like a missing one.
    this.emiThreshold = Number.isNaN(threshold) ? 5000 : threshold;
    this.markEmi();
  }

  private markEmi(): void {
    const isEmiAvailable = this.emiThreshold <= this.selectedTotals.discountedTotal;
    // An unchanged flag leaves the object alone, so observers aren't told for nothing.
    if (isEmiAvailable !== this.selectedTotals.isEmiAvailable) this.selectedTotals = { ...this.selectedTotals, isEmiAvailable };
  }

  /** Of all lines of the category, selected or not. */
  getCategoryWiseTotalPrice(categoryId: number | undefined): number {
    return sum(PriceDataManager.cart().getCartListFromCatId(categoryId), discountedOf);
  }

  /** Exactly at a limit is fine. What has no price yet may cost enough. */
  private limitsBroken(category: Category | undefined) {
    const total = this.getCategoryWiseTotalPrice(category?.id);
    const isOpen = PriceDataManager.cart().getCartListFromCatId(category?.id).some(hasOpenPrice);
    // A limit that isn't set becomes infinite and is never broken. An open price lifts only the
    // minimum: with limits of 1000 and 5000 a total of 0 then passes, while 5500 is still too
    // much.
    return {
      isBelowMinOrderAmount: !isOpen && total < (category?.min_order_amount ?? -Infinity),
      isAboveMaxOrderAmount: total > (category?.max_order_amount ?? Infinity),
    };
  }

  /** Looks at the first selected category only. */
  checkCategoryOrderAmountLimits(): CategoryOrderAmountLimitsResult {
    // Without a selected category both flags are false and the limits undefined.
    const [category] = PriceDataManager.cart().selectedCategories;
    return {
      ...this.limitsBroken(category),
      minOrderAmount: category?.min_order_amount,
      maxOrderAmount: category?.max_order_amount,
      categoryName: category?.name,
    };
  }

  /** The totals of any lines, without delivery. */
  getTotalPriceData(lines: readonly CartInfo[]): TotalPriceData {
    const totals = { ...totalsOf(lines), itemCount: 0 };
    // The chosen promotion itself, not the one the cart reports: it is taken off whatever category
    // the lines belong to.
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
      // Services that already show 0 needn't be priced again.
      if (service.priceModel?.cartQty) service.priceModel = priceOf(service, [], 0);
      touched(service);
    }
    // Last, so that whoever listens finds the services already reset.
    this.clearPriceData(true);
  }
}

/**
 * noTotals supplies the fields that aren't summed here, and callers add the grand totals and flags
 * they need. A line without a price model adds 0 to the sums but still counts in itemCount.
 */
function totalsOf(lines: readonly CartInfo[]): TotalPriceData {
  return {
    ...noTotals(),
    discountedTotal: sum(lines, discountedOf),
    originalTotal: sum(lines, originalOf),
    itemCount: lines.length,
    hasOpenPrice: lines.some(hasOpenPrice),
  };
}
