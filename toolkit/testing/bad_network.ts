import { type HttpRequest, type HttpTransport, TransportFailure, wrapTransport } from "toolkit/http.ts";
import type { Dice } from "./dice.ts";

/** The phone knows of "offline" that nothing has arrived. */
type Fate = "offline" | "lost" | "answer lost" | "late";
export const allFates: readonly Fate[] = ["offline", "lost", "answer lost", "late"];

/**
 * Time that stands still as long as anything happens. One thing happens after the other, so that a seed tells the same
 * story on every machine.
 */
class StoryTime {
  private now = 0;
  private readonly events: { at: number; happen: () => Promise<void> }[] = [];
  private isRunning = false;

  /** Does the work once so much time has passed. */
  after<T>(milliseconds: number, work: () => Promise<T>): Promise<T> {
    return new Promise((resolve, reject) => {
      const at = this.now + milliseconds;
      const later = this.events.findIndex((event) => event.at > at);
      this.events.splice(later < 0 ? this.events.length : later, 0, { at, happen: () => work().then(resolve, reject) });
      if (!this.isRunning) void this.run();
    });
  }

  private async run(): Promise<void> {
    this.isRunning = true;
    for (;;) {
      // What the last event leads to at once belongs to it.
      await new Promise((resolve) => setImmediate(resolve));
      const next = this.events.shift();
      if (!next) break;
      this.now = next.at;
      await next.happen();
    }
    this.isRunning = false;
  }
}

/** Loses requests and answers, and delivers some requests long after the phone has given them up. */
export class BadNetwork {
  isBad = false;
  /** What was sent and what became of it. */
  readonly story: string[] = [];
  private readonly time = new StoryTime();
  private readonly underway = new Set<Promise<unknown>>();
  private readonly dice: Dice;
  private readonly fatesOf: (request: HttpRequest) => readonly Fate[];

  /** Says what may happen to a call; one without fates is safe. */
  constructor(dice: Dice, fatesOf: (request: HttpRequest) => readonly Fate[]) {
    this.dice = dice;
    this.fatesOf = fatesOf;
  }

  /** Gives the way back to the good network. */
  begin(): () => void {
    return wrapTransport((inner) => this.wrap(inner));
  }

  /** Waits in the time of this network's calls, which isn't that of the machine. */
  wait(milliseconds: number): Promise<void> {
    return this.time.after(milliseconds, async () => {});
  }

  /** For whoever talks to the services beside the phone: nothing goes on meanwhile. */
  beside<T>(work: () => Promise<T>): Promise<T> {
    return this.time.after(0, work);
  }

  async calm(): Promise<void> {
    this.isBad = false;
    // What is asked for by now has met its fate.
    await this.wait(5);
    await Promise.all(this.underway);
    this.underway.clear();
  }

  private wrap(inner: HttpTransport): HttpTransport {
    return async (request) => {
      const arrive = (delay = 0) => this.time.after(delay, () => inner(request));
      const fates = this.fatesOf(request);
      if (!fates.length) return arrive();
      const fate = this.isBad ? fates[this.dice.below(12)] : undefined;
      this.story.push(`    ${request.method} ${new URL(request.url).pathname} ${fate ?? ""}`);
      if (this.isBad) await this.wait(this.dice.below(4));
      if (!fate) return arrive();
      if (fate === "offline") throw new TransportFailure("offline", request);
      if (fate !== "lost") {
        const sent = arrive(fate === "late" ? this.dice.below(25) : 0);
        this.underway.add(sent.catch(() => {}));
        if (fate === "answer lost") await sent;
      }
      throw new TransportFailure("socket", request);
    };
  }
}
