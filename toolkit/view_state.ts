import { makeAutoObservable } from "mobx";
import { type ReactNode, useEffect, useReducer } from "react";
import { onMoment } from "./moments.ts";
import type { BackGuard, Entry, EntryOptions, Navigator } from "./navigator.ts";
import { useEntry } from "./navigator_view.tsx";

const never = () => new Promise<never>(() => {});

/** What the state of a view knows of the place it is drawn in. */
export class ViewContext {
  readonly navigator: Navigator;
  readonly entry: Entry;
  hasLeft = false;
  private undo: (() => void)[] = [];

  constructor(navigator: Navigator, entry: Entry) {
    this.navigator = navigator;
    this.entry = entry;
  }

  /** False once the view is gone: replies that come later are dropped. */
  get mounted(): boolean {
    return !this.hasLeft && this.navigator.isOpen(this.entry);
  }

  get onTop(): boolean {
    return this.navigator.top === this.entry;
  }

  /** No other page lies over it. Whoever has gone elsewhere, be it by a link, isn't led on. */
  get isSeen(): boolean {
    const seen = this.navigator.entries.findLast((entry) => entry === this.entry || entry.kind === "page");
    return !this.hasLeft && seen === this.entry;
  }

  /** Closes this screen, whatever has been opened over it. */
  close(value?: unknown): void {
    this.navigator.close(this.entry, value);
  }

  /** Opens a page and gives what it is closed with. A screen that is gone opens nothing, and nothing goes on there. */
  push(content: ReactNode, options?: EntryOptions): Promise<unknown> {
    return this.mounted ? this.whileHere(this.navigator.push(content, options)) : never();
  }

  /** As `push`, for a sheet or a dialog. */
  show(kind: "sheet" | "dialog", content: ReactNode, options?: EntryOptions): Promise<unknown> {
    return this.mounted ? this.whileHere(this.navigator.show(kind, content, options)) : never();
  }

  /**
   * Covers everything while the work runs. For all that changes something at a service: who has sent it hears its end. As with
   * `push`, what follows is for a screen that is still there.
   */
  whileLoading<T>(loader: ReactNode, work: () => Promise<T>): Promise<T> {
    return this.whileHere(this.navigator.whileLoading(loader, work));
  }

  /** As `whileLoading`, for a question that the customer may turn back from. */
  whileReading<T>(loader: ReactNode, read: () => Promise<T>): Promise<T> {
    return this.whileHere(this.navigator.whileReading(loader, read));
  }

  private async whileHere<T>(awaited: Promise<T>): Promise<T> {
    try {
      return await awaited;
    } finally {
      if (!this.mounted) await never();
    }
  }

  guardBack(guard: BackGuard): void {
    this.undo.push(this.navigator.guardBack(this.entry, guard));
  }

  watchTop(listener: (onTop: boolean) => void): void {
    this.undo.push(this.navigator.watchTop(this.entry, listener));
  }

  /**
   * Reads anew, quietly, what a service may know better by now: when this screen is on top again, when the app comes to the
   * front, and after whatever may have changed it. What is shown stays until the new is there.
   */
  keepFresh(read: () => unknown): void {
    this.watchTop((onTop) => onTop && read());
    // A covered screen reads when it is seen again.
    this.whenGone(onMoment(() => this.isSeen && read()));
  }

  /** Undoes something when the view goes: a subscription, a timer. */
  whenGone(undo: () => void): void {
    this.undo.push(undo);
  }

  leave(): void {
    this.hasLeft = true;
    for (const undo of this.undo.splice(0)) undo();
  }
}

export interface ViewState {
  /** Runs once, after the first drawing. */
  initState?(): void;
  dispose?(): void;
}

/**
 * Called at the end of a state's constructor: the view draws again when a field changes, and methods can be handed
 * on as they are. Fields are compared by identity, so that models stay the plain objects they are: replace a list
 * instead of adding to it, or make it `observable` itself.
 */
export function observeState(state: object): void {
  makeAutoObservable(state, {}, { autoBind: true, deep: false });
}

/** Makes the state object of a view, once for the view's life. */
export function useViewState<S extends object & ViewState>(make: (context: ViewContext) => S): S {
  const { navigator, entry } = useEntry();
  const begin = () => {
    const made = new ViewContext(navigator, entry);
    return { context: made, state: make(made) };
  };
  const [{ context, state }, beginAnew] = useReducer(begin, undefined, begin);
  useEffect(() => {
    // Saving the file of an open screen runs its effects again, on a state that has ended and knows only the old code.
    if (context.hasLeft) return beginAnew();
    state.initState?.();
    return () => {
      context.leave();
      state.dispose?.();
    };
  }, [context, state]);
  return state;
}

/** For a part of a page that has no state of its own: reads when it is first seen, and then as `keepFresh`. */
export function useFresh(read: () => unknown): void {
  useViewState((context) => {
    context.keepFresh(read);
    return { initState: () => void (context.navigator.topPage === context.entry && read()) };
  });
}
