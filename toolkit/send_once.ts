import { soonWhether } from "./ask_again.ts";
import { inTurn } from "./in_turn.ts";
import { type Begun, type DeedName, finish, isOlder, type Stand, undisturbed, Unfinished, waive } from "./unfinished.ts";

declare module "./unfinished.ts" {
  interface Records {
    sent: Pick<Sent, "earlier" | "isMissed">;
  }
}

/** What was looked for. "unclear": nobody can tell; the answer says why. */
export type Found<Answer> = { is: "there"; answer: Answer } | { is: "not there" } | { is: "unclear"; answer: Answer };

interface Sending<Answer> {
  /** What is made, and for whom. It is kept in plain text: nothing that the customer wrote belongs here. */
  id: string;
  /** What a deed needs to carry it on when the app was closed meanwhile. Left out, nobody asks about it after a day. */
  record?: { deed: DeedName } & Record<string, unknown>;
  /** All that `find` looks for, so that a late answer is never taken for one about something else. It stays in memory. */
  wish: unknown;
  /** The ids of what was there already, as read before. Without them nobody can tell it from something older that is alike. */
  earlier?: readonly string[];
  send: () => Promise<Answer>;
  /** Whether it may have been made in spite of this answer. */
  isLost: (answer: Answer) => boolean;
  /** Reads whether it is there, and answers as `send` would have; `madeSince` tells it from what is older. */
  find: (earlier: readonly string[] | undefined) => Promise<Found<Answer>>;
  /** A lost answer, for when `find` takes too long. */
  noAnswer: Answer;
}

/** Nothing has been sent: its answer could get lost. */
export class NotNoted extends Error {
  override name = "NotNoted";
}

export interface Sent extends Begun {
  earlier?: readonly string[];
  /** The customer has heard that it isn't made. It may still arrive. */
  isMissed?: boolean;
}

/** Whatever else a deed writes down, it has what is written of all that is sent. */
const sentBy = (deed: DeedName = "sent") => new Unfinished(deed as "sent");

/**
 * Makes something new, and only once though answers get lost: after a lost one it is looked for, and again before
 * the next try, even if the app was closed meanwhile. Gives nothing when the answer got lost and it isn't there.
 */
export function sendOnce<Answer>({ id, record, wish, earlier, send, isLost, find, noAnswer }: Sending<Answer>): Promise<Answer | undefined> {
  const list = sentBy(record?.deed);
  const look = async (sent: Sent): Promise<Found<Answer>> => {
    const key = JSON.stringify([id, sent.begunMs, wish]);
    const found = (await soonWhether(key, () => find(sent.earlier), ({ is }) => is === "there")) ?? { is: "unclear", answer: noAnswer };
    if (found.is === "there") await finish(sent);
    return found;
  };
  const make = async () => {
    const open = (await list.all()).find((one) => one.id === id && !isSettled(one));
    const found = open && (await look(open));
    if (found?.is === "there" || (found?.is === "unclear" && !open?.isWaived)) return found.answer;
    const sent = await list.begin({ ...record, id, earlier }).catch((cause: unknown) => {
      throw new NotNoted("The phone can't write down what it would send", { cause });
    });
    const answer = await send();
    if (!isLost(answer)) {
      await finish(sent);
      return answer;
    }
    const now = await look(sent);
    if (now.is !== "not there") return now.answer;
    await list.update({ id: sent.id, isMissed: true });
    return undefined;
  };
  return inTurn(id, () => undisturbed(make));
}

/** The customer doesn't want to wait until somebody knows: the next try makes it, unless it is found after all. */
export async function giveUpSent(id: string, deed?: DeedName): Promise<void> {
  const sent = (await sentBy(deed).all()).find((one) => one.id === id);
  if (sent) await waive(sent);
}

/** A request can be late, but not by more. */
const isSettled = (sent: Sent) => isOlder(sent, 24 * 60);

/** What only its own screen can look for is let go in the end. */
export const carryOn = async (sent: Sent): Promise<Stand> => ({ is: isSettled(sent) ? "not done" : "not so far" });

/**
 * What a service lists as `now` and didn't list `before`, as far as it `fits` all that the phone knows. "unclear" when
 * something fits, but nobody read the list before.
 */
export function madeSince<Id, Item>(
  now: readonly Item[],
  before: readonly Id[] | undefined,
  idOf: (item: Item) => Id,
  fits: (item: Item) => boolean,
): Item[] | "unclear" {
  const alike = now.filter((item) => !before?.includes(idOf(item)) && fits(item));
  return before || !alike.length ? alike : "unclear";
}
