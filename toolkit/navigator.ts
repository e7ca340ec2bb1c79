import { configure, makeObservable, observableRef, runInAction, when } from "mobx";
import type { ReactNode } from "react";
import { wait } from "./clock.ts";

// Presenters write to a view's state after each reply; wrapping every such line in an action says nothing more.
configure({ enforceActions: "never" });

export type EntryKind = "page" | "sheet" | "dialog" | "loader";
export type Transition = "slide" | "quickSlide" | "fade" | "platform" | "none";

/**
 * The names that pages go by, so that others find them on the stack. Each app declares its own:
 * `declare module "toolkit/navigator.ts" { interface Routes { checkout: true } }`
 */
export interface Routes {}
export type RouteName = Extract<keyof Routes, string>;

/** How an entry left the stack. Only `popped` and `replaced` let whoever opened it go on. */
export type Closed =
  /** `isCleared`: with all else that lay over a page, not by itself. */
  | { how: "popped"; value: unknown; isCleared?: true }
  | { how: "replaced" }
  | { how: "removed" };

export interface EntryOptions {
  name?: RouteName;
  /** Kept by reference: other screens may write into it while the entry is covered. */
  args?: Record<string, unknown>;
  transition?: Transition;
  /**
   * With false no way back closes it: it closes itself. A sheet closes by a tap beside it and by a way back,
   * a dialog by a way back alone, unless this says otherwise.
   */
  dismissible?: boolean;
}

export interface Entry {
  readonly id: number;
  readonly kind: EntryKind;
  readonly name: RouteName | undefined;
  readonly args: Record<string, unknown>;
  readonly transition: Transition;
  readonly content: ReactNode;
  readonly closesByTapBeside: boolean;
  readonly closesByBack: boolean;
}

export interface Opened {
  readonly entry: Entry;
  readonly closed: Promise<Closed>;
}

/** Answers true when it has dealt with the press and the entry stays. */
export type BackGuard = () => boolean | Promise<boolean>;

/** A popped entry moves away over what lies below; any other is covered by its successor. */
export interface Leaving {
  readonly entry: Entry;
  readonly popped: boolean;
}

interface Live {
  settle: (closed: Closed) => void;
  guards: BackGuard[];
  /** A guard is making up its mind: further presses on this entry wait for nothing. */
  isAsking: boolean;
  topListeners: Set<(onTop: boolean) => void>;
}

/**
 * The one stack of pages, sheets, dialogs and loaders that the whole app draws.
 * Entries are closed by identity, so nobody can pop what somebody else opened meanwhile.
 */
export class Navigator {
  readonly label: string;
  entries: readonly Entry[] = [];
  /** Closed entries that are still seen for a moment. Nothing reaches them any more. */
  leaving: readonly Leaving[] = [];

  /** What a back press on the last entry does. */
  onExit: () => void = () => {};
  /** Set by the view that draws the stack: without one, closed entries vanish at once. */
  animated = false;

  /** When a way back was last taken, on the clock of `performance`. Android's key is no event of the page. */
  wentBackAt = -Infinity;

  private nextId = 1;
  private live = new Map<number, Live>();

  constructor(label = "") {
    this.label = label;
    makeObservable(this, { entries: observableRef, leaving: observableRef });
  }

  get top(): Entry | undefined {
    return this.entries.at(-1);
  }

  /** The top page, whatever sheets and dialogs lie over it. */
  get topPage(): Entry | undefined {
    return this.entries.findLast((entry) => entry.kind === "page");
  }

  open(kind: EntryKind, content: ReactNode, options: EntryOptions = {}): Opened {
    const opened = this.make(kind, content, options);
    this.change([...this.entries, opened.entry], []);
    return opened;
  }

  /**
   * Opens a page and waits for it. Gives the value it was popped with, or nothing when another page
   * took its place. When the stack is cleared over it, this never resolves.
   */
  push(content: ReactNode, options?: EntryOptions): Promise<unknown> {
    return resumed(this.open("page", content, options).closed);
  }

