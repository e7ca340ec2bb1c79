import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import { PrimaryButton } from "./primary_button.tsx";

interface NotLoadedProps {
  /** Such as "transactions". */
  what: string;
  onRetry: () => void;
}

/** In the place of a list that did not come: an empty one would say that there is nothing. */
export function NotLoaded({ what, reason, onRetry }: NotLoadedProps & { reason?: string }) {
  return (
    <StatusPage title={`Your ${what} can't be loaded`} text={reason}>
      <PrimaryButton text="Try Again" onTap={onRetry} />
    </StatusPage>
  );
}

/** The same for a part of a page. */
export function NotLoadedLine({ what, onRetry }: NotLoadedProps) {
  return <RetryLine look="plain" text={`Your ${what} can't be loaded`} onRetry={onRetry} />;
}
