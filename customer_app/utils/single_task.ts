import { observeState, type ViewContext } from "toolkit/view_state.ts";

/** The one thing that a screen waits for. A tap that asks for more meanwhile does nothing. */
export class SingleTask {
  isRunning = false;
  private readonly context: ViewContext;

  constructor(context: ViewContext) {
    this.context = context;
    observeState(this);
  }

  /** Gives nothing when something runs already, and when the screen is gone by the end. */
  async run<T>(work: () => Promise<T>): Promise<T | undefined> {
    if (this.isRunning) return undefined;
    this.isRunning = true;
    try {
      const result = await work();
      return this.context.mounted ? result : undefined;
    } finally {
      this.isRunning = false;
    }
  }
}
