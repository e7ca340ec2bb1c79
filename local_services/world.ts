import { dayOf, momentOf } from "./dhaka.ts";

/** Everything the services remember. A reset makes a new one, so each test and each start begins alike. */
export class World {
  private parts = new Map<(world: World) => unknown, unknown>();
  private offsetMs = 0;
  private lastId = 912_000;

  /**
   * The state of one service, made from its seed at first use and shared by all who ask with the same seed:
   * `const { customers } = world.part(people)`.
   */
  part<T>(seed: (world: World) => T): T {
    if (!this.parts.has(seed)) this.parts.set(seed, seed(this));
    return this.parts.get(seed) as T;
  }

  now(): Date {
    return new Date(Date.now() + this.offsetMs);
  }

  setClock(moment: string | undefined): void {
    this.offsetMs = moment ? momentOf(moment).getTime() - Date.now() : 0;
  }

  /** The date so many days from today, "yyyy-MM-dd". */
  day(fromToday = 0): string {
    return dayOf(new Date(this.now().getTime() + fromToday * 86_400_000));
  }

  newId(): number {
    return ++this.lastId;
  }
}
