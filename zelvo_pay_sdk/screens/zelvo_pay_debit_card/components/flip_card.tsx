/*
 * Draws a two-sided card as one button that turns over in space. The owner keeps isTurned and
 * changes it on each tap, while each side keeps track of its own picture's loading.
 */
import { type ReactNode, useState } from "react";
import { Shimmer } from "toolkit/ui/shimmer.tsx";

interface FlipCardProps {
  /** Addresses of the two pictures. */
  front?: string;
  back?: string;
  /** Written on the back. */
  details?: ReactNode;
  isTurned: boolean;
  onTurn: () => void;
}

/** A card to hold in the hand: a tap turns it over. */
export function FlipCard({ front, back, details, isTurned, onTurn }: FlipCardProps) {
  // The back is turned by 180 degrees from the start, so the card's own 180 bring it to 360,
  // facing the reader and not mirrored. Both sides stay mounted, and aria-hidden keeps the far one
  // from being read out.
  return (
    <button
      type="button"
      aria-label={`Turn the card to its ${isTurned ? "front" : "back"}`}
      className="mx-auto block aspect-[86/54] w-full max-w-[300px] [perspective:900px]"
      onClick={onTurn}
    >
      <span
        className={`relative block size-full transition-transform duration-1000 [transform-style:preserve-3d] motion-reduce:duration-0 ${
          isTurned ? "[transform:rotateY(180deg)]" : ""
        }`}
      >
        <Side picture={front} isHidden={isTurned} />
        <Side picture={back} isHidden={!isTurned} className="[transform:rotateY(180deg)]">
          {details}
        </Side>
      </span>
    </button>
  );
}

function Side({ picture, isHidden, className = "", children }: { picture?: string; isHidden: boolean; className?: string; children?: ReactNode }) {
  // Keeps the address that has loaded instead of a flag, so a new address brings the shimmer back
  // until that picture arrives.
  const [loaded, setLoaded] = useState("");
  return (
    <span
      aria-hidden={isHidden}
      className={`absolute inset-0 overflow-hidden rounded-2xl bg-ink-soft shadow-lg [backface-visibility:hidden] ${className}`}
    >
      {picture && loaded !== picture && <Shimmer className="absolute inset-0" />}
      {picture && (
        <img
          src={picture}
          alt=""
          className={`size-full object-cover ${loaded === picture ? "" : "opacity-0"}`}
          onLoad={() => setLoaded(picture)}
        />
      )}
      {children}
    </span>
  );
}
