import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { follow } from "toolkit/follow.ts";
import optionIcon from "../assets/svgs/ic_option_name.svg";
import receiptIcon from "../assets/svgs/ic_receipt.svg";
import { CartDataManager } from "../screens/orderjourney/cart_data_manager.ts";
import { OrderDataManager } from "../screens/orderjourney/order_data_manager.ts";
import { taka } from "../utils/number_formatter_util.ts";
import { checkoutBill, type CustomBillsData, type CustomServiceData, FromWhere } from "./bills_data.ts";

interface CheckoutOptions {
  codCharge?: number;
  /** Leaves out the card, its title and the notes. */
  onlyBillBreakdown?: boolean;
}

/** What an order costs, line by line. */
export class BillsView {
  static checkout(fromWhere: FromWhere, options: CheckoutOptions = {}): ReactNode {
    return <CheckoutBill fromWhere={fromWhere} {...options} />;
  }
}

const CheckoutBill = observer(function CheckoutBill({ codCharge, onlyBillBreakdown }: CheckoutOptions & { fromWhere: FromWhere }) {
  follow(CartDataManager.instance);
  follow(OrderDataManager.instance);
  const breakdown = <Breakdown bill={checkoutBill(codCharge)} codCharge={codCharge} />;
  if (onlyBillBreakdown) return breakdown;
  return (
    <section aria-label="Payment summary" className="bg-white p-4">
      <h2 className="mb-4 flex items-center gap-2 font-semibold text-[#1F2937]">
        <img src={receiptIcon} alt="" width={24} height={24} />
        Payment summary
      </h2>
      {breakdown}
      <BillNotes />
    </section>
  );
});

function Breakdown({ bill, codCharge = 0 }: { bill: CustomBillsData; codCharge?: number }) {
  return (
    <dl className="flex flex-col gap-3 text-sm text-[#4B5563]">
      {bill.serviceData.map((service) => (
        <ServiceRows key={service.id} service={service} />
      ))}
      <DottedLine />
      <BillRow label="Subtotal" amount={bill.subTotal} />
      <BillRow label="Delivery Charge" amount={bill.deliveryCharge} />
      {codCharge !== 0 && <BillRow label="Cash handling charge" amount={codCharge} />}
      <BillRow label="Discount" amount={bill.totalDiscount} className="text-[#059669]" />
      <DottedLine />
      <BillRow label="Amount to be paid" amount={bill.total} className="text-base font-semibold text-[#1F2937]" />
    </dl>
  );
}

function ServiceRows({ service }: { service: CustomServiceData }) {
  if (service.type === "Fixed") return <BillRow label={`${service.name} x${service.quantity}`} amount={service.price} />;
  return (
    <div className="flex flex-col gap-2">
      <p>{service.name}</p>
      {service.cartItems.map((line) => (
        <BillRow
          key={String(line.option)}
          label={
            <span className="flex items-start gap-1.5">
              <img src={optionIcon} alt="" className="mt-0.5 size-4 shrink-0" />
              {line.answers.length ? `${line.answers.join(", ")} x${line.quantity}` : `x${line.quantity}`}
            </span>
          }
          amount={line.priceModel?.discountPrices?.originalPrice ?? 0}
        />
      ))}
    </div>
  );
}

function BillRow({ label, amount, className = "" }: { label: ReactNode; amount: number; className?: string }) {
  return (
    <div className={`flex justify-between gap-4 ${className}`}>
      <dt className="min-w-0">{label}</dt>
      <dd className="shrink-0 text-right">{taka(amount)}</dd>
    </div>
  );
}

function DottedLine() {
  return <div className="border-t border-dashed border-[#D1D5DB]" />;
}

function BillNotes() {
  return (
    <ul className="mt-4 flex flex-col gap-1 rounded-lg bg-[#F9FAFB] px-3 py-2.5 text-xs text-[#6B7280]">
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
