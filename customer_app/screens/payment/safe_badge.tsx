/**
 * Draws a small pill with a padlock and a fixed text; it has no props or state, and the icon is
 * hidden from screen readers because the text carries the meaning.
 */
export function SafeBadge() {
  return (
    <span className="flex shrink-0 items-center gap-1.5 rounded-full bg-surface-strong py-1 pr-2.5 pl-1 text-xs whitespace-nowrap text-ink-muted">
      <svg viewBox="0 0 16 16" className="size-4 text-success" aria-hidden="true">
        <rect width="16" height="16" rx="4" fill="currentColor" />
        <path d="M5.9 7.2V5.9a2.1 2.1 0 0 1 4.2 0v1.3" fill="none" stroke="#fff" strokeWidth="1.2" />
        <rect x="4.8" y="7.1" width="6.4" height="4.7" rx="1" fill="#fff" />
      </svg>
      Safe &amp; Secure
    </span>
  );
}
