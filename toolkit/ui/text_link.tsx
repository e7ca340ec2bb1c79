import type { ReactNode } from "react";

interface TextLinkProps {
  onTap: () => void;
  className?: string;
  children: ReactNode;
}

/** Words of a text or a heading that lead somewhere. A thumb reaches them a little beside themselves, too. */
export function TextLink({ onTap, className = "", children }: TextLinkProps) {
  return (
    <button
      type="button"
      className={`relative font-medium text-primary before:absolute before:-inset-x-2 before:-inset-y-2.5 active:opacity-60 ${className}`}
      onClick={onTap}
    >
      {children}
    </button>
  );
}
