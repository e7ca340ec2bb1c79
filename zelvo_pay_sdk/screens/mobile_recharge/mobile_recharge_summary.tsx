import { observer } from "mobx-react-lite";
import { realText } from "toolkit/model.ts";
import { ReviewPage } from "../../money/review_page.tsx";
import { RechargeFor } from "./recharge_for.tsx";
import type { TopUpController } from "./top_up_controller.tsx";

export const MobileRechargeSummary = observer(function MobileRechargeSummary({ visit }: { visit: TopUpController }) {
  const { road, selectedOperator, connectionType } = visit;
  const { Amount = "", ChargeAmount = 0, ConvertedAmount = "" } = road.charge ?? {};
  return (
    <ReviewPage
      title="Mobile Recharge"
      road={road}
      caption="To complete your request"
      figures={[
        { label: "Amount", value: `৳${Amount}` },
        { label: "Charge", value: `৳${realText(ChargeAmount)}` },
        { label: "Total amount", value: `৳${ConvertedAmount}` },
      ]}
      rows={[
        { label: "Operator", value: selectedOperator.name },
        { label: "Type", value: connectionType === "prepaid" ? "Prepaid" : "Postpaid" },
      ]}
    >
      <RechargeFor visit={visit} />
    </ReviewPage>
  );
});
