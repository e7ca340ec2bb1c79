import { observable } from "mobx";
import { isBehind } from "./app_life.ts";
import { soonWhether } from "./ask_again.ts";
import { clock } from "./clock.ts";
import { KeptList } from "./kept_list.ts";
import { somethingChanged } from "./moments.ts";
import type { News } from "./news.tsx";
import { ofSession } from "./session.ts";
import type { ViewContext } from "./view_state.ts";

/**
 * What each deed writes down, by its name. Whoever lists deeds adds theirs with `declare module`: a name that isn't here can't be
 * begun, and the app's `Deeds` must carry on each that is.
 */
export interface Records {}
export type DeedName = keyof Records;
type Open<Name extends DeedName> = Records[Name] & Begun;

/**
 * Something that was begun and isn't at its end: money that may have left, an order that nobody has answered for, a step that
 * is still to be taken. It holds what the next step needs, or the question that tells the end, as plain data: it outlives the
 * app and every sign-out.
 */
export interface Begun {
  id: string;
  /** Which `Deed` carries it on. */
  deed: DeedName;
  begunMs: number;
  /** The orders that it pays, if it pays any. Their page asks how it stands. */
  jobIds?: readonly number[];
  /** What it pays for them, in taka. */
  amount?: number;
  /** The customer wants another one beside it: it holds up nothing any more, but its end is still to be heard. */
  isWaived?: boolean;
  /** A service has said yes. Nothing is sent for it any more, and no later answer overrules it. */
  yes?: Heard;
  /** What has come of its step otherwise, by each way in which it was tried. */
  tries?: Record<string, Try | undefined>;
  /** It is over, and the customer has heard in these words that their money is gone in vain: see `lostFor`. */
  lost?: string;
}

/**
 * A service's answer to a step. "pending": it has taken it, and isn't done with it. "maybe": it may be done, and only the bill or
 * the history tells.
 */
export interface Said {
  is: "yes" | "no" | "pending" | "maybe";
  /** What else of the answer is needed later: an id, a date, a reason. */
  words?: string;
}

export interface Heard extends Said {
  /** Of the call that has done it, if any has. */
  sentMs: number;
}

/** Without `is` the answer never came. */
type Try = Heard | { is?: undefined; sentMs: number };

/**
 * How something stands. "done" and "not done" are its end. "not so far": the service knows of nothing, and may still hear of
 * it. "unknown": nobody could say.
 */
export interface Stand {
  is: "done" | "not done" | "not so far" | "unknown";
  /** For the customer, when it is the end and none of their screens tells it. Who asks by themselves hears obstacles, too. */
  news?: News;
  /** With "not done": the money has left the customer all the same. */
  isLost?: boolean;
  /** With "unknown": the customer has left before they had paid, as far as anybody can tell. */
  isAbandoned?: boolean;
}

/** An end that the keeper tells, or has told, wherever the customer was. */
interface Told<T = Begun> {
  begun: T;
  news: News | undefined;
  /** On the clock of `performance`. */
  at: number;
  /** The customer has answered for it. */
  isRead?: true;
}

/** What each deed brings: a module of its own, loaded with the first one. */
export interface Deed<T> {
  /**
   * Takes the next step, or asks how it went. Only a step that goes by an id of its own may be taken here, and only through
   * `takeStep`. Where there is none, it asks. `round` is the same object for all that are carried on together: what was read
   * for one of them serves the others.
   */
  carryOn: (begun: T & Begun, round: object) => Promise<Stand>;
}
export type Deeds = { [Name in DeedName]: () => Promise<Deed<Records[Name]>> };

const kept = new KeptList<Begun>("unfinished");

/** All that isn't finished of one deed. */
export class Unfinished<Name extends DeedName> {
  private readonly deed: Name;

  constructor(deed: Name) {
    this.deed = deed;
  }

  /** To be awaited before it is sent. Fails when the phone can't write it down: then it must not be sent. */
  async begin(record: Records[Name] & Partial<Pick<Begun, "id" | "jobIds">>): Promise<Open<Name>> {
    const begun = { ...record, id: record.id ?? crypto.randomUUID(), deed: this.deed, begunMs: clock.nowMs() };
    await kept.put(begun);
    return begun;
  }

  /** The oldest first. */
  async all(): Promise<Open<Name>[]> {
    return (await all()).filter((begun): begun is Open<Name> => begun.deed === this.deed);
  }

  /** The same for whoever draws them: observable, and there once the app has started. */
  get latest(): Open<Name>[] {
    return kept.latest.filter((begun): begun is Open<Name> => begun.deed === this.deed);
  }

  /** Ends that were told within so many minutes, by a message that comes and goes by itself. */
  toldWithin(minutes: number) {
    const since = performance.now() - minutes * 60_000;
    const own = [...ofSession(Rounds).told.values()].filter((told): told is Told<Open<Name>> => told.begun.deed === this.deed);
    return own.filter(({ news, at, isRead }) => news && !news.toDo && !isRead && at > since);
  }

