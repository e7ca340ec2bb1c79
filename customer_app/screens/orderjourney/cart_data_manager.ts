import { follow } from "toolkit/follow.ts";
import { inTurn } from "toolkit/in_turn.ts";
import { toNonNullInt } from "toolkit/model.ts";
import { ofSession } from "toolkit/session.ts";
import clearCartPicture from "../../assets/images/clear_cart_alert.svg";
import type { Address } from "../../models/address_list_response.ts";
import type { Addon } from "../../models/option_prices.ts";
import type { ValidPromotions } from "../../models/order_promo_list_response.ts";
import type { PayType, PlaceOrderBody } from "../../models/place_order/place_order_body.ts";
import type { Slots } from "../../models/schedule_response.ts";
import type { Category, Service } from "../../models/service_list_response.ts";
import { CheckoutRefresh, EventBusUtils, OnCartChange, PromoListRefresh } from "../../utils/event_bus_utils.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { signedIn } from "../../utils/signed_in.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { SnackBarUtils } from "../../utils/snack_bar_utils.ts";
import { CommonModalBottomSheetUtils } from "../../widgets/common_modal_bottom_sheet_utils.tsx";
import { keyOf, type LineKey } from "./cart_comparison.ts";
import { type OrderKey, wordAnew } from "./cart_decisions.ts";
import { CartLines } from "./cart_lines.ts";
import { CartMergeManager } from "./cart_merge_manager.ts";
import { cartInTurn, CartMirror } from "./cart_mirror.ts";
import { CartOnPhone } from "./cart_on_phone.ts";
import { CartOrders } from "./cart_orders.ts";
import { type CartInfo, type CartResult, OrderJourneyType, type PriceModel } from "./datamodel/model_classes_for_oder.ts";
import { isGuestCartLeft, takeGuestCart } from "./guest_carts.ts";
import { newLine, priceOf, showPrice, takeOffer } from "./line_prices.ts";
import { OrderDataManager } from "./order_data_manager.ts";
import { isSameOption } from "./price_calculation.ts";
import { PriceDataManager } from "./price_data_manger.ts";
import { ScheduleDataManager } from "./schedule_data_manager.ts";
import { ServiceDataManager } from "./service_data_manager.ts";

/**
 * The customer's cart. Every change is there when the call returns; the promise it gives waits for the cart
 * service, which keeps it.
 */
export class CartDataManager extends CartLines {
  static get instance(): CartDataManager {
    return ofSession(CartDataManager);
  }

  private readonly phone = new CartOnPhone((lines) => {
    this.changed(...lines);
    PriceDataManager.instance.calculateTotalPrices();
  });
  readonly orders = new CartOrders(this.phone, () => this.mirror.wantedCart);
  private readonly mirror = new CartMirror(this.phone, this.orders);

  protected get shown(): readonly CartInfo[] {
    return this.phone.shown;
  }

  /** What the cart service is known to hold. */
  get cart() {
    return follow(this).mirror.cart;
  }

  get cartId(): string | undefined {
    return this.cart?.id;
  }

  /** The order that the screens show: what is decided now is decided for it. */
  get order(): OrderKey {
    return this.orders.key;
  }

  /** False when there may be more in the cart than is shown: not all of it could be loaded. */
  get isComplete(): boolean {
    return follow(this).mirror.isComplete;
  }

  /** Sends what has changed. A failure is shown; the next change sends it again. */
  private async send(): Promise<void> {
    const { success, message } = await this.mirror.settle();
    if (!success) return SnackBarUtils.showError(message);
    await this.bringBack();
  }

  // ---- What the cart service says

  /**
   * Reads the cart. Lines that the customer has changed since stay and are sent; those that the service no
   * longer has were ordered, and go. A failed call changes nothing.
   */
  async getCartFromApi({ clearLocal = true } = {}): Promise<CartResult> {
    const customer = await signedIn();
    if (customer) {
      const merged = await this.merge(async () => this.mirror.isGuests || isGuestCartLeft(customer.id));
      if (!merged.success) {
        await this.bringBack();
        return merged;
      }
    }
    const result = await this.mirror.reload();
    this.changed();
    await this.bringBack();
    if (result.success && clearLocal && !this.cart && !this.shown.length) void this.clearCart();
    return result;
  }

