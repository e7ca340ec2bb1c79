/*
 * Lets the customer compare the card's photos with what was read from them, choose a gender and
 * hand everything in. The data lives in the KYCController that is passed in, so this screen keeps
 * no copy. Next waits for a gender, which callKycSubmitAPi needs as well.
 */
import { observer } from "mobx-react-lite";
import { TextLink } from "toolkit/ui/text_link.tsx";
import { useViewState } from "toolkit/view_state.ts";
import { Card } from "../../global_widget/card.tsx";
import { GenderChoice } from "../../global_widget/gender_choice.tsx";
import { Rows } from "../../money/figures.tsx";
import { StepPage } from "../../money/step_page.tsx";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import { returnToWalletHome } from "../../utils/navigation_util.tsx";
import { KYCNIDFrontImage } from "../screens.tsx";
import { Hint } from "./hint.tsx";
import type { KYCController } from "./kyc_controller.tsx";

/** What was read from the card, for the customer to check before it is handed in. */
export const KYCInformationInput = observer(function KYCInformationInput({ kyc }: { kyc: KYCController }) {
  // Makes no controller of its own: it takes this screen's context, for the back guard and for the
  // calls below.
  const { context } = useViewState((place) => {
    place.guardBack(leave);
    return { context: place };
  });
  const { card, images } = kyc;
  // The number is shown as it was read. callKycSubmitAPi puts the year of birth before one of 13
  // digits, so for a birth in 1990 it sends 17 digits that begin with 1990.
  const rows = [
    { label: "NID Number", value: card?.number },
    { label: "Name(English)", value: card?.name },
    { label: "Date of Birth", value: ZPayDateTimeUtils.convertDateTo_As_31_Jan_2000(kyc.dateOfBirth) },
  ];
  // Capture again passes the same controller on, so the new photos land in the visit that is under
  // way. kyc.select is handed over without its object and must stay bound to it.
  return (
    <StepPage
      title="NID info review"
      onBack={() => context.close()}
      button="Next"
      isReady={kyc.selectedGender !== undefined}
      onContinue={() => void kyc.callKycSubmitAPi(context)}
    >
      <Card
        title="NID Photos"
        aside={<TextLink onTap={() => context.navigator.replace(context.entry, <KYCNIDFrontImage visit={kyc} />)}>Capture again</TextLink>}
      >
        <div className="grid grid-cols-2 gap-3">
          {[images.front, images.back].map((image) => (
            <img key={image} src={image} alt="" className="aspect-[1.6] w-full rounded-lg border border-line object-cover" />
          ))}
        </div>
      </Card>
      <Hint>Please check the NID info before proceeding.</Hint>
      <Card title="NID Information">
        <Rows rows={rows} />
      </Card>
      <Card>
        <GenderChoice value={kyc.selectedGender} onChanged={kyc.select} />
      </Card>
    </StepPage>
  );
});

function leave(): boolean {
  returnToWalletHome();
  return true;
}
