import { when } from "mobx";
import { observer } from "mobx-react-lite";
import { snackBar, toast } from "toolkit/messages.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import { openWalletForPayment } from "zelvo_pay_sdk/index.ts";
import type { Payments } from "../../models/payment_methods_response.ts";
import { PayType } from "../../models/place_order/place_order_body.ts";
import type { PlaceOrderResponse } from "../../models/place_order/place_order_response.ts";
import unclearPicture from "../../assets/svgs/pending_payment.svg";
import { OrderDetailsRepository } from "../../repository/order_details_repository.ts";
import { CheckoutRefresh, EventBusUtils, HomeRefresh, PaymentRefresh } from "../../utils/event_bus_utils.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { SnackBarUtils } from "../../utils/snack_bar_utils.ts";
import { tellDone } from "../../utils/tell_settled.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { CommonModalBottomSheetUtils } from "../../widgets/common_modal_bottom_sheet_utils.tsx";
import { AdAnalytics } from "../ad_banner/ad_anlytics.ts";
import type { GroupedAds } from "../ad_banner/model/ad_banner_response.ts";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import { LandingView } from "../screens.tsx";
import { GoToWalletSheet } from "./go_to_wallet_sheet.tsx";
import { known, OrderPayment, type PaymentOrigin } from "./order_payment.ts";
import type { OrderPaymentInterface } from "./order_payment_interface.ts";
import { OrderPaymentMainView } from "./order_payment_main_view.tsx";
import { OrderPaymentPresenter } from "./order_payment_presenter.ts";
import { PaymentBottomView } from "./payment_bottom_view.tsx";
import { logPaymentLanding, logPlacement } from "./payment_events.ts";
import { zelvoCredit, zelvoPay } from "./payment_methods.ts";
import { roadFor } from "./payment_roads.ts";

export interface OrderPaymentViewProps {
  from: PaymentOrigin;
  /** What is to be paid. None as long as nothing is ordered. */
  jobIds?: (number | null)[];
  orderCodes?: (string | null)[];
  orderIds?: (number | null)[];
  categoryIds: (number | null)[];
  /** 0 or 1, like the next two. */
  isAddressChanged?: number;
  isScheduleChanged?: number;
  isSPChanged?: number;
}

const someNotOrdered = "Some services could not be ordered. They are still in your cart.";

const flag = (value: number | undefined) => (value ? 1 : 0);

/** Takes the customer from the cart to a placed order, and from there to its payment. */
export class OrderPaymentViewState implements ViewState, OrderPaymentInterface {
  readonly payment: OrderPayment;
  adBanners: GroupedAds | undefined = undefined;
  /** The home opens this with an id. Customers know their order by its code. */
  hasOrderCodes: boolean;
  private readonly props: OrderPaymentViewProps;
  private readonly context: ViewContext;
  private readonly presenter = new OrderPaymentPresenter(this);

