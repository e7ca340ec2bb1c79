/*
 * Tells a new customer to have the NID card and a selfie ready, and leads on to the photo of the
 * card's front.
 */
import type { ReactNode } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { KYCNIDFrontImage } from "../screens.tsx";
import { CardIcon, FaceIcon, IdentityPicture } from "./pictures.tsx";

/** What a new customer needs at hand. */
export function KycOnboarding() {
  // The entry is needed to replace this very screen, so that it doesn't stay beneath the card
  // photo. No visit is passed there, unlike from the review's Capture again.
  const { navigator, entry } = useEntry();
  return (
    <Page
      className="flex flex-col items-center px-5 pt-6"
      appBar={<NewAppbar title="Verification" />}
      bottom={
        <div className="p-4">
          <Button once onTap={() => navigator.replace(entry, <KYCNIDFrontImage />)}>
            Complete wallet registration
          </Button>
        </div>
      }
    >
      <IdentityPicture />
      <h2 className="mt-6 text-xl font-semibold">Verify your identity</h2>
      <p className="mt-2 mb-8 text-center text-sm text-ink-muted">
        Next the following documents are required to <br />
        complete the wallet registration
      </p>
      <div className="w-full space-y-3">
        <Document icon={<CardIcon />}>NID Card</Document>
        <Document icon={<FaceIcon />}>Selfie</Document>
      </div>
    </Page>
  );
}

/**
 * Hides the browser's global Document within this module, so the DOM type needs another way in if
 * it is ever wanted here.
 */
function Document({ icon, children }: { icon: ReactNode; children: string }) {
  return (
    <p className="flex items-center gap-3 rounded-xl bg-surface-strong p-4 font-medium">
      <span className="text-primary">{icon}</span>
      {children}
    </p>
  );
}
