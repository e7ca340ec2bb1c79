import { observer } from "mobx-react-lite";
import { isUnknown } from "toolkit/answer.ts";
import { ForeignPage } from "toolkit/foreign_page.tsx";
import { snackBar } from "toolkit/messages.tsx";
import type { Entry } from "toolkit/navigator.ts";
import { useEntry } from "toolkit/navigator_view.tsx";
import type { News } from "toolkit/news.tsx";
import { finish, standSoon } from "toolkit/unfinished.ts";
import { Button } from "toolkit/ui/button.tsx";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import pendingPicture from "../../assets/svgs/pending_payment.svg";
import type { BillClearResponse } from "../../models/bill_clear_response.ts";
import type { CheckTransactionResponse } from "../../models/check_transaction_response.ts";
import { PayType } from "../../models/place_order/place_order_body.ts";
import { PaymentRepository } from "../../repository/payment_repository.ts";
import type { Reply } from "../../repository/reply.ts";
import { beginPayment, noteArrived, noteMade, type OpenPayment } from "../../deeds/payments.ts";
import { Config } from "../../utils/config.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { Network } from "../../utils/networking/network.ts";
import { SnackBarUtils } from "../../utils/snack_bar_utils.ts";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { PaidTooLateView, PaymentFailureScreen, PaymentFirstSuccessView, PaymentSuccessScreen } from "../screens.tsx";
import { whetherDone } from "../../repository/answer_of.ts";
import { gatewayTitle } from "./known_methods.ts";
import { paidOrder } from "./order_card.tsx";
import type { OrderPayment } from "./order_payment.ts";
import { OrderPaymentStatus } from "./order_payment_status.ts";
import type { ReturnTo } from "./return_to.ts";
import { billChanged, hasNewBill } from "./why_not_now.ts";

export interface OnlinePaymentScreenProps {
  /** Names the gateway's page, and the transaction to ask about afterwards. */
  billClearResponse: BillClearResponse;
  paymentMethodName: string;
  returnTo: ReturnTo;
  dueAmount: number;
  /** What is paid, unless it is a voucher. */
  payment?: OrderPayment;
  /** Absent when only a part of the bill is paid. */
  payType?: PayType;
  /** The voucher that is bought, if it is one. */
  giftCardId?: number;
}

const leadsTo = (target: string | undefined, address: string) => Boolean(target?.trim()) && address.includes(target!.trim());

export class OnlinePaymentScreenState implements ViewState {
  screenState: ScreenStates = ScreenStates.LOADING_START;
  isLoading = false;
  /** The page is done, and the marketplace is asked whether it was paid. */
  isChecking = false;
  /** It is asked before the customer may leave. */
  isLeaving = false;
  /** The gateway calls it paid, but the marketplace doesn't answer or hasn't heard of it yet. */
  isUnknown = false;
  /** From then on it can be paid, and the phone knows of it. */
  mayOpen = false;
  /** Something else is due than the page asks for, and the gateway hasn't called this payment made. */
  private isOutdated = false;
  /** The gateway has shown itself: something may have been paid. */
  private hasPage = false;
  private isDeclined = false;
  /** As the phone has noted it. */
  private begun: OpenPayment | undefined = undefined;
  private readonly context: ViewContext;
  private readonly props: OnlinePaymentScreenProps;
  private exitDialog: Entry | undefined = undefined;

  constructor(context: ViewContext, props: OnlinePaymentScreenProps) {
    this.context = context;
    this.props = props;
    observeState(this);
  }

  async initState(): Promise<void> {
    this.context.guardBack(this.onBack);
    this.context.keepFresh(this.lookAgain);
    if (!(await Network.instance.checkNetwork())) return void (this.screenState = ScreenStates.NO_INTERNET);
    const { payment, paymentMethodName, giftCardId, dueAmount: amount } = this.props;
    const noted = this.transactionId
      ? await beginPayment(this.transactionId, { by: "gateway", amount, jobIds: payment?.jobIds, ...payment?.before(paymentMethodName), giftCardId })
      : undefined;
    if (noted?.ok === false) {
      SnackBarUtils.showError(noted.message);
      return this.context.close();
    }
    this.begun = noted?.data;
    this.mayOpen = true;
  }

  /** Nothing more will come of this payment, or the customer knows its end. */
  private async forget(): Promise<void> {
    if (this.begun) await finish(this.begun);
  }