  /** As `push`, for a sheet or a dialog. */
  show(kind: "sheet" | "dialog", content: ReactNode, options?: EntryOptions): Promise<unknown> {
    return resumed(this.open(kind, content, options).closed);
  }

  /** Covers everything with a text or a loader of its own while the work runs: no tap gets through, and a way back only to `unlessLeft`. */
  async whileLoading<T>(loader: ReactNode, work: () => Promise<T>): Promise<T> {
    const { entry } = this.open("loader", loader);
    try {
      return await work();
    } finally {
      this.close(entry);
    }
  }

  /**
   * For a page that nobody on this screen asked for, such as a link's: while something runs that can't be left, it waits for
   * the end, and until the customer has had the time to read it or has answered what it asks.
   */
  async whenHeard(): Promise<void> {
    const overPage = this.entries.slice(this.entries.findLastIndex(({ kind }) => kind === "page") + 1);
    if (!overPage.some(({ kind, closesByBack }) => kind === "loader" && !closesByBack)) return;
    const isOver = () => this.topPage === this.top;
    do {
      await when(isOver);
      await wait(2000);
    } while (!isOver());
  }

  /**
   * Puts a page in the place of another. With `handOn`, whoever waits for the old page now waits for the
   * new one ("Try Again" opens a screen anew); otherwise the waiting opener goes on at once.
   */
  replace(old: Entry | undefined, content: ReactNode, options: EntryOptions & { handOn?: boolean } = {}): Opened {
    const at = old ? this.entries.indexOf(old) : -1;
    if (!old || at < 0) return this.open("page", content, options);
    const opened = this.make("page", content, options);
    const next = this.entries.with(at, opened.entry);
    const waiting = this.live.get(old.id);
    if (options.handOn && waiting) {
      const settleOld = waiting.settle;
      void opened.closed.then(settleOld);
      waiting.settle = () => {};
    }
    this.change(next, [[old, { how: "replaced" }]]);
    return opened;
  }

  /** Makes a page the only entry. Openers of the removed entries never go on. */
  replaceAll(content: ReactNode, options?: EntryOptions): Opened {
    const opened = this.make("page", content, options);
    this.change([opened.entry], this.entries.map((entry) => [entry, { how: "removed" }]));
    return opened;
  }

  /** Closes an entry, wherever it lies. Harmless when it is gone. The last entry stays. */
  close(entry: Entry | undefined, value?: unknown): boolean {
    if (!entry || !this.entries.includes(entry) || this.entries.length === 1) return false;
    this.change(this.entries.filter((other) => other !== entry), [[entry, { how: "popped", value }]]);
    return true;
  }

  pop(value?: unknown): boolean {
    return this.close(this.top, value);
  }

  /** Pops down to the topmost entry that fits, or to the first one. */
  popUntil(fits: RouteName | ((entry: Entry) => boolean)): void {
    const test = typeof fits !== "function" ? (entry: Entry) => entry.name === fits : fits;
    const at = Math.max(0, this.entries.findLastIndex(test));
    const popped = this.entries.slice(at + 1).reverse();
    this.change(this.entries.slice(0, at + 1), popped.map((entry) => [entry, { how: "popped", value: undefined, isCleared: true }]));
  }

  isOpen(entry: Entry): boolean {
    return this.entries.includes(entry);
  }

  /** The newest guard of an entry is asked first. Gives the way to take it back. */
  guardBack(entry: Entry, guard: BackGuard): () => void {
    const guards = this.live.get(entry.id)?.guards;
    guards?.push(guard);
    return () => guards?.splice(guards.indexOf(guard), 1);
  }

  /** Tells when a page is covered by another page (false) and when it is on top again (true). */
  watchTop(entry: Entry, listener: (onTop: boolean) => void): () => void {
    const listeners = this.live.get(entry.id)?.topListeners;
    listeners?.add(listener);
    return () => listeners?.delete(listener);
  }

