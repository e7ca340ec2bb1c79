import { watchForeground } from "./app_life.ts";
import { watchConnection } from "./connectivity.ts";

// The moments at which what the phone knows may be old. Screens read anew what they show (`ViewContext.keepFresh`), and what
// isn't finished is carried on (`unfinished.ts`).

const listeners = new Set<() => void>();
let isToBeTold = false;

/** For whoever has changed something at a service, or hears that somebody has. Several at once are one moment. */
export function somethingChanged(): void {
  if (isToBeTold) return;
  isToBeTold = true;
  setTimeout(() => {
    isToBeTold = false;
    for (const listener of [...listeners]) listener();
  });
}

/** Gives the way to stop. */
export function onMoment(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** While the app was away or without a network, nobody could tell it anything. Gives the way to stop. */
export function watchPhone(): () => void {
  const stops = [watchForeground((inFront) => inFront && somethingChanged()), watchConnection((isThere) => isThere && somethingChanged())];
  return () => stops.forEach((stop) => stop());
}
