import { isUnknown } from "toolkit/answer.ts";
import type { PayType } from "../../models/place_order/place_order_body.ts";
import type { PlaceOrderResponse } from "../../models/place_order/place_order_response.ts";
import { askedNow, endOf, jobsSoFar, once, type OpenDeed, openDeeds, readJobsAhead } from "../../repository/open_deeds.ts";
import { OrderJourneyRepository } from "../../repository/order_journey_repository.ts";
import type { Reply } from "../../repository/reply.ts";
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
  private jobsBefore = jobsSoFar;

  constructor(view: OrderPaymentInterface) {
    this.view = view;
  }

  async getAdBanner(): Promise<void> {
    this.view.onAdBannerSuccess(AdBannerData.filterByPosition(await new AdBannerRepository().getAdBanners("payment")));
  }

  /** For an order whose answer gets lost. Nobody waits for it: the customer still looks at the page. */
  readOrdersBefore(): void {
    this.jobsBefore = readJobsAhead();
  }

  /** Orders what the page shows at this moment: once, or not at all. True when there is something to pay. */
  async placeOrder(payType: PayType): Promise<boolean> {
    const cart = CartDataManager.instance;
    const askedAt = askedNow();
    const itemIds = cart.getSelectedCartList().flatMap(({ cartItemId }) => cartItemId ?? []);
    if (!cart.isAtLeastOneItemSelected()) {
      this.view.onCartChanged(cartChanged);
      return false;
    }
    if (!(await Network.instance.checkNetworkWithToast())) return false;

    const { reply, change, message } = await this.orderAsShown(payType);
    if (reply?.ok) {
      this.view.onPlaceOrderLoadingSuccess(reply.data, payType);
      void this.isAnyLeft(itemIds).then((isLeft) => isLeft && this.view.onSomeNotOrdered());
      return Boolean(reply.data.cart_id);
    }
    // This one's answer got lost, or an earlier one of the same services has arrived after all.
    const end = await endOfOrders(itemIds, askedAt);
    const problem = end && isUnknown(end) ? notKnown : (change ?? reply?.message ?? message);
    if (end?.ok) this.view.onOrderPlacedUnseen({ isAll: !(await this.isAnyLeft(itemIds)) });
    else if (change) this.view.onCartChanged(problem);
    else this.view.onPlaceOrderLoadingFailure(problem);
    return false;
  }

  /** Sends the order once cart and service agree, unless that has made it another one: `change` says so. */
  private async orderAsShown(payType: PayType): Promise<{ reply?: Reply<PlaceOrderResponse>; change?: string; message: string }> {
    const shown = orderShown();
    let reply: Reply<PlaceOrderResponse> | undefined;
    const { message } = await CartDataManager.instance.prepareOrder(async () => {
      PriceDataManager.instance.calculateTotalPrices();
      if (!changeSince(shown)) reply = await this.order(payType);
    });
    return { reply, change: reply ? undefined : changeSince(shown), message };
  }

  private async order(payType: PayType): Promise<Reply<PlaceOrderResponse>> {
    const cart = CartDataManager.instance;
    const wanted = cart.getSelectedCartList().map(({ categoryId, scheduleDate }) => {
      return { categoryName: ServiceDataManager.instance.getCategory(categoryId)?.name, date: scheduleDate };
    });
    const body = await cart.createPlaceOrderBody(payType);
    const before = await this.jobsBefore();
    const place = () => this.repository.placeOrder(body);
    return once({ kind: "order", cartItemIds: body.cart_detail_ids, wanted, before }, place, ({ orders = [] }) => orders.map(({ job_id }) => job_id));
  }

  /** What was refused stays in the cart. A cart that can't be read leaves nothing to say. */
  private async isAnyLeft(itemIds: readonly string[]): Promise<boolean> {
    const cart = CartDataManager.instance;
    const { success } = await cart.getCartFromApi();
    if (!success) return false;
    await cart.updateCartSelectStatus();
    // A checkout below must not keep the promotion that has been used.
    EventBusUtils.getInstance().fire(new CheckoutRefresh());
    EventBusUtils.getInstance().fire(new OnCartChange("add"));
    return cart.cart?.cartItems?.some(({ id }) => id !== undefined && itemIds.includes(id)) ?? false;
  }
}

const notKnown = "We don’t know yet whether your order is placed. Check My Orders before you order again.";

/** What became of all orders of any of these lines that somebody has asked about since. */
async function endOfOrders(itemIds: readonly string[], askedAt: number) {
  const isSame = ({ cartItemIds = [] }: OpenDeed<"order">) => cartItemIds.some((id) => itemIds.includes(id));
  return endOf((await openDeeds("order", askedAt)).filter(isSame));
}