  /** For screens that show what the cart holds of a service. */
  async readOnce(): Promise<void> {
    if (!this.mirror.wasRead) await this.syncCart();
  }

  /**
   * Lines take prices and services as they are now: they were read when the customer chose, maybe hours ago. Fails when those
   * of a selected line can't be read.
   */
  async readPrices(age?: { olderThanMs: number }): Promise<CartResult> {
    const services = ServiceDataManager.instance;
    const categoryIds = [...new Set(this.shown.flatMap(({ categoryId }) => categoryId ?? []))];
    const areRead = await Promise.all(categoryIds.map((categoryId) => services.refreshCategory(categoryId, age)));
    const isUnclear = categoryIds.some((categoryId, at) => !areRead[at] && this.isCategorySelected(categoryId));
    return isUnclear ? { success: false, message: "The prices couldn’t be checked. Please try again." } : { success: true, message: "success" };
  }

  /** Makes phone and service agree. */
  async syncCart(): Promise<void> {
    await this.getCartFromApi({ clearLocal: false });
  }

  /** Sends contact, address, payment method and note, after all lines. */
  updateCart(): Promise<CartResult> {
    return this.mirror.updateHeader();
  }

  /** The customer has corrected their name. Where somebody else takes the order, theirs stays. */
  async renameContact(before: string, name: string): Promise<void> {
    await this.syncCart();
    await wordAnew(this.cartId, (said) => (said.contactName === before ? { ...said, contactName: name } : said));
    await this.updateCart();
  }

  /** The contact is the customer, unless another was named. */
  async nameContact(): Promise<void> {
    const [name, mobile] = [await SharedPreference.getValue("user_name"), await SharedPreference.getValue("phone")];
    await wordAnew(this.cartId, ({ contactName, contactMobile, ...said }) => ({
      ...said,
      contactName: contactName || (name ?? undefined),
      contactMobile: contactMobile || (mobile ?? undefined),
      isContactSuggested: !contactName || (contactName === name && contactMobile === mobile),
    }));
  }

  /**
   * To be awaited before an order is placed: the service orders what it holds as selected, so it must hold
   * exactly what the screen shows. Lines whose time has passed are deselected. `order` places it: as long as that takes,
   * the service hears of no other change.
   */
  prepareOrder(order?: () => Promise<unknown>): Promise<CartResult> {
    this.updateScheduleAvailable();
    this.deselectUnavailableCart();
    return this.mirror.settleForOrder(order);
  }

  /** What earlier calls have left to do is known only when it is this one's turn. */
  private async merge(isNeeded: () => Promise<boolean>): Promise<CartResult> {
    if (this.mirror.isGuests) {
      const customer = await signedIn();
      // Before anything is awaited from the service: they may sign out meanwhile.
      if (customer) await takeGuestCart(customer.id);
      // What the guest's cart lacks is added first.
      await this.mirror.reload();
    }
    return cartInTurn(async () => {
      if (!(await isNeeded())) return { success: true, message: "No guest cart to merge" };
      const result = await CartMergeManager.instance.mergeGuestCartWithCustomerCart(this.mirror.cart?.id);
      await this.mirror.merged(result.success);
      return result;
    });
  }

  /** Moves the guest's cart to the customer who has signed in. */
  async mergeGuestCartWithCustomerCart(): Promise<CartResult> {
    const result = await this.merge(async () => true);
    if (result.success) await this.syncCart();
    else SnackBarUtils.showError("Your cart could not be moved to your account yet. We will try again.");
    // Wherever the cart is, the order is the customer's now, and so are the offers.
    await this.nameContact();
    const bus = EventBusUtils.getInstance();
    if (result.success) bus.fire(new CheckoutRefresh());
    bus.fire(new PromoListRefresh());
    return result;
  }

  // ---- Changes of lines

  /** Fills in an address for who has chosen none. */
  async suggestAddress(address: Address): Promise<void> {
    await this.orders.suggest(address);
    await this.updateCart();
  }

  /** Puts so many of the service into the cart; none takes it out. */
  updateFixedServicePrice(service: Service, quantity: number): Promise<void> {
    return this.setQuantity(service, [], quantity);
  }

