export interface Tap {
  /** The control under the finger, or what else lies there. */
  on: unknown;
  /** What the control says. A loader, a text or a gap is none, and says nothing. */
  words?: string;
  /** It orders or pays. */
  isFinal?: boolean;
  pointerType: string;
  x: number;
  y: number;
  at: number;
}

/** The last tap that was no repetition, and when it was last repeated. */
let last: Tap | undefined;

/**
 * Right after a tap, a touch at the same place on another control repeats that tap: nobody has seen the other one yet. The same
 * with other words on it is another one, too. What orders or pays must have been there for longer.
 */
export function isEcho(tap: Tap, whatIsAt: (x: number, y: number) => unknown): boolean {
  if (tap.pointerType !== "touch") return false;
  const isControl = tap.words !== undefined;
  const isSoon = last && tap.at - last.at < (isControl && !tap.isFinal ? 500 : 1000) && Math.hypot(tap.x - last.x, tap.y - last.y) < 50;
  // Where the first control is still in its place, the finger has moved to a neighbour that was there all along.
  if (isSoon && (last!.on === tap.on ? last!.words !== tap.words : whatIsAt(last!.x, last!.y) !== last!.on)) {
    last!.at = tap.at;
    return isControl;
  }
  last = tap;
  return false;
}

const controlOf = (element: Element) => element.closest("button, a, label, summary") ?? undefined;

/** Numbers and ticks change with taps that are meant, and with time. */
const wordsOn = (control: Element) => (control.ariaLabel ?? control.textContent).replace(/\P{L}+/gu, " ");

function whatIsAt(x: number, y: number): Element | null {
  const element = document.elementFromPoint(x, y);
  return element && (controlOf(element) ?? element);
}

function dropEcho(click: MouseEvent): void {
  const { pointerType, clientX: x, clientY: y, timeStamp: at } = click as PointerEvent;
  const target = click.target as Element;
  const control = controlOf(target);
  const met = { on: control ?? target, words: control && wordsOn(control), isFinal: control?.hasAttribute("data-final") };
  if (!isEcho({ ...met, pointerType, x, y, at }, whatIsAt)) return;
  click.preventDefault();
  click.stopPropagation();
}

/** Keeps repetitions from all that is on the screen, until the function that it gives is called. */
export function dropEchoes(): () => void {
  addEventListener("click", dropEcho, { capture: true });
  return () => removeEventListener("click", dropEcho, { capture: true });
}
