/** The round mark of a choice. The row around it is the control. */
export function SelectionIcon({ selected }: { selected: boolean }) {
  return (
    <span
      aria-hidden="true"
      className={`block size-[18px] shrink-0 rounded-full bg-white ${
        selected ? "border-[6px] border-chosen" : "border border-line-strong"
      }`}
    />
  );
}
