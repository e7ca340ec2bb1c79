import { wait } from "./clock.ts";
import { inSession } from "./session.ts";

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
