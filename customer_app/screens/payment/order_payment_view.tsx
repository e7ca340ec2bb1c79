import { makeAutoObservable, observableRef } from "mobx";
import { observer } from "mobx-react-lite";
import { clock } from "toolkit/clock.ts";
import { toast } from "toolkit/messages.tsx";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import type { Bill, BillsResponse } from "../../models/bills_response.ts";
import type { Payments, PaymentMethodsResponse } from "../../models/payment_methods_response.ts";
import { PayType } from "../../models/place_order/place_order_body.ts";
import type { PlaceOrderResponse } from "../../models/place_order/place_order_response.ts";
import type { Settings, ZelvoCreditResponse } from "../../models/zelvo_credit_response.ts";
import { EmiCalculation } from "../../utils/emi_calculation.ts";
import { EventBusUtils, HomeRefresh, PaymentRefresh } from "../../utils/event_bus_utils.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { SnackBarUtils } from "../../utils/snack_bar_utils.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { CommonModalBottomSheetUtils } from "../../widgets/common_modal_bottom_sheet_utils.tsx";
import { AdAnalytics } from "../ad_banner/ad_anlytics.ts";
import type { GroupedAds } from "../ad_banner/model/ad_banner_response.ts";
import { PriceDataManager } from "../orderjourney/price_data_manger.ts";
import { LandingView, PaymentFirstSuccessView, PaymentSuccessScreen } from "../screens.tsx";
import type { OrderPaymentInterface } from "./order_payment_interface.ts";
import { OrderPaymentMainView } from "./order_payment_main_view.tsx";
import { OrderPaymentPresenter } from "./order_payment_presenter.ts";
import { OrderPaymentStatus } from "./order_payment_status.ts";
import { PartialPaymentSheet } from "./partial_payment_sheet.tsx";
import { PaymentBottomView } from "./payment_bottom_view.tsx";
import { logBill, logPaymentLanding, logPaymentResult, logPlacement } from "./payment_events.ts";
import { cashOnDelivery, generatePaymentMethods, methodNamed, zelvoCredit, zelvoPay } from "./payment_methods.ts";
import { roadFor } from "./payment_roads.ts";
import { zelvoPayState } from "./zelvo_pay_state.ts";

export interface OrderPaymentViewProps {
  /** "checkout", "car-rental", "from OrderDetail" or "from Home" */
  from: string;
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

const known = <T,>(list: readonly (T | null | undefined)[] = []) => list.filter((item) => item !== null && item !== undefined);
const flag = (value: number | undefined) => (value ? 1 : 0);

export class OrderPaymentViewState implements ViewState, OrderPaymentInterface {
  readonly from: string;
  readonly categoryIds: number[];
  /** Those of the placed orders, from the placement on. */
  jobIds: number[];
  orderIds: number[];
  orderCodes: string[];

  screenState: ScreenStates = ScreenStates.LOADING_START;
  /** Covers the screen: no tap and no way back gets through. */
  isLoading = false;
  adBanners: GroupedAds | undefined = undefined;
  creditSettings: Settings = {};
  bill: Bill = {};
  payableAmount = 0;

  onlinePaymentMethods: Payments[] = [];
  codPayment: Payments | undefined = undefined;
  creditPayment: Payments | undefined = undefined;
  zelvoPayPayment: Payments | undefined = undefined;
  selectedPayment: Payments | undefined = undefined;
  private emiThreshold = Infinity;

  /** The order was placed to be paid at once. */
  payNowSelected = false;
  paymentStatus: OrderPaymentStatus | undefined = undefined;
  /** The customer's credit when a payment with it began. */
  creditAmountUsed = 0;

  private readonly openedAtMs = clock.nowMs();
  private isActing = false;
  private readonly props: OrderPaymentViewProps;
  private readonly context: ViewContext;
  readonly presenter: OrderPaymentPresenter;

  constructor(context: ViewContext, props: OrderPaymentViewProps) {
    this.context = context;
    this.props = props;
    this.from = props.from;
    this.categoryIds = known(props.categoryIds);
    this.jobIds = known(props.jobIds);
    this.orderIds = known(props.orderIds);
    this.orderCodes = known(props.orderCodes);
    makeAutoObservable<this, "context" | "props" | "isActing">(
      this,
      {
        context: false,
        props: false,
        isActing: false,
        presenter: false,
        adBanners: observableRef,
        creditSettings: observableRef,
        bill: observableRef,
        onlinePaymentMethods: observableRef,
        codPayment: observableRef,
        creditPayment: observableRef,
        zelvoPayPayment: observableRef,
        selectedPayment: observableRef,
      },
      { autoBind: true },
    );
    this.presenter = new OrderPaymentPresenter(this, this.categoryIds, this.showLoader, this.showScreenLoader);
  }

