/*
 * The last step before the review: the customer chooses the type of connection and enters the PIN.
 * Both are kept in the visit, the PIN in its road, and "Continue" has the road check the charge
 * and go on to the review.
 */
import { observer } from "mobx-react-lite";
import { Card } from "../../global_widget/card.tsx";
import { Rows } from "../../money/figures.tsx";
import { PinBox } from "../../money/pin_box.tsx";
import { StepPage } from "../../money/step_page.tsx";
import { RechargeFor } from "./recharge_for.tsx";
import type { ConnectionType, TopUpController } from "./top_up_controller.tsx";

/**
 * The value that the service gets, then the name that people see.
 */
const types: [ConnectionType, string][] = [
  ["prepaid", "Prepaid"],
  ["postpaid", "Postpaid"],
];

export const TopUpPinScreen = observer(function TopUpPinScreen({ visit }: { visit: TopUpController }) {
  const { road, connectionType, amountText } = visit;
  // A full PIN isn't enough: the type is undefined after an operator was chosen, and it would be
  // sent as an empty text.
  const isReady = road.isPinComplete && connectionType !== undefined;
  return (
    <StepPage title="Mobile Recharge" button="Continue" isReady={isReady} onContinue={() => void road.goToReview()}>
      <RechargeFor visit={visit} />
      <Card>
        <Rows rows={[{ label: "Amount", value: <b>৳{amountText}</b> }]} />
      </Card>
      <Card title="Select type">
        <div className="flex gap-8">
          {types.map(([type, name]) => (
            <label key={type} className="-my-1.5 flex items-center gap-2 py-2.5 has-disabled:text-ink-faint">
              <input
                type="radio"
                className="size-5 accent-primary"
                disabled={!visit.offers(type)}
                checked={type === connectionType}
                onChange={() => visit.updateSelectedTypeValue(type)}
              />
              {name}
            </label>
          ))}
        </div>
      </Card>
      <PinBox road={road} />
    </StepPage>
  );
});
