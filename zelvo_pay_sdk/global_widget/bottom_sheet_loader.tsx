/*
 * Shows a spinner with a heading and a line of text. Each text has its own default, so a caller
 * who gives only a title keeps "Please wait a moment...".
 */
import { Spinner } from "toolkit/ui/spinner.tsx";

export interface LoaderTexts {
  title?: string;
  message?: string;
}

/** What a loader says while the wallet's services work. */
export function BottomSheetLoader({ title = "Verifying", message = "Please wait a moment..." }: LoaderTexts) {
  return (
    <div className="flex w-72 max-w-[80vw] flex-col items-center rounded-3xl bg-white px-6 py-8 text-center" role="status">
      <Spinner size={48} />
      <p className="mt-5 text-lg font-semibold">{title}</p>
      <p className="mt-1 text-sm text-ink-muted">{message}</p>
    </div>
  );
}
