/** The strip between the blocks of a page. */
export function CommonBorder() {
  return <div className="h-1 w-full shrink-0 bg-surface" />;
}
