import { observer } from "mobx-react-lite";
import { realText } from "toolkit/model.ts";
import type { Figure } from "../../money/figures.tsx";
import { ReviewPage } from "../../money/review_page.tsx";
import type { AddMoneyBaseController } from "./add_money_controller.tsx";
import { AddMoneySource } from "./add_money_pin_input_screen.tsx";

/** The sums, for the summary and for the receipt. */
export const addMoneyFigures = ({ amount, charge, moneyIn }: AddMoneyBaseController): Figure[] => [
  { label: "Amount", value: `৳${amount.text}` },
  { label: "Fee", value: `৳${realText(charge)}` },
  { label: "Money in", value: `৳${moneyIn}` },
];

export const addMoneyRows = ({ payer, gatewayName }: AddMoneyBaseController): Figure[] => [
  ...(payer.number ? [{ label: "Add money account", value: payer.number }] : []),
  { label: "Add money via", value: gatewayName },
];

export const AddMoneySummaryWidget = observer(function AddMoneySummaryWidget({ visit }: { visit: AddMoneyBaseController }) {
  return (
    <ReviewPage title="Add money summary" road={visit.road} figures={addMoneyFigures(visit)} rows={addMoneyRows(visit)}>
      <AddMoneySource visit={visit} />
    </ReviewPage>
  );
});
