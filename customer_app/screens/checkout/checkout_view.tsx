import { when } from "mobx";
import { observer } from "mobx-react-lite";
import { soon } from "toolkit/ask_again.ts";
import { follow } from "toolkit/follow.ts";
import { carryOn } from "toolkit/unfinished.ts";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { TextArea } from "toolkit/ui/text_area.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import chevron from "../../assets/svgs/ic_chevron_right.svg";
import deleteIcon from "../../assets/svgs/ic_delete.svg";
import noteIcon from "../../assets/svgs/ic_file_edit.svg";
import homeIcon from "../../assets/svgs/ic_home.svg";
import shieldIcon from "../../assets/svgs/ic_shield_check.svg";
import { EmiCalculation } from "../../utils/emi_calculation.ts";
import { CheckoutRefresh, EventBusUtils, OnCartChange } from "../../utils/event_bus_utils.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { GuestUserLoginManager } from "../../utils/guest_user_login_manager.tsx";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { SnackBarUtils } from "../../utils/snack_bar_utils.ts";
import { FromWhere } from "../../widgets/bills_data.ts";
import { BillsView } from "../../widgets/bills_view.tsx";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { takesNewPrice } from "../../widgets/new_price.tsx";
import { CommonEMIView } from "../../widgets/common_emi_view.tsx";
import { EndMark } from "../../widgets/end_mark.tsx";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import { OrderDataManager } from "../orderjourney/order_data_manager.ts";
import { OrderJourneyManager } from "../orderjourney/order_journey_manager.tsx";
import { changeSince, newPriceSince, orderShown } from "../orderjourney/order_shown.ts";
import { PriceDataManager } from "../orderjourney/price_data_manger.ts";
import { ServiceDataManager } from "../orderjourney/service_data_manager.ts";
import { AddonServiceList } from "./addons/addon_service_list.tsx";
import { CartView } from "./cart/cart_view.tsx";
import { EmptyCartScreen } from "./cart/empty_cart_screen.tsx";
import { logBeginCheckout, logScrolledToBottom } from "./checkout_events.ts";
import { CheckoutPresenter } from "./checkout_presenter.tsx";
import { PromoAddView, PromoAddViewState } from "./promo/promo_add_view.tsx";
import { CheckoutTotalView } from "./widgetes/checkout_total_view.tsx";

/** As long as nothing is ordered, prices may be a little older. */
const aWhile = { olderThanMs: 60_000 };

class CheckoutViewState implements ViewState {
  isLoading = false;
  isCheckingPromo = false;
  isEmiAvailable = false;
  isTyping = false;
  /** Stays 1 once the customer has looked at the addresses. */
  private isAddressChanged: 0 | 1 = 0;
  /** A second tap does nothing while the first one is looked into. */
  private isBusy = false;
  readonly promo: PromoAddViewState;
  readonly presenter: CheckoutPresenter;
  private readonly context: ViewContext;

  constructor(context: ViewContext) {
    this.context = context;
    this.presenter = new CheckoutPresenter(this.showLoader);
    this.promo = new PromoAddViewState(context, this.showPromoCheck);
    observeState(this);
  }

  initState(): void {
    const bus = EventBusUtils.getInstance();
    this.context.whenGone(bus.on(CheckoutRefresh, ({ isTrue }) => isTrue && this.refresh()));
    this.context.keepFresh(this.readAnew);
    this.updateData();
    logBeginCheckout();
    void this.load();
  }

  dispose(): void {
    CartDataManager.instance.orders.close(this.context);
    void CartDataManager.instance.updateCart();
  }

  private async load(): Promise<void> {
    await this.presenter.init();
    if (!this.context.mounted) return;
    this.updateData();
    void CartDataManager.instance.readPrices(aWhile).then(this.updateData);
    await this.promo.start();
  }

  /** Another phone may have changed or ordered it. What is being typed here stays. */
  private async readAnew(): Promise<void> {
    await CartDataManager.instance.syncCart();
    await CartDataManager.instance.readPrices(aWhile);
    EventBusUtils.getInstance().fire(new CheckoutRefresh());
  }

  /** The cart, and what it depends on. */
  async loadAgain(): Promise<void> {
    await this.presenter.loadCart();
    if (!this.context.mounted) return;
    this.updateData();
    await this.promo.loadAgain();
  }

  showLoader = (isLoading: boolean): void => {
    if (this.context.mounted) this.isLoading = isLoading;
  };

  showPromoCheck = (isChecking: boolean): void => {
    if (this.context.mounted) this.isCheckingPromo = isChecking;
  };

