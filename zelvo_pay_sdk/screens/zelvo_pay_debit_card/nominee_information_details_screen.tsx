/*
 * Completes the nominee's part of the application in the form that the nominee object owns; each
 * field binds to it by name. What is already known decides what can be typed: a known name is
 * locked, the NID is open only while isNidOpen holds, and the date of birth is read-only here. The
 * same card object carries the result on to the delivery step.
 */
import { observer } from "mobx-react-lite";
import { digitsOf, phoneOf } from "toolkit/typed.ts";
import { SelectField } from "toolkit/ui/select_field.tsx";
import { TextField } from "toolkit/ui/text_field.tsx";
import { Card } from "../../global_widget/card.tsx";
import { CardStepPage } from "./components/card_step_page.tsx";
import { labelsOf } from "./personal_information_screen.tsx";
import type { ZelvoPayCardProvider } from "./zelvo_pay_card_provider.tsx";

/** What the nominee's ID card says, and what it doesn't. */
export const NomineeInformationDetailsScreen = observer(function NomineeInformationDetailsScreen({ card }: { card: ZelvoPayCardProvider }) {
  const { nominee } = card;
  const { form } = nominee;
  // The choices depend on the selected card, and those without a label are dropped.
  const relations = labelsOf(nominee.relationsFor(card.selectedCard));
  // The && keeps the order: a form that fails validateAll never reaches gotoDeliveryInformation.
  return (
    <CardStepPage title="Nominee info Details" step={3} onContinue={() => nominee.validateAll() && card.gotoDeliveryInformation()}>
      <Card className="space-y-5 pt-5">
        <TextField {...form.field("name")} label="Nominee name" hint="Enter Nominee name" readOnly={nominee.isNameKnown} />
        <TextField
          {...form.field("nid")}
          label="Nominee NID number"
          hint="Enter Nominee NID number"
          inputMode="numeric"
          reads={digitsOf}
          readOnly={!nominee.isNidOpen}
        />
        <TextField {...form.field("dateOfBirth")} label="Date of birth" readOnly />
        <TextField
          {...form.field("phone")}
          label="Phone number"
          hint="01XXX-XXXXXX"
          prefix="88"
          type="tel"
          maxLength={11}
          reads={phoneOf}
        />
        <TextField {...form.field("fatherName")} label="Nominee Father's name" hint="Enter Nominee Father's name" />
        <TextField {...form.field("motherName")} label="Nominee Mother's name" hint="Enter Nominee Mother's name" />
        <SelectField {...form.field("relation")} label="Relation" hint="Define" options={relations} />
      </Card>
    </CardStepPage>
  );
});
