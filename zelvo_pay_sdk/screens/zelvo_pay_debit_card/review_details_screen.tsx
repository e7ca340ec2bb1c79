/*
 * Lays the gathered application out for a last look before it is sent. Everything is read from the
 * card object and the forms it owns: the chosen design, the person, the delivery address and the
 * nominee. Nothing can be edited or is copied into a state of its own, so the page shows what the
 * earlier steps have left there. Its button hands over to card.submitRequest, for a first
 * application as well as for a resubmission.
 */
import { observer } from "mobx-react-lite";
import { CustomImageView } from "../../global_widget/custom_image_view.tsx";
import { Rows } from "../../money/figures.tsx";
import { CardStepPage } from "./components/card_step_page.tsx";
import { CardIcon, PeopleIcon, PersonIcon, PlaceIcon } from "./components/icons.tsx";
import { Section } from "./components/section.tsx";
import type { ZelvoPayCardProvider } from "./zelvo_pay_card_provider.tsx";

/** The whole application at one glance. */
export const ReviewDetailsScreen = observer(function ReviewDetailsScreen({ card }: { card: ZelvoPayCardProvider }) {
  // isResubmission changes only the words on the button here; which request follows is up to
  // submitRequest.
  const { selectedCard, personalInfo, delivery, nominee, isResubmission } = card;
  const person = personalInfo.person.values;
  // These are the nominee's values, named apart from the applicant's because both forms have
  // fields such as dateOfBirth.
  const heir = nominee.form.values;
  // The document names contain spaces, so they have to be quoted and renamed. A side that hasn't
  // been added is undefined, and its image then gets no address.
  const { "Nominee NID Front": front, "Nominee NID Rear": back } = nominee.documents;
  // Category, type and product are lists, of which the first entry is shown. A category labelled
  // "Debit" gives the row "Debit card"; without a selected card the optional chaining leaves the
  // values undefined instead of throwing.
  return (
    <CardStepPage
      title="Review Details"
      step={5}
      button={isResubmission ? "Submit" : "Save & Continue"}
      onContinue={() => void card.submitRequest()}
    >
      <Section icon={<CardIcon />} title="Card design">
        <Rows
          rows={[
            { label: `${selectedCard?.cardCategory?.[0]?.label ?? ""} card`, value: selectedCard?.cardType?.[0]?.label },
            { label: "CardType", value: selectedCard?.cardProduct?.[0]?.label },
          ]}
        />
      </Section>
      <Section icon={<PersonIcon />} title="Personal details">
        <Rows
          rows={[
            { label: "Card holder name", value: person.cardHolderName },
            { label: "Occupation", value: person.occupation },
            { label: "Monthly income", value: person.monthlyIncome },
            { label: "Marital status", value: person.maritalStatus },
            { label: "Gender", value: person.gender },
            { label: "Religion", value: person.religion },
            { label: "Date of birth", value: person.dateOfBirth },
          ]}
        />
      </Section>
      <Section icon={<PlaceIcon />} title="Delivery address">
        <Rows
          rows={[
            { label: "Full address", value: delivery.form.values.fullAddress },
            { label: "Postal code", value: delivery.form.values.postalCode },
          ]}
        />
      </Section>
      <Section icon={<PeopleIcon />} title="Nominee info">
        <Rows
          rows={[
            { label: "Nominee name", value: heir.name },
            { label: "NID number", value: heir.nid },
            { label: "Relation", value: heir.relation },
            { label: "Date of birth", value: heir.dateOfBirth },
          ]}
        />
        <div className="mt-4 grid grid-cols-2 gap-3">
          {[front, back].map((side, at) => (
            <CustomImageView key={at === 0 ? "front" : "back"} image={side?.docUrl} className="h-24 w-full rounded-xl border border-line" />
          ))}
        </div>
      </Section>
    </CardStepPage>
  );
});
