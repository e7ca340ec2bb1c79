import { clock } from "toolkit/clock.ts";
import type { LineKey } from "./cart_comparison.ts";

/** What a call to the cart service is about: a line, or the cart as a whole. */
export type Subject = LineKey | "new cart" | "no cart" | "header" | "merge";

/** How long a request that the phone has given up may still be on its way. */
const underwayMs = 120_000;

/**
 * The writes without an answer. Nobody knows whether the service did its work, or will do it yet: until that is
 * settled, the phone is right in all that such a call was about.
 */
export class CartDoubts {
  private readonly failedAt = new Map<Subject, number>();

  /** A call about it has just failed. */
  begin(subject: Subject): void {
    this.failedAt.set(subject, clock.nowMs());
  }

  has(subject: Subject): boolean {
    return this.failedAt.has(subject);
  }

  end(subject: Subject): void {
    this.failedAt.delete(subject);
  }

  /** A cart that was asked for at `readAt` shows what became of every request that had arrived by then. */
  endSettled(readAt: number): void {
    for (const [subject, failedAt] of this.failedAt) if (readAt - failedAt >= underwayMs) this.end(subject);
  }
}
