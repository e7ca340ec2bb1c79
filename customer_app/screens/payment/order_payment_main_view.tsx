import { observer } from "mobx-react-lite";
import { useRef } from "react";
import type { Payments } from "../../models/payment_methods_response.ts";
import { CommonBorder } from "../../widgets/common_widgets.tsx";
import { AdBannerView } from "../ad_banner/ad_banner_view.tsx";
import { AdBannerData } from "../ad_banner/model/ad_banner_response.ts";
import { CreditCard } from "./credit_card.tsx";
import { OrderPaymentStatus } from "./order_payment_status.ts";
import type { OrderPaymentViewState } from "./order_payment_view.tsx";
import { OrderStepView } from "./order_step_view.tsx";
import { OrderSuccessView } from "./order_success_view.tsx";
import { PaymentMethodView } from "./payment_method_view.tsx";
import { cashOnDelivery } from "./payment_methods.ts";
import { PaymentPendingView } from "./payment_pending_view.tsx";
import { ZelvoPaySection } from "./zelvo_pay_section.tsx";

/** Where the order stands, and how it can be paid. */
export const OrderPaymentMainView = observer(function OrderPaymentMainView({ state }: { state: OrderPaymentViewState }) {
  const { beforeOrderPlace, orderCode, bill, adBanners } = state;
  const amount = bill.total ?? 0;
  const isPlaced = state.immediateOrderPlaced && !state.payNowSelected && state.paymentStatus !== OrderPaymentStatus.paymentSuccess;
  return (
    <>
      {beforeOrderPlace ? <OrderStepView /> : <AdBannerView ads={AdBannerData.getTopPositionAdd(adBanners)} padding="16px 0 0" />}
      {isPlaced && <OrderSuccessView orderCode={orderCode} paymentMethod={bill.payment_method} amount={amount} fee={0} />}
      {state.payFirstPaymentPending && (
        <PaymentPendingView orderCode={orderCode} paymentMethod={state.selectedMethodName} amount={amount} fee={0} />
      )}
      {(beforeOrderPlace || (bill.due ?? 0) > 0) && <Methods state={state} />}
    </>
  );
});

const Methods = observer(function Methods({ state }: { state: OrderPaymentViewState }) {
  const { selectedPayment, codPayment, onlinePaymentMethods, adBanners } = state;
  const hasPreferredMethods = state.zelvoPayPayment !== undefined || state.hasCredit;
  const codCard = useRef<HTMLDivElement>(null);
  const choose = (payment: Payments) => {
    state.onPaymentSelected(payment);
    if (payment.method_name !== cashOnDelivery) return;
    // Its notes have opened by then.
    requestAnimationFrame(() => codCard.current?.scrollIntoView({ behavior: "smooth", block: "end" }));
  };
  return (
    <>
      {hasPreferredMethods && (
        <section className="px-4 pt-4 pb-3" aria-labelledby="preferred">
          <div className="flex items-center justify-between">
            <h2 id="preferred" className="text-sm font-bold text-[#1F2937]">
              Preferred instant method
            </h2>
            <SafeBadge />
          </div>
          {state.zelvoPayPayment && <ZelvoPaySection onTap={state.onPaymentSelected} />}
          {state.hasCredit && (
            <CreditCard
              balance={state.creditSettings.credit ?? 0}
              selectedPayment={selectedPayment}
              onTap={state.onPaymentSelected}
            />
          )}
        </section>
      )}
      <AdBannerView ads={AdBannerData.getMiddlePositionAdd(adBanners)} padding="0 0 16px" />
      {(onlinePaymentMethods.length > 0 || codPayment) && (
        <>
          <CommonBorder />
          <PaymentMethodView
            selectedPayment={selectedPayment}
            isPartialPayable={state.bill.is_partial_payable}
            isOrderPlaced={!state.beforeOrderPlace}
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

function SafeBadge() {
  return (
    <span className="flex items-center gap-1.5 rounded-full bg-[#F3F4F6] py-1 pr-2.5 pl-1 text-xs text-[#6B7280]">
      <svg viewBox="0 0 16 16" className="size-4" aria-hidden="true">
        <rect width="16" height="16" rx="4" fill="#10B981" />
        <path d="M5.9 7.2V5.9a2.1 2.1 0 0 1 4.2 0v1.3" fill="none" stroke="#fff" strokeWidth="1.2" />
        <rect x="4.8" y="7.1" width="6.4" height="4.7" rx="1" fill="#fff" />
      </svg>
      Safe &amp; Secure
    </span>
  );
}
