/*
 * Collects the delivery address as the fourth step of the application. The form and the tick live
 * in the provider, so what was typed does not depend on this screen staying open. Continuing
 * checks the form and then pushes the review.
 */
import { observer } from "mobx-react-lite";
import { codeOf } from "toolkit/typed.ts";
import { TextField } from "toolkit/ui/text_field.tsx";
import { InfoIcon } from "../../global_widget/icons.tsx";
import { CardStepPage } from "./components/card_step_page.tsx";
import { PlaceIcon } from "./components/icons.tsx";
import { Note, Section } from "./components/section.tsx";
import { TickRow } from "./components/tick_row.tsx";
import { ReviewDetailsScreen } from "./review_details_screen.tsx";
import type { ZelvoPayCardProvider } from "./zelvo_pay_card_provider.tsx";

export const DeliveryInformation = observer(function DeliveryInformation({ card }: { card: ZelvoPayCardProvider }) {
  const { form, sameAsPresentAddress: isSame } = card.delivery;
  const goOn = () => {
    // The check marks every field as checked, so faults in untouched fields show as well. When it
    // fails nothing is pushed, and CardStepPage scrolls to the first fault.
    if (form.check()) void card.context.push(<ReviewDetailsScreen card={card} />);
  };
  // While the tick is on, both fields are read-only, and typing cannot make them differ from the
  // present address.
  return (
    <CardStepPage title="Delivery information" step={4} onContinue={goOn}>
      <Note icon={<InfoIcon size={18} />}>Card will be delivered to the given address</Note>
      <Section icon={<PlaceIcon />} title="Delivery address">
        <TickRow label="Same as present address" isTicked={isSame} onChanged={card.deliverToPresentAddress} />
        <div className="space-y-5">
          <TextField
            {...form.field("fullAddress")}
            label="Full address"
            hint="House 15, Road 10, Shekhertek, Adabor, Mohammadpur"
            maxLength={100}
            rows={2}
            readOnly={isSame}
          />
          <TextField
            {...form.field("postalCode")}
            label="Postal code"
            hint="1270"
            inputMode="numeric"
            maxLength={4}
            reads={codeOf}
            readOnly={isSame}
          />
        </div>
      </Section>
    </CardStepPage>
  );
});
