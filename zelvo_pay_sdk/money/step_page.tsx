import type { ReactNode } from "react";
import { Page } from "toolkit/ui/page.tsx";
import { NewAppbar } from "../global_widget/new_appbar.tsx";
import { PrimaryButton } from "../global_widget/primary_button.tsx";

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
  /** Before the button: a way out. */
  otherButton?: ReactNode;
  /** The cards. */
  children: ReactNode;
}

/** One step of a payment: cards on grey, and the way on at the foot. */
export function StepPage({ title, onBack, actions, progress, button, isReady, onContinue, otherButton, children }: StepPageProps) {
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
        <div className="grid auto-cols-fr grid-flow-col gap-3 bg-white p-4">
          {otherButton}
          <PrimaryButton text={button} inactive={!isReady} onTap={onContinue} />
        </div>
      }
    >
      {children}
    </Page>
  );
}