  /** Works everything out anew that follows from the lines. */
  private updateData(): void {
    if (this.context.isSeen) CartDataManager.instance.orders.open(this.context);
    CartDataManager.instance.deselectUnavailableCart();
    PriceDataManager.instance.calculateTotalPrices();
    void this.checkEmiAvailability();
  }

  private refresh(): void {
    this.updateData();
    void CartDataManager.instance.updateCart();
  }

  private async checkEmiAvailability(): Promise<void> {
    this.isEmiAvailable = await EmiCalculation.emiCheck(PriceDataManager.instance.availableTotals.discountedTotal);
  }

  /** An inspection costs nothing yet and is ordered all the same. */
  get hasServicePrice(): boolean {
    return PriceDataManager.instance.availableTotals.discountedTotal > 0 || ServiceDataManager.instance.haveInspectionService();
  }

  async clearCart(): Promise<void> {
    await CartDataManager.instance.clearCartAlert(() => EventBusUtils.getInstance().fire(new OnCartChange("remove")));
  }

  changeAddress(): Promise<void> {
    return this.once(() => this.openAddresses());
  }

  /** On to the payment, once the cart service holds exactly what the screen shows. */
  proceed(): Promise<void> {
    return this.once(() => this.goToPayment());
  }

  private async once(work: () => Promise<void>): Promise<void> {
    if (this.isBusy) return;
    this.isBusy = true;
    try {
      await work();
    } finally {
      this.isBusy = false;
      this.showLoader(false);
    }
  }

  private async openAddresses(): Promise<void> {
    if (!(await SharedPreference.isLoggedIn())) return this.askToSignIn();
    this.presenter.navigateToDeliveryAddress();
    this.isAddressChanged = 1;
    EventsTracker.setLogForAddNewAddress({ address_name: OrderDataManager.instance.selectedAddress?.address });
  }

  private async askToSignIn(): Promise<void> {
    await GuestUserLoginManager.instance.showDialog({ fromClassRoute: "checkout" });
  }

  setTyping(isTyping: boolean): void {
    this.isTyping = isTyping;
  }

  writeNote(note: string): void {
    OrderDataManager.instance.writeNote(note);
  }

  private async goToPayment(): Promise<void> {
    if (!(await SharedPreference.isLoggedIn())) return this.askToSignIn();
    this.showLoader(true);
    await soon(when(() => !this.isCheckingPromo));
    if (!this.context.isSeen) return;
    if (this.isCheckingPromo) return SnackBarUtils.showError("Please wait, checking promo code");
    if (!(await this.promo.mayGoWithoutOffers())) return;
    const shown = orderShown();
    const { selectedPromotion } = OrderDataManager.instance;
    const refusal = await this.bringUpToDate();
    if (!this.context.isSeen) return;
    if (refusal) {
      const change = changeSince(shown);
      // An order whose end nobody knew may have taken it.
      if (change) void carryOn();
      return SnackBarUtils.showError(change ?? refusal);
    }
    if (!(await this.promo.recheck(selectedPromotion, { isAnew: true })) || !this.context.isSeen) return;
    const { success, message } = CartDataManager.instance.checkCartData();
    const problem = changeSince(shown) ?? (success ? undefined : message);
    if (problem) return SnackBarUtils.showError(problem);
    const now = newPriceSince(shown);
    this.showLoader(false);
    if (now !== undefined && !(await takesNewPrice(this.context, { shown: shown.total, now }))) return;
    if (OrderJourneyManager.showOrderAmountLimitDialog()) return;
    const categories = CartDataManager.instance.selectedCategories.flatMap(({ id }) => id ?? []);
    this.presenter.navigateToPaymentScreen(this.isAddressChanged, categories);
  }

  /** The cart service takes what is shown, and tells what it knows better. Gives why it couldn't. */
  private async bringUpToDate(): Promise<string | undefined> {
    const cart = CartDataManager.instance;
    const prices = cart.readPrices();
    // The header first: reading the cart would bring back the old one.
    for (const step of [() => cart.updateCart(), () => cart.getCartFromApi(), () => prices, () => cart.prepareOrder()]) {
      const { success, message } = await step();
      if (!success) return message;
    }
    this.updateData();
    return undefined;
  }
}

/** The cart before the payment: a page of its own, and the shell's Cart tab. */
export const CheckoutView = observer(function CheckoutView() {
  const state = useViewState((context) => new CheckoutViewState(context));
  const count = CartDataManager.instance.getCartCount;
  const deleteButton = (
    <IconButton label="Clear cart" onTap={() => void state.clearCart()}>
      <img src={deleteIcon} alt="" width={24} height={24} />
    </IconButton>
  );
  return (
    <Page
      appBar={CommonAppBar.getAppBarWithExtraView(`My cart ${count ? `(${count})` : ""}`, {
        menu: count > 0 && deleteButton,
      })}
      className="bg-surface"
      bottom={count > 0 && <CheckoutTotalView onProceed={() => void state.proceed()} isTyping={state.isTyping} />}
      overlay={<LoadingViewTransparent isVisible={state.isLoading} />}
    >
      {count ? <CheckoutBody state={state} /> : <NoCart state={state} />}
    </Page>
  );
});