  constructor(context: ViewContext, props: OrderPaymentViewProps) {
    this.context = context;
    this.props = props;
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
    context.watchTop((onTop) => onTop && payment.returned());
    const bus = EventBusUtils.getInstance();
    context.whenGone(bus.on(PaymentRefresh, ({ isTrue }) => void (isTrue && payment.load())));
    context.whenGone(bus.on(CheckoutRefresh, this.leaveIfOrdered));
    void this.presenter.getAdBanner();
    if (payment.beforeOrderPlace) this.presenter.readOrdersBefore();
    void payment.load();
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

  onAdBannerSuccess(ads: GroupedAds): void {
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
    if (payment.wallet?.isUnreachable) await payment.wallet.checkRegistrationSteps(context);
    else if (payment.wallet) return void context.show("sheet", <GoToWalletSheet />);
    else {
      const wallet = (payment.wallet = await openWalletForPayment(context));
      await when(() => !wallet.isPageLoading);
    }
    if (payment.isZelvoPayReady && context.mounted) this.setPaymentMethod();
  }

  /** What was said of the try before no longer holds. */
  tryAgain(): void {
    toast.dismiss();
    void this.payment.load();
  }

  // ---- Ordering and paying

  onPay(): Promise<void> {
    const { payment } = this;
    return payment.act(async () => {
      if (payment.beforeOrderPlace) {
        if (!(payment.payableAmount > 0)) return void (await this.placeOrder(PayType.payLater));
        if (!(await this.placeOrder(PayType.payNow))) return;
      }
      await this.makePayment();
    });
  }

  onCodConfirm(): Promise<void> {
    return this.payment.act(async () => {
      if (this.payment.beforeOrderPlace) await this.placeOrder(PayType.payLater);
    });
  }

  /** True when the order is there and its bill is known. */
  private async placeOrder(payType: PayType): Promise<boolean> {
    const canBePaid = await this.context.navigator.whileLoading("Please wait...", () => this.presenter.placeOrder(payType));
    if (this.payment.beforeOrderPlace) return false;
    await this.payment.refresh();
    return canBePaid && this.payment.screenState === ScreenStates.HAS_DATA;
  }

  private async makePayment(): Promise<void> {
    const { payment } = this;
    const { selectedPayment } = payment.choice;
    if (!selectedPayment || !(payment.due > 0)) return;
    await roadFor(selectedPayment, payment.bill)?.(payment);
  }

  onPlaceOrderLoadingSuccess({ orders = [] }: PlaceOrderResponse, payType: PayType): void {
    const { isAddressChanged, isScheduleChanged, isSPChanged } = this.props;
    this.payment.placed(orders, payType);
    // What was said of the try before no longer holds.
    if (this.context.mounted) snackBar.dismiss();
    else tellDone(["order"]);
    logPlacement(this.payment.secondsOpen, {
      change_address: flag(isAddressChanged),
      change_schedule: flag(isScheduleChanged),
      change_sp: flag(isSPChanged),
    });
  }

  onPlaceOrderLoadingFailure(message: string): void {
    SnackBarUtils.showError(message);
  }

  onSomeNotOrdered(): void {
    SnackBarUtils.showError(someNotOrdered);
  }

  /** Back to the checkout, where the customer sees what is left and can choose another time. */
  onCartChanged(message: string): void {
    SnackBarUtils.showError(message);
    this.context.close();
  }

  async onOrderPlacedUnseen({ isAll }: { isAll: boolean }): Promise<void> {
    if (!this.context.mounted) return tellDone(["order"]);
    const lost = "The connection was lost before we could show it to you. You find it among your orders.";
    await CommonModalBottomSheetUtils.showDialogue({
      title: "Your order is placed",
      message: isAll ? lost : `${lost} ${someNotOrdered}`,
      buttonText: "View orders",
      action: (close) => close(),
    });
    if (this.context.mounted) this.goHome({ tab: 2 });
  }

  // ---- Ways out

  /** An order that was placed can't be taken back by going back to its cart. */
  private onBack(): boolean {
    const { isActing, isReadingBill, from, beforeOrderPlace } = this.payment;
    if (isActing && !isReadingBill) return true;
    if (from === "from OrderDetail" || beforeOrderPlace) return false;
    this.goHome();
    return true;
  }

  /** The cart's order was found to be placed after all, or was placed on another phone. */
  private leaveIfOrdered(): void {
    const { beforeOrderPlace, isActing } = this.payment;
    // A sheet on top tells of it already.
    if (this.context.onTop && beforeOrderPlace && !isActing && !CartDataManager.instance.cartList.length) this.goHome({ tab: 2 });
  }

  private goHome({ tab }: { tab?: number } = {}): void {
    EventBusUtils.getInstance().fire(new HomeRefresh());
    NavigationUtil.navigatorKey.replaceAll(<LandingView fromScreen="PaymentScreen" initialIndex={tab} />, { name: "home-page" });
  }
}

/** Takes the payment of a new order or of placed ones. Always opened as "OrderPaymentView": the wallet comes back to it. */
export const OrderPaymentView = observer(function OrderPaymentView(props: OrderPaymentViewProps) {
  const state = useViewState((context) => new OrderPaymentViewState(context, props));
  const { screenState, orderCode, isLoading } = state.payment;
  return (
    <Page
      appBar={CommonAppBar.getAppBarWithExtraView("Continue payment", {
        elevation: 4,
        subTitle: state.hasOrderCodes && orderCode && <p className="text-xs text-ink-muted">Order ID: #{orderCode}</p>,
      })}
      bottom={screenState !== ScreenStates.LOADING_START && <PaymentBottomView state={state} />}
      overlay={isLoading && <LoadingViewTransparent isVisible />}
    >
      <Body state={state} />
    </Page>
  );
});

const Body = observer(function Body({ state }: { state: OrderPaymentViewState }) {
  const { payment } = state;
  const { screenState } = payment;
  if (screenState === ScreenStates.LOADING_START) return <LoadingView />;
  if (screenState === ScreenStates.HAS_DATA) return <OrderPaymentMainView state={state} />;
  if (payment.isEndUnclear) {
    return (
      <StatusPage
        picture={unclearPicture}
        width={96}
        title="Your payment isn’t confirmed yet"
        text="We don’t know yet whether your money has moved. Please check again before you pay, so that you don’t pay twice."
      >
        <Button size="medium" onTap={() => void payment.load()}>
          Check again
        </Button>
        <Button kind="plain" size="medium" onTap={() => void payment.insist()}>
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
