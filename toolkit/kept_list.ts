import { makeObservable, observableRef } from "mobx";
import { keptPrefix, preferences } from "./key_value_store.ts";

/**
 * Records of what has been begun and must not be forgotten: they outlive the app and every sign-out. `put` ends once
 * the record is on the disk, so that what it stands for can begin, and fails when the phone can't write it down.
 *
 * A later change that can't be written breaks nothing: the record stays as it was, and is looked into again.
 */
export class KeptList<T extends { id: string }> {
  /** As they were when somebody last read or changed them, for whoever draws them: observable. */
  latest: readonly T[] = [];
  private readonly key: string;
  private last: Promise<unknown> = Promise.resolve();

  constructor(name: string) {
    this.key = keptPrefix + name;
    makeObservable(this, { latest: observableRef });
  }

  /** The oldest first. */
  all(): Promise<T[]> {
    return this.inOrder(() => this.read());
  }

  /** Adds a record, or takes the place of the one with its id. */
  put(record: T): Promise<unknown> {
    return this.change((records) => {
      const isNew = !records.some(({ id }) => id === record.id);
      return isNew ? [...records, record] : records.map((old) => (old.id === record.id ? record : old));
    });
  }

  /** Changes what is given of a record, unless it has been dropped meanwhile. */
  async update(changes: Pick<T, "id"> & Partial<T>): Promise<void> {
    await this.change((records) => records.map((old) => (old.id === changes.id ? { ...old, ...changes } : old))).catch(warn);
  }

  async drop(id: string): Promise<void> {
    await this.change((records) => records.filter((record) => record.id !== id)).catch(warn);
  }

  /** A list that can't be read is none: it must not keep everything after it from beginning. */
  private async read(): Promise<T[]> {
    try {
      return JSON.parse((await preferences.get(this.key)) ?? "[]") as T[];
    } catch (error) {
      console.warn(`What is kept under "${this.key}" can't be read:`, String(error));
      return [];
    }
  }

  private change(make: (records: T[]) => T[]): Promise<T[]> {
    return this.inOrder(async () => {
      const records = make(await this.read());
      await preferences.set(this.key, JSON.stringify(records));
      return records;
    });
  }

  /** One after the other: no change is lost to another that began before it was written. */
  private inOrder(work: () => Promise<T[]>): Promise<T[]> {
    const done = this.last.then(async () => (this.latest = await work()));
    this.last = done.catch(() => {});
    return done;
  }
}

const warn = (error: unknown) => console.warn("A record can't be changed:", String(error));