  initState(): void {
    // A screen opened again must not find the wallet's last answer.
    delete this.context.entry.args.data;
    this.context.guardBack(this.onBack);
    this.context.whenGone(
      EventBusUtils.getInstance().on(PaymentRefresh, ({ isTrue }) => void (isTrue && this.presenter.init())),
    );
    void this.start();
    logPaymentLanding();
  }

  private async start(): Promise<void> {
    this.emiThreshold = await EmiCalculation.emiAmount();
    await this.presenter.init();
  }

  get beforeOrderPlace(): boolean {
    return this.jobIds.length === 0;
  }

  get immediateOrderPlaced(): boolean {
    return !this.beforeOrderPlace && (this.from === "checkout" || this.from === "car-rental");
  }

  get payFirstPaymentPending(): boolean {
    const { paymentStatus } = this;
    return (
      this.payNowSelected &&
      this.immediateOrderPlaced &&
      paymentStatus !== undefined &&
      paymentStatus !== OrderPaymentStatus.paymentSuccess
    );
  }

  get selectedMethodName(): string | undefined {
    return this.selectedPayment?.method_name;
  }

  get hasCredit(): boolean {
    return (this.creditSettings.credit ?? 0) > 0 && this.creditPayment !== undefined;
  }

  get orderCode(): string {
    return this.orderCodes.join(", ");
  }

  showLoader(isLoading: boolean): void {
    this.isLoading = isLoading;
  }

  /** What went wrong meanwhile stays on the screen. */
  showScreenLoader(isLoading: boolean): void {
    if (isLoading) this.screenState = ScreenStates.LOADING_START;
    else if (this.screenState === ScreenStates.LOADING_START) this.screenState = ScreenStates.HAS_DATA;
  }

  // ---- What the loads bring

  onAdBannerSuccess(ads: GroupedAds): void {
    if (!this.context.mounted) return;
    this.adBanners = ads;
    void AdAnalytics.triggerLoadAdEvent([...ads.values()].flat());
  }

  onZelvoCreditLoadingSuccess({ settings }: ZelvoCreditResponse): void {
    if (settings) this.creditSettings = settings;
  }

  onZelvoCreditLoadingFailure(message: string): void {
    this.tell(message);
  }

  onPaymentMethodsLoadingSuccess({ payments }: PaymentMethodsResponse): void {
    if (payments) {
      const rows = payments.filter(({ is_published }) => is_published !== 0);
      if (this.beforeOrderPlace) this.codPayment = methodNamed(rows, cashOnDelivery);
      this.creditPayment = methodNamed(rows, zelvoCredit);
      this.zelvoPayPayment = methodNamed(rows, zelvoPay);
      this.onlinePaymentMethods = generatePaymentMethods(rows, 0, this.emiThreshold);
    }
    this.selectDefaultPaymentMethod();
  }

  onPaymentMethodsLoadingFailure(message: string): void {
    this.fail(message);
  }

  onLoadOrderPlaceView(): void {
    this.payableAmount = PriceDataManager.instance.availableTotals.grandTotal;
    this.updatePaymentsView(this.payableAmount);
  }

  onBillsLoadingSuccess({ bill }: BillsResponse, checkIfPartialPayment: boolean): void {
    if (bill) {
      this.bill = bill;
      this.payableAmount = bill.due ?? 0;
    }
    if (checkIfPartialPayment) {
      this.isLoading = false;
      if (!((this.bill.due ?? 0) > 0)) return this.showPaid();
      this.selectedPayment = undefined;
      this.showPartlyPaid();
    }
    this.updatePaymentsView(this.bill.due ?? 0);
    logBill(this.bill, this.orderIds, this.categoryIds);
  }

  onBillsLoadingFailure(message: string): void {
    this.fail(message);
  }

  onNoInternet(): void {
    this.screenState = ScreenStates.NO_INTERNET;
  }

  private tell(message: string): void {
    if (!this.context.mounted) return;
    toast.dismiss();
    toast.show(message);
  }