/** An empty cart is only called so when nothing can be missing. */
const NoCart = observer(function NoCart({ state }: { state: CheckoutViewState }) {
  if (CartDataManager.instance.isComplete) return <EmptyCartScreen />;
  return <ErrorView title="Your cart couldn’t be loaded" onRetry={() => void state.loadAgain()} />;
});

const CheckoutBody = observer(function CheckoutBody({ state }: { state: CheckoutViewState }) {
  const disclaimer = follow(ServiceDataManager.instance).currentCategory?.disclaimer?.trim();
  return (
    <>
      {!CartDataManager.instance.isComplete && (
        <RetryLine text="Some of your services may be missing" onRetry={() => void state.loadAgain()} />
      )}
      <ContactTile onTap={() => void state.changeAddress()} />
      <CartView onLoading={state.showLoader} />
      <AddonServiceList />
      {state.hasServicePrice && (
        <div className="flex flex-col gap-2">
          {BillsView.checkout(FromWhere.NEW_CHECKOUT)}
          {state.isEmiAvailable && (
            <div className="px-4 py-1">
              <CommonEMIView />
            </div>
          )}
          <PromoAddView state={state.promo} />
        </div>
      )}
      {disclaimer && (
        <section className="mt-2 bg-white p-4">
          <span className="flex min-h-6 w-fit min-w-[50px] items-center justify-center rounded px-2 bg-warning text-xs font-semibold text-white">
            NOTE
          </span>
          <p className="mt-2 text-sm/[1.5] text-ink-soft">{disclaimer}</p>
        </section>
      )}
      <OrderNote state={state} />
      <TermsLine presenter={state.presenter} />
      <EndMark onReached={logScrolledToBottom} />
    </>
  );
});

const ContactTile = observer(function ContactTile({ onTap }: { onTap: () => void }) {
  const { contactName, contactMobile, selectedAddress } = OrderDataManager.instance;
  return (
    <button type="button" className="mb-2 flex w-full items-center gap-3 bg-white p-4 text-left active:bg-surface" onClick={onTap}>
      <img src={homeIcon} alt="" width={32} height={32} />
      <span className="min-w-0 flex-1">
        <span className="block text-sm font-semibold text-ink">
          {contactName || contactMobile ? (
            <>
              {contactName} <span className="whitespace-nowrap">({contactMobile})</span>
            </>
          ) : (
            "Guest User"
          )}
        </span>
        <span className="mt-0.5 line-clamp-2 text-sm text-ink-muted">{selectedAddress?.address ?? "No Address Selected"}</span>
      </span>
      <img src={chevron} alt="" width={16} height={16} />
    </button>
  );
});

const OrderNote = observer(function OrderNote({ state }: { state: CheckoutViewState }) {
  const note = OrderDataManager.instance.additionalInfo ?? "";
  return (
    <section className="mt-2 bg-white p-4">
      <h2 className="mb-3 flex items-center gap-2 font-semibold text-ink">
        <img src={noteIcon} alt="" width={24} height={24} />
        Add notes
      </h2>
      <TextArea
        aria-label="Add notes"
        placeholder="Write comment here...."
        className="h-28"
        enterKeyHint="done"
        value={note}
        onChanged={(text) => state.writeNote(text.replaceAll(/[\r\n]+/g, " "))}
        onKeyDown={(event) => {
          if (event.key !== "Enter") return;
          event.preventDefault();
          event.currentTarget.blur();
        }}
        onFocus={() => state.setTyping(true)}
        onBlur={() => {
          state.setTyping(false);
          void CartDataManager.instance.updateCart();
        }}
      />
    </section>
  );
});

function TermsLine({ presenter }: { presenter: CheckoutPresenter }) {
  const link = "reach relative font-medium text-success underline";
  return (
    <p className="mt-2 flex items-start gap-2 bg-white p-4 text-xs/[1.6] text-ink-muted">
      <img src={shieldIcon} alt="" width={20} height={20} />
      <span>
        By placing order, I agree to the{" "}
        <button type="button" className={link} onClick={presenter.goToTerms}>
          Terms & conditions
        </button>{" "}
        and{" "}
        <button type="button" className={link} onClick={presenter.goToPolicy}>
          Privacy policy
        </button>
      </span>
    </p>
  );
}
