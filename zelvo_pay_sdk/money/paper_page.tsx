import { type ReactNode, useRef, useState } from "react";
import { pictureOf } from "toolkit/capture.ts";
import { launch } from "toolkit/launcher.ts";
import { sharePicture } from "toolkit/share.ts";
import { Button } from "toolkit/ui/button.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { PhoneIcon, ShareIcon } from "../global_widget/icons.tsx";
import { NewAppbar } from "../global_widget/new_appbar.tsx";
import { hotline } from "../wallet_settings.ts";

interface PaperPageProps {
  title: string;
  /** Takes the place of going back: the page is the end of something. */
  onClose?: () => void;
  /** The words beside the shared picture. */
  shareText: string;
  children: ReactNode;
}

/** A transaction on white paper, which can be shared as a picture or asked about. */
export function PaperPage({ title, onClose, shareText, children }: PaperPageProps) {
  const paper = useRef<HTMLDivElement>(null);
  const [isSharing, setIsSharing] = useState(false);
  const share = async () => {
    setIsSharing(true);
    try {
      const picture = await pictureOf(paper.current);
      if (picture) await sharePicture(picture, shareText);
    } finally {
      setIsSharing(false);
    }
  };
  return (
    <Page
      appBar={<NewAppbar title={title} closes={onClose !== undefined} onBack={onClose} />}
      bottom={
        <div className="grid grid-cols-2 gap-3 p-4">
          <Button kind="outlined" icon={<PhoneIcon size={20} />} onTap={() => void launch(`tel:${hotline}`)}>
            Support
          </Button>
          <Button icon={<ShareIcon size={20} />} busy={isSharing} onTap={() => void share()}>
            {isSharing ? "Processing" : "Share"}
          </Button>
        </div>
      }
    >
      <div ref={paper} className="p-4">
        {children}
      </div>
    </Page>
  );
}
