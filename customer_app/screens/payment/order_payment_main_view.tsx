/*
 * Picks what the payment page shows from the state of the order: the order steps before it is
 * placed, then a card for nothing due, for a placed order or for a pending payment. Below that
 * come the ways to pay, as long as something is due. The cards exclude each other, but the ways to
 * pay can stand under a placed or pending one. Both components are observers that read the shared
 * payment state during render, and a tap on a method goes back through `state.onPaymentSelected`.
 */
import { observer } from "mobx-react-lite";
import { useRef } from "react";
import type { Payments } from "../../models/payment_methods_response.ts";
import { hasOpenPrice } from "../../utils/order_total.ts";
import { isCancelled } from "../../utils/unpaid_visits.ts";
import { CommonBorder } from "../../widgets/common_widgets.tsx";
import { AdBannerView } from "../ad_banner/ad_banner_view.tsx";
import { AdBannerData } from "../ad_banner/model/ad_banner_response.ts";
import { CreditCard, LostCreditCard } from "./credit_card.tsx";
import { NothingDueView } from "./nothing_due_view.tsx";
import { OrderPaymentStatus } from "./order_payment_status.ts";
import type { OrderPaymentViewState } from "./order_payment_view.tsx";
import { OrderStepView } from "./order_step_view.tsx";
import { OrderSuccessView } from "./order_success_view.tsx";
import { PaymentMethodView } from "./payment_method_view.tsx";
import { cashOnDelivery } from "./payment_methods.ts";
import { PaymentPendingView } from "./payment_pending_view.tsx";
import { SafeBadge } from "./safe_badge.tsx";
import { ZelvoPaySection } from "./zelvo_pay_section.tsx";

/** Where the order stands, and how it can be paid. */
export const OrderPaymentMainView = observer(function OrderPaymentMainView({ state }: { state: OrderPaymentViewState }) {
  const { payment, adBanners } = state;
  const { beforeOrderPlace, orderCode, bill } = payment;
  // Covers orders placed here without choosing to pay at once. `payFirstPaymentPending` requires
  // the opposite choice, so the success card and the pending card can't appear together.
  const isPlaced =
    payment.immediateOrderPlaced && !payment.payNowSelected && payment.paymentStatus !== OrderPaymentStatus.paymentSuccess;
  // Before placing there is no bill to go by, so the ways to pay are shown regardless of `due`.
  // Afterwards `due` is also 0 while the bill is unread, which is why the check for an order that
  // is over asks for `isBillRead` too. Without it, the page would say that nothing is due while
  // still loading.
  const isDue = beforeOrderPlace || payment.due > 0;
  // An order that costs nothing is placed all the same.
  const isOver = payment.isBillRead && !isDue && (!isPlaced || isCancelled(bill));
  return (
    <>
      {beforeOrderPlace ? <OrderStepView /> : <AdBannerView ads={AdBannerData.getTopPositionAdd(adBanners)} padding="16px 0 0" />}
      {isOver && <NothingDueView bill={bill} />}
      {!isOver && isPlaced && <OrderSuccessView orderCode={orderCode} paymentMethod={bill.payment_method} amount={bill.total} fee={0} hasOpenPrice={hasOpenPrice(bill)} />}
      {!isOver && payment.payFirstPaymentPending && (
        <PaymentPendingView orderCode={orderCode} paymentMethod={payment.choice.selectedMethodName} amount={bill.total} fee={0} hasOpenPrice={hasOpenPrice(bill)} />
      )}
      {isDue && <Methods state={state} />}
    </>
  );
});

const Methods = observer(function Methods({ state }: { state: OrderPaymentViewState }) {
  const { payment, adBanners } = state;
  const { selectedPayment, codPayment, creditPayment, onlinePaymentMethods, zelvoPayPayment, hasCredit, credit } = payment.choice;
  // The credit method is on offer but its amount isn't known, so a card to retry takes its place.
  // A credit of 0 is a known amount and doesn't count as lost.
  const isCreditLost = creditPayment !== undefined && credit === undefined;
  // A lost credit counts as well, or its retry card would have no section to stand in. The list of
  // other methods is told the same value.
  const hasPreferredMethods = zelvoPayPayment !== undefined || hasCredit || isCreditLost;
  // Attached further down by `PaymentMethodView`. It is null while no cash card is mounted, hence
  // the optional call when scrolling.
  const codCard = useRef<HTMLDivElement>(null);
  // Used for the online methods and cash only. The credit card calls `state.onPaymentSelected`
  // directly, as it never needs the scroll.
  const choose = (method: Payments) => {
    // Comes before the early return, so that every method is selected and only cash goes on to
    // scroll.
    state.onPaymentSelected(method);
    if (method.method_name !== cashOnDelivery) return;
    // Its notes have opened by then.
    requestAnimationFrame(() => codCard.current?.scrollIntoView({ behavior: "smooth", block: "end" }));
  };
  // The middle and bottom banners stand outside the conditions, so they keep their places even
  // when a group of methods is empty.
  return (
    <>
      {hasPreferredMethods && (
        <section className="px-4 pt-4 pb-3" aria-labelledby="preferred">
          <div className="flex flex-wrap items-center justify-between gap-x-1 gap-y-1">
            <h2 id="preferred" className="text-sm font-bold">
              Preferred instant method
            </h2>
            <SafeBadge />
          </div>
          {zelvoPayPayment && <ZelvoPaySection state={state} />}
          {hasCredit && <CreditCard payment={payment} onTap={state.onPaymentSelected} />}
          {isCreditLost && <LostCreditCard onRetry={() => void payment.context.whileReading("Please wait...", payment.choice.loadCredit)} />}
        </section>
      )}
      <AdBannerView ads={AdBannerData.getMiddlePositionAdd(adBanners)} padding="0 0 16px" />
      {(onlinePaymentMethods.length > 0 || codPayment) && (
        <>
          <CommonBorder />
          <PaymentMethodView
            selectedPayment={selectedPayment}
            isPartialPayable={payment.bill.is_partial_payable}
            isOrderPlaced={!payment.beforeOrderPlace}
            hasPreferredMethods={hasPreferredMethods}
            paymentMethods={onlinePaymentMethods}
            codCard={codCard}
            codPayment={codPayment}
            onPaymentSelected={choose}
          />
        </>
      )}
      <AdBannerView ads={AdBannerData.getBottomPositionAdd(adBanners)} padding="0 0 16px" />
    </>
  );
});
