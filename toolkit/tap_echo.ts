type Tap = Pick<PointerEvent, "pointerType" | "clientX" | "clientY" | "timeStamp">;

/** The last tap that counted. What follows it closely at the same place repeats it. */
let last: { on: unknown; x: number; y: number; until: number } | undefined;

/**
 * Whether this is the second half of a double tap: at the same place, but `on` what the first half has opened or uncovered.
 * It isn't meant for that.
 */
export function isEcho(on: unknown, { pointerType, clientX: x, clientY: y, timeStamp }: Tap): boolean {
  const until = timeStamp + 500;
  const isRepeated = last !== undefined && timeStamp < last.until && Math.hypot(x - last.x, y - last.y) < 50;
  if (isRepeated && last!.on !== on && pointerType === "touch") {
    last!.until = until;
    return true;
  }
  last = { on, x, y, until };
  return false;
}
