import { isUnknown } from "toolkit/answer.ts";
import { askAgain, soon, soonWhether } from "toolkit/ask_again.ts";
import type { Failure, Reply } from "./reply.ts";

export const noAnswer: Failure = { ok: false, kind: "unanswered", code: 500, message: "The service did not answer in time" };

/** What the service says in the end, for somebody who waits for it. For questions alone: see `askAgain`. */
export const answerOf = async <T>(ask: () => Promise<Reply<T>>): Promise<Reply<T>> => (await soon(patientAnswerOf(ask))) ?? noAnswer;

/** The same for the question whether something was done: see `soonWhether`. */
export const whetherDone = async <T>(deed: string, ask: () => Promise<Reply<T>>): Promise<Reply<T>> =>
  (await soonWhether(deed, () => patientAnswerOf(ask), ({ ok }) => ok)) ?? noAnswer;

/** The same where nobody waits. */
export const patientAnswerOf = <T>(ask: () => Promise<Reply<T>>): Promise<Reply<T>> => askAgain(ask, (reply) => !isUnknown(reply));