  /** The same for one combination of answers. Without a price it can't be added. */
  async updateOptionServicePrice(service: Service, option: number[], quantity: number): Promise<void> {
    if (quantity !== this.getOptionCartQty(service, option)) await this.setQuantity(service, option, quantity);
  }

  private async setQuantity(given: Service, option: number[], quantity: number): Promise<void> {
    const identity = { serviceId: given.id, position: given.servicePosition };
    const service = ServiceDataManager.instance.getServiceWithPosition(given.category_id, identity) ?? given;
    const model = priceOf(service, option, quantity);
    if (!model) return;
    const wasHidden = this.phone.isHidden;
    this.phone.unhide();
    const line = this.shown.find(
      (line) => line.categoryId === service.category_id && line.serviceId === service.id && isSameOption(line.option, option),
    );
    if (line && wasHidden) this.mirror.expectAnew(line);
    showPrice(service, model);
    let sent: Promise<void> | undefined;
    if (line) sent = quantity > 0 ? this.updateCartItem(model, option, line) : this.removeCartItem(line);
    else if (quantity > 0) sent = this.addCartItem(newLine(service, option, model));
    PriceDataManager.instance.calculateTotalPrices({ categoryId: service.category_id });
    await sent;
  }

  /** What is added while a few services are being ordered belongs to them. */
  addCartItem(line: CartInfo): Promise<void> {
    if (this.isOrderNowCartAvailable()) line.orderJourneyType = OrderJourneyType.orderNow;
    this.phone.lines.push(line);
    this.changed(line);
    this.orders.join(line);
    return this.send();
  }

  updateCartItem(priceModel: PriceModel | undefined, option: number[], line: CartInfo): Promise<void> {
    line.quantity = priceModel?.cartQty ?? line.quantity;
    line.option = option;
    line.priceModel = priceModel;
    this.changed(line);
    return this.send();
  }

  /** Takes the line out, and the add-ons that came with its service and no other. */
  removeCartItem(line: CartInfo): Promise<void> {
    const addon = this.getAddonFromSelectedCart(line.serviceId);
    const wasOrderedNow = this.isOrderNowCartAvailable();
    this.phone.remove(line);
    this.orders.followLines();
    this.changed(line);
    this.removeRelatedAddons(addon?.service_id);
    return wasOrderedNow && !this.isOrderNowCartAvailable() ? this.showWaiting() : this.send();
  }

  /** Nothing is left of what was ordered at once: an open checkout shows what has waited. */
  private showWaiting(): Promise<void> {
    const sent = this.setCartsForAddToCart();
    if (this.shown.length) {
      EventBusUtils.getInstance().fire(new OnCartChange("add"));
      EventBusUtils.getInstance().fire(new CheckoutRefresh());
    }
    return sent;
  }

  private removeRelatedAddons(serviceId: number | undefined): void {
    const services = this.selectedServices;
    if (serviceId === undefined || services.some(({ addon }) => addon?.service_id === serviceId)) return;
    if (!services.some(({ id, is_add_on }) => id === serviceId && is_add_on === 1)) return;
    for (const line of this.getCartListFromServiceId(serviceId)) void this.removeCartItem(line);
  }

  /** The category has been loaded anew: its lines take the prices of now. */
  updateOffer(categoryId: number): void {
    const changed = this.phone.lines.filter((line) => line.categoryId === categoryId && takeOffer(line));
    if (!changed.length) return;
    this.changed(...changed);
    PriceDataManager.instance.calculateTotalPrices({ categoryId });
  }

  /**
   * Takes the cart from the screens and forgets what belongs to its order. It comes back when it is read again or
   * something is added, unless it is cleared from the server too. While a few services are ordered at once, only those are.
   */
  async clearCart({ clearFromServer = false } = {}): Promise<void> {
    if (clearFromServer && this.isOrderNowCartAvailable() && this.phone.hasOthers(this.cart?.cartItems)) {
      await Promise.all(this.getOrderNowCarts().map((line) => this.removeCartItem(line)));
      return;
    }
    const lines = [...this.shown];
    this.orders.end();
    if (clearFromServer) this.mirror.discard();
    else this.phone.hide();
    PriceDataManager.instance.clearCart();
    OrderDataManager.instance.clearOrderData({ hasCart: !clearFromServer && (this.cart !== undefined || lines.length > 0) });
    ServiceDataManager.instance.clearSelectedServiceData();
    this.changed(...lines);
    await this.send();
  }

