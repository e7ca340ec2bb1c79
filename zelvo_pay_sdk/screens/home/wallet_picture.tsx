/**
 * Draws a wallet with two tilted cards as an inline picture, hidden from screen readers. Shapes
 * painted later cover earlier ones, so the cards must come before the wallet's body to look tucked
 * in. The body takes its colour from the text colour.
 */
export function WalletPicture() {
  return (
    <svg width="180" height="140" viewBox="0 0 180 140" className="shrink-0 text-primary" aria-hidden="true">
      <ellipse cx="90" cy="128" rx="70" ry="8" fill="currentColor" opacity="0.08" />
      <rect x="42" y="18" width="84" height="56" rx="8" fill="#ffc04a" transform="rotate(-8 84 46)" />
      <rect x="50" y="26" width="84" height="56" rx="8" fill="#17b3a3" transform="rotate(5 92 54)" />
      <rect x="30" y="48" width="120" height="76" rx="14" fill="currentColor" />
      <path d="M30 66h120" stroke="#fff" strokeWidth="2" opacity="0.35" />
      <rect x="112" y="78" width="44" height="24" rx="12" fill="#fff" />
      <circle cx="125" cy="90" r="5" fill="currentColor" />
    </svg>
  );
}
