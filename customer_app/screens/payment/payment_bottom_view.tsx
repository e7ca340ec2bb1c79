/*
 * Draws the bar below the payment screen: the amount due, notes on credit and unpaid visits, and
 * the buttons that go on from there. It serves both an order that isn't placed yet, with figures
 * from the cart, and placed orders, with figures from their bill; `beforeOrderPlace` decides
 * between the two throughout. A tap on a paying button first passes `canProceed`, which either
 * names what is missing or lets the state's own handler run. The info button opens a summary in a
 * sheet.
 */
import { observer } from "mobx-react-lite";
import { taka } from "toolkit/amounts.ts";
import { toast } from "toolkit/messages.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import infoIcon from "../../assets/svgs/ic_Information_circle.svg";
import { moreFollows } from "../../utils/order_total.ts";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { waitingText } from "../../utils/unpaid_visits.ts";
import { FromWhere } from "../../widgets/bills_data.ts";
import { BillsView } from "../../widgets/bills_view.tsx";
import { SubmitButtonWithDebounce } from "../../widgets/submitbutton.tsx";
import { PriceDataManager } from "../orderjourney/price_data_manger.ts";
import { CreditNote, CreditRows, creditShare } from "./credit_share.tsx";
import type { OrderPayment } from "./order_payment.ts";
import type { OrderPaymentViewState } from "./order_payment_view.tsx";
import { cashOnDelivery, zelvoPay } from "./payment_methods.ts";
import { viewOrders } from "./view_orders.tsx";

/** The amount and what can be done about it. */
export const PaymentBottomView = observer(function PaymentBottomView({ state }: { state: OrderPaymentViewState }) {
  const { payment, onPay, onCodConfirm } = state;
  const { beforeOrderPlace, payableAmount } = payment;
  const { selectedMethodName, hasOnline } = payment.choice;
  const cart = PriceDataManager.instance.availableTotals;
  // For placed orders both figures are the same, so the struck-through price below doesn't appear.
  const undiscounted = beforeOrderPlace ? cart.originalGrandTotal : payableAmount;
  // An order that isn't placed yet shows its amount whatever the page's state. Placed orders need
  // a loaded bill with something left to pay and nothing in `missed`; otherwise both the amount
  // and "Pay now" are gone.
  const isPayable = beforeOrderPlace || (payableAmount > 0 && payment.page.screenState === ScreenStates.HAS_DATA && !payment.missed);
  const share = creditShare(payment);
  // May come out as undefined or false, and then no line is drawn. Before placing, the warning
  // needs a credit share that leaves something due.
  const waiting = beforeOrderPlace
    ? share && share.due > 0 && "Nobody comes to a visit that isn’t paid."
    : waitingText(payment.unpaid, payment.jobIds.length);
  // Cash has a button only before the order is placed. With cash selected for a placed order,
  // neither paying button is drawn and "View orders" stands alone.
  const isCash = selectedMethodName === cashOnDelivery;

  // The button looks disabled without a method but still takes taps, because `canProceed` has to
  // run to say that one must be selected.
  const action = (text: string, onTap: () => Promise<void>) => (
    <SubmitButtonWithDebounce
      text={text}
      disabled={!selectedMethodName}
      tapWhenDisabled
      final
      onTap={() => void (canProceed(payment) && onTap())}
    />
  );
  return (
    <div className="relative z-10 shrink-0 bg-white shadow-[0_-4px_16px_rgb(0_0_0/12%)]">
      <div className="flex flex-col gap-3 px-4 py-3">
        {isPayable && (
          <div>
            <div className="flex items-center gap-2 whitespace-nowrap">
              <span className="min-w-0 flex-1 text-sm whitespace-normal text-ink-muted">Total amount due</span>
              {undiscounted > payableAmount && <s className="text-sm text-ink-faint">{taka(undiscounted)}</s>}
              <strong className="text-base">{taka(payableAmount)}</strong>
              <IconButton label="Order summary" className="relative -m-3.5" onTap={() => showSummary(payment)}>
                <img src={infoIcon} alt="" width={16} height={16} />
              </IconButton>
            </div>
            {payment.hasOpenPrice && <p className="mr-6 text-right text-xs text-ink-soft">{moreFollows}</p>}
            {share && (
              <p className="mt-1 text-xs text-ink-soft">
                Zelvo Credit: <CreditNote payment={payment} />
              </p>
            )}
            {waiting && <p className="mt-1 text-xs text-ink-soft">{waiting}</p>}
          </div>
        )}
        <div className="grid auto-cols-fr grid-flow-col gap-3">
          {!beforeOrderPlace && (
            <Button kind="outlined" onTap={() => void viewOrders(payment)}>
              View orders
            </Button>
          )}
          {beforeOrderPlace && isCash && action("Confirm order", onCodConfirm)}
          {!isCash && isPayable && (beforeOrderPlace || hasOnline) && action(beforeOrderPlace ? "Confirm order" : "Pay now", onPay)}
        </div>
      </div>
    </div>
  );
});

/** Says what is missing. */
function canProceed({ choice, wallet, isZelvoPayReady }: OrderPayment): boolean {
  // The cases go from the most passing to the most basic, and only the first that fits is told.
  // While the wallet loads, the customer is asked to wait even if no method is selected.
  const { selectedMethodName } = choice;
  let missing: string | undefined;
  // Comes before the login check, since a wallet that is still loading can't yet be told from one
  // that needs a login.
  if (wallet?.isPageLoading) missing = "Please wait...";
  else if (selectedMethodName === zelvoPay && !isZelvoPayReady) missing = "Please login to Zelvo Pay first...";
  else if (!selectedMethodName) missing = "Please select a payment method";
  if (missing) toast.show(missing, { background: "var(--color-danger)" });
  // The caller starts the payment only on true, so every new condition has to set `missing` to
  // hold the tap back.
  return !missing;
}

/**
 * Before placing, the breakdown isn't given a bill and uses the checkout form; afterwards it is
 * drawn from the payment's bill. The credit rows follow in both cases.
 */
function showSummary(payment: OrderPayment): void {
  const { beforeOrderPlace, bill, context } = payment;
  const sheet = (
    <SheetFrame title="Order summery">
      <div className="px-4 pt-2 pb-5">
        {beforeOrderPlace
          ? BillsView.checkout(FromWhere.BEFORE_ORDER_PLACE, { onlyBillBreakdown: true, codCharge: 0 })
          : BillsView.payment(bill, FromWhere.PAYMNET)}
        <CreditRows payment={payment} />
      </div>
    </SheetFrame>
  );
  // Nothing waits for the sheet to close, as its result isn't used.
  void context.show("sheet", sheet);
}
