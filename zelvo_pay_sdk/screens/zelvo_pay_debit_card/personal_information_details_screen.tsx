/*
 * Takes the addresses and the signature, the second half of step 2. The values live in
 * card.personalInfo: address fields write through setAddress, the tick through
 * toggleSameAsPermanentAddress, and a chosen picture through setSignature. While both addresses
 * are the same, the present one is read-only. A valid page leads on to the nominee's pictures.
 */
import { observer } from "mobx-react-lite";
import { codeOf } from "toolkit/typed.ts";
import { TextField } from "toolkit/ui/text_field.tsx";
import { CardStepPage } from "./components/card_step_page.tsx";
import { PenIcon, PlaceIcon } from "./components/icons.tsx";
import { PhotoTile } from "./components/photo_tile.tsx";
import { Section } from "./components/section.tsx";
import { TickRow } from "./components/tick_row.tsx";
import { HomeIcon } from "../../global_widget/icons.tsx";
import { NomineeInformation } from "./nominee_information.tsx";
import type { ZelvoPayCardProvider } from "./zelvo_pay_card_provider.tsx";

const addressHint = "House#, Road#, Area#, Post Office# Thana#, District#";

export const PersonalInformationDetailsScreen = observer(function PersonalInformationDetailsScreen({ card }: { card: ZelvoPayCardProvider }) {
  const { personalInfo } = card;
  const { addresses, sameAsPermanentAddress: isSame, isSignatureMissing, signatureDocument } = personalInfo;
  // Binds a field by its name in the address form. The onChanged below has to follow the spread:
  // it replaces any handler from there, so that typed text goes through setAddress and not past
  // it.
  const field = (name: keyof typeof addresses.values) => ({
    ...addresses.field(name),
    onChanged: (text: string) => personalInfo.setAddress(name, text),
  });
  // Validation runs on the tap, not before it, so the button needs no ready state. If it fails,
  // the customer stays here and isSignatureMissing can show the alert under the tile.
  const goOn = () => {
    if (personalInfo.personalInfoDetailsValidation()) void card.context.push(<NomineeInformation card={card} />);
  };
  const addSignature = async () => {
    // Choosing may end without a picture. Then nothing is set, and a signature chosen earlier
    // stays.
    const address = await card.chooseSignature();
    // The address alone isn't enough: documentOf joins it with the document's name, and the tile
    // then shows the docUrl of the result.
    if (address) personalInfo.setSignature(card.documentOf("Customer Signature", address));
  };
  return (
    <CardStepPage title="Personal Information details" step={2} onContinue={goOn}>
      <Section icon={<HomeIcon />} title="Permanent address">
        <div className="space-y-5">
          <TextField {...field("permanentAddress")} label="Full address" hint={addressHint} rows={2} />
          <TextField {...field("permanentPostCode")} label="Postal code" hint="1270" inputMode="numeric" reads={codeOf} maxLength={4} />
        </div>
      </Section>
      <Section icon={<PlaceIcon />} title="Present address">
        <TickRow label="Same as permanent address" isTicked={isSame} onChanged={personalInfo.toggleSameAsPermanentAddress} />
        <div className="space-y-5">
          <TextField {...field("presentAddress")} label="Full address" hint={addressHint} rows={2} readOnly={isSame} />
          <TextField {...field("presentPostCode")} label="Postal code" hint="1212" inputMode="numeric" reads={codeOf} readOnly={isSame} />
        </div>
      </Section>
      <Section icon={<PenIcon />} title="Digital signature">
        <PhotoTile
          label="Digital signature"
          prompt="Upload your digital signature"
          picture={signatureDocument?.docUrl}
          isMissing={isSignatureMissing}
          onTap={() => void addSignature()}
        />
        <p className="mt-2 text-xs text-ink-muted">Your signature must match 80% with your NID signature</p>
        {isSignatureMissing && (
          <p role="alert" className="mt-1 text-xs text-danger">
            Digital Signature is required
          </p>
        )}
      </Section>
    </CardStepPage>
  );
});
