/** From top to bottom, in pixels of the screen. */
export interface Span {
  top: number;
  bottom: number;
}

const step = 8;
const gap = 8;
/** An app bar, with its way back. */
const barHeight = 64;
/** Rows and cards that can be tapped lie everywhere and are no buttons. */
const buttonHeight = 64;

/** So many pixels of what is needed would lie under a message there, or too close to it. */
export function coveredBy(top: number, height: number, inTheWay: readonly Span[]): number {
  return inTheWay.reduce((sum, span) => {
    const shared = Math.min(span.bottom, top + height + gap) - Math.max(span.top, top - gap);
    return sum + Math.max(0, shared);
  }, 0);
}

/** Where a message of this height covers nothing that is needed now: as low as possible. Gives its upper edge. */
export function freePlace(height: number, screenHeight: number, inTheWay: readonly Span[]): number {
  const lowest = screenHeight - height - 16;
  let best = { top: lowest, covered: Number.POSITIVE_INFINITY };
  for (let top = lowest; top >= barHeight; top -= step) {
    const covered = coveredBy(top, height, inTheWay);
    if (covered < best.covered) best = { top, covered };
    if (!covered) break;
  }
  return best.top;
}

/** The buttons and fields of what lies on top, and what is said to be wrong with them. */
export function thingsInTheWay(): Span[] {
  const layer = [...document.querySelectorAll("[data-entry]:not([inert])")].at(-1);
  const content = layer?.lastElementChild as HTMLElement | undefined;
  if (!layer || !content) return [];
  // What is still on its way in is measured where it will come to rest.
  const ahead = layer.getBoundingClientRect().top + content.offsetTop - content.getBoundingClientRect().top;
  const things = content.querySelectorAll("button, a[href], input, select, textarea, [role=slider], [aria-invalid=true], [id$=-error]");
  return [...things]
    .filter((thing) => !thing.matches("button, a") || thing.clientHeight <= buttonHeight)
    .map((thing) => thing.getBoundingClientRect())
    .filter(({ height }) => height > 0)
    .map(({ top, bottom }) => ({ top: top + ahead, bottom: bottom + ahead }));
}
