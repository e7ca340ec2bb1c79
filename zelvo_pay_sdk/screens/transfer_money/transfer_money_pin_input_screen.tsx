/*
 * Takes the reference and the PIN of a transfer on one page and leads on to the review. What is
 * typed is kept in the controller, not here, and the page can be left only once its road calls the
 * PIN complete. The receiver's card is shared with the pages for the transfer type and the
 * summary.
 */
import { observer } from "mobx-react-lite";
import { Card } from "../../global_widget/card.tsx";
import { TransferToOrAddFromWidget } from "../../global_widget/transfer_to_or_add_from_widget.tsx";
import { PinBox } from "../../money/pin_box.tsx";
import { StepPage } from "../../money/step_page.tsx";
import type { TransferMoneyControllerV3 } from "./transfer_money_controller.tsx";

interface Visit {
  visit: TransferMoneyControllerV3;
}

/** Where the money goes. */
export const TransferReceiver = observer(function TransferReceiver({ visit: { to, gateway } }: Visit) {
  // The gateway of the visit comes before that of the linked account, and with neither the picture
  // is an empty text.
  return <TransferToOrAddFromWidget caption="Transfer" image={gateway?.icon ?? to.linked?.gateway?.icon ?? ""} title={to.title} subtitle={to.number} />;
});

export const TransferMoneyPinInputScreen = observer(function TransferMoneyPinInputScreen({ visit }: Visit) {
  // The field sets no limit of its own: the counter shows the length of what the controller has
  // kept, so "rent" reads 4/10.
  const { road, reference, to } = visit;
  return (
    <StepPage
      title={`Transfer to ${to.linked?.gateway?.nameEn ?? ""}`}
      button="Confirm"
      isReady={road.isPinComplete}
      onContinue={() => void road.goToReview()}
    >
      <TransferReceiver visit={visit} />
      <Card title="Reference" aside={`${reference.length}/10`}>
        <input
          aria-label="Reference"
          className="w-full bg-transparent outline-none placeholder:text-ink-faint"
          placeholder="Enter Reference"
          value={reference}
          onChange={({ target }) => visit.setReference(target.value)}
        />
      </Card>
      <PinBox road={road} />
    </StepPage>
  );
});
