import { clock } from "toolkit/clock.ts";
import type { Service } from "../../../../models/service_list_response.ts";
import { CartDataManager } from "../../../orderjourney/cart_data_manager.ts";
import { changeQuantity, minQuantityOf } from "../../../orderjourney/change_quantity.ts";
import { OrderJourneyEnum, OrderJourneyManager } from "../../../orderjourney/order_journey_manager.tsx";
import { ServiceDataManager } from "../../../orderjourney/service_data_manager.ts";
import { logAddToCart, logUserAddsToCart } from "../widgets/cart_events.ts";
import { CartIconViewState } from "../widgets/cart_icon_view.tsx";

const screenName = "_ServiceDetailViewState";

interface Add {
  isQuotation: boolean;
  isOrderNow: boolean;
}

/** What the buttons of a service's own page do with the cart: each add goes on to the order. */
export class ServiceCartActions {
  private readonly service: Service;
  private readonly setLoading: (isLoading: boolean) => void;
  private readonly landedAt = clock.nowMs();

  constructor(service: Service, setLoading: (isLoading: boolean) => void) {
    this.service = service;
    this.setLoading = setLoading;
  }

  /** Ends when the customer is back from the order. False when there was none: no schedule, or nothing to order. */
  async addServiceToCart({ isQuotation, isOrderNow }: Add): Promise<boolean> {
    const { service } = this;
    await ServiceDataManager.instance.checkTermsAndConditions(service);
    if (!(await this.isScheduled())) return false;
    await this.updateFixedServicePrice();
    this.logAdd();
    if (isQuotation) {
      const manager = new OrderJourneyManager(this.setLoading);
      await manager.startJourney(OrderJourneyEnum.CHECK_DELIVERY_ADDRESS, { fromScreen: "ServiceListView" });
      return true;
    }
    const cart = CartDataManager.instance;
    // A service that made the order too large is out of the cart again: the order goes on with what is left.
    if (!cart.cartList.length) return false;
    const isInCart = cart.getCartListFromServiceId(service.id).length > 0;
    this.setLoading(true);
    const prepare = isOrderNow && isInCart ? () => cart.setCartsForOrderNow([service.id!]) : undefined;
    await CartIconViewState.onCartClick({ fromScreen: "service-detail", onLoading: this.setLoading, prepare });
    await cart.setCartsForAddToCart();
    return true;
  }

  private async isScheduled(): Promise<boolean> {
    let isScheduled = false;
    this.setLoading(true);
    await new OrderJourneyManager(this.setLoading).scheduleCheckFromService((isChosen) => {
      this.setLoading(false);
      isScheduled = isChosen;
    }, this.service);
    return isScheduled;
  }

  /** What is in the cart stays; a smaller line is raised to the least that can be ordered. */
  private updateFixedServicePrice(): Promise<void> {
    const { service } = this;
    const [line] = CartDataManager.instance.getCartListFromServiceId(service.id);
    const quantity = line && line.quantity > 1 ? line.quantity : minQuantityOf(service);
    return changeQuantity(service, [], quantity, { fallback: 0, source: screenName });
  }

  private logAdd(): void {
    const { service } = this;
    const lines = CartDataManager.instance.getCartListFromServiceId(service.id);
    void logUserAddsToCart(service, {
      contents: lines.map(({ serviceId, quantity }) => ({ id: String(serviceId ?? ""), quantity: String(quantity) })),
    });
    logAddToCart(service, {
      source: screenName,
      medium: "ServiceList",
      secondsSpent: (clock.nowMs() - this.landedAt) / 1000,
      price: service.min_price,
      secondary: { id: service.category_id, name: service.name },
    });
  }
}

/** Ends "Order now": every line counts again. */
export async function clearOrderNowCarts(showLoader?: (isLoading: boolean) => void): Promise<void> {
  const cart = CartDataManager.instance;
  if (cart.isOrderNowCartAvailable()) {
    showLoader?.(true);
    await cart.updateCartSelectStatus();
  }
  void cart.updateCart();
  showLoader?.(false);
}
