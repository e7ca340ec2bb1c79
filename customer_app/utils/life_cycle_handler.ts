import { watchForeground } from "toolkit/app_life.ts";

interface LifecycleEvents {
  onResumed: () => void;
  onPaused: () => void;
}

/** Hears when the app comes to the front and when it leaves it. */
export class LifecycleEventHandler {
  private readonly events: LifecycleEvents;

  constructor(events: LifecycleEvents) {
    this.events = events;
  }

  /** Gives the way to stop. */
  listen(): () => void {
    return watchForeground((isInFront) => (isInFront ? this.events.onResumed() : this.events.onPaused()));
  }
}
