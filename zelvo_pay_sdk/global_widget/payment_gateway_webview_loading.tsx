/*
 * Covers its container with a spinner and a message that changes with time, not with real
 * progress. Each message sets a timer for the next, so the last one comes after nine seconds and
 * stays until the parent takes the screen away.
 */
import { useEffect, useState } from "react";
import { Spinner } from "toolkit/ui/spinner.tsx";

const told = ["Payment initiated...", "initiating payment...", "We are processing...", "Almost there..."];

/** Stands before a gateway's page while the gateway gets it ready. */
export function LoadingScreenForWebView() {
  const [at, setAt] = useState(0);
  useEffect(() => {
    if (at === told.length - 1) return;
    const next = setTimeout(() => setAt(at + 1), 3000);
    // Leaving early stops the pending step, so no state is set on a screen that has gone.
    return () => clearTimeout(next);
  }, [at]);
  return (
    <div className="absolute inset-0 flex flex-col items-center justify-center gap-2 bg-white px-6 text-center" role="status">
      <Spinner size={60} />
      <p className="mt-4 animate-pulse text-[22px] font-medium">{told[at]}</p>
      <p className="text-ink-soft">This may take a few seconds</p>
      <p className="text-sm text-ink-muted">Please wait while we process your payment</p>
    </div>
  );
}