  private fail(message: string): void {
    this.tell(message);
    this.screenState = ScreenStates.ON_ERROR;
  }

  // ---- The choice of a method

  updatePaymentsView(amount: number): void {
    this.selectDefaultPaymentMethod();
    this.onlinePaymentMethods = generatePaymentMethods(this.onlinePaymentMethods, amount, this.emiThreshold);
  }

  /** What the customer chose stays; cash is only the last resort. */
  private selectDefaultPaymentMethod(): void {
    if (this.selectedPayment && this.selectedMethodName !== cashOnDelivery) return;
    const { isPageLoading, isReady } = zelvoPayState;
    this.selectedPayment =
      (isReady && !isPageLoading ? this.zelvoPayPayment : undefined) ??
      (this.hasCredit ? this.creditPayment : undefined) ??
      this.onlinePaymentMethods[0] ??
      this.selectedPayment ??
      (this.beforeOrderPlace ? this.codPayment : undefined);
  }

  onPaymentSelected(payment: Payments): void {
    this.selectedPayment = payment;
    toast.dismiss();
    if (payment.method_name !== cashOnDelivery && !roadFor(payment, this.bill)) this.sayNotUsable(payment);
  }

  private sayNotUsable({ name }: Payments): void {
    const cash = this.beforeOrderPlace ? this.codPayment : undefined;
    const other = cash ? `Please choose ${cash.name}.` : "You can pay in cash after the service.";
    toast.show(`${name} can’t be used yet. ${other}`, { background: "#DC2626", milliseconds: 4000 });
  }

  // ---- Ordering and paying

  /** One action at a time, under a cover from the first moment on: nobody goes back from an order that is on its way. */
  private async act(action: () => Promise<void>): Promise<void> {
    if (this.isActing) return;
    this.isActing = true;
    this.isLoading = true;
    try {
      await action();
    } finally {
      this.isActing = false;
      this.isLoading = false;
    }
  }

  onPay(): Promise<void> {
    return this.act(async () => {
      if (!this.beforeOrderPlace) return this.makePayment();
      if (!((this.bill.due ?? this.payableAmount) > 0)) return void (await this.placeOrder(PayType.payLater));
      // An order to be paid now would wait for a payment that nobody can make.
      if (!roadFor(this.selectedPayment!, this.bill)) return this.sayNotUsable(this.selectedPayment!);
      this.payNowSelected = true;
      if (await this.placeOrder(PayType.payNow)) await this.makePayment();
    });
  }

  onCodConfirm(): Promise<void> {
    return this.act(async () => {
      if (!this.beforeOrderPlace) return;
      this.payNowSelected = false;
      await this.placeOrder(PayType.payLater);
    });
  }

  /** True when the order is there and its bill is known. */
  private async placeOrder(payType: PayType): Promise<boolean> {
    return (await this.presenter.placeOrder(payType)) && this.screenState === ScreenStates.HAS_DATA;
  }

  private async makePayment(): Promise<void> {
    const payment = this.selectedPayment;
    if (!payment || !((this.bill.due ?? 0) > 0)) return;
    const road = roadFor(payment, this.bill);
    if (road) await road(this);
    else this.sayNotUsable(payment);
  }

  /** A success is the last word. */
  changePaymentStatus(status: OrderPaymentStatus): void {
    if (this.paymentStatus !== OrderPaymentStatus.paymentSuccess) this.paymentStatus = status;
  }

  onPlaceOrderLoadingSuccess({ orders = [] }: PlaceOrderResponse): void {
    this.jobIds = known(orders.map(({ job_id }) => job_id));
    this.orderIds = known(orders.map(({ order }) => order?.id));
    this.orderCodes = known(orders.map(({ order_code }) => order_code));
    const { isAddressChanged, isScheduleChanged, isSPChanged } = this.props;
    logPlacement((clock.nowMs() - this.openedAtMs) / 1000, {
      change_address: flag(isAddressChanged),
      change_schedule: flag(isScheduleChanged),
      change_sp: flag(isSPChanged),
    });
  }

  onPlaceOrderLoadingFailure(message: string): void {
    SnackBarUtils.showError(message);
  }

  onSomeNotOrdered(): void {
    SnackBarUtils.showError("Some services could not be ordered. They are still in your cart.");
  }

