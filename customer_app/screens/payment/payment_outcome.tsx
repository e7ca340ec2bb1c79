import type { ComponentProps } from "react";
import { formatAmount } from "toolkit/amounts.ts";
import type { News } from "toolkit/news.tsx";
import { type Message, MessageSheet } from "toolkit/ui/message_sheet.tsx";
import { type Begun, finish, type Stand } from "toolkit/unfinished.ts";
import errorPicture from "../../assets/images/bill_clear_error.svg";
import partialPicture from "../../assets/images/partial_success.svg";
import type { Bill } from "../../models/bills_response.ts";
import { waitingText } from "../../utils/unpaid_visits.ts";
import { PaidTooLateView, PaymentFailureScreen, PaymentFirstSuccessView, PaymentSuccessScreen } from "../screens.tsx";
import { paidOrder } from "./order_card.tsx";
import type { OrderPayment } from "./order_payment.ts";
import { OrderPaymentStatus } from "./order_payment_status.ts";
import { logPaymentResultEvent } from "./payment_events.ts";

/**
 * Chooses the words once the customer's `paid` taka have arrived, at once or late: all is paid, or a part of it, or it came too late.
 * `before` is the bill as it was, `left` what the customer has to see to all the same.
 */
export function showPaid(payment: OrderPayment, paid: number, before: Bill, left?: News): void {
  const { context, from, jobIds, choice } = payment;
  if (left?.toDo) {
    void context.push(<PaidTooLateView message={left.message} toDo={left.toDo} />);
  } else if (payment.due > 0) {
    logPaymentResultEvent(payment, 1);
    const message = `Your payment of BDT ${formatAmount(paid)} has been successfully paid.`;
    const waiting = waitingText(payment.unpaid, jobIds.length) ?? "";
    showSheet(payment, { title: "Partially paid", message: `${message} ${waiting}`.trim(), image: partialPicture, buttonText: "Close" });
  } else if (payment.payNowSelected) {
    void context.push(<PaymentFirstSuccessView from={from} jobIds={jobIds} {...paidOrder(payment, choice.selectedMethodName)} />);
  } else {
    void context.push(<PaymentSuccessScreen amount={paid} from="toOrderPayment" jobIds={jobIds} bill={before} />);
  }
}

/** Somebody else was first: the other phone, or who took cash at the door. */
export function showPaidAlready({ context, jobIds }: OrderPayment): void {
  void context.push(<PaymentSuccessScreen from="toOrderPayment" jobIds={jobIds} />);
}

type Failed = Pick<ComponentProps<typeof PaymentFailureScreen>, "amount" | "from">;

/** A payment has failed. Who reads there that the money has left all the same has heard it once they go on, be it home. */
export async function showFailed({ context, bill }: OrderPayment, failed: Failed, begun?: Begun, { isLost, news }: Partial<Stand> = {}): Promise<void> {
  if (!context.mounted) return;
  await context.navigator.open("page", <PaymentFailureScreen {...failed} bill={bill} lost={isLost ? news : undefined} />).closed;
  if (begun && isLost) await finish(begun, { isLost, news });
}

/** The marketplace doesn't let the payment begin. */
export function showNotInitiated(payment: OrderPayment, message: string): void {
  logPaymentResultEvent(payment, 0);
  showRefused(payment, message);
}

export function showRefused(payment: OrderPayment, message: string): void {
  const title = "Payment can't be initiated now!";
  showSheet(payment, { title, message, image: errorPicture, buttonText: "Ok" });
  payment.changePaymentStatus(OrderPaymentStatus.paymentFailed);
}

function showSheet({ context }: OrderPayment, message: Omit<Message, "action">): void {
  void context.show("sheet", <MessageSheet {...message} action={(close) => close()} />);
}
