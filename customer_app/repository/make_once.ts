import { KeptList } from "toolkit/kept_list.ts";
import { refusal, type Reply } from "./reply.ts";

interface Making<T> {
  /** What is made, and for whom. It is kept in plain text: nothing that the customer wrote belongs here. */
  id: string;
  send: () => Promise<Reply<T>>;
  /** Reads whether it is there. Gives nothing when it isn't. */
  find: () => Promise<Reply<T | undefined>>;
  /** For the customer, when no answer came and it isn't there. */
  failure: string;
}

const unanswered = new KeptList<{ id: string }>("unanswered");

/**
 * Makes something new, and only once though answers get lost: after a lost one it is looked for, and again before
 * the next try, even if the app was closed meanwhile. A refusal says for sure that nothing was made. After any other
 * failure nobody knows yet; the same call finds out.
 */
export async function makeOnce<T>({ id, send, find, failure }: Making<T>): Promise<Reply<T>> {
  const look = async (): Promise<Reply<T> | undefined> => {
    const found = await find();
    // Whoever may not look knows nothing either.
    if (!found.ok) return { ...found, kind: "failed" };
    if (found.data === undefined) return undefined;
    await unanswered.drop(id);
    return { ok: true, data: found.data };
  };

  const isUnanswered = (await unanswered.all()).some((one) => one.id === id);
  const earlier = isUnanswered ? await look() : undefined;
  if (earlier) return earlier;
  await unanswered.put({ id });
  const reply = await send();
  if (!reply.ok && reply.kind !== "refused") return (await look()) ?? refusal(failure);
  await unanswered.drop(id);
  return reply;
}
