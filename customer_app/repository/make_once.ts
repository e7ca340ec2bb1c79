import { mayBeDone } from "toolkit/answer.ts";
import { type Found, giveUpSent, madeSince, NotNoted, sendOnce } from "toolkit/send_once.ts";
import type { Change } from "../deeds/changes.ts";
import { signedIn } from "../utils/signed_in.ts";
import { noAnswer } from "./answer_of.ts";
import { failureOf, notNoted, refusal, type Reply, success } from "./reply.ts";

type Earlier = readonly string[] | undefined;

interface Making<T> {
  /** What is made, and for whom. It is kept in plain text: nothing that the customer wrote belongs here. */
  id: string;
  /** For what the customer must hear of though they closed the app: what its deed needs to carry it on. */
  record?: Change;
  /** All that `find` looks for. It stays in memory. */
  wish: unknown;
  /** The ids of what was there already, as read before. Not needed where a likeness is as good as the thing itself. */
  earlier?: Earlier;
  send: () => Promise<Reply<T>>;
  /** Reads whether it is there. Gives nothing when it isn't. */
  find: (earlier: Earlier) => Promise<Reply<T | undefined>>;
  /** For the customer, when no answer came and it isn't there. */
  failure: string;
}

/**
 * Makes something new once, whatever answers get lost. A refusal says for sure that nothing was made. After any other
 * failure nobody knows yet; the same call finds out, or, once `makeAnyway` was called, makes it unless it is there.
 */
export async function makeOnce<T>({ id, record, wish, earlier, send, find, failure }: Making<T>): Promise<Reply<T>> {
  const reply = await sendOnce<Reply<T>>({
    id,
    record: record && { ...record, customerId: (await signedIn())?.id },
    wish,
    earlier,
    send,
    isLost: mayBeDone,
    noAnswer,
    find: async (before): Promise<Found<Reply<T>>> => {
      const found = await find(before);
      // Whoever may not look knows nothing either.
      if (!found.ok) return { is: "unclear", answer: { ...found, kind: "unanswered" } };
      return found.data === undefined ? { is: "not there" } : { is: "there", answer: success(found.data) };
    },
  }).catch((error: unknown) => {
    if (error instanceof NotNoted) return notNoted;
    throw error;
  });
  if (!reply) return refusal(failure);
  return reply.ok || !mayBeDone(reply) ? reply : { ...reply, makeAnyway: () => giveUpSent(id, record?.deed) };
}

/** For `find`: the answer when an item of the list fits and is new. */
export function answerIfMade<T, Item extends { id?: number }>(
  answer: T,
  { items = [], earlier, fits }: { items?: readonly Item[]; earlier: Earlier; fits: (item: Item) => boolean },
): Reply<T | undefined> {
  const made = madeSince(items, earlier, ({ id }) => String(id), fits);
  if (made === "unclear") return failureOf(undefined, "There was one like it before");
  return success(made.length ? answer : undefined);
}
