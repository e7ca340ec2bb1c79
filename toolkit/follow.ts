import { createAtom, type IAtom } from "mobx";

const atoms = new WeakMap<object, IAtom>();

/**
 * Makes the drawing that asks (an `observer`) draw again when the object is touched. For plain objects that
 * many places share and change: they stay as they are, and only what shows them is drawn anew.
 */
export function follow<T extends object>(shared: T): T {
  let atom = atoms.get(shared);
  if (!atom) atoms.set(shared, (atom = createAtom("shared object")));
  atom.reportObserved();
  return shared;
}

/** Tells those who follow the object that something in it has changed. */
export function touched(shared: object): void {
  atoms.get(shared)?.reportChanged();
}