  /** Asks first. Gives true when the customer has emptied the cart. */
  async clearCartAlert(onClear: () => unknown): Promise<boolean> {
    const events = this.eventValues();
    const isCleared = await CommonModalBottomSheetUtils.showDialogue({
      title: "Confirm clear cart",
      message: "Are you sure you want to clear out the cart?",
      image: clearCartPicture,
      buttonText: "Yes, Sure",
      action: (close) => {
        void this.clearCart({ clearFromServer: true });
        onClear();
        close(true);
      },
      bottomButtonText: "Not Now",
      onTapBottomButton: (close) => close(),
    });
    if (isCleared !== true) return false;
    EventsTracker.logForClearCartConfirmation({ ...events, medium: "_ServiceListViewState" });
    return true;
  }

  logEventForLanding(): void {
    EventsTracker.setLogForCartLanding(this.eventValues());
  }

  private eventValues() {
    const { discountedTotal, itemCount } = PriceDataManager.instance.availableTotals;
    const { currentCategory } = ServiceDataManager.instance;
    return {
      source: "CartDataManager",
      cart_amount: discountedTotal,
      cart_quantity: itemCount,
      secondary_category_id: currentCategory?.id ?? 0,
      secondary_category_name: currentCategory?.name ?? "",
    };
  }

  /** The same day and time for every line of the service that is being ordered. */
  updateAllCartScheduleFromServiceId(serviceId: number | undefined, date: string, slot: Slots): void {
    const lines = this.counting.filter((line) => line.serviceId === serviceId);
    if (!lines.length) return;
    for (const line of lines) Object.assign(line, { scheduleDate: date, slot });
    const missed = lines.filter((line) => !line.isScheduleAvailable);
    this.updateScheduleAvailable();
    // Whoever gives a service a new time wants it.
    for (const line of missed) line.isSelected = this.checkAvailabilityForCart(line);
    this.changed(...lines);
    void this.send();
    if (!missed.some((line) => line.isSelected)) return;
    EventBusUtils.getInstance().fire(new OnCartChange("add"));
    EventBusUtils.getInstance().fire(new CheckoutRefresh());
  }

  // ---- Selection

  /** All lines, or all of those that are being ordered at once. */
  selectAllItems(isSelected: boolean): Promise<void> {
    const isNow = this.isOrderNowCartAvailable();
    this.select((line) => (isNow && line.orderJourneyType !== OrderJourneyType.orderNow ? line.isSelected : isSelected));
    return this.send();
  }

  /** Selects whatever can be ordered. */
  updateCartSelectStatus(): Promise<void> {
    this.updateCartSelection();
    return this.send();
  }

  /**
   * Only these services, or these of their answers, are to be ordered now. The others wait, deselected. Who has begun to order them
   * at once before finds for whom, and where.
   */
  async setCartsForOrderNow(serviceIds: readonly number[], { optionArrays = [] }: { optionArrays?: readonly number[][] } = {}): Promise<void> {
    await this.orderAtOnce(this.getCartListFromServiceIdList(serviceIds, optionArrays));
    return this.sendSelection();
  }

  /**
   * The same for what is left of one that was sent and couldn't be placed, once the cart has been read. False when nothing is. The cart
   * service hears of it later.
   */
  async orderAtOnceAgain(services: readonly LineKey[]): Promise<boolean> {
    const left = this.shown.filter((line) => services.includes(keyOf(line)));
    this.updateScheduleAvailable();
    if (!left.length) return false;
    await this.orderAtOnce(left);
    void this.sendSelection();
    return true;
  }

  private orderAtOnce(lines: readonly CartInfo[]): Promise<void> {
    return inTurn("order at once", async () => {
      this.orders.end();
      for (const line of lines) line.orderJourneyType = OrderJourneyType.orderNow;
      if (lines.length) this.orders.begin();
      await this.nameContact();
    });
  }

