/*
 * Shows a bill's amount, charge and total for a last look, with a button that sends the payment.
 * The figures come from the charge that the road holds, the other rows from the caller, and
 * confirming is left to the road. It serves several kinds of bills, which differ in their rows,
 * label and way of adding up.
 */
import { observer } from "mobx-react-lite";
import { realText } from "toolkit/model.ts";
import type { AmlData } from "../../global_model/money.ts";
import { DisclaimerTextWidget } from "../../global_widget/disclaimer_text_widget.tsx";
import { WalletIcon } from "../../global_widget/icons.tsx";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";
import type { Figure } from "../../money/figures.tsx";
import type { MoneyRoad } from "../../money/money_road.tsx";
import { ReviewPage } from "../../money/review_page.tsx";

interface BillSummaryProps {
  visit: { road: MoneyRoad<AmlData> };
  /** What the biller tells of the bill. */
  rows: Figure[];
  amountLabel: string;
  /**
   * Must cope with an empty charge, as it is also called before there is one.
   */
  totalOf: (charge: AmlData) => string;
  /** The button's name in the terms. */
  agreesBy?: string;
}

const throughWallet = (
  <span className="flex items-center gap-1">
    <span className="text-primary">
      <WalletIcon size={16} />
    </span>
    ZelvoPay
  </span>
);

/** What is to be paid, before it is. */
export const BillSummary = observer(function BillSummary(props: BillSummaryProps) {
  // The default has to match the text of the button below, since the terms refer to it by name.
  const { visit, rows, amountLabel, totalOf, agreesBy = "Confirm" } = props;
  const { road } = visit;
  // Without a charge, amount and service charge read ৳0.
  const charge: AmlData = road.charge ?? {};
  return (
    <ReviewPage
      title="Pay bill"
      road={road}
      figures={[
        { label: amountLabel, value: `৳${charge.Amount ?? 0}` },
        { label: "Service Charge", value: `৳${realText(charge.ChargeAmount ?? 0)}` },
        { label: "Total", value: `৳${totalOf(charge)}` },
      ]}
      rows={[...rows, { label: "Medium", value: throughWallet }]}
      action={
        <>
          <DisclaimerTextWidget button={agreesBy} />
          <div className="h-3" />
          <PrimaryButton final text="Confirm" onTap={() => void road.confirm()} />
        </>
      }
    />
  );
});
