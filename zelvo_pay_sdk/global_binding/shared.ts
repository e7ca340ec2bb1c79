import { ofSession } from "toolkit/session.ts";

/** State that outlives a screen: the login, the balance, the contacts. Everything else belongs to one visit. */
export interface Shared {
  /** Back to how it was made. Runs when the wallet is signed out. */
  clear(): void;
}

class Made extends Set<Shared> {}

/** The one object of its class: `find(BalanceController)`. Made on its first use, and gone when the host's customer signs out. */
export function find<T extends Shared>(type: new () => T): T {
  const object = ofSession(type);
  ofSession(Made).add(object);
  return object;
}

let signOuts = 0;

/**
 * Gives a function that tells whether the wallet hasn't been signed out since: a later reply is about one that has left this
 * phone, though its screens may still be there. When the host's customer signs out, no reply comes at all (`inSession`).
 */
export function watchLogin(): () => boolean {
  const before = signOuts;
  return () => before === signOuts;
}

export function clearShared(): void {
  signOuts++;
  for (const object of ofSession(Made)) object.clear();
}
