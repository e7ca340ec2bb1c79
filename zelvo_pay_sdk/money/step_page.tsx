import type { ReactNode } from "react";
import { Page } from "toolkit/ui/page.tsx";
import { NewAppbar } from "../widgets/new_appbar.tsx";
import { PrimaryButton } from "../widgets/primary_button.tsx";

interface StepPageProps {
  title: string;
  /** Takes the place of going back. */
  onBack?: () => void;
  /** At the end of the bar. */
  actions?: ReactNode;
  /** Under the bar, and stays there: how far the customer has come. */
  progress?: ReactNode;
  button: string;
  /** What the step asks for is there. */
  isReady: boolean;
  onContinue: () => void;
  /** The cards. */
  children: ReactNode;
}

/** One step of a payment: cards on grey, and the way on at the foot. */
export function StepPage({ title, onBack, actions, progress, button, isReady, onContinue, children }: StepPageProps) {
  return (
    <Page
      className="space-y-3 bg-surface-strong p-4"
      appBar={
        <>
          <NewAppbar title={title} onBack={onBack} actions={actions} />
          {progress}
        </>
      }
      bottom={
        <div className="bg-white p-4">
          <PrimaryButton text={button} inactive={!isReady} onTap={onContinue} />
        </div>
      }
    >
      {children}
    </Page>
  );
}
