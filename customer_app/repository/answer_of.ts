import { askAgain } from "toolkit/ask_again.ts";
import { isUnknown, type Reply } from "./reply.ts";

/** What the service says in the end, if it can be reached. For questions alone: see `askAgain`. */
export function answerOf<T>(ask: () => Promise<Reply<T>>): Promise<Reply<T>> {
  return askAgain(ask, (reply) => !isUnknown(reply));
}
