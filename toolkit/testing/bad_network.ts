import { wait } from "toolkit/clock.ts";
import { type HttpRequest, type HttpTransport, TransportFailure, wrapTransport } from "toolkit/http.ts";
import type { Dice } from "./dice.ts";

/** The phone knows of "offline" that nothing has arrived. */
type Fate = "offline" | "lost" | "answer lost" | "late";
export const allFates: readonly Fate[] = ["offline", "lost", "answer lost", "late"];

/** Loses requests and answers, and delivers some requests long after the phone has given them up. */
export class BadNetwork {
  isBad = false;
  /** What was sent and what became of it. */
  readonly story: string[] = [];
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

  async calm(): Promise<void> {
    this.isBad = false;
    // What is asked for by now has met its fate.
    await wait(5);
    await Promise.all(this.underway);
    this.underway.clear();
  }

  private wrap(inner: HttpTransport): HttpTransport {
    return async (request) => {
      const fates = this.fatesOf(request);
      if (!fates.length) return inner(request);
      const fate = this.isBad ? fates[this.dice.below(12)] : undefined;
      this.story.push(`    ${request.method} ${new URL(request.url).pathname} ${fate ?? ""}`);
      if (this.isBad) await wait(this.dice.below(4));
      if (!fate) return inner(request);
      if (fate === "offline") throw new TransportFailure("offline", request);
      if (fate !== "lost") {
        const sent = wait(fate === "late" ? this.dice.below(25) : 0).then(() => inner(request));
        this.underway.add(sent.catch(() => {}));
        if (fate === "answer lost") await sent;
      }
      throw new TransportFailure("socket", request);
    };
  }
}
