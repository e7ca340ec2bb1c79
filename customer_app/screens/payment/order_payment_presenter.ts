import { isUnknown } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import type { Orders as ListedOrder } from "../../models/order_response.ts";
import type { PayType } from "../../models/place_order/place_order_body.ts";
import type { Orders } from "../../models/place_order/place_order_response.ts";
import { settleEarlier } from "../../deeds/earlier_orders.tsx";
import { hasHeard, isSameWish, jobsSoFar, type Ordering, placeOnce, readJobsAhead, whatBecameOf } from "../../deeds/orders.ts";
import { OrderJourneyRepository } from "../../repository/order_journey_repository.ts";
import { DateTimeUtils } from "../../utils/date_time_utils.ts";
import { CheckoutRefresh, EventBusUtils, OnCartChange } from "../../utils/event_bus_utils.ts";
import { Network } from "../../utils/networking/network.ts";
import { AdBannerData, type GroupedAds } from "../ad_banner/model/ad_banner_response.ts";
import { AdBannerRepository } from "../ad_banner/repository/ad_banner_repository.ts";
import { forgetUsed, isOver } from "../checkout/promo/promotion_worth.ts";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import { cartChanged } from "../orderjourney/cart_on_phone.ts";
import { OrderDataManager } from "../orderjourney/order_data_manager.ts";
import { changeSince, newPriceSince, orderShown } from "../orderjourney/order_shown.ts";
import { PriceDataManager } from "../orderjourney/price_data_manger.ts";
import { ServiceDataManager } from "../orderjourney/service_data_manager.ts";

/** What came of ordering the cart. */
export type Placement =
  /** `left`: the services that weren't ordered and are still in the cart. */
  | { is: "placed"; orders: readonly Orders[]; isSomeRefused: boolean; left: Promise<readonly string[]> }
  | { is: "not placed"; message: string }
  /** What the customer agreed to can't be ordered any more. */
  | { is: "cart changed"; message: string };

type Placed = Awaited<ReturnType<OrderJourneyRepository["placeOrder"]>>;

/** Turns the cart into placed orders. */
export class OrderPaymentPresenter {
  private readonly repository = new OrderJourneyRepository();
  private readonly context: ViewContext;
  private jobsBefore = jobsSoFar;

  constructor(context: ViewContext) {
    this.context = context;
  }

  async getAdBanner(): Promise<GroupedAds> {
    return AdBannerData.filterByPosition(await new AdBannerRepository().getAdBanners("payment"));
  }

  /** For an order whose answer gets lost. It is read while the customer still looks at the page, and anew beside the prices. */
  readOrdersBefore(): void {
    this.jobsBefore = readJobsAhead(this.jobsBefore);
  }

  /**
   * Orders what the page shows at this moment: once, or not at all. Nothing when the customer knows why: there is no network, or
   * they would rather keep an earlier order.
   */
  async placeOrder(payType: PayType): Promise<Placement | undefined> {
    const cart = CartDataManager.instance;
    const itemIds = cart.getSelectedCartList().flatMap(({ cartItemId }) => cartItemId ?? []);
    if (!cart.isAtLeastOneItemSelected()) return { is: "cart changed", message: cartChanged };
    if (!(await Network.instance.checkNetworkWithToast())) return undefined;

    const shown = orderShown();
    const ordering = { ...orderingOf(payType), total: shown.total };
    const earlier = await settleEarlier(this.context, ordering);
    if (!earlier) return undefined;
    if (earlier !== "none") return this.placed(earlier.map(asAnswered), itemIds);
    const { reply, change, message } = await this.orderAsShown(shown, payType, ordering);
    if (reply?.ok) return this.placed(reply.data.orders ?? [], itemIds, reply.data.isSomeRefused);
    // This one's answer got lost, or an earlier one like it has arrived after all.
    const same = (await whatBecameOf(ordering)).find(({ order }) => isSameWish(order, ordering));
    const end = same?.end;
    if (end?.ok) {
      await hasHeard(same!, { isSeen: true });
      return this.placed(end.data.map(asAnswered), itemIds);
    }
    const reason = reply?.kind === "refused" && !end ? await this.whyRefused() : undefined;
    if (reason) return { is: "cart changed", message: reason };
    const problem = end && isUnknown(end) ? notKnown : (change ?? reply?.message ?? message);
    return { is: change ? "cart changed" : "not placed", message: problem };
  }

  private placed(orders: readonly Orders[], itemIds: readonly string[], isSomeRefused = false): Placement {
    return { is: "placed", orders, isSomeRefused, left: this.whatIsLeft(itemIds) };
  }

  /** Sends the order once cart and service agree, unless that has made it another one: `change` says so. */
  private async orderAsShown(
    shown: ReturnType<typeof orderShown>,
    payType: PayType,
    ordering: Ordering,
  ): Promise<{ reply?: Placed; change?: string; message: string }> {
    // Somebody else with the same login may have ordered while the page lay open.
    this.readOrdersBefore();
    const change = () => changeSince(shown) ?? (newPriceSince(shown) === undefined ? undefined : priceChanged);
    const prices = await CartDataManager.instance.readPrices();
    if (!prices.success) return prices;
    let reply: Placed | undefined;
    const { message } = await CartDataManager.instance.prepareOrder(async () => {
      PriceDataManager.instance.calculateTotalPrices();
      if (!change()) reply = await this.order(payType, ordering);
    });
    return { reply, change: reply ? undefined : change(), message };
  }

