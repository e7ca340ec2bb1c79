import { line } from "toolkit/ui/icons.tsx";

export const CardIcon = line(<path d="M3 5.5h18v13H3zM8.5 11.5a1.8 1.8 0 1 0 0-3.6 1.8 1.8 0 0 0 0 3.6zM5.5 15.5a3 3 0 0 1 6 0M14.5 9.5h4M14.5 13h4" />);
export const FaceIcon = line(<path d="M4 8V4h4M16 4h4v4M20 16v4h-4M8 20H4v-4M9 9.5v1M15 9.5v1M9 14.5a4 4 0 0 0 6 0" />);

/** A step: behind the customer, or still to come. */
export function DoneMark({ isDone }: { isDone: boolean }) {
  return (
    <svg width="24" height="24" viewBox="0 0 24 24" className={`relative ${isDone ? "text-primary" : "text-line-strong"}`} aria-hidden="true">
      <circle cx="12" cy="12" r="12" fill="#fff" />
      <circle cx="12" cy="12" r="10" fill="currentColor" />
      {isDone && <path d="M7.5 12.3l3 3 6-6.3" fill="none" stroke="#fff" strokeWidth="2.2" strokeLinecap="round" strokeLinejoin="round" />}
    </svg>
  );
}

/** A card beside the face that belongs to it. */
export function IdentityPicture() {
  return (
    <svg width="220" height="150" viewBox="0 0 220 150" className="shrink-0 text-primary" aria-hidden="true">
      <ellipse cx="110" cy="80" rx="104" ry="66" fill="currentColor" opacity="0.07" />
      <g transform="rotate(-5 95 80)">
        <rect x="28" y="38" width="132" height="84" rx="10" fill="#fff" stroke="currentColor" strokeWidth="3" />
        <path d="M28 58V48a10 10 0 0 1 10-10h112a10 10 0 0 1 10 10v10z" fill="currentColor" opacity="0.85" />
        <rect x="40" y="68" width="34" height="40" rx="5" fill="currentColor" opacity="0.15" />
        <circle cx="57" cy="82" r="7" fill="currentColor" opacity="0.55" />
        <path d="M44 105a13 13 0 0 1 26 0z" fill="currentColor" opacity="0.55" />
        <path d="M86 74h58M86 86h42M86 98h50" stroke="currentColor" strokeWidth="5" strokeLinecap="round" opacity="0.25" />
      </g>
      <circle cx="164" cy="102" r="27" fill="currentColor" stroke="#fff" strokeWidth="5" />
      <path d="M152 103l9 9 16-18" fill="none" stroke="#fff" strokeWidth="6" strokeLinecap="round" strokeLinejoin="round" />
    </svg>
  );
}

/** Papers that are being looked at. */
export function ReviewPicture() {
  return (
    <svg width="200" height="140" viewBox="0 0 200 140" className="mx-auto text-primary" aria-hidden="true">
      <ellipse cx="100" cy="74" rx="94" ry="60" fill="currentColor" opacity="0.07" />
      <rect x="62" y="20" width="76" height="100" rx="9" fill="#fff" stroke="currentColor" strokeWidth="3" />
      <circle cx="100" cy="46" r="10" fill="currentColor" opacity="0.5" />
      <path d="M82 74a18 18 0 0 1 36 0z" fill="currentColor" opacity="0.5" />
      <path d="M76 88h48M76 100h34" stroke="currentColor" strokeWidth="5" strokeLinecap="round" opacity="0.25" />
      <circle cx="134" cy="94" r="20" fill="#fff" stroke="currentColor" strokeWidth="6" />
      <path d="M148 109l15 15" stroke="currentColor" strokeWidth="9" strokeLinecap="round" />
    </svg>
  );
}
