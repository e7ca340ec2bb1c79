import { observeState } from "./view_state.ts";

/**
 * Something that a service keeps, as it was read last. A reading that gets no answer, which `read` says by giving
 * nothing, or an error with the reason in words for the customer, leaves it as it was.
 */
export class Loaded<T> {
  /** Nothing until it has been read once. */
  value: T | undefined = undefined;
  /** The last reading got no answer: there may be something newer. */
  hasFailed = false;
  /** Why, where that is known. */
  reason: string | undefined = undefined;
  isLoading = false;
  private readonly read: () => Promise<T | Error | undefined>;
  private newest = 0;

  constructor(read: () => Promise<T | Error | undefined>) {
    this.read = read;
    observeState(this);
  }

  /** Gives what was read now, or nothing. Of two readings at once only the later one counts. */
  async load(): Promise<T | undefined> {
    const mine = ++this.newest;
    this.isLoading = true;
    const answer = await this.read();
    if (mine !== this.newest) return undefined;
    this.isLoading = false;
    const value = answer instanceof Error ? undefined : answer;
    this.hasFailed = value === undefined;
    this.reason = answer instanceof Error ? answer.message : undefined;
    this.value = value ?? this.value;
    return value;
  }

  /** Knows better than the last reading, such as after a change of the customer's. */
  set(value: T): void {
    this.newest++;
    this.isLoading = this.hasFailed = false;
    this.value = value;
  }

  /** Whose it was has gone: what is still on its way is dropped. */
  clear(): void {
    this.newest++;
    this.isLoading = this.hasFailed = false;
    this.value = undefined;
  }
}