  private async order(payType: PayType, ordering: Ordering): Promise<Placed> {
    const cart = CartDataManager.instance;
    const body = await cart.createPlaceOrderBody(payType);
    const order = { ...ordering, before: await this.jobsBefore() };
    return placeOnce(order, () => this.repository.placeOrder(body), ({ orders = [] }) => orders.map(({ job_id }) => job_id));
  }

  /** What the customer can change about an order that was refused: a time has filled up since, or the promotion has ended. */
  private async whyRefused(): Promise<string | undefined> {
    const [booked, endedCode] = await Promise.all([this.findBooked(), this.findEndedPromotion()]);
    return booked.length ? anotherTimeFor(booked) : endedCode && `Promo ${endedCode} no longer applies. Please check your order again.`;
  }

  private async findEndedPromotion(): Promise<string | undefined> {
    const { promotion } = CartDataManager.instance;
    return promotion && (await soon(isOver(promotion))) ? promotion.code : undefined;
  }

  /** Gives the names of the services whose time is fully booked. */
  private async findBooked(): Promise<string[]> {
    const cart = CartDataManager.instance;
    const lines = cart.getSelectedCartList();
    const categoryIds = new Set(lines.flatMap(({ categoryId }) => categoryId ?? []));
    await soon(Promise.all([...categoryIds].map((categoryId) => this.repository.getSchedules({ categoryId }))));
    cart.updateScheduleAvailable();
    return [...new Set(lines.filter((line) => !line.isScheduleAvailable).map(({ serviceName = "" }) => serviceName))];
  }

  /** What was refused stays in the cart. A cart that can't be read says nothing of it. */
  private async whatIsLeft(itemIds: readonly string[]): Promise<readonly string[]> {
    const cart = CartDataManager.instance;
    const { selectedPromotion } = OrderDataManager.instance;
    const { success } = await cart.getCartFromApi();
    if (!success) return [];
    const left = cart.cart?.cartItems?.filter(({ id }) => id !== undefined && itemIds.includes(id)) ?? [];
    const isUsed = selectedPromotion && !left.some(({ categoryId }) => categoryId === selectedPromotion.category_id);
    if (isUsed) await forgetUsed(selectedPromotion);
    if (left.length) await this.findBooked();
    await cart.updateCartSelectStatus();
    // A checkout below shows what is left, and what is offered for it.
    EventBusUtils.getInstance().fire(new CheckoutRefresh());
    EventBusUtils.getInstance().fire(new OnCartChange("add"));
    return left.map(({ id }) => cart.cartList.find(({ cartItemId }) => cartItemId === id)?.serviceName ?? "a service");
  }
}

/** What is selected in the cart now. */
function orderingOf(payType: PayType): Omit<Ordering, "total"> {
  const lines = CartDataManager.instance.getSelectedCartList();
  const { contactName, contactMobile, selectedAddress, additionalInfo } = OrderDataManager.instance;
  const what = lines.map(({ quantity, serviceName, answers, scheduleDate, slot }) => {
    const when = scheduleDate && slot?.key ? [DateTimeUtils.getMonthYearFromDate(scheduleDate), DateTimeUtils.to12HourRange(slot.key)] : [];
    return [`${quantity} × ${serviceName}`, ...answers, ...when].join(", ");
  });
  return {
    cartItemIds: lines.flatMap(({ cartItemId }) => cartItemId ?? []),
    serviceIds: lines.flatMap(({ serviceId }) => serviceId ?? []),
    atOnce: CartDataManager.instance.order.atOnce,
    wanted: lines.map(({ categoryId, scheduleDate }) => {
      return { categoryName: ServiceDataManager.instance.getCategory(categoryId)?.name, date: scheduleDate };
    }),
    words: [
      ...what.toSorted(),
      `for ${[contactName, contactMobile, selectedAddress?.address].filter(Boolean).join(", ")}`,
      ...(additionalInfo ? [`“${additionalInfo}”`] : []),
    ],
    isPrepaid: payType === "pay_now",
  };
}

const anotherTimeFor = (services: readonly string[]) =>
  `Please choose another time for ${services.join(", ")}. The one you chose is fully booked.`;

const priceChanged = "The price of your order has changed. Please check it again.";

const notKnown = "We don’t know yet whether your order is placed. Check My Orders before you order again.";

/** An order that was found in the list, as its lost answer would have told of it. */
const asAnswered = ({ id, job_id, order_code }: ListedOrder): Orders => ({
  ...{ code: 200, message: undefined, payment: undefined },
  ...{ job_id, order_code, order: { id, code: order_code, job: { id: job_id } } },
});
