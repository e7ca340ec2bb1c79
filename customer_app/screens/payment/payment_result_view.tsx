/*
 * Tells how a payment ended and leads on from there. The success and failure screens log the
 * result, unless a voucher was bought, and work out the words and the main button, which
 * PaymentResult lays out above a way home. Going home replaces every page, so the finished payment
 * can't be reached again by going back.
 */
import { useEffect } from "react";
import { formatAmount } from "toolkit/amounts.ts";
import { useEntry } from "toolkit/navigator_view.tsx";
import type { News } from "toolkit/news.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import successPicture from "../../assets/images/payment_success.svg";
import failurePicture from "../../assets/pngs/payment_fail.svg";
import type { Bill } from "../../models/bills_response.ts";
import { EventBusUtils, HomeRefresh, ZelvoCreditHomeRefresh } from "../../utils/event_bus_utils.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { CreditSummaryView, LandingView, OrderDetailsView } from "../screens.tsx";
import { logPaymentResultView } from "./payment_events.ts";
import type { ReturnTo } from "./return_to.ts";
import { showOrderList } from "./view_orders.tsx";

interface ResultProps {
  isSuccess: boolean;
  title?: string;
  note: string;
  /**
   * When empty, the main button is left out and only the way home remains.
   */
  buttonText: string;
  onTap: () => void;
}

/** How a payment ended. Back leads home: what lies below belongs to a payment that is over. */
function PaymentResult({ isSuccess, title = isSuccess ? "Payment Successful" : "Payment Failed", note, buttonText, onTap }: ResultProps) {
  const fromScreen = isSuccess ? "PaymentSuccessView" : "PaymentFailureView";
  useBackHome(fromScreen);
  const backToHome = () => {
    // Only this button fires the refresh; the back handler goes home without it.
    EventBusUtils.getInstance().fire(new HomeRefresh());
    goHome(fromScreen);
  };
  return (
    <StatusPage
      picture={isSuccess ? successPicture : failurePicture}
      width={160}
      title={title}
      text={note}
    >
      {buttonText && <Button onTap={onTap}>{buttonText}</Button>}
      <Button kind="plain" onTap={backToHome}>
        Back to Home
      </Button>
    </StatusPage>
  );
}

export function goHome(fromScreen: string): void {
  NavigationUtil.navigatorKey.replaceAll(<LandingView fromScreen={fromScreen} />, { name: "home-page" });
}

export function useBackHome(fromScreen: string): void {
  const { navigator, entry } = useEntry();
  // What `guardBack` returns is handed to React as the cleanup, which runs when the screen goes or
  // a dependency changes, before the next guard is set.
  useEffect(
    () =>
      navigator.guardBack(entry, () => {
        goHome(fromScreen);
        return true;
      }),
    [navigator, entry, fromScreen],
  );
}

interface PaymentSuccessProps {
  /** What the customer has paid. Nothing when somebody else has. */
  amount?: number;
  from: ReturnTo;
  jobIds?: readonly number[];
  bill?: Bill;
}

export function PaymentSuccessScreen({ amount, from, jobIds = [], bill }: PaymentSuccessProps) {
  const { navigator, entry } = useEntry();
  // Runs again when `from` or the bill object changes, so a caller that builds a new bill for each
  // render would log the result each time.
  useEffect(() => {
    if (from !== "toVoucherPurchase") logPaymentResultView(bill, 1);
  }, [from, bill]);

  const showOrder = async () => {
    // The details show a single order: [7] opens order 7, [7, 8] opens the list, and with no ids
    // the tap does nothing.
    const [jobId, ...more] = jobIds;
    if (jobId === undefined) return;
    if (more.length) return showOrderList();
    const details = <OrderDetailsView source="" jobId={String(jobId)} />;
    // The details take the place of this screen, and the code waits until they are closed. If they
    // were popped, the predicate accepts no page, so popping doesn't stop at the payment pages
    // beneath.
    const { how } = await navigator.replace(entry, details, { name: "orderDetail" }).closed;
    if (how === "popped") navigator.popUntil(() => false);
  };
  const showCredit = () => {
    EventBusUtils.getInstance().fire(new ZelvoCreditHomeRefresh());
    void NavigationUtil.goToNextScreenFromLink(<CreditSummaryView />);
  };
  // The Record type demands an entry for every ReturnTo, so a new value doesn't compile until it
  // has one. The empty text for "" makes PaymentResult leave the button out.
  const next: Record<ReturnTo, [string, () => void]> = {
    toOrderPayment: ["Order Details", () => void showOrder()],
    toVoucherPurchase: ["View bonus credit", showCredit],
    "": ["", () => {}],
  };
  const [buttonText, onTap] = next[from];
  return <PaymentResult isSuccess {...wordsFor(from, amount)} buttonText={buttonText} onTap={onTap} />;
}

function wordsFor(from: ReturnTo, amount: number | undefined): Pick<ResultProps, "title" | "note"> {
  if (from === "toVoucherPurchase") return { note: "You have successfully purchased Zelvo Voucher. Start using it now!" };
  if (amount === undefined) return { title: "Your order is paid already", note: "There is nothing left to pay." };
  return { note: `Your payment of BDT ${formatAmount(amount)} has been successfully completed.` };
}

interface PaymentFailureProps {
  amount?: number;
  from: ReturnTo | "service_payment_via_zelvo_pay";
  bill?: Bill;
  /** When the money has left the customer all the same. */
  lost?: News;
}

export function PaymentFailureScreen({ amount = 0, from, bill, lost }: PaymentFailureProps) {
  const { navigator, entry } = useEntry();
  useEffect(() => {
    if (from !== "toVoucherPurchase") logPaymentResultView(bill, 0);
  }, [from, bill]);
  const note =
    from === "toVoucherPurchase"
      ? "Your payment request has failed."
      : `Your payment request of ${formatAmount(amount)} has failed.`;
  const tryAgain = { buttonText: "Try Again", onTap: () => void navigator.close(entry) };
  return <PaymentResult isSuccess={false} title={lost?.toDo?.title} note={lost?.message ?? note} {...tryAgain} />;
}
