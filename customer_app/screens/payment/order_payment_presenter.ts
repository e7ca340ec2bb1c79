import type { PayType } from "../../models/place_order/place_order_body.ts";
import { endOf, forget, jobsSoFar, openDeeds, remember } from "../../repository/open_deeds.ts";
import { OrderJourneyRepository } from "../../repository/order_journey_repository.ts";
import { isUnknown } from "../../repository/reply.ts";
import { CheckoutRefresh, EventBusUtils, OnCartChange } from "../../utils/event_bus_utils.ts";
import { Network } from "../../utils/networking/network.ts";
import { AdBannerData } from "../ad_banner/model/ad_banner_response.ts";
import { AdBannerRepository } from "../ad_banner/repository/ad_banner_repository.ts";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import { changeSince, orderShown } from "../orderjourney/order_shown.ts";
import { PriceDataManager } from "../orderjourney/price_data_manger.ts";
import type { OrderPaymentInterface } from "./order_payment_interface.ts";

/** Turns the cart into placed orders. */
export class OrderPaymentPresenter {
  private readonly view: OrderPaymentInterface;
  private readonly repository = new OrderJourneyRepository();

  constructor(view: OrderPaymentInterface) {
    this.view = view;
  }

  async getAdBanner(): Promise<void> {
    this.view.onAdBannerSuccess(AdBannerData.filterByPosition(await new AdBannerRepository().getAdBanners("payment")));
  }

  /** Orders what the cart shows as selected: once, or not at all. True when there is one to pay. */
  async placeOrder(payType: PayType): Promise<boolean> {
    if (!(await Network.instance.checkNetworkWithToast())) return false;
    if (!(await this.isAnswered())) return false;
    const [isReady, earlier] = await Promise.all([this.isCartReady(), jobsSoFar()]);
    if (!isReady) return false;
    const body = await CartDataManager.instance.createPlaceOrderBody(payType);
    await remember({ kind: "order", cartItemIds: body.cart_detail_ids, earlier });
    const reply = await this.repository.placeOrder(body);
    if (!reply.ok) {
      // Even a refusal may only mean that the same request came twice: the cart tells.
      if (await this.isAnswered()) this.view.onPlaceOrderLoadingFailure(reply.message);
      return false;
    }
    // Whatever got lost before wanted the same cart: this order must not pass for theirs.
    for (const { id } of await openDeeds("order")) await forget(id);
    this.view.onPlaceOrderLoadingSuccess(reply.data, payType);
    void this.reloadCart(body.cart_detail_ids);
    return Boolean(reply.data.cart_id);
  }

  /** As long as nobody can tell what became of an order, nothing must be ordered again. */
  private async isAnswered(): Promise<boolean> {
    const end = await endOf(await openDeeds("order"));
    if (!end) return true;
    if (end.ok) this.view.onOrderPlacedUnseen();
    else if (isUnknown(end)) {
      this.view.onPlaceOrderLoadingFailure("We don’t know yet whether your order is placed. Check My Orders before you order again.");
    }
    return !end.ok && !isUnknown(end);
  }

  /** The service must hold what the screen shows, and a slot may have passed since the checkout. */
  private async isCartReady(): Promise<boolean> {
    const shown = orderShown();
    const { success, message } = await CartDataManager.instance.prepareOrder();
    PriceDataManager.instance.calculateTotalPrices();
    const change = changeSince(shown);
    if (!success) this.view.onPlaceOrderLoadingFailure(message);
    else if (change) this.view.onCartChanged(change);
    return success && !change;
  }

  private async reloadCart(ordered: string[]): Promise<void> {
    const cart = CartDataManager.instance;
    const { success } = await cart.getCartFromApi();
    if (!success) return;
    await cart.updateCartSelectStatus();
    // A checkout below must not keep the promotion that has been used.
    EventBusUtils.getInstance().fire(new CheckoutRefresh());
    EventBusUtils.getInstance().fire(new OnCartChange("add"));
    if (stillInCart(ordered).length) this.view.onSomeNotOrdered();
  }
}

function stillInCart(ids: readonly string[]): string[] {
  const held = new Set(CartDataManager.instance.cart?.cartItems?.map(({ id }) => id));
  return ids.filter((id) => held.has(id));
}
