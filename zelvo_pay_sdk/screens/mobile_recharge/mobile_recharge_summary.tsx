/*
 * Shows a recharge for review before it is confirmed, and builds the figures that its receipt
 * shows as well. The sums come from the charge that the road holds, not from the text that was
 * typed.
 */
import { observer } from "mobx-react-lite";
import { realText } from "toolkit/model.ts";
import type { Figure } from "../../money/figures.tsx";
import { ReviewPage } from "../../money/review_page.tsx";
import { RechargeFor } from "./recharge_for.tsx";
import type { TopUpController } from "./top_up_controller.tsx";

/**
 * Without a charge it still gives three rows, with a bare "৳" for the amount and the total.
 */
export function rechargeFigures({ road }: TopUpController): Figure[] {
  const { Amount = "", ChargeAmount = 0, ConvertedAmount = "" } = road.charge ?? {};
  return [
    { label: "Amount", value: `৳${Amount}` },
    { label: "Charge", value: `৳${realText(ChargeAmount)}` },
    { label: "Total amount", value: `৳${ConvertedAmount}` },
  ];
}

export const MobileRechargeSummary = observer(function MobileRechargeSummary({ visit }: { visit: TopUpController }) {
  const { road, selectedOperator, connectionType } = visit;
  return (
    <ReviewPage
      title="Mobile Recharge"
      road={road}
      caption="To complete your request"
      figures={rechargeFigures(visit)}
      rows={[
        { label: "Operator", value: selectedOperator.name },
        { label: "Type", value: connectionType === "prepaid" ? "Prepaid" : "Postpaid" },
      ]}
    >
      <RechargeFor visit={visit} />
    </ReviewPage>
  );
});
