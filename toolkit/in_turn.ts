import { inSession, ofSession } from "./session.ts";

class Turns {
  readonly last = new Map<string, Promise<unknown>>();
}

/**
 * Changes of one thing, which `thing` names, go one after the other: the last wish is the last to arrive. What an ended
 * session still waits for holds nobody up.
 */
export function inTurn<T>(thing: string, change: () => Promise<T>): Promise<T> {
  const { last } = ofSession(Turns);
  const changed = inSession(last.get(thing) ?? Promise.resolve()).then(change, change);
  last.set(thing, changed);
  return changed;
}
