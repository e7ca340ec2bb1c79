import { wait } from "toolkit/clock.ts";
import { observeState } from "toolkit/view_state.ts";

/** How long each of the control's moves takes. */
export const moveMs = 300;

/** What the control looks like on its way from a released knob to a tick, and back again. */
const looks = ["resting", "sinking", "closing", "ticked"] as const;

/** A knob that must be drawn along its track before anything happens: no stray tap moves money. */
export class SlideAction {
  /** How far the knob has been drawn, of its whole way. */
  progress = 0;
  isHeld = false;
  look: (typeof looks)[number] = "resting";
  private readonly action: () => Promise<unknown>;

  constructor(action: () => Promise<unknown>) {
    this.action = action;
    observeState(this);
  }

  /** From a release past the threshold until the control has come back, it takes no drags. */
  get isSubmitting(): boolean {
    return this.look !== "resting";
  }

  drag(byPart: number): void {
    if (this.isSubmitting) return;
    this.isHeld = true;
    this.progress = Math.min(1, Math.max(0, this.progress + byPart));
  }

  async release(): Promise<void> {
    if (!this.isHeld) return;
    this.isHeld = false;
    if (this.progress > 0.8) await this.submit();
    else this.progress = 0;
  }

  private async submit(): Promise<void> {
    await this.go(looks.slice(1));
    try {
      await this.action();
    } finally {
      await this.go(looks.slice(1, -1).toReversed());
      // From here on the knob can be drawn again, though it is still on its way back.
      this.look = "resting";
      this.progress = 0;
    }
  }

  private async go(through: (typeof looks)[number][]): Promise<void> {
    for (const look of through) {
      this.look = look;
      await wait(moveMs);
    }
  }
}
