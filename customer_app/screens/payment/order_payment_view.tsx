import { when } from "mobx";
import { observer } from "mobx-react-lite";
import { taka } from "toolkit/amounts.ts";
import { soon } from "toolkit/ask_again.ts";
import { snackBar, toast } from "toolkit/messages.tsx";
import { tellNews } from "toolkit/news.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import { openWalletForPayment } from "zelvo_pay_sdk/index.ts";
import { wayToCart } from "../../deeds/ways.tsx";
import type { Payments } from "../../models/payment_methods_response.ts";
import { PayType } from "../../models/place_order/place_order_body.ts";
import unclearPicture from "../../assets/svgs/pending_payment.svg";
import { OrderDetailsRepository } from "../../repository/order_details_repository.ts";
import { CheckoutRefresh, EventBusUtils, HomeRefresh } from "../../utils/event_bus_utils.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { SnackBarUtils } from "../../utils/snack_bar_utils.ts";
import { canMove } from "../../utils/unpaid_visits.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { AdAnalytics } from "../ad_banner/ad_anlytics.ts";
import type { GroupedAds } from "../ad_banner/model/ad_banner_response.ts";
import type { LineKey } from "../orderjourney/cart_comparison.ts";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import { LandingView } from "../screens.tsx";
import { chooseAnotherTime } from "../support/another_time.tsx";
import { waiveEarlier } from "./earlier_payments.ts";
import { GoToWalletSheet } from "./go_to_wallet_sheet.tsx";
import { MissedView } from "./missed_view.tsx";
import { known, OrderPayment, type PaymentOrigin } from "./order_payment.ts";
import { OrderPaymentMainView } from "./order_payment_main_view.tsx";
import { OrderPaymentPresenter, type Placement } from "./order_payment_presenter.ts";
import { PaymentBottomView } from "./payment_bottom_view.tsx";
import { logPaymentLanding, logPlacement } from "./payment_events.ts";
import { zelvoCredit, zelvoPay } from "./payment_methods.ts";
import { makePayment } from "./payment_roads.ts";

export interface OrderPaymentViewProps {
  from: PaymentOrigin;
  /** What is to be paid. None as long as nothing is ordered. */
  jobIds?: (number | null)[];
  orderCodes?: (string | null)[];
  orderIds?: (number | null)[];
  categoryIds: (number | null)[];
  /** What the customer was shown for it when it was ordered. */
  shownTotal?: number;
  /** 0 or 1, like the next two. */
  isAddressChanged?: number;
  isScheduleChanged?: number;
  isSPChanged?: number;
  /** Opened to choose another time for what wasn’t paid before. */
  choosesTime?: boolean;
}

const flag = (value: number | undefined) => (value ? 1 : 0);

/** Takes the customer from the cart to a placed order, and from there to its payment. */
export class OrderPaymentViewState implements ViewState {
  readonly payment: OrderPayment;
  adBanners: GroupedAds | undefined = undefined;
  /** The home opens this with an id. Customers know their order by its code. */
  hasOrderCodes: boolean;
  /** What comes next on the way there is being found out, or the customer is on it. */
  isEnteringWallet = false;
  private readonly props: OrderPaymentViewProps;
  private readonly context: ViewContext;
  private readonly presenter: OrderPaymentPresenter;

  constructor(context: ViewContext, props: OrderPaymentViewProps) {
    this.context = context;
    this.props = props;
    this.presenter = new OrderPaymentPresenter(context);
    this.payment = new OrderPayment(context, {
      from: props.from,
      jobIds: known(props.jobIds),
      orderIds: known(props.orderIds),
      orderCodes: known(props.orderCodes),
      categoryIds: known(props.categoryIds),
    });
    this.hasOrderCodes = props.from !== "from Home";
    observeState(this);
  }

  initState(): void {
    const { context, payment } = this;
    context.guardBack(this.onBack);
    context.keepFresh(() => payment.page.refresh());
    context.whenGone(EventBusUtils.getInstance().on(CheckoutRefresh, this.leaveIfOrdered));
    void this.loadAdBanners();
    if (payment.beforeOrderPlace) this.presenter.readOrdersBefore();
    const loaded = payment.page.load();
    if (this.props.choosesTime) void loaded.then(this.chooseAnotherTime);
    const { shownTotal } = this.props;
    if (shownTotal !== undefined) void loaded.then(() => this.tellIfOther(shownTotal));
    if (!this.hasOrderCodes) void this.findOrderCodes();
    logPaymentLanding();
  }

  private async findOrderCodes(): Promise<void> {
    const { payment } = this;
    const replies = await Promise.all(payment.jobIds.map((jobId) => new OrderDetailsRepository().getOrderDetail({ jobId })));
    const codes = known(replies.map((reply) => (reply.ok ? reply.data.job?.order_code : undefined)));
    if (!codes.length) return;
    payment.orderCodes = codes;
    this.hasOrderCodes = true;
  }

