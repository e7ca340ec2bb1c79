/** How many complaints there are about an order. Nothing without any. */
export function IssueBadge({ count = 0 }: { count?: number }) {
  if (count < 1) return null;
  return <span className="rounded bg-primary/10 px-1.5 py-0.5 text-[10px] font-medium text-primary">{count} Issue</span>;
}
