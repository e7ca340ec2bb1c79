const looks: Record<string, string> = {
  pending: "bg-warning/10 text-warning",
  accepted: "bg-success/10 text-success",
  approved: "bg-success/10 text-success",
  rejected: "bg-danger/10 text-danger-strong",
};

/** "approved" is the service's other word for a request that was paid. */
export function statusText(status = ""): string {
  const word = status === "approved" ? "accepted" : status;
  return word.charAt(0).toUpperCase() + word.slice(1);
}

export function StatusChip({ status = "" }: { status?: string }) {
  return (
    <span className={`inline-flex shrink-0 items-center gap-1.5 rounded-full px-2.5 py-1 text-xs font-medium ${looks[status] ?? "bg-surface-strong text-ink-muted"}`}>
      <span className="size-1.5 rounded-full bg-current" />
      {statusText(status)}
    </span>
  );
}
