import { makeOnce as makeOnceAnyhow } from "toolkit/make_once.ts";
import { isUnknown, refusal, type Reply, success } from "./reply.ts";

interface Making<T> {
  /** What is made, and for whom. It is kept in plain text: nothing that the customer wrote belongs here. */
  id: string;
  /** The ids of what is there already and looks the same. */
  earlier?: string[];
  send: () => Promise<Reply<T>>;
  /** Reads whether it is there. Gives nothing when it isn't. */
  find: (earlier: string[]) => Promise<Reply<T | undefined>>;
  /** For the customer, when no answer came and it isn't there. */
  failure: string;
}

/**
 * Makes something new once, whatever answers get lost. A refusal says for sure that nothing was made. After any other
 * failure nobody knows yet; the same call finds out.
 */
export async function makeOnce<T>({ id, earlier, send, find, failure }: Making<T>): Promise<Reply<T>> {
  const reply = await makeOnceAnyhow<Reply<T>>({
    id,
    earlier,
    send,
    isLost: isUnknown,
    find: async (before) => {
      const found = await find(before);
      // Whoever may not look knows nothing either.
      if (!found.ok) return { ...found, kind: "failed" };
      return found.data === undefined ? undefined : success(found.data);
    },
  });
  return reply ?? refusal(failure);
}
