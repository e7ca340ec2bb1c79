import { soonWhether } from "./ask_again.ts";
import { inTurn } from "./in_turn.ts";
import { OpenList } from "./open_list.ts";

interface Sending<Answer> {
  /** What is made, and for whom. It is kept in plain text: nothing that the customer wrote belongs here. */
  id: string;
  /** All that `find` looks for, so that a late answer is never taken for one about something else. It stays in memory. */
  wish: unknown;
  /** The ids of what was there already, as read before. Without them nobody can tell it from something older that is alike. */
  earlier?: readonly string[];
  send: () => Promise<Answer>;
  /** Whether it may have been made in spite of this answer. */
  isLost: (answer: Answer) => boolean;
  /**
   * Reads whether it is there, and answers as `send` would have; `madeSince` tells it from what is older. Gives nothing when
   * it isn't there, and a lost answer when nobody can tell.
   */
  find: (earlier: readonly string[] | undefined) => Promise<Answer | undefined>;
  /** A lost answer, for when `find` takes too long. */
  noAnswer: Answer;
}

/** Nothing has been sent: its answer could get lost. */
export class NotNoted extends Error {
  override name = "NotNoted";
}

interface Sent {
  id: string;
  begunMs: number;
  earlier?: readonly string[];
  /** The customer doesn't want to wait until somebody knows. */
  isGivenUp?: boolean;
}

/** A request can be late, but not by more. */
const day = 24 * 60 * 60_000;
const unanswered = new OpenList<Sent>("unanswered", day);

/**
 * Makes something new, and only once though answers get lost: after a lost one it is looked for, and again before
 * the next try, even if the app was closed meanwhile. Gives nothing when the answer got lost and it isn't there.
 */
export function sendOnce<Answer>({ id, wish, earlier, send, isLost, find, noAnswer }: Sending<Answer>): Promise<Answer | undefined> {
  const end = () => unanswered.end(id);
  const isThere = (found: Answer | undefined) => found !== undefined && !isLost(found);
  const look = async (sent: Sent) => {
    const read = async () => ({ found: await find(sent.earlier) });
    const looked = await soonWhether(JSON.stringify([id, sent.begunMs, wish]), read, ({ found }) => isThere(found));
    const found = looked ? looked.found : noAnswer;
    if (isThere(found)) await end();
    return found;
  };

  return inTurn(id, async () => {
    const open = (await unanswered.all()).find((one) => one.id === id);
    const found = open && (await look(open));
    if (found !== undefined && (isThere(found) || !open?.isGivenUp)) return found;
    const sent = await unanswered.begin({ id, earlier }).catch((cause: unknown) => {
      throw new NotNoted("The phone can't write down what it would send", { cause });
    });
    const answer = await send();
    if (isLost(answer)) return look(sent);
    await end();
    return answer;
  });
}

/** The customer doesn't want to wait until somebody knows: the next try makes it, unless it is found after all. */
export async function giveUpSent(id: string): Promise<void> {
  const sent = (await unanswered.all()).find((one) => one.id === id);
  if (sent) await unanswered.update({ ...sent, isGivenUp: true });
}
