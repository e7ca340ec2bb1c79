/*
 * Draws the signs and larger pictures as inline SVG. `sign` is called once for each round sign and
 * gives back a component with its colour and mark fixed, leaving only the size to the caller. The
 * colour comes from a text class through `currentColor`, so one class tints both the pale ring and
 * the full disc.
 */
import type { ReactNode } from "react";

/** Round signs over a dialog's or a receipt's title. */
const sign = (colour: string, mark: ReactNode) =>
  function Sign({ size = 72 }: { size?: number }) {
    // The view box stays 72 wide at any `size`, so marks scale along. They are white and need to
    // stay on the inner disc, which reaches from 11 to 61.
    return (
      <svg width={size} height={size} viewBox="0 0 72 72" className={`shrink-0 ${colour}`} aria-hidden="true">
        <circle cx="36" cy="36" r="36" fill="currentColor" opacity="0.12" />
        <circle cx="36" cy="36" r="25" fill="currentColor" />
        <g fill="none" stroke="#fff" strokeWidth="5" strokeLinecap="round" strokeLinejoin="round">
          {mark}
        </g>
      </svg>
    );
  };

/** For what went wrong, and nothing else: whoever sees red takes it for an error. */
export const AlertPicture = sign("text-danger", <path d="M36 24v14M36 47.5v.5" />);
/**
 * The same mark as the error's, so the colour alone tells them apart.
 */
export const WarningPicture = sign("text-warning", <path d="M36 24v14M36 47.5v.5" />);
export const InfoPicture = sign("text-info", <path d="M36 34v14M36 24.5v.5" />);
export const SuccessPicture = sign("text-success", <path d="M25.5 37l7.5 7.5L47 29.5" />);
export const WaitingPicture = sign("text-warning", <path d="M36 24v12.5l8 5" />);

export function PinPicture({ size }: { size: number }) {
  return (
    <svg width={size} height={size} viewBox="0 0 128 128" className="shrink-0 text-primary" aria-hidden="true">
      <circle cx="64" cy="64" r="64" fill="currentColor" opacity="0.08" />
      <path d="M46 60V46a18 18 0 0 1 36 0v14" fill="none" stroke="currentColor" strokeWidth="7" opacity="0.5" />
      <rect x="36" y="57" width="56" height="42" rx="10" fill="currentColor" />
      <g fill="#fff">
        <circle cx="51" cy="78" r="4" />
        <circle cx="64" cy="78" r="4" />
        <circle cx="77" cy="78" r="4" />
      </g>
    </svg>
  );
}

/** Two links of a chain. */
export function LinkPicture() {
  // The links overlap from x = 58 to 70, and the pair is centred on 64,64, the point it is turned
  // about, so it stays in the middle of the circle.
  return (
    <svg width="128" height="128" viewBox="0 0 128 128" className="shrink-0 text-primary" aria-hidden="true">
      <circle cx="64" cy="64" r="64" fill="currentColor" opacity="0.08" />
      <g fill="none" stroke="currentColor" strokeWidth="8" transform="rotate(-45 64 64)">
        <rect x="24" y="50" width="46" height="28" rx="14" />
        <rect x="58" y="50" width="46" height="28" rx="14" opacity="0.5" />
      </g>
    </svg>
  );
}
