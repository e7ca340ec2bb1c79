import { clock } from "./clock.ts";
import { KeptList } from "./kept_list.ts";

interface Begun {
  id: string;
  begunMs: number;
}

/**
 * What was begun and has no known end yet. It is written down before it is sent, outlives restarts and sign-outs, and ends
 * when its end is known, when the customer says how it ended, or when it is too old for anybody to find out.
 */
export class OpenList<T extends Begun> {
  private readonly kept: KeptList<T>;
  private readonly endsAfterMs: number;

  constructor(name: string, endsAfterMs: number) {
    this.kept = new KeptList(name);
    this.endsAfterMs = endsAfterMs;
  }

  /** To be awaited before it is sent. Fails when the phone can't write it down: then it must not be sent. */
  async begin<Record extends Omit<T, "begunMs">>(record: Record): Promise<Record & { begunMs: number }> {
    const begun = { ...record, begunMs: clock.nowMs() };
    await this.kept.put(begun as unknown as T);
    return begun;
  }

  /** The oldest first. One from a future, which a clock that was put right leaves behind, has begun now. */
  async all(): Promise<T[]> {
    const now = clock.nowMs();
    const open: T[] = [];
    for (const record of await this.kept.all()) {
      if (now - record.begunMs > this.endsAfterMs) await this.kept.drop(record.id);
      else if (record.begunMs <= now) open.push(record);
      else {
        const corrected = { ...record, begunMs: now };
        await this.kept.update(corrected);
        open.push(corrected);
      }
    }
    return open;
  }

  /** What has ended meanwhile stays so. */
  update(record: T): Promise<void> {
    return this.kept.update(record);
  }

  end(id: string): Promise<void> {
    return this.kept.drop(id);
  }
}
