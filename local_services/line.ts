import { createHash } from "node:crypto";

/** `phone` is an ordinary one; on a `bad` one some answers take so long that others overtake them. */
export const lines = ["none", "phone", "bad"] as const;
export type LineName = (typeof lines)[number];

/**
 * How long calls are on their way. Each has a lot of its own, by its seed, its name and how often it was sent before: what else
 * is under way doesn't change it, so a journey finds the same line again.
 */
export class Line {
  private readonly name: LineName;
  private readonly seed: string;
  private readonly sent = new Map<string, number>();

  constructor(name: LineName = "none", seed = "") {
    this.name = name;
    this.seed = seed;
  }

  /** Milliseconds until the service sees the next call of this name, and until its answer is back. */
  next(call: string): { there: number; back: number } {
    if (this.name === "none") return { there: 0, back: 0 };
    const before = this.sent.get(call) ?? 0;
    this.sent.set(call, before + 1);
    const lots = createHash("sha256").update(`${this.seed} ${call} ${before}`).digest();
    const [luck, length, part] = [0, 4, 8].map((at) => lots.readUInt32LE(at) / 2 ** 32) as [number, number, number];
    const isLate = this.name === "bad" && luck < 1 / 7;
    const whole = isLate ? 500 + 1500 * length : 50 + 150 * length;
    return { there: whole * part, back: whole * (1 - part) };
  }
}
