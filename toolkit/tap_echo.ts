export interface Tap {
  /** The control under the finger, or what else lies there. */
  on: unknown;
  /** What the control says. A loader, a text or a gap is none, and says nothing. */
  words?: string;
  /** The control orders or pays, or sets the place for that. */
  isFinal?: boolean;
  /** Since when the control could be touched, with these words on it. Known of final ones alone. */
  since?: number;
  /** The control is a map: whoever swipes a map again and again means it, and waits no longer for that. */
  isDragged?: boolean;
  pointerType: string;
  x: number;
  y: number;
  at: number;
}

/** The last tap that was no repetition, and when it was last repeated. */
let last: Tap | undefined;

/**
 * Right after a tap, a touch at the same place on another control repeats that tap: nobody has seen the other control yet. A control
 * whose words have changed counts as another. What orders or pays must have been there for longer, however long it took to come.
 */
export function isEcho(tap: Tap, whatIsAt: (x: number, y: number) => unknown): boolean {
  if (tap.pointerType !== "touch") return false;
  const isControl = tap.words !== undefined;
  const isNear = last && Math.hypot(tap.x - last.x, tap.y - last.y) < 50;
  const isSoon = isNear && tap.at - Math.max(last!.at, tap.since ?? 0) < (isControl && !tap.isFinal ? 500 : 1000);
  // Where the first control is still in its place, the finger has moved to a neighbour that was there all along.
  if (isSoon && (last!.on === tap.on ? last!.words !== tap.words : whatIsAt(last!.x, last!.y) !== last!.on)) {
    if (!tap.isDragged) last!.at = tap.at;
    return isControl;
  }
  last = tap;
  return false;
}

/** A map takes touches as a button does, but it hears fingers, not clicks. */
const map = "[data-map]";
const controlOf = (element: Element) => element.closest(`button, a, label, summary, ${map}`) ?? undefined;

/** Numbers and ticks change with taps that are meant, and with time. So does all that stands on a map. */
const wordsOn = (control: Element) => (control.matches(map) ? "" : (control.ariaLabel ?? control.textContent).replace(/\P{L}+/gu, " "));

function whatIsAt(x: number, y: number): Element | null {
  const element = document.elementFromPoint(x, y);
  return element && (controlOf(element) ?? element);
}

const lookEveryMs = 100;
const come = new WeakMap<Element, { words: string; at: number }>();

/** Notes what has come since the last look. A layer takes no touch while it moves or lies below another. */
function look(): void {
  for (const control of document.querySelectorAll("[data-final]")) {
    if (control.closest("[inert]") || getComputedStyle(control).pointerEvents === "none") {
      come.delete(control);
      continue;
    }
    const words = wordsOn(control);
    if (come.get(control)?.words !== words) come.set(control, { words, at: performance.now() - lookEveryMs });
  }
}

let isDropped = false;

function dropEcho(event: Event): void {
  const target = event.target as Element;
  const control = controlOf(target);
  const isOnMap = control?.matches(map) ?? false;
  if (event.type === (isOnMap ? "pointerdown" : "click")) {
    const { pointerType, clientX: x, clientY: y, timeStamp: at } = event as PointerEvent;
    look();
    const met = { on: control ?? target, words: control && wordsOn(control), isFinal: control?.hasAttribute("data-final") };
    isDropped = isEcho({ ...met, since: control && come.get(control)?.at, isDragged: isOnMap, pointerType, x, y, at }, whatIsAt);
  } else if (!isOnMap) return;
  if (!isDropped) return;
  if (event.cancelable) event.preventDefault();
  event.stopPropagation();
}

/** All that a finger does to a map begins with one of these. */
const touches = ["pointerdown", "touchstart", "mousedown", "click"];

/** Keeps repetitions from all that is on the screen, until the function that it gives is called. */
export function dropEchoes(): () => void {
  const looks = setInterval(look, lookEveryMs);
  for (const type of touches) addEventListener(type, dropEcho, { capture: true });
  return () => {
    clearInterval(looks);
    for (const type of touches) removeEventListener(type, dropEcho, { capture: true });
  };
}
