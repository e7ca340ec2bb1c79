import type { ReactNode } from "react";
import { copyText } from "toolkit/clipboard.ts";
import { line } from "./icons.tsx";

const CopyIcon = line(<path d="M9 9h11v11H9zM5 15H4V4h11v1" />);

interface CopyButtonProps {
  text: string;
  /** What is copied, for those who don't see the text beside it. */
  label?: string;
  onCopied: () => void;
  /** Stands before the icon. */
  children?: ReactNode;
}

/** Puts a number that people pass on on the clipboard. */
export function CopyButton({ text, label = text, onCopied, children }: CopyButtonProps) {
  return (
    <button
      type="button"
      aria-label={`Copy ${label}`}
      className="reach relative flex shrink-0 items-center gap-1.5 active:opacity-60"
      onClick={() => void copyText(text).then(onCopied)}
    >
      {children}
      <span className="text-ink-muted">
        <CopyIcon size={18} />
      </span>
    </button>
  );
}
