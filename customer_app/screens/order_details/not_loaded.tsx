import { Button } from "toolkit/ui/button.tsx";

/** Stands where a part of the order's page is missing. */
export function NotLoaded({ text, onRetry }: { text: string; onRetry: () => void }) {
  return (
    <p className="flex items-center justify-between gap-3 rounded-xl border border-line py-1 pl-4 text-sm text-ink-muted" role="status">
      {text}
      <Button kind="plain" size="medium" onTap={onRetry}>
        Try Again
      </Button>
    </p>
  );
}
