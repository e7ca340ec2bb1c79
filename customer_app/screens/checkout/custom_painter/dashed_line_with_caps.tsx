/** Where a ticket is torn: a dashed line between two notches in the card's edges. */
export function DashedLineWithCaps() {
  const notch = "h-6 w-3 shrink-0 border-line bg-white";
  return (
    <div className="-mx-px flex h-6 items-center" aria-hidden="true">
      <span className={`${notch} rounded-r-full border-y border-r`} />
      <span className="h-px flex-1 bg-[repeating-linear-gradient(to_right,#E5E7EB_0_5px,transparent_5px_10px)]" />
      <span className={`${notch} rounded-l-full border-y border-l`} />
    </div>
  );
}
