import { keptPrefix, preferences } from "./key_value_store.ts";

/**
 * Records of what has been begun and must not be forgotten: they outlive the app and every sign-out. `put` ends once
 * the record is on the disk, so that what it stands for can begin, and fails when the phone can't write it down.
 *
 * A later change that can't be written breaks nothing: the record stays as it was, and is looked into again.
 */
export class KeptList<T extends { id: string }> {
  private readonly key: string;
  private last: Promise<unknown> = Promise.resolve();

  constructor(name: string) {
    this.key = keptPrefix + name;
  }

  /** The oldest first. */
  async all(): Promise<T[]> {
    await this.last;
    return this.read();
  }

  /** Adds a record, or takes the place of the one with its id. */
  put(record: T): Promise<void> {
    return this.change((records) => {
      const isNew = !records.some(({ id }) => id === record.id);
      return isNew ? [...records, record] : records.map((old) => (old.id === record.id ? record : old));
    });
  }

  /** Changes a record, unless it has been dropped meanwhile. */
  update(record: T): Promise<void> {
    return this.change((records) => records.map((old) => (old.id === record.id ? record : old))).catch(warn);
  }

  drop(id: string): Promise<void> {
    return this.change((records) => records.filter((record) => record.id !== id)).catch(warn);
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

  /** One change after the other: none is lost to another that began before it was written. */
  private change(make: (records: T[]) => T[]): Promise<void> {
    const changed = this.last.then(async () => preferences.set(this.key, JSON.stringify(make(await this.read()))));
    this.last = changed.catch(() => {});
    return changed;
  }
}

const warn = (error: unknown) => console.warn("A record can't be changed:", String(error));
