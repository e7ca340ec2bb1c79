/*
 * Asks for the PIN, together with what else has to be settled before the review: the amount to
 * take from a linked account and, for mPay, a reference. Inputs are written to the controller and
 * its road, not kept here, so the charge check and the payment read the same values. Continuing
 * hands over to `road.goToReview`.
 */
import { observer } from "mobx-react-lite";
import { sumOf } from "toolkit/typed.ts";
import { Button } from "toolkit/ui/button.tsx";
import { PencilIcon } from "toolkit/ui/icons.tsx";
import { TypedInput } from "toolkit/ui/typed_input.tsx";
import { Card } from "../../global_widget/card.tsx";
import { ReferenceCard } from "../../global_widget/reference_card.tsx";
import { TransferToOrAddFromWidget } from "../../global_widget/transfer_to_or_add_from_widget.tsx";
import { PinBox } from "../../money/pin_box.tsx";
import { StepPage } from "../../money/step_page.tsx";
import { MakePaymentToWidget } from "./make_payment_to_widget.tsx";
import type { MerchantPaymentController } from "./merchant_payment_controller.tsx";
import { shown } from "./payment_receipts.tsx";

export const MerchantPaymentPINScreen = observer(function MerchantPaymentPINScreen({ visit }: { visit: MerchantPaymentController }) {
  const { road, receiver, reference, isFromWallet, serviceType } = visit;
  // `passThroughFault` is undefined as long as the amount isn't being edited, so the test above
  // zero covers the untouched amount as well. From the wallet both are skipped, because nothing is
  // taken from elsewhere.
  const isReady = road.isPinComplete && (isFromWallet || (!visit.passThroughFault && Number(visit.passThroughAmount) > 0));
  // The reference is asked for mPay only: the body sent for a bPay code takes its reference label
  // from the code and has no place for a typed one.
  return (
    <StepPage title="Make payment" button="Continue" isReady={isReady} onContinue={() => void road.goToReview()}>
      <TransferToOrAddFromWidget
        caption="Payment to"
        title={receiver.name || "Receiver"}
        subtitle={visit.receiverDetail}
        value={shown(visit.amount)}
      />
      {!isFromWallet && (
        <>
          <MakePaymentToWidget visit={visit} />
          <AddMoney visit={visit} />
        </>
      )}
      {serviceType === "mPay" && (
        <ReferenceCard value={reference} maxLength={10} onChanged={visit.setReference} />
      )}
      <PinBox road={road} />
    </StepPage>
  );
});

/** How much is taken from the linked account. */
const AddMoney = observer(function AddMoney({ visit }: { visit: MerchantPaymentController }) {
  // The amount first stands as text and turns into a field on "Change". That step rounds up to
  // whole taka, so 100.25 starts the editing at 101 and doesn't fall below the payment. The field
  // then stays until `goToPin` runs again, and its faults are checked against a limit of five
  // digits, one fewer than for a payment.
  const { passThroughAmount, passThroughFault, isEditingPassThroughAmount } = visit;
  return (
    <Card title="Add money amount" aside="Minimum ৳10">
      {isEditingPassThroughAmount ? (
        <label className="flex font-semibold">
          ৳
          <TypedInput
            inputMode="numeric"
            autoComplete="off"
            aria-label="Add money amount"
            placeholder="Add money amount"
            autoFocus
            className="min-w-0 flex-1 bg-transparent font-semibold outline-none placeholder:font-normal placeholder:text-ink-faint"
            value={passThroughAmount}
            reads={sumOf}
            onChanged={visit.setPassThroughAmount}
          />
        </label>
      ) : (
        <div className="flex items-center justify-between font-semibold">
          {shown(passThroughAmount)}
          <Button kind="plain" size="small" icon={<PencilIcon size={14} />} onTap={visit.editPassThroughAmount}>
            Change
          </Button>
        </div>
      )}
      <p className="text-xs text-danger" aria-live="polite">
        {passThroughFault}
      </p>
    </Card>
  );
});
