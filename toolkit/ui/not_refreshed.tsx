import { Button } from "./button.tsx";

/** Over content that may be old, because a newer one couldn't be had. */
export function NotRefreshed({ text = "This may be out of date", onRetry }: { text?: string; onRetry: () => void }) {
  return (
    <p className="flex items-center justify-between gap-3 bg-surface-strong px-4 py-1 text-xs text-ink-muted" role="status">
      {text}
      <Button kind="plain" size="small" onTap={onRetry}>
        Try Again
      </Button>
    </p>
  );
}
