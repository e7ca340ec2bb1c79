/*
 * Shows what is about to be paid, with the figures taken from the charge that the road holds
 * rather than from what was typed.
 */
import { observer } from "mobx-react-lite";
import { realText } from "toolkit/model.ts";
import { TransferToOrAddFromWidget } from "../../global_widget/transfer_to_or_add_from_widget.tsx";
import { ReviewPage } from "../../money/review_page.tsx";
import type { SendMoneyController } from "./send_money_controller.tsx";

export const SendMoneyReviewSummary = observer(function SendMoneyReviewSummary({ visit }: { visit: SendMoneyController }) {
  const { road, receiver } = visit;
  // The defaults let the page be drawn without a charge.
  const { Amount = "", ChargeAmount = 0, ReferenceId = "" } = road.charge ?? {};
  // The new balance has a row only when the balance is known. A result of "0" still gets one,
  // because a text that isn't empty counts as true.
  return (
    <ReviewPage
      title="Send Money"
      road={road}
      figures={[
        { label: "Amount", value: `৳${Amount}` },
        { label: "Charge", value: `৳${realText(ChargeAmount)}` },
        { label: "Total amount", value: `৳${visit.totalAmount}` },
      ]}
      rows={[
        ...(visit.newBalance ? [{ label: "New balance", value: visit.newBalance }] : []),
        { label: "Reference", value: ReferenceId },
      ]}
    >
      <TransferToOrAddFromWidget caption="Receiver" title={receiver.name} subtitle={receiver.number} />
    </ReviewPage>
  );
});
