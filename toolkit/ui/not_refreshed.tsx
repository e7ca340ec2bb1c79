import { Button } from "./button.tsx";

/** Over content that may be old, because a newer one couldn't be had. */
export function NotRefreshed({ onRetry }: { onRetry: () => void }) {
  return (
    <p className="flex items-center justify-between gap-3 bg-surface-strong px-4 py-1 text-xs text-ink-muted" role="status">
      This may be out of date
      <Button kind="plain" size="small" onTap={onRetry}>
        Try Again
      </Button>
    </p>
  );
}
