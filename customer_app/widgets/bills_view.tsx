/*
 * Lays out a bill as rows of label and amount, either for the cart or for figures handed in. The
 * static methods of `BillsView` choose the path: `checkout` leaves the computing to its component,
 * while the other three first turn a bill or booking into `CustomBillsData` and give it to
 * `PlacedBill`. Both paths meet in `Breakdown`, which puts the services on top and the blocks from
 * `billRows` below. Amounts become text on the way down, so `BillRow` and `PartRow` only place
 * strings.
 */
import { memo, type ReactNode, useCallback } from "react";
import { useAfterPaint } from "toolkit/after_paint.ts";
import { taka } from "toolkit/amounts.ts";
import totalBillPicture from "../assets/images/checkout_total_bill.svg";
import optionIcon from "../assets/svgs/ic_option_name.svg";
import receiptIcon from "../assets/svgs/ic_receipt.svg";
import type { Bill, PaymentMethods } from "../models/bills_response.ts";
import {
  billRows,
  type CarRentalBooking,
  carRentalBill,
  type CustomBillsData,
  type CustomServiceData,
  FromWhere,
  placedBill,
  placedCarRentalBill,
} from "./bills_data.ts";
import { checkoutBill } from "../screens/checkout/checkout_bill.ts";
import { PaidWithView } from "./paid_with_view.tsx";

interface CheckoutOptions {
  /**
   * Goes two ways: into `checkoutBill` for the figures and into `billRows` for the rows. Both must
   * get the same value, or the rows may not match the figures.
   */
  codCharge?: number;
  /** Leaves out the card, its title and the notes. */
  onlyBillBreakdown?: boolean;
}

interface PaidOptions {
  /** Whether each payment is shown. */
  isActive?: boolean;
  /** A tap on the payments: hears the `isActive` of that moment. */
  callback?: (isActive: boolean) => void;
}

/** What an order costs, line by line. */
export class BillsView {
  /** Of what is selected in the cart. */
  static checkout(fromWhere: FromWhere, options: CheckoutOptions = {}): ReactNode {
    return <CheckoutBill fromWhere={fromWhere} {...options} />;
  }

  /** Of an order that is placed. */
  static payment(bill: Bill, fromWhere: FromWhere, options: PaidOptions = {}): ReactNode {
    // The figures are converted, but the payments come straight from the raw bill, as
    // `PaidWithView` takes them in that form.
    return <PlacedBill fromWhere={fromWhere} bill={placedBill(bill)} payments={bill.payment_methods} {...options} />;
  }

  static carRentalOrderDetail(bill: Bill, options: PaidOptions = {}): ReactNode {
    const figures = placedCarRentalBill(bill);
    return (
      <PlacedBill fromWhere={FromWhere.CAR_RENTAL_DETAIL} bill={figures} payments={bill.payment_methods} isCarRental {...options} />
    );
  }

  /**
   * Hands over no payments, so `PlacedBill` falls back to an empty list and leaves out the
   * paid-with part.
   */
  static carRentalCheckout(booking: CarRentalBooking): ReactNode {
    return <PlacedBill fromWhere={FromWhere.CAR_RENTAL_CHECKOUT} bill={carRentalBill(booking)} isCarRental />;
  }
}

/**
 * With `memo`, a parent that renders again with equal props doesn't redraw the bill; this works
 * because all three props are plain values. `useCallback` serves the same end inside: the
 * computing function stays the same one until `codCharge` changes.
 */
const CheckoutBill = memo(function CheckoutBill({
  fromWhere,
  codCharge,
  onlyBillBreakdown,
}: CheckoutOptions & { fromWhere: FromWhere }) {
  // Below a full cart, and as long as it: a tap on a line must not wait for it.
  const bill = useAfterPaint(useCallback(() => checkoutBill(codCharge), [codCharge]));
  const breakdown = <Breakdown fromWhere={fromWhere} bill={bill} codCharge={codCharge} />;
  // For a host that brings its own frame and heading; the figures are computed the same way in
  // both cases.
  if (onlyBillBreakdown) return breakdown;
  return (
    <section aria-label="Payment summary" className="bg-white p-4">
      <h2 className="mb-4 flex items-center gap-2 font-semibold text-ink">
        <img src={receiptIcon} alt="" width={24} height={24} />
        Payment summary
      </h2>
      {breakdown}
      <div className="mt-4 rounded-lg bg-surface px-3 py-2.5">
        <BillNotes />
      </div>
    </section>
  );
});

interface PlacedBillProps extends PaidOptions {
  fromWhere: FromWhere;
  bill: CustomBillsData;
  payments?: readonly PaymentMethods[];
  isCarRental?: boolean;
}

/**
 * The frame for figures that are ready before rendering, so nothing here waits or computes.
 * `isActive` and `callback` only pass through to the payments, and whoever owns the flag has to
 * change it.
 */
function PlacedBill({ fromWhere, bill, payments = [], isCarRental, isActive = false, callback }: PlacedBillProps) {
  // The big total belongs to the two checkout places. The car rental order detail passes
  // `CAR_RENTAL_DETAIL` and so starts with the breakdown.
  const hasHeader = fromWhere === FromWhere.CHECKOUT || fromWhere === FromWhere.CAR_RENTAL_CHECKOUT;
  return (
    <div>
      {hasHeader && <TotalBill total={bill.total} />}
      <div className="rounded-lg bg-surface p-4">
        <Breakdown fromWhere={fromWhere} bill={bill} isCarRental={isCarRental} />
      </div>
      {payments.length > 0 && <PaidWithView payments={payments} isActive={isActive} onTap={callback} />}
      <div className="mt-3">
        <BillNotes />
      </div>
    </div>
  );
}

