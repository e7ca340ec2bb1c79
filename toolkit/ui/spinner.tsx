interface SpinnerProps {
  size?: number;
  /** Its colour, when it isn't the text's: on a page it has the app's. */
  className?: string;
}

export function Spinner({ size = 36, className = "text-primary" }: SpinnerProps) {
  return (
    <svg
      width={size}
      height={size}
      viewBox="0 0 36 36"
      fill="none"
      stroke="currentColor"
      strokeWidth="4"
      className={`shrink-0 animate-spin ${className}`}
      role="progressbar"
      aria-label="Loading"
    >
      <circle cx="18" cy="18" r="15" opacity="0.15" />
      <path d="M18 3a15 15 0 0 1 15 15" strokeLinecap="round" />
    </svg>
  );
}
