import { observer } from "mobx-react-lite";
import { useViewState, type ViewContext } from "toolkit/view_state.ts";
import { Card } from "../../global_widget/card.tsx";
import { CameraIcon } from "../../global_widget/icons.tsx";
import { StepPage } from "../../money/step_page.tsx";
import { Hint } from "./hint.tsx";
import { KYCController, type Side } from "./kyc_controller.tsx";
import { KYCInformationInput } from "./kyc_information_input.tsx";
import { DoneMark } from "./pictures.tsx";

/** Without a visit, a new one begins. */
export function KYCNIDFrontImage({ visit }: { visit?: KYCController }) {
  const kyc = useViewState((context) => visit ?? new KYCController(context));
  return <NidPhoto kyc={kyc} side="front" onNext={(context) => void context.push(<NidPhoto kyc={kyc} side="back" onNext={review(kyc)} />)} />;
}

const review = (kyc: KYCController) => (context: ViewContext) => void context.push(<KYCInformationInput kyc={kyc} />);

interface NidPhotoProps {
  kyc: KYCController;
  side: Side;
  onNext: (context: ViewContext) => void;
}

const NidPhoto = observer(function NidPhoto({ kyc, side, onNext }: NidPhotoProps) {
  const { context } = useViewState((place) => ({ context: place }));
  const name = side === "front" ? "NID Front Image" : "NID Back Image";
  const image = kyc.images[side];
  const photograph = () => void kyc.openImageChooserDialog(context, side);
  return (
    <StepPage title="Wallet Registration" button={image ? "Next" : name} isReady onContinue={() => (image ? onNext(context) : photograph())}>
      <Card>
        <h2 className="text-center text-lg font-semibold">NID Verification</h2>
        <KycProgress side={side} />
      </Card>
      <Card>
        <h2 className="font-semibold">{name}</h2>
        <p className="mt-1 mb-3 text-sm text-ink-muted">Take pictures in clear light</p>
        <button
          type="button"
          aria-label={image ? `Take the ${name} again` : `Take the ${name}`}
          className="flex aspect-[1.6] w-full items-center justify-center overflow-hidden rounded-xl border border-dashed border-line-strong bg-surface text-ink-faint"
          onClick={photograph}
        >
          {image ? <img src={image} alt="" className="size-full object-cover" /> : <CameraIcon size={48} />}
        </button>
      </Card>
      <Hint>Please make sure the image is clear enough</Hint>
    </StepPage>
  );
});

function KycProgress({ side }: { side: Side }) {
  const reached = side === "back";
  return (
    <ol className="mt-4 flex items-start justify-center text-xs text-ink-muted">
      <li className="flex w-20 flex-col items-center gap-1">
        <DoneMark isDone />
        Front side
      </li>
      <li aria-hidden="true" className={`-mx-6 mt-3 h-0.5 flex-1 ${reached ? "bg-primary" : "bg-gradient-to-r from-primary from-50% to-line-strong to-50%"}`} />
      <li className="flex w-20 flex-col items-center gap-1">
        <DoneMark isDone={reached} />
        Back side
      </li>
    </ol>
  );
}
