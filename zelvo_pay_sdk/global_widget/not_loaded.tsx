import { Button } from "toolkit/ui/button.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import { PrimaryButton } from "./primary_button.tsx";

interface NotLoadedProps {
  /** Such as "transactions". */
  what: string;
  onRetry: () => void;
}

/** In the place of a list that did not come: an empty one would say that there is nothing. */
export function NotLoaded({ what, onRetry }: NotLoadedProps) {
  return (
    <StatusPage title={`Your ${what} can't be loaded`}>
      <PrimaryButton text="Try Again" onTap={onRetry} />
    </StatusPage>
  );
}

/** The same for a part of a page. */
export function NotLoadedLine({ what, onRetry }: NotLoadedProps) {
  return (
    <p className="flex items-center justify-between gap-3 text-sm text-ink-muted" role="status">
      {`Your ${what} can't be loaded`}
      <Button kind="plain" size="small" onTap={onRetry}>
        Try Again
      </Button>
    </p>
  );
}
