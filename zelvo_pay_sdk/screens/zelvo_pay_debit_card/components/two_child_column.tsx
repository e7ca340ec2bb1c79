/*
 * Draws one entry of a progress list, with an icon in a circle beside a title and an optional
 * subtitle. It is a list item, and so belongs inside a list.
 */
import type { ReactNode } from "react";

interface TwoChildColumnProps {
  title: string;
  subtitle?: string;
  icon: ReactNode;
  /** Nothing for what is still to come. */
  colour?: "bg-success" | "bg-danger" | "bg-star" | "bg-primary";
  /**
   * Reddens the subtitle only; the circle follows colour.
   */
  isBad?: boolean;
}

/** One station on the way to the card. */
export function TwoChildColumn({ title, subtitle, icon, colour, isBad }: TwoChildColumnProps) {
  // The icon is dark on bg-star and white on the other colours. Success is also put in words for
  // screen readers, which cannot tell it from the colour.
  return (
    <li className="flex items-start gap-3">
      <span
        className={`flex size-9 shrink-0 items-center justify-center rounded-full ${
          colour ? `${colour} ${colour === "bg-star" ? "text-ink" : "text-white"}` : "border border-line-strong text-ink-faint"
        }`}
      >
        {icon}
      </span>
      <div className="min-w-0 self-center">
        <p className="text-sm font-medium">
          {title}
          {colour === "bg-success" && <span className="sr-only">, done</span>}
        </p>
        {subtitle && <p className={`mt-0.5 text-xs/normal break-words ${isBad ? "text-danger" : "text-ink-muted"}`}>{subtitle}</p>}
      </div>
    </li>
  );
}
