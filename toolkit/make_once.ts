import { KeptList } from "./kept_list.ts";

interface Making<Answer> {
  /** What is made, and for whom. It is kept in plain text: nothing that the customer wrote belongs here. */
  id: string;
  /** The ids of what is there already and looks the same. */
  earlier?: string[];
  send: () => Promise<Answer>;
  /** Whether it may have been made in spite of this answer. */
  isLost: (answer: Answer) => boolean;
  /** Reads whether it is there, and answers as `send` would have. Gives nothing when it isn't. */
  find: (earlier: string[]) => Promise<Answer | undefined>;
}

const unanswered = new KeptList<{ id: string; earlier: string[] }>("unanswered");

/**
 * Makes something new, and only once though answers get lost: after a lost one it is looked for, and again before
 * the next try, even if the app was closed meanwhile. Gives nothing when the answer got lost and it isn't there.
 */
export async function makeOnce<Answer>({ id, earlier = [], send, isLost, find }: Making<Answer>): Promise<Answer | undefined> {
  const look = async (before: string[]) => {
    const found = await find(before);
    if (found !== undefined && !isLost(found)) await unanswered.drop(id);
    return found;
  };

  const open = (await unanswered.all()).find((one) => one.id === id);
  const found = open && (await look(open.earlier));
  if (found !== undefined) return found;
  await unanswered.put({ id, earlier });
  const answer = await send();
  if (isLost(answer)) return look(earlier);
  await unanswered.drop(id);
  return answer;
}
