import { useState } from "react";
import { useInsteadOfBack } from "toolkit/instead_of_back.ts";
import { useEntry } from "toolkit/navigator_view.tsx";
import { TextField } from "toolkit/ui/text_field.tsx";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { Card } from "../../global_widget/card.tsx";
import { InfoPicture } from "../../global_widget/pictures.tsx";
import { StepPage } from "../../money/step_page.tsx";

const title = "Mfs Account name";
const heading = "Write the name of your MFS account to link";

/** Asks what a mobile wallet that was just linked is to be called, and closes with the answer. */
export function AddMoneyMfsAccNameInputSheet({ number }: { number: string }) {
  const { navigator, entry } = useEntry();
  const [name, setName] = useState("");
  const insist = () => void CustomAlertPopUp.successAlert(heading, { title, picture: <InfoPicture /> });
  useInsteadOfBack(insist);
  return (
    <StepPage
      title={title}
      onBack={insist}
      button="Save and next"
      isReady={name !== ""}
      onContinue={() => navigator.close(entry, name.trim())}
    >
      <Card>
        <h2 className="font-semibold">{heading}</h2>
        <p className="mt-1 mb-5 text-sm text-ink-muted">{number} is your MFS account number</p>
        <TextField label="Write account name" hint="Tap to write account name" value={name} onChanged={setName} />
      </Card>
    </StepPage>
  );
}
