import { Button } from "./button.tsx";

const looks = {
  /** Across the page, over what may be old. */
  bar: "bg-surface-strong px-4 py-1 text-xs",
  /** In the place of what is missing, on the page or in a card. */
  plain: "text-sm",
  /** The same, where nothing around it holds it together. */
  framed: "rounded-xl border border-line py-1 pl-4 text-sm",
};

interface RetryLineProps {
  text?: string;
  reason?: string;
  look?: keyof typeof looks;
  onRetry: () => void;
}

/** Says in one line that something couldn't be loaded, or not anew, and offers another try. */
export function RetryLine({ text = "This may be out of date", reason, look = "bar", onRetry }: RetryLineProps) {
  return (
    <p className={`flex items-center justify-between gap-3 text-ink-muted ${looks[look]}`} role="status">
      {reason ? `${text}: ${reason}` : text}
      <Button kind="plain" size="small" onTap={onRetry}>
        Try Again
      </Button>
    </p>
  );
}
