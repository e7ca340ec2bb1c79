import { wait } from "toolkit/clock.ts";
import { type HttpTransport, TransportFailure, wrapTransport } from "toolkit/http.ts";

/** Chance that can be had again: the same seed throws the same dice. */
export class Dice {
  private state: number;

  constructor(seed: number) {
    this.state = seed;
  }

  /** mulberry32 */
  private next(): number {
    this.state = (this.state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  }

  below(count: number): number {
    return Math.floor(this.next() * count);
  }

  chance(part: number): boolean {
    return this.next() < part;
  }

  oneOf<T>(things: readonly T[]): T {
    return things[this.below(things.length)]!;
  }
}

/** Loses requests and answers, and delivers some requests long after the phone has given them up. */
export class BadNetwork {
  isBad = false;
  /** What was sent and what became of it. */
  readonly story: string[] = [];
  private readonly underway = new Set<Promise<unknown>>();
  private readonly dice: Dice;
  private readonly piece: string;

  /** Only calls whose address holds the piece are in danger. */
  constructor(dice: Dice, piece: string) {
    this.dice = dice;
    this.piece = piece;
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
      if (!request.url.includes(this.piece)) return inner(request);
      const fate = this.isBad ? ["lost", "answer lost", "late"][this.dice.below(12)] : undefined;
      this.story.push(`    ${request.method} ${new URL(request.url).pathname} ${fate ?? ""}`);
      if (this.isBad) await wait(this.dice.below(4));
      if (!fate) return inner(request);
      if (fate !== "lost") {
        const sent = wait(fate === "late" ? this.dice.below(25) : 0).then(() => inner(request));
        this.underway.add(sent.catch(() => {}));
        if (fate === "answer lost") await sent;
      }
      throw new TransportFailure("socket", request);
    };
  }
}
