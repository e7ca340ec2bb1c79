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
      className={`reach relative font-medium text-primary active:opacity-60 ${className}`}
      onClick={onTap}
    >
      {children}
    </button>
  );
}