  /** Back to the checkout, where the customer sees what is left and can choose another time. */
  onCartChanged(message: string): void {
    SnackBarUtils.showError(message);
    this.context.close();
  }

  async onOrderPlacedUnseen(): Promise<void> {
    await CommonModalBottomSheetUtils.showDialogue({
      title: "Your order is placed",
      message: "The connection was lost before we could show it to you. You find it among your orders.",
      buttonText: "View orders",
      action: (close) => close(),
    });
    if (this.context.mounted) this.goHome({ tab: 2 });
  }

  private showPartlyPaid(): void {
    logPaymentResult(this.bill, 1, this.creditAmountUsed);
    void NavigationUtil.navigatorKey.show("sheet", <PartialPaymentSheet paid={this.bill.paid ?? 0} />);
  }

  private showPaid(): void {
    const { from, jobIds, orderCode, bill } = this;
    const screen = this.payNowSelected ? (
      <PaymentFirstSuccessView
        from={from}
        jobIds={jobIds}
        orderCode={orderCode}
        paymentMethod={this.selectedMethodName}
        amount={bill.total ?? 0}
        fee={0}
      />
    ) : (
      <PaymentSuccessScreen amount={bill.paid} from="toOrderPayment" jobIds={jobIds} bill={bill} />
    );
    void NavigationUtil.goToNextScreen(screen);
  }

  // ---- Ways out

  /** An order that was placed can't be taken back by going back to its cart. */
  private onBack(): boolean {
    if (this.isLoading) return true;
    if (this.from === "from OrderDetail" || this.beforeOrderPlace) return false;
    this.goHome();
    return true;
  }

  private goHome({ tab }: { tab?: number } = {}): void {
    EventBusUtils.getInstance().fire(new HomeRefresh());
    NavigationUtil.navigatorKey.replaceAll(<LandingView fromScreen="PaymentScreen" initialIndex={tab} />, { name: "home-page" });
  }
}

/** Takes the payment of a new order or of placed ones. Always opened as "OrderPaymentView": the wallet comes back to it. */
export const OrderPaymentView = observer(function OrderPaymentView(props: OrderPaymentViewProps) {
  const state = useViewState((context) => new OrderPaymentViewState(context, props));
  const { screenState, orderCode } = state;
  return (
    <Page
      appBar={CommonAppBar.getAppBarWithExtraView("Continue payment", {
        elevation: 4,
        subTitle: orderCode && <p className="truncate text-xs text-[#6B7280]">Order ID: #{orderCode}</p>,
      })}
      bottom={screenState !== ScreenStates.LOADING_START && <Bottom state={state} />}
      overlay={state.isLoading && <LoadingViewTransparent isVisible />}
    >
      <Body state={state} />
    </Page>
  );
});

const Bottom = observer(function Bottom({ state }: { state: OrderPaymentViewState }) {
  const { jobIds, beforeOrderPlace, selectedMethodName, from, bill, onPay, onCodConfirm } = state;
  return (
    <PaymentBottomView
      jobIds={jobIds}
      dueAmount={bill.due ?? 0}
      beforeOrderPlace={beforeOrderPlace}
      selectedMethodName={selectedMethodName}
      onPay={() => void onPay()}
      onCodConfirm={() => void onCodConfirm()}
      from={from}
      bill={bill}
      isLoading={zelvoPayState.isPageLoading}
      isZelvoPayReady={zelvoPayState.isReady}
    />
  );
});

const Body = observer(function Body({ state }: { state: OrderPaymentViewState }) {
  const { screenState, from, jobIds, orderCodes, orderIds, categoryIds } = state;
  if (screenState === ScreenStates.LOADING_START) return <LoadingView />;
  if (screenState === ScreenStates.HAS_DATA) return <OrderPaymentMainView state={state} />;
  const Failed = screenState === ScreenStates.NO_INTERNET ? NoInternetView : ErrorView;
  const again = { from, jobIds: [...jobIds], orderCodes: [...orderCodes], orderIds: [...orderIds], categoryIds };
  return (
    <div className="flex h-full flex-col">
      {state.immediateOrderPlaced && (
        <p role="status" className="bg-[#ECFDF5] px-4 py-3 text-center text-sm text-[#047857]">
          Your order is placed. Its bill couldn’t be loaded.
        </p>
      )}
      <div className="min-h-0 flex-1">
        <Failed screen={<OrderPaymentView {...again} />} />
      </div>
    </div>
  );
});
