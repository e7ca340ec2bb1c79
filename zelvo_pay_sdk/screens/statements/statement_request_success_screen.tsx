/*
 * Shows the receipt for a statement request that went through. The period comes from the visit
 * that made the request, while name and wallet are read from the shared global controller, so they
 * follow it when they change. Leaving is handed back to the caller through onLeave.
 */
import { observer } from "mobx-react-lite";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { TransactionSuccessPage } from "../../money/transaction_success.tsx";
import type { Period } from "./statement_repository.ts";
import { StatementLimits } from "./statement_limits.tsx";

export const StatementRequestSuccessScreen = observer(function StatementRequestSuccessScreen(props: { period: Period; onLeave: () => void }) {
  const { customerFullName, sourceWallet } = find(ZPayGlobalController);
  // Both days are shown as they were sent, "yyyy-MM-dd", without the conversion the statement
  // cards use.
  const { startDate, endDate } = props.period;
  return (
    <TransactionSuccessPage
      title="Statement Request"
      headline="Statement request has been successfully received"
      figures={[
        { label: "Start Date", value: startDate },
        { label: "End Date", value: endDate },
      ]}
      rows={[
        { label: "Name", value: customerFullName },
        { label: "Wallet", value: sourceWallet.replace("88", "") },
      ]}
      offer={<StatementLimits />}
      button="Go back to statement"
      onLeave={props.onLeave}
    />
  );
});
