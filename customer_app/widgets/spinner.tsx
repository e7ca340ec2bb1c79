/** The round spinner in the app's colour. */
export function Spinner({ size = 36 }: { size?: number }) {
  // The viewBox stays at 36 units whatever the size, so both shapes scale together; the arc covers
  // the quarter of the radius 15 circle from (18, 3) to (33, 18).
  return (
    <svg width={size} height={size} viewBox="0 0 36 36" className="animate-spin" role="progressbar" aria-label="Loading">
      <circle cx="18" cy="18" r="15" fill="none" stroke="#F8F8F8" strokeWidth="4" />
      <path d="M18 3a15 15 0 0 1 15 15" fill="none" stroke="#D50F64" strokeWidth="4" strokeLinecap="round" />
    </svg>
  );
}
