import { type ReactNode, useRef } from "react";
import { pictureOf } from "toolkit/capture.ts";
import { useInsteadOfBack } from "toolkit/instead_of_back.ts";
import { sharePicture } from "toolkit/share.ts";
import { IconButton } from "toolkit/ui/icon_button.tsx";

import { Page } from "toolkit/ui/page.tsx";
import { returnToWalletHome } from "../utils/navigation_util.tsx";
import { DottedDivider } from "../global_widget/dotted_divider.tsx";
import { ShareIcon } from "../global_widget/icons.tsx";
import { NewAppbar } from "../global_widget/new_appbar.tsx";
import { SuccessPicture } from "../global_widget/pictures.tsx";
import { PrimaryButton } from "../global_widget/primary_button.tsx";
import { type Figure, Figures, Rows } from "./figures.tsx";

interface TransactionSuccessPageProps {
  /** Of the bar. */
  title?: string;
  picture?: ReactNode;
  headline: string;
  /** Under the headline, such as the new balance. */
  note?: ReactNode;
  /** Two or three sums side by side. */
  figures: Figure[];
  rows: Figure[];
  /** The words beside the shared picture. Without them the receipt can't be shared. */
  shareText?: string;
  /** Over the button, such as an offer to keep an account. */
  offer?: ReactNode;
  button?: string;
  /** Every way out comes here, */
  onLeave?: () => void;
  /** but the ways back when this is given. */
  onBack?: () => void;
}

/** What a payment ends with. The steps before it can't be reached any more. */
export function TransactionSuccessPage(props: TransactionSuccessPageProps) {
  const { title = "Transaction details", shareText, button = "Go to home", onLeave = returnToWalletHome, onBack = onLeave } = props;
  const paper = useRef<HTMLDivElement>(null);
  useInsteadOfBack(onBack);
  const share = async () => {
    const picture = await pictureOf(paper.current);
    if (picture) await sharePicture(picture, shareText!);
  };
  const shareButton = shareText !== undefined && (
    <IconButton label="Share" onTap={() => void share()}>
      <ShareIcon />
    </IconButton>
  );
  return (
    <Page
      className="bg-surface-strong"
      appBar={<NewAppbar title={title} closes onBack={onBack} actions={shareButton} />}
      bottom={
        <div className="bg-white p-4">
          {props.offer && <div className="mb-3">{props.offer}</div>}
          <PrimaryButton text={button} onTap={onLeave} />
        </div>
      }
    >
      <div ref={paper} className="p-4">
        <div className="flex flex-col items-center py-6 text-center">
          {props.picture ?? <SuccessPicture size={80} />}
          <h2 className="mt-4 text-lg font-semibold">{props.headline}</h2>
          {props.note && <p className="mt-1 text-sm text-ink-muted">{props.note}</p>}
        </div>
        <div className="rounded-2xl bg-white p-4">
          <Figures figures={props.figures} />
          <DottedDivider className="-mx-4 my-4" />
          <Rows rows={props.rows} />
        </div>
      </div>
    </Page>
  );
}