  private async loadAdBanners(): Promise<void> {
    const ads = await this.presenter.getAdBanner();
    if (!this.context.mounted) return;
    this.adBanners = ads;
    void AdAnalytics.triggerLoadAdEvent([...ads.values()].flat());
  }

  onPaymentSelected(method: Payments): void {
    this.payment.choice.select(method);
    toast.dismiss();
    if (method.method_name === zelvoCredit) EventsTracker.setLogForPurchaseZelvoCredit();
  }

  setPaymentMethod(): void {
    this.onPaymentSelected({ name: "Zelvo Pay", asset: "zelvo_pay", method_name: zelvoPay });
  }

  /** The first tap finds out whose wallet it is; who has none is shown the way to one by the next. */
  async enterWallet(): Promise<void> {
    const { payment, context } = this;
    if (payment.wallet?.isUnreachable || payment.wallet?.signedOutBecause) {
      this.isEnteringWallet = true;
      await payment.wallet.checkRegistrationSteps(context).finally(() => (this.isEnteringWallet = false));
    } else if (payment.wallet) return void context.show("sheet", <GoToWalletSheet isPaidAtDoor={!payment.isPrepaid} />);
    else {
      const wallet = (payment.wallet = await openWalletForPayment(context));
      await when(() => !wallet.isPageLoading);
    }
    if (payment.isZelvoPayReady && context.mounted) this.setPaymentMethod();
  }

  /** It knows what became of a payment before. Back from the sign-in, the page looks again. */
  async askWallet(): Promise<void> {
    const { payment, context } = this;
    const wallet = (payment.wallet = await openWalletForPayment(context));
    await when(() => !wallet.isPageLoading);
    if (wallet.isUnreachable) toast.show("Your wallet can't be reached");
    // A wallet that has left this phone is found again by its number.
    else if (!wallet.hasWallet && context.isSeen) await wallet.checkRegistrationSteps(context);
  }

  /** What was said of the try before no longer holds. */
  tryAgain(): void {
    toast.dismiss();
    void this.payment.page.load();
  }

  /** Though nobody can tell what became of the payment before. */
  async payAnyway(): Promise<void> {
    await waiveEarlier(this.payment.jobIds);
    await this.payment.page.load();
  }

  /** For what wasn't paid before its time. */
  async chooseAnotherTime(): Promise<void> {
    const { context, payment } = this;
    const { missed } = payment;
    if (!context.isSeen || !missed || !canMove(missed)) return;
    await chooseAnotherTime(context, missed);
    // A page that tells of the new time has taken the place of the choice.
    if (!context.isSeen) await payment.page.load();
  }

  // ---- Ordering and paying

  async onPay(): Promise<void> {
    const { payment } = this;
    const { selectedPayment } = payment.choice;
    if (!selectedPayment) return;
    let confirmed = payment.confirm(selectedPayment);
    if (payment.beforeOrderPlace) {
      const isFree = !(payment.payableAmount > 0);
      const isAsShown = await this.placeOrder(isFree ? PayType.payLater : PayType.payNow);
      if (!isAsShown || isFree) return;
      confirmed = { ...confirmed, bill: payment.bill };
    }
    await makePayment(payment, confirmed);
  }

  async onCodConfirm(): Promise<void> {
    if (this.payment.beforeOrderPlace) await this.placeOrder(PayType.payLater);
  }

  /** True when all of the order is there, and costs what the customer was shown. */
  private async placeOrder(payType: PayType): Promise<boolean> {
    const { payment, presenter } = this;
    const shown = payment.payableAmount;
    let placement: Placement | undefined;
    const { atOnce } = CartDataManager.instance.order;
    await payment.page.act(async () => {
      placement = await presenter.placeOrder(payType);
      if (placement?.is !== "placed") return this.tellNotPlaced(placement);
      payment.placed(placement.orders, payType);
      // What was said of the try before no longer holds.
      snackBar.dismiss();
      this.logPlacement();
      const { isSomeRefused, left } = placement;
      // They read it before they can leave, or pay for the rest.
      if (isSomeRefused) this.tellNotOrdered((await soon(left)) ?? [], atOnce);
      else void left.then((services) => services.length && this.tellNotOrdered(services, atOnce));
    });
    return placement?.is === "placed" && !placement.isSomeRefused && !this.tellIfOther(shown);
  }

  private tellNotOrdered(services: readonly string[], atOnce: readonly LineKey[] | undefined): void {
    const message = services.length ? `Still in your cart: ${services.join(", ")}.` : "They are still in your cart.";
    const toDo = { title: "Some services could not be ordered", button: "Go to cart", go: wayToCart(atOnce) };
    void tellNews(this.context.navigator, [{ message, toDo }]);
  }