  /**
   * As `whileLoading`, for a mere question: a way back gives it up, and so does a link to another page. Whoever asked never
   * hears of it again.
   */
  async whileReading<T>(loader: ReactNode, read: () => Promise<T>): Promise<T> {
    const page = this.topPage;
    const { entry } = this.open("loader", loader, { dismissible: true });
    try {
      return await read();
    } finally {
      if (!this.close(entry) || this.topPage !== page) await new Promise(() => {});
    }
  }

  /**
   * For a mere question under a loader of `whileLoading`: a way back gives it up, and the loader stays. Whoever asked goes on
   * with nothing then, as when the loader was cleared away meanwhile.
   */
  async unlessLeft<T>(read: () => Promise<T>): Promise<T | undefined> {
    const loader = this.top;
    if (!loader) return undefined;
    let takeBack = () => {};
    const left = new Promise<undefined>((giveUp) => {
      takeBack = this.guardBack(loader, () => {
        giveUp(undefined);
        return true;
      });
    });
    try {
      const answer = await Promise.race([read(), left]);
      return this.isOpen(loader) ? answer : undefined;
    } finally {
      takeBack();
    }
  }

  /** Every way back ends here: Android's key, the browser's button, the arrow of an app bar. */
  async back(): Promise<void> {
    this.wentBackAt = performance.now();
    const entry = this.top;
    const live = entry && this.live.get(entry.id);
    if (!live || live.isAsking) return;
    live.isAsking = true;
    try {
      for (const guard of live.guards.toReversed()) if (await holds(guard)) return;
    } finally {
      live.isAsking = false;
    }
    if (!entry.closesByBack || !this.isOpen(entry)) return;
    if (this.entries.length > 1) this.close(entry);
    else this.onExit();
  }

  /** Called by the view once a closed entry has slid away. */
  left(entry: Entry): void {
    runInAction(() => (this.leaving = this.leaving.filter((other) => other.entry !== entry)));
  }

  private make(kind: EntryKind, content: ReactNode, options: EntryOptions = {}): Opened {
    const entry: Entry = {
      id: this.nextId++,
      kind,
      name: options.name,
      args: options.args ?? {},
      transition: options.transition ?? (kind === "page" ? "slide" : "none"),
      content,
      closesByTapBeside: kind !== "loader" && (options.dismissible ?? kind === "sheet"),
      closesByBack: options.dismissible ?? kind !== "loader",
    };
    const closed = new Promise<Closed>((resolve) => {
      this.live.set(entry.id, { settle: resolve, guards: [], isAsking: false, topListeners: new Set() });
    });
    return { entry, closed };
  }

  private change(next: readonly Entry[], closed: readonly (readonly [Entry, Closed])[]): void {
    const before = this.topPage;
    // What lay under a page that stays goes unseen.
    const lastStaying = next.findLast((entry) => entry.kind === "page" && this.entries.includes(entry));
    const seen = closed.filter(([entry]) => !lastStaying || this.entries.indexOf(entry) > this.entries.indexOf(lastStaying));
    runInAction(() => {
      this.entries = next;
      if (this.animated) this.leaving = [...this.leaving, ...seen.map(([entry, { how }]) => ({ entry, popped: how === "popped" }))];
    });
    const after = this.topPage;
    if (before !== after) {
      if (before && next.includes(before)) this.tellTop(before, false);
      if (after) this.tellTop(after, true);
    }
    for (const [entry, how] of closed) {
      const live = this.live.get(entry.id);
      this.live.delete(entry.id);
      live?.settle(how);
    }
  }

  private tellTop(entry: Entry, onTop: boolean): void {
    for (const listener of [...(this.live.get(entry.id)?.topListeners ?? [])]) listener(onTop);
  }
}

async function resumed(closed: Promise<Closed>): Promise<unknown> {
  const end = await closed;
  if (end.how === "removed") return new Promise(() => {});
  return end.how === "popped" ? end.value : undefined;
}

/** A guard that fails holds nobody back. */
async function holds(guard: BackGuard): Promise<boolean> {
  try {
    return await guard();
  } catch (error) {
    reportError(error);
    return false;
  }
}