  /** Changes what is given. What has ended meanwhile stays so. */
  update(changes: Pick<Begun, "id"> & Partial<Open<Name>>): Promise<void> {
    return kept.update(changes);
  }
}

/** Each service has its own measure of how late a request can arrive. */
export const isOlder = ({ begunMs }: Pick<Begun, "begunMs">, thanMinutes: number): boolean =>
  clock.nowMs() - begunMs > thanMinutes * 60_000;

/** The end is known, and the customer has heard it. What they have lost stays known for a while: see `lostFor`. */
export const finish = ({ id, isWaived }: Pick<Begun, "id" | "isWaived">, { isLost, news }: Partial<Stand> = {}): Promise<void> =>
  isLost && news && !isWaived ? kept.update({ id, lost: news.message }) : kept.drop(id);

/** The customer's word: another one may go beside it. */
export const waive = ({ id }: Pick<Begun, "id">): Promise<void> => kept.update({ id, isWaived: true });

/** One from a future, which a clock that was put right leaves behind, has begun now. */
async function all(): Promise<Begun[]> {
  const now = clock.nowMs();
  const open = (await kept.all()).filter(({ lost }) => !lost);
  return Promise.all(open.map(async (begun) => {
    if (begun.begunMs <= now) return begun;
    await kept.update({ id: begun.id, begunMs: now });
    return { ...begun, begunMs: now };
  }));
}

const isFor = (jobIds: readonly number[]) => (begun: Begun) => begun.jobIds?.some((id) => jobIds.includes(id));

/** What pays any of these orders, by whatever means. */
export const paymentsOf = async (jobIds: readonly number[]): Promise<Begun[]> => (await all()).filter(isFor(jobIds));

/** Payments of these orders that took the customer's money in vain. Nothing else is to be paid for them without the customer's word. */
export const lostFor = async (jobIds: readonly number[]): Promise<Begun[]> =>
  (await kept.all()).filter(({ lost }) => lost).filter(isFor(jobIds));

/** After a week nobody is reminded any more. */
async function forgetLost(): Promise<void> {
  for (const begun of await kept.all()) if (begun.lost && isOlder(begun, 7 * 24 * 60)) await finish(begun);
}

// ---- Its step

/** Those on their way, and those that were answered: their record may be gone by now, or the phone's storage full. */
class Steps extends Map<string, Promise<Heard | undefined>> {}

/**
 * Sends the step that ends a deed, unless it was answered or is on its way: whoever asks gets that one answer. Only a step whose
 * answer never came is repeated. A refusal of the repeat may mean "done already", and is a "maybe".
 *
 * `send` gives nothing when no answer came, and so does this. What never left the phone is "unsent", and no try. With another
 * `way` it is another call, until one has had a yes.
 */
export async function takeStep({ id }: Pick<Begun, "id">, send: () => Promise<Said | "unsent" | undefined>, way = ""): Promise<Heard | undefined> {
  const steps = ofSession(Steps);
  const key = JSON.stringify([id, way]);
  const { yes, tries } = (await recordOf(id)) ?? {};
  const last = tries?.[way];
  if (yes) return yes;
  if (last?.is) return last;
  if (steps.has(key)) return steps.get(key);

  const noteTry = async (one: Try | undefined) => kept.update({ id, tries: { ...(await recordOf(id))?.tries, [way]: one } });
  const take = async () => {
    const sentMs = clock.nowMs();
    await noteTry({ sentMs });
    const said = await send();
    if (said === "unsent") await noteTry(last);
    if (!said || said === "unsent") return undefined;
    const heard: Heard = said.is === "no" && last ? { ...said, is: "maybe", sentMs: last.sentMs } : { ...said, sentMs };
    await (heard.is === "yes" ? kept.update({ id, yes: heard }) : noteTry(heard));
    return heard;
  };
  const step = take();
  steps.set(key, step);
  let heard: Heard | undefined;
  try {
    return (heard = await step);
  } finally {
    if (!heard) steps.delete(key);
  }
}

const recordOf = async (id: string) => (await kept.all()).find((begun) => begun.id === id);

/** The same for a yes to a question: nobody asks again. Gives the record with it. */
export async function noteYes<T extends Begun>(begun: T, words?: string): Promise<T & { yes: Heard }> {
  const yes: Heard = { is: "yes", words, sentMs: clock.nowMs() };
  await kept.update({ id: begun.id, yes });
  return { ...begun, yes };
}

// ---- Carrying it on

interface Keeping {
  deeds: Partial<Deeds>;
  /** Ends once the customer has heard it. */
  tell: (news: readonly News[]) => Promise<void>;
  /** As long as something is open it is looked into again: what was on its way may arrive late. The last pause stays. */
  pausesMs?: readonly number[];
}
let keeping: Keeping = { deeds: {}, tell: async () => {} };

/** Called by the app as it starts: it knows all deeds, and where the customer is. */
export function keepUnfinished(by: Keeping): void {
  keeping = by;
}

