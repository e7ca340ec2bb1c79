/** State that outlives a screen: the login, the balance, the contacts. Everything else belongs to one visit. */
export interface Shared {
  /** Back to how it was made. Runs when the wallet is signed out. */
  clear(): void;
}

const made = new Map<new () => Shared, Shared>();

/** The one object of its class: `find(BalanceController)`. Made on its first use. */
export function find<T extends Shared>(type: new () => T): T {
  let object = made.get(type) as T | undefined;
  if (!object) made.set(type, (object = new type()));
  return object;
}

let signOuts = 0;

/** Gives a function that tells whether nobody has signed out since: a later reply is about somebody who has left. */
export function watchLogin(): () => boolean {
  const before = signOuts;
  return () => before === signOuts;
}

export function clearShared(): void {
  signOuts++;
  for (const object of made.values()) object.clear();
}
