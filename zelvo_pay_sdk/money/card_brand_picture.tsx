/*
 * Draws the mark of a card brand as a small picture: two overlapping circles for "master", and the
 * brand's name as text for the others. Names longer than 5 letters are set smaller to fit, so
 * "DISCOVER" gets 6.5 and "VERVE" 10.
 */
import { CardIcon } from "../global_widget/icons.tsx";

/**
 * The keys are in lower case, and "master" is absent because it has no text to draw.
 */
const names: Record<string, string> = { visa: "VISA", verve: "VERVE", amex: "AMEX", discover: "DISCOVER", dinersclub: "DINERS", jcb: "JCB" };

/** A small card with the mark of its brand, by the name that `cardBrand` gives. */
export function CardBrandPicture({ brand }: { brand: string }) {
  // Catches "invalid" and other unknown names, so below this line a brand other than "master" has
  // a text.
  if (brand !== "master" && !names[brand]) return <CardIcon size={24} />;
  return (
    <svg width="40" height="26" viewBox="0 0 40 26" role="img" aria-label={names[brand] ?? "Mastercard"} className="shrink-0 text-info">
      <rect x="0.5" y="0.5" width="39" height="25" rx="4" className="fill-white stroke-line-strong" />
      {brand === "master" ? (
        <>
          <circle cx="16" cy="13" r="7.5" className="fill-danger" />
          <circle cx="24" cy="13" r="7.5" className="fill-star" opacity="0.85" />
        </>
      ) : (
        <text x="20" y="16.5" textAnchor="middle" fontSize={names[brand]!.length > 5 ? 6.5 : 10} fontWeight="800" fill="currentColor">
          {names[brand]}
        </text>
      )}
    </svg>
  );
}
