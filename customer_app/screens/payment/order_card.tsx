/*
 * Shows the card of a just placed order: picture, heading, status text, optional steps, and below
 * them a short bill. The card takes out what it draws itself and hands the rest on to the bill,
 * which works out the total and leaves out the sums while the amount is unknown. An order paid at
 * once is first turned into the same shape from its payment, with no fee and a missing total
 * counted as 0.
 */
import type { ReactNode } from "react";
import { taka } from "toolkit/amounts.ts";
import { hasOpenPrice, totalText } from "../../utils/order_total.ts";
import { CopyButton } from "../../widgets/copy_button.tsx";
import type { OrderPayment } from "./order_payment.ts";
import { cashOnDelivery, zelvoCredit, zelvoPay } from "./payment_methods.ts";

export interface PlacedOrder {
  /** One code, or several joined with ", ". */
  orderCode?: string;
  /** Cash on delivery when absent. */
  paymentMethod?: string;
  /** Unknown until the bill has been loaded. */
  amount: number | undefined;
  /** Comes on top of the amount. */
  fee?: number;
  /** More follows after an inspection. */
  hasOpenPrice?: boolean;
}

/** What stands on the page of an order that was paid at once. */
export const paidOrder = ({ orderCode, bill }: OrderPayment, paymentMethod: string | undefined): PlacedOrder => ({
  ...{ orderCode, paymentMethod, amount: bill.total ?? 0, fee: 0 },
  hasOpenPrice: hasOpenPrice(bill),
});

/**
 * Holds only the methods with wording of their own. Any other name falls through to the general
 * text in `getPaymentType`, so a new online method needs no entry here.
 */
const paymentTypes: Record<string, string> = {
  [cashOnDelivery]: "Pay later",
  [zelvoCredit]: "Zelvo credit",
  [zelvoPay]: "Zelvo pay",
};

/**
 * The default covers undefined only: no method gives "Pay later", while an empty string isn't
 * found in the table and gives "Pay online".
 */
export function getPaymentType(paymentMethod = cashOnDelivery): string {
  return paymentTypes[paymentMethod] ?? "Pay online";
}

interface OrderCardProps extends PlacedOrder {
  picture: string;
  title: string;
  text: ReactNode;
  /** The steps of the order. */
  children?: ReactNode;
}

/** Where an order stands that was just placed, with its short bill. */
export function OrderCard({ picture, title, text, children, ...order }: OrderCardProps) {
  // The text has the status role, so that screen readers can announce it when it changes. The
  // picture is decoration and has an empty alt.
  return (
    <section className="flex flex-col items-center gap-2 bg-surface p-4 text-center">
      <img src={picture} alt="" width={80} height={80} />
      <h2 className="text-lg font-semibold">{title}</h2>
      <p role="status" className="text-sm text-ink-soft">
        {text}
      </p>
      {children && <div className="my-2">{children}</div>}
      <ShortBill {...order} />
    </section>
  );
}

/**
 * An amount of 0 is still shown; only undefined hides the three figures. With an amount of 500 and
 * a fee of 50 the total is made from 550. Codes "A1, B2" stand on two lines, as the line break put
 * in after the comma is kept by `whitespace-pre`, but the copy button gets the unchanged "A1, B2".
 */
function ShortBill({ orderCode = "", paymentMethod, amount, fee = 0, hasOpenPrice = false }: PlacedOrder) {
  return (
    <dl className="mt-2 w-full rounded-xl bg-white p-4 text-left text-sm">
      {amount !== undefined && (
        <div className="flex flex-wrap justify-between gap-3 border-b border-dashed border-line-strong pb-3">
          <Figure label="Subtotal" amount={taka(amount)} />
          <Figure label="Fee" amount={taka(fee)} />
          <Figure label="Total amount" amount={totalText(amount + fee, hasOpenPrice)} className="text-right font-bold" />
        </div>
      )}
      <div className="flex min-h-11 items-center justify-between gap-4">
        <dt className="text-ink-muted">Order ID</dt>
        <dd className="flex min-w-0 items-center gap-2">
          <span className="whitespace-pre">{orderCode.replaceAll(", ", ",\n")}</span>
          <CopyButton text={orderCode} label="order code" message="Order Code successfully copied" />
        </dd>
      </div>
      <div className="flex justify-between gap-4">
        <dt className="text-ink-muted">Payment type</dt>
        <dd>{getPaymentType(paymentMethod)}</dd>
      </div>
    </dl>
  );
}

/**
 * Takes the amount as finished text, so the caller does the formatting. The class goes on the
 * wrapper: bold reaches the amount, while the label sets its own normal weight.
 */
function Figure({ label, amount, className = "" }: { label: string; amount: string; className?: string }) {
  return (
    <div className={className}>
      <dt className="text-xs font-normal text-ink-muted">{label}</dt>
      <dd className="whitespace-nowrap">{amount}</dd>
    </div>
  );
}
