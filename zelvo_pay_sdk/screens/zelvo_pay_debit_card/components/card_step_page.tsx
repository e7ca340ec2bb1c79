/*
 * Frames one step of the application with a title, a five-part progress bar and a continue button.
 * After the button has run the step's own handler, the first field marked invalid is scrolled into
 * view.
 */
import { type ReactNode, useRef } from "react";
import { StepPage } from "../../../money/step_page.tsx";

interface CardStepPageProps {
  title: string;
  /** Of the application's five. */
  step: 1 | 2 | 3 | 4 | 5;
  button?: string;
  isReady?: boolean;
  onContinue: () => void;
  children: ReactNode;
}

/** One step of the application. */
export function CardStepPage({ title, step, button = "Save & continue", isReady = true, onContinue, children }: CardStepPageProps) {
  const content = useRef<HTMLDivElement>(null);
  const goOn = () => {
    // Has to come first, since a form check in here is what marks the fields. The next frame
    // leaves time for the marks to be drawn, and with none the scroll is skipped.
    onContinue();
    // What is missing may lie outside the screen.
    requestAnimationFrame(() => content.current?.querySelector("[aria-invalid=true]")?.scrollIntoView({ block: "center" }));
  };
  return (
    <StepPage title={title} progress={<ZelvoPayCardStepper step={step} />} button={button} isReady={isReady} onContinue={goOn}>
      <div ref={content} className="space-y-3">
        {children}
      </div>
    </StepPage>
  );
}

function ZelvoPayCardStepper({ step }: { step: number }) {
  return (
    <div className="flex gap-1.5 px-4 pb-3" role="img" aria-label={`Step ${step} of 5`}>
      {[1, 2, 3, 4, 5].map((one) => (
        <span key={one} className={`h-1 flex-1 rounded-full ${one <= step ? "bg-chosen" : "bg-line"}`} />
      ))}
    </div>
  );
}
