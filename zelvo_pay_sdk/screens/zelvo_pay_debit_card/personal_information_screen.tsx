/*
 * Takes the applicant's personal data, the first half of step 2. The fields bind by name to the
 * person form in card.personalInfo, which may already hold values from the wallet. Name and gender
 * are locked only if they are known; National ID and date of birth are read-only in either case.
 * The selected card supplies the choices for occupation and religion. When the form passes its
 * check, the same card goes on to the address page.
 */
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { sumOf } from "toolkit/typed.ts";
import { SelectField } from "toolkit/ui/select_field.tsx";
import { TextField } from "toolkit/ui/text_field.tsx";
import { Card } from "../../global_widget/card.tsx";
import { InfoIcon } from "../../global_widget/icons.tsx";
import type { Option } from "./card_models.ts";
import { CardStepPage } from "./components/card_step_page.tsx";
import { Note } from "./components/section.tsx";
import { PersonalInformationDetailsScreen } from "./personal_information_details_screen.tsx";
import type { ZelvoPayCardProvider } from "./zelvo_pay_card_provider.tsx";

export const PersonalInformationScreen = observer(function PersonalInformationScreen({ card }: { card: ZelvoPayCardProvider }) {
  // The two flags decide both whether a field is locked and whether the note about auto-filling
  // stands below it, so the two can't disagree.
  const { person, isNameKnown, isGenderKnown } = card.personalInfo;
  const goOn = () => {
    // check has to come first: only a true result opens the next page.
    if (person.check()) void card.context.push(<PersonalInformationDetailsScreen card={card} />);
  };
  return (
    <CardStepPage title="Personal Information" step={2} onContinue={goOn}>
      <Card className="space-y-5 pt-5">
        <Known isKnown={isNameKnown}>
          <TextField {...person.field("cardHolderName")} label="Card holder name" hint="Enter card holder name" readOnly={isNameKnown} />
        </Known>
        <Known>
          <TextField {...person.field("nationalId")} label="National ID" readOnly />
        </Known>
        <Known>
          <TextField {...person.field("dateOfBirth")} label="Date of birth" readOnly />
        </Known>
        <Known isKnown={isGenderKnown}>
          {isGenderKnown ? (
            <TextField {...person.field("gender")} label="Gender" readOnly />
          ) : (
            <SelectField {...person.field("gender")} label="Gender" options={["Male", "Female"]} />
          )}
        </Known>
        <TextField {...person.field("fatherName")} label="Father's name" hint="Enter father's name" />
        <TextField {...person.field("motherName")} label="Mother's name" hint="Enter mother's name" />
        <SelectField {...person.field("occupation")} label="Occupation" options={labelsOf(card.selectedCard?.occupation)} />
        <TextField {...person.field("monthlyIncome")} label="Monthly income" hint="0" prefix="৳" inputMode="decimal" reads={sumOf} />
        <SelectField {...person.field("maritalStatus")} label="Marital status" options={["Married", "Unmarried"]} />
        <SelectField {...person.field("religion")} label="Religion" options={labelsOf(card.selectedCard?.religion)} />
      </Card>
      <Note icon={<InfoIcon size={18} />}>Your information is securely encrypted and used only card verification purposes.</Note>
    </CardStepPage>
  );
});

/**
 * Options without a label vanish, as flatMap flattens the empty array away: [{ label: "Teacher" },
 * {}] gives ["Teacher"], and undefined gives []. The nominee's details page imports this function
 * while being imported, over two other pages, by this module. That circle holds because labelsOf
 * is called only during rendering; a call while the modules load could come before it is set.
 */
export const labelsOf = (options: Option[] | undefined) => (options ?? []).flatMap(({ label }) => label ?? []);

/** A field that the wallet fills in. */
function Known({ isKnown = true, children }: { isKnown?: boolean; children: ReactNode }) {
  // Without isKnown the note is shown, which suits the fields that are read-only in any case.
  return (
    <div>
      {children}
      {isKnown && <p className="mt-1 px-3.5 text-xs text-ink-muted">Auto-filled from your profile</p>}
    </div>
  );
}
