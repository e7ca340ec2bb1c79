import { wait } from "./clock.ts";
import { inSession, ofSession } from "./session.ts";

const pausesMs = [500, 2000];

/**
 * Asks until there is an answer, a few times at most. Only for questions that change nothing when they are asked
 * twice, such as whether a payment was made.
 */
export async function askAgain<T>(ask: () => Promise<T>, isAnswered: (answer: T) => boolean): Promise<T> {
  let answer = await ask();
  for (const pause of pausesMs) {
    if (isAnswered(answer)) break;
    await inSession(wait(pause));
    answer = await ask();
  }
  return answer;
}

/** For so long somebody waits for what is read only to know more: longer than `askAgain` takes where the line is good. */
const mostMs = 5000;

/** What is read, or nothing when it takes too long. For every look-up that somebody waits for, be it under a loader or not. */
export function soon<T>(read: Promise<T>): Promise<T | undefined> {
  let timer: ReturnType<typeof setTimeout>;
  const tooLate = new Promise<undefined>((resolve) => (timer = setTimeout(resolve, mostMs, undefined)));
  return inSession(Promise.race([read, tooLate]).finally(() => clearTimeout(timer)));
}

class Asked {
  readonly late = new Map<string, readonly Promise<any>[]>();
}

/**
 * The same for the question whether something was done. A "yes" that comes too late is for whoever asks next: on a line that
 * is always slow nobody would hear it otherwise. `deed` says all that the answer depends on.
 */
export async function soonWhether<T>(deed: string, ask: () => Promise<T>, isYes: (answer: T) => boolean): Promise<T | undefined> {
  const { late } = ofSession(Asked);
  const earlier: readonly Promise<T>[] = late.get(deed) ?? [];
  const asked = ask();
  const answer = await soon(Promise.race([...earlier, asked]));
  if (answer !== undefined) late.delete(deed);
  else late.set(deed, [...earlier, asked.then((its) => (isYes(its) ? its : never()), never)]);
  return answer;
}

const never = () => new Promise<never>(() => {});
