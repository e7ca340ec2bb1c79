import { wait } from "toolkit/clock.ts";
import type { Reply } from "../../repository/reply.ts";

const pausesMs = [500, 2000];

/**
 * Asks until the service has answered, a few times at most. Only for questions that change nothing when they are
 * asked twice, such as whether a payment was made.
 */
export async function answerOf<T>(ask: () => Promise<Reply<T>>): Promise<Reply<T>> {
  let reply = await ask();
  for (const pause of pausesMs) {
    if (reply.ok || reply.kind === "refused") break;
    await wait(pause);
    reply = await ask();
  }
  return reply;
}
