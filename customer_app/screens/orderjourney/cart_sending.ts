import type { Reply } from "../../repository/reply.ts";
import type { CartDoubts, Subject } from "./cart_doubts.ts";

/** One call to the cart service. */
export interface Step {
  subject: Subject;
  isCreation?: boolean;
  /** Changes what is there. Refused, it has done nothing and never will. */
  isChange?: boolean;
  send: () => Promise<Reply<unknown>>;
}

const callsAtOnce = 6;
const attempts = 2;

/** Sends steps until phone and service agree. What fails again and again is left alone for now. */
export class CartSending {
  /** Why the last call failed, for the customer. */
  message = "";
  private readonly failures = new Map<Subject, number>();
  private readonly doubts: CartDoubts;

  constructor(doubts: CartDoubts) {
    this.doubts = doubts;
  }

  /** Those of the steps that are sent next, all at once. None when nothing is left to try. */
  choose(steps: readonly Step[]): Step[] {
    const possible = steps.filter(({ subject }) => (this.failures.get(subject) ?? 0) < attempts);
    const changes = possible.filter((step) => !step.isCreation).slice(0, callsAtOnce);
    // Two new lines at once could become two carts, or change places.
    return [...changes, ...possible.filter((step) => step.isCreation).slice(0, 1)];
  }

  /** True when the service has confirmed every one of them. */
  async send(steps: readonly Step[]): Promise<boolean> {
    const areDone = await Promise.all(
      steps.map(async ({ subject, isChange, send }) => {
        const reply = await send();
        if (reply.ok) return true;
        this.message = reply.message;
        this.failures.set(subject, (this.failures.get(subject) ?? 0) + 1);
        if (!isChange || reply.kind !== "refused") this.doubts.begin(subject);
        return false;
      }),
    );
    return areDone.every(Boolean);
  }
}
