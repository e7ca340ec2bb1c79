/*
 * Collects three pictures for the card application: the nominee's photo and both sides of the
 * nominee's NID. A tapped tile hands its document name to card.addNomineePicture and shows the
 * address that nominee.documents holds under that name. The page keeps no state of its own, so the
 * pictures last as long as the card object does. The way on depends on hasAllDocuments and leads
 * to the details page with the same card.
 */
import { observer } from "mobx-react-lite";
import { GalleryIcon, InfoIcon } from "../../global_widget/icons.tsx";
import { CardStepPage } from "./components/card_step_page.tsx";
import { CardIcon } from "./components/icons.tsx";
import { PhotoTile } from "./components/photo_tile.tsx";
import { Note, Section } from "./components/section.tsx";
import { NomineeInformationDetailsScreen } from "./nominee_information_details_screen.tsx";
import type { NomineeDocumentName } from "./zelvo_pay_card_nominee_provider.ts";
import type { ZelvoPayCardProvider } from "./zelvo_pay_card_provider.tsx";

export const NomineeInformation = observer(function NomineeInformation({ card }: { card: ZelvoPayCardProvider }) {
  const { nominee } = card;
  // The name is the key into nominee.documents, the label is only what the customer reads. Before
  // a picture is added, the tile gets undefined.
  const tile = (name: NomineeDocumentName, label: string) => (
    <PhotoTile label={label} picture={nominee.documents[name]?.docUrl} onTap={() => void card.addNomineePicture(name)} />
  );
  return (
    <CardStepPage
      title="Nominee info"
      step={3}
      isReady={nominee.hasAllDocuments}
      onContinue={() => void card.context.push(<NomineeInformationDetailsScreen card={card} />)}
    >
      <Section icon={<GalleryIcon />} title="Nominee photo">
        {tile("Nominee Photo", "Nominee photo")}
      </Section>
      <Section icon={<CardIcon />} title="Nominee front side of NID">
        {tile("Nominee NID Front", "Nominee front side of NID")}
      </Section>
      <Section icon={<CardIcon />} title="Nominee back side of NID">
        {tile("Nominee NID Rear", "Nominee back side of NID")}
      </Section>
      <Note icon={<InfoIcon size={18} />}>
        Nominee information is required for security purposes and will be kept confidential as per our privacy policy.
      </Note>
    </CardStepPage>
  );
});
