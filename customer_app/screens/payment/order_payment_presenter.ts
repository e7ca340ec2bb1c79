import type { PayType } from "../../models/place_order/place_order_body.ts";
import type { PlaceOrderResponse } from "../../models/place_order/place_order_response.ts";
import { endOf, jobsSoFar, once, type OpenDeed, openDeeds } from "../../repository/open_deeds.ts";
import { OrderJourneyRepository } from "../../repository/order_journey_repository.ts";
import { isUnknown, type Reply } from "../../repository/reply.ts";
import { CheckoutRefresh, EventBusUtils, OnCartChange } from "../../utils/event_bus_utils.ts";
import { Network } from "../../utils/networking/network.ts";
import { AdBannerData } from "../ad_banner/model/ad_banner_response.ts";
import { AdBannerRepository } from "../ad_banner/repository/ad_banner_repository.ts";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import { cartChanged, changeSince, orderShown } from "../orderjourney/order_shown.ts";
import { PriceDataManager } from "../orderjourney/price_data_manger.ts";
import { ServiceDataManager } from "../orderjourney/service_data_manager.ts";
import type { OrderPaymentInterface } from "./order_payment_interface.ts";

/** Turns the cart into placed orders. */
export class OrderPaymentPresenter {
  private readonly view: OrderPaymentInterface;
  private readonly repository = new OrderJourneyRepository();
  private before: ReturnType<typeof jobsSoFar> | undefined = undefined;

  constructor(view: OrderPaymentInterface) {
    this.view = view;
  }

  async getAdBanner(): Promise<void> {
    this.view.onAdBannerSuccess(AdBannerData.filterByPosition(await new AdBannerRepository().getAdBanners("payment")));
  }

  /** For an order whose answer gets lost. Nobody waits for it: the customer still looks at the page. */
  readOrdersBefore(): void {
    this.before = jobsSoFar();
  }

  /** Orders what the page shows at this moment: once, or not at all. True when there is something to pay. */
  async placeOrder(payType: PayType): Promise<boolean> {
    const cart = CartDataManager.instance;
    const shown = orderShown();
    const itemIds = cart.getSelectedCartList().flatMap(({ cartItemId }) => cartItemId ?? []);
    if (!cart.isAtLeastOneItemSelected()) {
      this.view.onCartChanged(cartChanged);
      return false;
    }
    if (!(await Network.instance.checkNetworkWithToast())) return false;
    let change: string | undefined;
    let reply: Reply<PlaceOrderResponse> | undefined;
    const { message } = await cart.prepareOrder(async () => {
      PriceDataManager.instance.calculateTotalPrices();
      change = changeSince(shown);
      if (!change) reply = await this.order(payType);
    });
    if (reply?.ok) {
      this.view.onPlaceOrderLoadingSuccess(reply.data, payType);
      void this.reloadCart().then(() => isAnyInCart(itemIds) && this.view.onSomeNotOrdered());
      return Boolean(reply.data.cart_id);
    }
    // This one's answer got lost, or an earlier one of the same services has arrived after all.
    const isSame = ({ cartItemIds = [] }: OpenDeed<"order">) => cartItemIds.some((id) => itemIds.includes(id));
    const end = await endOf((await openDeeds("order")).filter(isSame));
    if (end?.ok) {
      await this.reloadCart();
      this.view.onOrderPlacedUnseen({ isAll: !isAnyInCart(itemIds) });
      return false;
    }
    const problem = end && isUnknown(end) ? notKnown : (change ?? reply?.message ?? message);
    if (change) this.view.onCartChanged(problem);
    else this.view.onPlaceOrderLoadingFailure(problem);
    return false;
  }

  private async order(payType: PayType): Promise<Reply<PlaceOrderResponse>> {
    const cart = CartDataManager.instance;
    const wanted = cart.getSelectedCartList().map(({ categoryId, scheduleDate }) => {
      return { categoryName: ServiceDataManager.instance.getCategory(categoryId)?.name, date: scheduleDate };
    });
    const body = await cart.createPlaceOrderBody(payType);
    const before = (await this.before) ?? (await jobsSoFar());
    const place = () => this.repository.placeOrder(body);
    return once({ kind: "order", cartItemIds: body.cart_detail_ids, wanted, before }, place, ({ orders = [] }) => orders.map(({ job_id }) => job_id));
  }

  private async reloadCart(): Promise<void> {
    const cart = CartDataManager.instance;
    const { success } = await cart.getCartFromApi();
    if (!success) return;
    await cart.updateCartSelectStatus();
    // A checkout below must not keep the promotion that has been used.
    EventBusUtils.getInstance().fire(new CheckoutRefresh());
    EventBusUtils.getInstance().fire(new OnCartChange("add"));
  }
}

const notKnown = "We don’t know yet whether your order is placed. Check My Orders before you order again.";

function isAnyInCart(ids: readonly string[]): boolean {
  return CartDataManager.instance.cart?.cartItems?.some(({ id }) => id !== undefined && ids.includes(id)) ?? false;
}
