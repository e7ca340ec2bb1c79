export function EmptyView({ text = "No Data Found!" }: { text?: string }) {
  return (
    <div className="flex h-full min-h-40 items-center justify-center p-8 text-center">
      <p className="font-medium text-ink-muted">{text}</p>
    </div>
  );
}
