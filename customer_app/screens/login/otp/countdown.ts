/*
 * Stores the end moment and works out the seconds left from the clock at each tick, so a late or
 * skipped tick corrects itself. Starting again replaces the running interval, and the tick that
 * reaches zero stops it.
 */
import { clock } from "toolkit/clock.ts";
import { observeState } from "toolkit/view_state.ts";

/** Counts seconds down to a moment, so that time spent in another app counts too. */
export class Countdown {
  secondsLeft = 0;
  private endMs = 0;
  private timer: ReturnType<typeof setInterval> | undefined = undefined;

  constructor() {
    observeState(this);
  }

  get isRunning(): boolean {
    return this.secondsLeft > 0;
  }

  /** "02:00" */
  get text(): string {
    const two = (part: number) => String(part).padStart(2, "0");
    // 125 seconds read "02:05". Minutes wrap at 60, so the text suits spans under an hour.
    return `${two(Math.floor(this.secondsLeft / 60) % 60)}:${two(this.secondsLeft % 60)}`;
  }

  start(seconds: number): void {
    this.stop();
    this.endMs = clock.nowMs() + seconds * 1000;
    this.timer = setInterval(this.tick, 1000);
    // Shows the full time at once instead of after the first second.
    this.tick();
  }

  stop(): void {
    clearInterval(this.timer);
  }

  private tick(): void {
    this.secondsLeft = Math.max(0, Math.round((this.endMs - clock.nowMs()) / 1000));
    if (!this.secondsLeft) this.stop();
  }
}
