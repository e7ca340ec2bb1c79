/*
 * Draws the PIN step for two ways in: a transfer that arrives with its visit from the amount step,
 * and a request that gets its own visit here. Both end in the same step, whose Continue hands over
 * to the visit's road for the review.
 */
import { observer } from "mobx-react-lite";
import { useViewState } from "toolkit/view_state.ts";
import { ReferenceCard } from "../../global_widget/reference_card.tsx";
import { TransferToOrAddFromWidget } from "../../global_widget/transfer_to_or_add_from_widget.tsx";
import { PinBox } from "../../money/pin_box.tsx";
import { StepPage } from "../../money/step_page.tsx";
import { type RequestToPay, SendMoneyController } from "./send_money_controller.tsx";

/** Pays a request of somebody's: a visit that begins with the PIN. */
export function SendMoneyPinScreen({ request }: { request: RequestToPay }) {
  const visit = useViewState((context) => new SendMoneyController(context, request));
  return <PinStep visit={visit} />;
}

/**
 * Continue waits for the road to report a complete PIN. The note of a request can be read but not
 * changed; otherwise the reference takes up to 50 characters.
 */
export const PinStep = observer(function PinStep({ visit }: { visit: SendMoneyController }) {
  const { road, receiver, amount, reference } = visit;
  return (
    <StepPage title="Send Money" button="Continue" isReady={road.isPinComplete} onContinue={() => void road.goToReview()}>
      <TransferToOrAddFromWidget caption="Receiver" title={receiver.name} subtitle={receiver.number} value={`৳${amount}`} />
      <ReferenceCard value={reference} maxLength={50} readOnly={visit.request !== undefined} onChanged={visit.setReference} />
      <PinBox road={road} />
    </StepPage>
  );
});