/** How one stands now. Nobody else tells of its end: whoever asks does, and calls `finish`. */
export async function standOf(begun: Begun, round = {}): Promise<Stand> {
  // Only its own `Unfinished` writes a record under that name.
  const deed = (await keeping.deeds[begun.deed]?.()) as Deed<object> | undefined;
  return deed ? deed.carryOn(begun, round) : { is: "unknown" };
}

/** The same for somebody who waits. A "done" that takes too long is for whoever asks next. */
export const standSoon = async (begun: Begun): Promise<Stand> =>
  (await soonWhether(JSON.stringify(begun), () => standOf(begun), ({ is }) => is === "done")) ?? { is: "unknown" };

/**
 * Somebody does something and hears what comes of it. Meanwhile nothing is carried on in the background: what they wait for
 * would be told by others, and looked for in vain. What waits for a page or a sheet may never go on: it names its screen, and
 * is over when that is gone.
 */
export const undisturbed = <T>(work: () => Promise<T>, screen?: Pick<ViewContext, "whenGone">): Promise<T> =>
  hold(work, somethingChanged, screen);

/** The same for a screen that looks how something stands, and tells its end. It changes nothing. */
export const lookUndisturbed = <T>(look: () => Promise<T>): Promise<T> => hold(look, () => {});

/** For whatever would take screens away: whether somebody waits for what comes of something, unless on one that stays. Observable. */
export const isAnybodyWaiting = (staying: ReadonlySet<unknown>): boolean =>
  [...ofSession(Rounds).held].some(({ screen }) => !staying.has(screen));

function hold<T>(work: () => Promise<T>, onReleased: () => void, screen?: Pick<ViewContext, "whenGone">): Promise<T> {
  const rounds = ofSession(Rounds);
  const held = { screen };
  const release = () => void (rounds.held.delete(held) && onReleased());
  rounds.held.add(held);
  screen?.whenGone(release);
  return work().finally(release);
}

/** One after the other, so that nothing is told twice. */
class Rounds {
  readonly held = observable.set<{ screen: unknown }>(undefined, { deep: false });
  /** Their end is being told, or was. */
  readonly told = new Map<string, Told>();
  private last: Promise<unknown> = Promise.resolve();
  private again: ReturnType<typeof setTimeout> | undefined = undefined;

  async begin(count = 0): Promise<void> {
    clearTimeout(this.again);
    const round = this.last.then(() => this.next());
    this.last = round;
    const isAnyOpen = await round;
    const { pausesMs = [] } = keeping;
    const pause = pausesMs[Math.min(count, pausesMs.length - 1)];
    if (!isAnyOpen || pause === undefined || this.last !== round) return;
    this.again = setTimeout(() => ofSession(Rounds) === this && void this.begin(count + 1), pause);
  }

  /** Gives whether something is still open. */
  private async next(): Promise<boolean> {
    const ended: { begun: Begun; stand: Stand }[] = [];
    let isAnyOpen = false;
    const round = {};
    await forgetLost();
    for (const { id } of await all()) {
      // An end may say something of the others.
      const begun = (await all()).find((one) => one.id === id);
      if (!begun || isBeingTold(begun)) continue;
      if (this.held.size) return true;
      const stand = await standOf(begun, round).catch((error: unknown): Stand => {
        console.warn(`"${begun.deed}" can't be carried on:`, String(error));
        return { is: "unknown" };
      });
      if (this.held.size) return true;
      if (stand.is === "done" || stand.is === "not done") ended.push({ begun, stand });
      else isAnyOpen = true;
    }
    if (!ended.length) return isAnyOpen;
    // A screen that has come and gone meanwhile may have told it.
    const left = await all();
    if (this.held.size) return true;
    // A message that comes and goes unseen tells nobody. The next round begins when the app comes back.
    if (isBehind()) return true;
    const untold = ended.filter(({ begun }) => left.some(({ id }) => id === begun.id));
    if (untold.length) void this.tell(untold);
    return isAnyOpen;
  }

  private async tell(ended: readonly { begun: Begun; stand: Stand }[]): Promise<void> {
    for (const { begun, stand } of ended) this.told.set(onceOf(begun), { begun, news: stand.news, at: performance.now() });
    somethingChanged();
    await keeping.tell(ended.flatMap(({ begun, stand: { news } }) => (news?.toDo ? { jobIds: begun.jobIds, ...news } : (news ?? []))));
    for (const { begun, stand } of ended) await finish(begun, stand);
  }
}

/** The keeper was first: a screen that finds the same end needn't say it again. */
export const isBeingTold = (begun: Pick<Begun, "id" | "begunMs">): boolean => ofSession(Rounds).told.has(onceOf(begun));

/** What is tried again may have the same id. */
const onceOf = ({ id, begunMs }: Pick<Begun, "id" | "begunMs">) => `${id} ${begunMs}`;

/** Takes every next step that is due, and tells the customer of each end, wherever they are. */
export const carryOn = (): Promise<void> => ofSession(Rounds).begin();
