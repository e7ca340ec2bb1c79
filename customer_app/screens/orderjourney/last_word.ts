import type { LineKey } from "./cart_comparison.ts";

/** What the customer has said of one thing: for the whole cart, and since then for some of its services. */
export interface Words<T> {
  ofCart?: T;
  own?: Readonly<Record<LineKey, T>>;
  /** Those that were added since: nothing has been said for them yet. */
  added?: readonly LineKey[];
}

type IsSame<T> = (one: T, other: T) => boolean;

/** What was last said for the services alone, where that is the same for all of them; else for the whole cart. */
export function lastWord<T>({ ofCart, own = {} }: Words<T>, services: readonly LineKey[], isSame: IsSame<T>): T | undefined {
  const [first, ...others] = services.map((key) => own[key]);
  return first && others.every((other) => other && isSame(first, other)) ? first : ofCart;
}

interface For<T> {
  selected: readonly LineKey[];
  /** Everything in the cart, where it is said for the whole of it. */
  all?: readonly LineKey[];
  isSame: IsSame<T>;
}

/**
 * Those that are selected have what is said now. The others keep what they had, also where that was as for the cart. What says the
 * same as the cart is no word of its own: it follows the cart from then on.
 */
export function say<T>(words: Words<T>, said: T, { selected, all, isSame }: For<T>): Words<T> {
  const each = (services: readonly LineKey[], word: T | undefined) => services.map((key) => [key, word] as const);
  const ofCart = all ? said : words.ofCart;
  const own = new Map([...each(all ?? [], words.ofCart), ...entriesOf(words), ...each(selected, said)]);
  for (const [key, word] of own) if (!word || (ofCart && isSame(word, ofCart))) own.delete(key);
  const added = words.added?.filter((key) => !selected.includes(key) && !own.has(key));
  return { ofCart, own: Object.fromEntries(own) as Record<LineKey, T>, added };
}

/** Without what was said for services that have left. */
export const forget = <T>(words: Words<T>, hasLeft: (key: LineKey) => boolean): Words<T> => ({
  ...words,
  own: Object.fromEntries(entriesOf(words).filter(([key]) => !hasLeft(key))),
  added: words.added?.filter((key) => !hasLeft(key)),
});

/** Nobody says anything else: what was said only reads differently now. Where `make` gives nothing, it is over. */
export function reword<T extends object>(words: Words<T>, make: (said: T) => T | undefined): Words<T> {
  const own = entriesOf(words).flatMap(([key, said]): [LineKey, T][] => {
    const now = make(said);
    return now ? [[key, now]] : [];
  });
  return { ...words, ofCart: words.ofCart && make(words.ofCart), own: Object.fromEntries(own) };
}

const entriesOf = <T>({ own = {} }: Words<T>) => Object.entries(own) as [LineKey, T][];