  /** It is paid, and the customer hears it here. Gives what they have to see to all the same. */
  private async hear(answer: CheckTransactionResponse): Promise<News | undefined> {
    if (!this.begun) return undefined;
    const begun = await noteArrived(this.begun, answer);
    // Under a page that a link has opened nobody sees its end. That is told wherever they are, as what can't be read now is.
    if (!this.context.isSeen) return undefined;
    const { is, news } = await standSoon(begun);
    if (is !== "unknown") await this.forget();
    return news;
  }

  get address(): string {
    return this.props.billClearResponse.payment?.link ?? "";
  }

  private get transactionId(): string {
    return this.props.billClearResponse.payment?.transaction_id ?? "";
  }

  // ---- What the page does

  onStarted(): void {
    this.isLoading = true;
    this.screenState = ScreenStates.HAS_DATA;
  }

  onProgress(percent: number): void {
    // With this gateway only the start and the end of a page count.
    if (percent > 0 && this.props.paymentMethodName.toLowerCase() !== "bkash") this.isLoading = percent < 100;
  }

  onFinished(): void {
    this.isLoading = false;
    // A phone calls a page finished, too, that could not be loaded.
    this.hasPage ||= this.screenState === ScreenStates.HAS_DATA;
  }

  /** Where nothing was shown, nothing was paid. */
  onFailed(): void {
    this.isLoading = false;
    if (this.hasPage) return;
    this.screenState = ScreenStates.ON_ERROR;
    void this.forget();
  }

  /** The success page is never opened: that the gateway leads to it is all there is to know. */
  mayNavigate(address: string): boolean {
    this.isLoading = false;
    this.hasPage = true;
    const { success_url: successUrl, fail_url: failUrl } = this.props.billClearResponse.payment ?? {};
    if (leadsTo(successUrl, address)) {
      this.isOutdated = false;
      if (this.begun) void noteMade(this.begun);
      void this.checkTransaction();
      return false;
    }
    if (leadsTo(failUrl, address)) {
      this.isDeclined = true;
      void this.forget();
    }
    return true;
  }

  // ---- How it ended

  /**
   * Back from elsewhere, maybe after hours: somebody may have taken cash or cancelled the visit. Whoever is typing a code notices
   * nothing, unless something else is due by now.
   */
  private async lookAgain(): Promise<void> {
    const { payment } = this.props;
    if (!this.isUnknown) {
      if (!payment || !(await hasNewBill(payment))) return;
      // The page may have come to its end meanwhile, and that is being found out.
      if (this.isChecking || this.isUnknown) return;
      this.isOutdated = true;
    }
    await this.checkTransaction();
  }

  async checkTransaction(): Promise<void> {
    if (this.isChecking || !this.context.mounted) return;
    this.isChecking = true;
    this.context.navigator.close(this.exitDialog);
    const { transactionId } = this;
    const reply = await whetherDone(transactionId, () => new PaymentRepository().checkTransaction({ transactionId }));
    const news = reply.ok ? await this.hear(reply.data) : undefined;
    this.isChecking = false;
    if (!this.context.mounted) return;
    if (isUnknown(reply) || !(reply.ok || this.isDeclined || this.isOutdated)) return void (this.isUnknown = true);
    if (!reply.ok && this.isOutdated) return this.backToBill();
    this.showEnd(reply, news);
  }

  /** What was begun stays noted: whoever has paid right before hears of it. Who has gone elsewhere meanwhile stays there. */
  private backToBill(): void {
    if (!this.context.isSeen) return;
    this.logCompletion("failure", 0);
    NavigationUtil.popUntil("OrderPaymentView");
    this.props.payment?.page.tell(billChanged);
  }

  private showEnd(reply: Reply<CheckTransactionResponse>, news: News | undefined): void {
    if (reply.ok) this.props.payment?.changePaymentStatus(OrderPaymentStatus.paymentSuccess);
    this.logCompletion(reply.ok ? "success" : "failure", 0);
    this.context.navigator.replace(this.context.entry, reply.ok ? this.successScreen(reply.data, news) : this.failureScreen());
  }

  private successScreen({ info }: CheckTransactionResponse, news: News | undefined) {
    if (news?.toDo) return <PaidTooLateView message={news.message} toDo={news.toDo} />;
    const { payment, payType, paymentMethodName, dueAmount, returnTo } = this.props;
    if (payment && payType === PayType.payNow) {
      const { from, jobIds } = payment;
      return <PaymentFirstSuccessView from={from} jobIds={jobIds} {...paidOrder(payment, paymentMethodName)} />;
    }
    return <PaymentSuccessScreen amount={info?.amount ?? dueAmount} from={returnTo} jobIds={payment?.jobIds} bill={payment?.bill} />;
  }

  private failureScreen() {
    const { payment, dueAmount, returnTo } = this.props;
    return <PaymentFailureScreen amount={dueAmount} from={returnTo} bill={payment?.bill} />;
  }