  /** What waits in the cart is ordered with the few, in the quantity that it has there. False when there is nothing of it. */
  orderWaiting(service: Service, option: readonly number[]): boolean {
    const line = this.getCartListFromServiceId(service.id).find((line) => isSameOption(line.option, option));
    if (!line || !this.isOrderNowCartAvailable()) return false;
    line.orderJourneyType = OrderJourneyType.orderNow;
    // The customer may have chosen another time for it just now.
    const { scheduleDate = line.scheduleDate, scheduleSlot = line.slot } = service;
    Object.assign(line, { scheduleDate, slot: scheduleSlot });
    this.updateScheduleAvailable();
    line.isSelected = this.checkAvailabilityForCart(line);
    this.changed(line);
    this.orders.join(line);
    void this.send();
    return true;
  }

  /** Back to the ordinary cart. */
  async setCartsForAddToCart(): Promise<void> {
    this.orders.end();
    await this.sendSelection();
  }

  /** What was ordered at once may have gone elsewhere, and to somebody else: the cart service hears again what was chosen for the cart. */
  private async bringBack(): Promise<void> {
    if (!this.cart || this.orders.isAtOnce) return;
    await this.nameContact();
    if (!this.orders.isCopied) await this.updateCart();
  }

  private sendSelection(): Promise<void> {
    this.changed(...this.shown);
    return this.updateCartSelectStatus();
  }

  // ---- Services of the lines

  get selectedCategories(): Category[] {
    const services = ServiceDataManager.instance;
    const ids = new Set(this.getSelectedCartList().map((line) => line.categoryId));
    return [...services.inCartServices.keys()].flatMap((id) => (ids.has(id) ? (services.getCategory(id) ?? []) : []));
  }

  get selectedServices(): Service[] {
    const { inCartServices } = ServiceDataManager.instance;
    return this.selectedCategories.flatMap(({ id }) => inCartServices.get(id!) ?? []);
  }

  getAddonFromSelectedCart(serviceId: number | undefined): Addon | undefined {
    return this.selectedServices.find(({ id }) => id === serviceId)?.addon;
  }

  /** The add-ons to offer with what is selected. */
  getAddonServicesFromSelectedCartCategory(): Service[] {
    const offered = new Set(this.selectedServices.map(({ addon }) => addon?.service_id));
    return this.selectedCategories
      .flatMap(({ id }) => ServiceDataManager.instance.servicesByCategory.get(id!) ?? [])
      .filter(({ id, is_add_on }) => is_add_on === 1 && offered.has(id));
  }

  // ---- Placing the order

  /** The selected one, as long as something of its category is ordered. */
  get promotion(): ValidPromotions | undefined {
    const { selectedPromotion } = OrderDataManager.instance;
    return selectedPromotion && this.isCategorySelected(selectedPromotion.category_id) ? selectedPromotion : undefined;
  }

  /** Whether the cart can be ordered; the text says what is missing. */
  checkCartData(): CartResult {
    const order = OrderDataManager.instance;
    const missing = (message: string): CartResult => ({ success: false, message });
    if (!this.cartId) return missing("Cart not found");
    if (!this.cart?.cartItems?.length) return missing("Cart is empty");
    if (!order.selectedAddress?.id) return missing("Please select a valid address");
    order.paymentMethod ??= "cod";
    if (order.contactName === undefined) return missing("Please enter your name");
    if (order.contactMobile === undefined) return missing("Please enter your mobile number");
    return { success: true, message: "Cart data is valid" };
  }

  async createPlaceOrderBody(payType: PayType): Promise<PlaceOrderBody> {
    const lines = this.getSelectedCartList();
    for (const { categoryId } of lines) ScheduleDataManager.instance.forget(categoryId);
    void this.orders.confirm(lines);
    const itemIds = lines.flatMap(({ cartItemId }) => cartItemId ?? []);
    this.mirror.expectToLeave(itemIds);
    const customer = await signedIn();
    const { paymentMethod } = OrderDataManager.instance;
    const { promotion } = this;
    return {
      cart_id: this.cartId ?? "",
      customer: toNonNullInt(customer?.id ?? ""),
      remember_token: customer?.token ?? null,
      payment_method: paymentMethod,
      cart_detail_ids: itemIds,
      pay_type: payType,
      promo_codes: promotion && [{ category_id: promotion.category_id, voucher: promotion.id }],
    };
  }
}

ServiceDataManager.cart = PriceDataManager.cart = () => CartDataManager.instance;
OrderDataManager.orders = () => CartDataManager.instance.orders;