  /** A price can change until the very moment of the order: then the customer hears it. A taka more or less is rounding. */
  private tellIfOther(shown: number): boolean {
    const { due } = this.payment;
    if (!(due > 0) || Math.abs(due - shown) <= 1) return false;
    SnackBarUtils.showError(`Your order costs ${taka(due)}, not ${taka(shown)}. Please check it.`);
    return true;
  }

  private tellNotPlaced(placement: Exclude<Placement, { is: "placed" }> | undefined): void {
    if (placement) SnackBarUtils.showError(placement.message);
    // Back to the checkout, where the customer sees what is left and can choose another time.
    if (placement?.is === "cart changed") this.context.close();
  }

  private logPlacement(): void {
    const { isAddressChanged, isScheduleChanged, isSPChanged } = this.props;
    logPlacement(this.payment.secondsOpen, {
      change_address: flag(isAddressChanged),
      change_schedule: flag(isScheduleChanged),
      change_sp: flag(isSPChanged),
    });
  }

  // ---- Ways out

  /** An order that was placed can't be taken back by going back to its cart. */
  private onBack(): boolean {
    const { from, beforeOrderPlace } = this.payment;
    if (from === "from OrderDetail" || beforeOrderPlace) return false;
    this.goHome();
    return true;
  }

  /** The cart's order was found to be placed after all, or was placed on another phone. */
  private leaveIfOrdered(): void {
    const { beforeOrderPlace, page } = this.payment;
    // A sheet on top tells of it already.
    if (this.context.onTop && beforeOrderPlace && page.state !== "acting" && !CartDataManager.instance.cartList.length) this.goHome({ tab: 2 });
  }

  private goHome({ tab }: { tab?: number } = {}): void {
    EventBusUtils.getInstance().fire(new HomeRefresh());
    NavigationUtil.navigatorKey.replaceAll(<LandingView fromScreen="PaymentScreen" initialIndex={tab} />, { name: "home-page" });
  }
}

/** Takes the payment of a new order or of placed ones. Always opened as "OrderPaymentView": the wallet comes back to it. */
export const OrderPaymentView = observer(function OrderPaymentView(props: OrderPaymentViewProps) {
  const state = useViewState((context) => new OrderPaymentViewState(context, props));
  const { page, orderCode } = state.payment;
  return (
    <Page
      appBar={CommonAppBar.getAppBarWithExtraView("Continue payment", {
        elevation: 4,
        subTitle: state.hasOrderCodes && orderCode && <p className="text-xs text-ink-muted">Order ID: #{orderCode}</p>,
      })}
      bottom={page.screenState !== ScreenStates.LOADING_START && <PaymentBottomView state={state} />}
      overlay={page.state === "reading" && <LoadingViewTransparent isVisible />}
    >
      <Body state={state} />
    </Page>
  );
});

const Body = observer(function Body({ state }: { state: OrderPaymentViewState }) {
  const { payment } = state;
  const { screenState, walletToAsk } = payment.page;
  if (screenState === ScreenStates.LOADING_START) return <LoadingView />;
  if (screenState === ScreenStates.HAS_DATA) {
    return payment.missed ? <MissedView state={state} job={payment.missed} /> : <OrderPaymentMainView state={state} />;
  }
  if (payment.page.state === "unclear") {
    return (
      <StatusPage
        picture={unclearPicture}
        width={96}
        title="Your payment isn’t confirmed yet"
        text={walletToAsk ?? "We don’t know yet whether your money has moved. Please check again before you pay, so that you don’t pay twice."}
      >
        {walletToAsk && payment.wallet?.signedOutBecause && <p className="text-sm font-semibold">{payment.wallet.signedOutBecause}</p>}
        {walletToAsk && (
          <Button size="medium" busy={payment.wallet?.isPageLoading} onTap={() => void state.askWallet()}>
            Sign in to your wallet
          </Button>
        )}
        <Button kind={walletToAsk ? "outlined" : "filled"} size="medium" onTap={() => void payment.page.load()}>
          Check again
        </Button>
        <Button kind="plain" size="medium" onTap={() => void state.payAnyway()}>
          Pay anyway
        </Button>
      </StatusPage>
    );
  }
  const Failed = screenState === ScreenStates.NO_INTERNET ? NoInternetView : ErrorView;
  return (
    <div className="flex h-full flex-col">
      {payment.immediateOrderPlaced && (
        <p role="status" className="bg-success/10 px-4 py-3 text-center text-sm text-success">
          Your order is placed. Its bill couldn’t be loaded.
        </p>
      )}
      <div className="min-h-0 flex-1">
        <Failed onRetry={state.tryAgain} />
      </div>
    </div>
  );
});