  private logCompletion(payment_status: "success" | "failure", pressed_back: 0 | 1): void {
    EventsTracker.setLogForCompletePayment({
      payment_method: this.props.paymentMethodName,
      payment_status,
      pressed_back,
      transcation_id: this.transactionId,
    });
  }

  // ---- Leaving it

  private onBack(): boolean {
    if (!this.isChecking && !this.isLeaving) void this.askToLeave();
    return true;
  }

  /** Not every gateway leads back to the app: it may have been paid all the same. */
  private async askToLeave(): Promise<void> {
    this.isLeaving = true;
    const { transactionId } = this;
    const reply = await new PaymentRepository().checkTransaction({ transactionId, timeoutMs: 3000 });
    const news = reply.ok ? await this.hear(reply.data) : undefined;
    this.isLeaving = false;
    // The page may have come to its end meanwhile.
    if (this.isChecking || !this.context.mounted) return;
    if (reply.ok) return this.showEnd(reply, news);
    // They have read that it may be paid: the dialog would deny it.
    if (this.isUnknown) return this.leave();
    const dialog = <ExitDialog isOrder={this.props.payment !== undefined} onLeave={this.leave} />;
    const { entry } = this.context.navigator.open("dialog", dialog, { dismissible: false });
    this.exitDialog = entry;
  }

  leave(): void {
    this.logCompletion("failure", 1);
    NavigationUtil.popUntil(this.props.payment ? "OrderPaymentView" : "purchaseVoucher");
  }
}

/** An order is there already and can be paid at any time; a voucher isn't. */
function ExitDialog({ isOrder, onLeave }: { isOrder: boolean; onLeave: () => void }) {
  const { navigator, entry } = useEntry();
  return (
    <section className="mx-6 max-w-sm rounded-2xl bg-white p-4">
      <h2 className="font-semibold">Payment not completed!</h2>
      <p className="mt-2 line-clamp-5 text-sm text-ink-soft">
        {isOrder
          ? "Your order has been placed successfully. Your online payment is in progress."
          : "You get your voucher once it is paid."}{" "}
        Do you want to continue or exit payment?
      </p>
      <div className="mt-6 flex justify-end gap-3">
        <Button kind="outlined" size="medium" onTap={onLeave}>
          {isOrder ? "Pay Later" : "Exit payment"}
        </Button>
        <Button size="medium" onTap={() => navigator.close(entry)}>
          Continue
        </Button>
      </div>
    </section>
  );
}

/** The page of a payment gateway, until the customer has paid or leaves it. */
export const OnlinePaymentScreen = observer(function OnlinePaymentScreenContent(props: OnlinePaymentScreenProps) {
  const state = useViewState((context) => new OnlinePaymentScreenState(context, props));
  const { screenState, isUnknown } = state;
  const isChecking = state.isChecking || state.isLeaving;
  const again = <OnlinePaymentScreen {...props} />;
  return (
    <div className="relative flex h-full flex-col bg-white">
      {CommonAppBar.getAppBar(gatewayTitle(props.paymentMethodName), { elevation: 0 })}
      <main className="relative min-h-0 flex-1">
        {state.mayOpen && (
          <ForeignPage
            address={state.address}
            covered={screenState !== ScreenStates.HAS_DATA || isChecking || isUnknown}
            mayNavigate={state.mayNavigate}
            channels={{ Toaster: (text) => snackBar.show(text) }}
            onStarted={state.onStarted}
            onProgress={state.onProgress}
            onFinished={state.onFinished}
            onFailed={state.onFailed}
          />
        )}
        {Config.isDev && state.isLoading && <div className="absolute inset-x-0 top-0 h-0.5 animate-pulse bg-primary" />}
        {screenState === ScreenStates.LOADING_START && <LoadingView />}
        {screenState === ScreenStates.ON_ERROR && (
          <div className="absolute inset-0">
            <ErrorView screen={again} />
          </div>
        )}
        {screenState === ScreenStates.NO_INTERNET && (
          <div className="absolute inset-0">
            <NoInternetView screen={again} />
          </div>
        )}
        {isUnknown && (
          <div className="absolute inset-0">
            <StatusPage
              picture={pendingPicture}
              width={120}
              title="We couldn’t confirm your payment"
              text="Your payment may have gone through. Please check again before you pay once more."
            >
              <Button size="medium" onTap={() => void state.checkTransaction()}>
                Check again
              </Button>
            </StatusPage>
          </div>
        )}
        {isChecking && <LoadingViewTransparent isVisible />}
      </main>
    </div>
  );
});
