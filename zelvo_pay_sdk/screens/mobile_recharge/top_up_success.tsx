/*
 * The receipt of a recharge, with the same figures as its review.
 */
import { observer } from "mobx-react-lite";
import { TransactionSuccessPage } from "../../money/transaction_success.tsx";
import { rechargeFigures } from "./mobile_recharge_summary.tsx";
import type { TopUpController } from "./top_up_controller.tsx";

export const TopUpSuccess = observer(function TopUpSuccess({ visit }: { visit: TopUpController }) {
  // A typed number stands for the name as well, so equal values drop the "Recharge for" row and
  // the number is shown once.
  const { name, number } = visit.receiver;
  return (
    <TransactionSuccessPage
      title="Mobile Recharge"
      headline="Request received successfully"
      figures={rechargeFigures(visit)}
      rows={[
        ...(name === number ? [] : [{ label: "Recharge for", value: name }]),
        { label: "Mobile Number", value: number },
      ]}
    />
  );
});