function TotalBill({ total }: { total: number }) {
  return (
    <>
      <h2 className="mb-3 font-semibold text-ink">Bill</h2>
      <p
        className="mb-3 flex min-h-[54px] items-center justify-center rounded-2xl bg-cover bg-center text-sm"
        style={{ backgroundImage: `url("${totalBillPicture}")` }}
      >
        <span>
          Total Bill <strong>{taka(total)}</strong>
        </span>
      </p>
    </>
  );
}

interface BreakdownProps {
  fromWhere: FromWhere;
  bill: CustomBillsData;
  codCharge?: number;
  isCarRental?: boolean;
}

/**
 * Keyed by the `look` of a row from `billRows`. A row without one gets no class and keeps the soft
 * colour of the breakdown.
 */
const looks = { discount: "text-success", total: "text-base font-semibold text-ink" };

/**
 * Index keys will do for services and blocks, since their rows hold no state. Within a block the
 * label is the key, so two rows of one block must not share a label.
 */
function Breakdown({ fromWhere, bill, codCharge, isCarRental }: BreakdownProps) {
  // A car rental shows its first service only; `slice` also copes with an empty list, where
  // indexing would give undefined.
  const services = isCarRental ? bill.serviceData.slice(0, 1) : bill.serviceData;
  return (
    <div className="flex flex-col gap-3 text-sm text-ink-soft">
      <dl className="flex flex-col gap-3">
        {services.map((service, at) =>
          isCarRental ? <CarRows key={at} service={service} /> : <ServiceRows key={at} service={service} />,
        )}
      </dl>
      {billRows(fromWhere, bill, { isCarRental, codCharge }).map((block, at) => (
        <dl key={at} className="flex flex-col gap-3 border-t border-dashed border-line-strong pt-3">
          {block.map(({ label, amount, look, note }) => (
            <BillRow key={label} label={label} amount={taka(amount)} note={note} className={look && looks[look]} />
          ))}
        </dl>
      ))}
    </div>
  );
}

/**
 * A "Fixed" service is one row, such as "Cleaning x2"; any other type is a name with a row for
 * each cart line. Answers "1 Ton" and "Split" with quantity 3 read "1 Ton, Split x3", and a line
 * without answers reads just "x3". The price is shown as given, not multiplied by the quantity
 * here.
 */
function ServiceRows({ service }: { service: CustomServiceData }) {
  // An absent price counts as 0. For an inspected service 0 means not known yet and gives the
  // text; otherwise it is shown as an amount of 0.
  const priceText = (price = 0) => (service.isInspected && !price ? "After inspection" : taka(price));
  if (service.type === "Fixed") return <BillRow label={`${service.name} x${service.quantity}`} amount={priceText(service.price)} />;
  return (
    <div className="flex flex-col gap-2">
      <dt>{service.name}</dt>
      {service.cartItems.map((line, at) => (
        <PartRow key={at} amount={priceText(line.priceModel?.discountPrices?.originalPrice)}>
          <img src={optionIcon} alt="" className="mt-0.5 size-4 shrink-0" />
          {line.answers.length ? `${line.answers.join(", ")} x${line.quantity}` : `x${line.quantity}`}
        </PartRow>
      ))}
    </div>
  );
}

function CarRows({ service }: { service: CustomServiceData }) {
  const { name, serviceNameCarRental = "", pickUpAddress = "", destinationAddress = "", price } = service;
  // Only a trip with exactly this name shows both ends, as in "Dhaka - Sylhet"; other trips show
  // the pick-up address alone.
  const route = name === "Outside City" ? `${pickUpAddress} - ${destinationAddress}` : pickUpAddress;
  return (
    <div className="flex flex-col gap-1">
      <dt>{name} Car Rental</dt>
      <PartRow amount={taka(price)}>{`${serviceNameCarRental} (${route})`}</PartRow>
    </div>
  );
}

/** One of several things that a name stands for. */
function PartRow({ amount, children }: { amount: string; children: ReactNode }) {
  return (
    <dd className="flex justify-between gap-4">
      <span className="flex min-w-0 items-start gap-1.5">{children}</span>
      <span className="shrink-0 whitespace-nowrap">{amount}</span>
    </dd>
  );
}

interface BillRowProps {
  label: string;
  amount: string;
  /** Under the amount. */
  note?: string;
  className?: string;
}

/**
 * Takes finished strings rather than numbers, so `memo` can compare them and skip rows whose text
 * is unchanged when the bill around them is drawn again.
 */
const BillRow = memo(function BillRow({ label, amount, note, className = "" }: BillRowProps) {
  return (
    <div className={`flex justify-between gap-4 ${className}`}>
      <dt className="min-w-0">{label}</dt>
      <dd className="shrink-0 text-right whitespace-nowrap">
        {amount}
        {note && <span className="block text-xs font-normal text-ink-muted">{note}</span>}
      </dd>
    </div>
  );
});

function BillNotes() {
  return (
    <ul className="flex flex-col gap-1 text-xs text-ink-muted">
      {["Prices are VAT exclusive", "Price may vary depending on product availability"].map((note) => (
        <li key={note} className="flex gap-1.5">
          <span aria-hidden="true" className="text-primary">
            *
          </span>
          {note}
        </li>
      ))}
    </ul>
  );
}
