import { askAgain, soon } from "toolkit/ask_again.ts";
import { ofSession } from "toolkit/session.ts";
import { type Failure, isUnknown, type Reply } from "./reply.ts";

export const noAnswer: Failure = { ok: false, kind: "unreachable", code: 500, message: "The service did not answer in time" };

/** What the service says in the end, for somebody who waits for it. For questions alone: see `askAgain`. */
export const answerOf = async <T>(ask: () => Promise<Reply<T>>): Promise<Reply<T>> => (await soon(patientAnswerOf(ask))) ?? noAnswer;

class Asked {
  readonly byDeed = new Map<string, Promise<Reply<any>>>();
}

/**
 * The same for the question whether something was done. A "yes" that comes too late is for whoever asks next: on a line that
 * is always slow nobody would hear it otherwise. `deed` says all that the answer depends on.
 */
export async function whetherDone<T>(deed: string, ask: () => Promise<Reply<T>>): Promise<Reply<T>> {
  const { byDeed } = ofSession(Asked);
  const asked: Promise<Reply<T>> = byDeed.get(deed) ?? patientAnswerOf(ask);
  byDeed.set(deed, asked);
  void asked.then(({ ok }) => ok || byDeed.delete(deed));
  return (await soon(asked)) ?? noAnswer;
}

/** The same where nobody waits. */
export const patientAnswerOf = <T>(ask: () => Promise<Reply<T>>): Promise<Reply<T>> => askAgain(ask, (reply) => !isUnknown(reply));
