/**
 * Draws a dashed line, with room for further classes from the caller.
 */
export function DottedDivider({ className = "" }: { className?: string }) {
  return <div className={`border-t border-dashed border-line-strong ${className}`} />;
}
