import { isUnknown, mayBeDone } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
import { clock } from "toolkit/clock.ts";
import { OpenList } from "toolkit/open_list.ts";
import { ofSession } from "toolkit/session.ts";
import type { Orders } from "../models/order_response.ts";
import { signedIn } from "../utils/signed_in.ts";
import { answerOf, patientAnswerOf, whetherDone } from "./answer_of.ts";
import { OrderRepository } from "./order_repository.ts";
import { PaymentRepository } from "./payment_repository.ts";
import { listOf, notNoted, refusal, type Reply, success } from "./reply.ts";

/** What moves money, orders or books. */
export type Deed =
  /** Of placed jobs, or of a part of their bill. */
  | { kind: "payment"; jobIds: readonly number[]; by: "credit" | "gateway"; transactionId: string }
  | { kind: "voucher"; giftCardId: number; transactionId: string }
  /** Of the cart: one order for each category and day. */
  | ({ kind: "order"; cartItemIds: readonly string[]; wanted: readonly Wanted[] } & Known)
  /** Of a car with a driver. */
  | ({ kind: "booking"; wanted: readonly [Wanted] } & Known);
type Ordering = Extract<Deed, { kind: "order" | "booking" }>;
type DeedKind = Deed["kind"];
type JobIds = readonly (number | undefined)[];

/** Jobs that can't be the one that a deed made. */
interface Known {
  /** Those that were there already. Nothing when they couldn't be read. */
  before?: JobIds;
  /** Those that another deed has made since. */
  others?: JobIds;
}

/** What an order is known by in the list of orders. */
export interface Wanted {
  categoryName: string | undefined;
  date: string | undefined;
}

/** One that was begun, and whose end isn't known. */
export type OpenDeed<K extends DeedKind = DeedKind> = Extract<Deed, { kind: K }> & { id: string; customerId: string; begunMs: number };

/** What came of a deed: an order or a booking gives the orders it made. A refusal says that it isn't done so far. */
type Outcome = Reply<readonly Orders[]>;

const minute = 60_000;
const day = 24 * 60 * minute;

/** For so long "not done" may still change: a request or a gateway's notice can be late. */
const openForMs: Record<DeedKind, number> = { payment: day, voucher: day, order: 10 * minute, booking: 10 * minute };

const open = new OpenList<OpenDeed>("open_deeds", 3 * day);

// ---- Doing it

/**
 * To be awaited before the call or the page that may do it. Gives its id: a payment goes by its transaction. What the phone
 * can't write down must not be begun, for nobody could say later what became of it.
 */
export async function remember(deed: Deed): Promise<Reply<string>> {
  const id = "transactionId" in deed ? deed.transactionId : crypto.randomUUID();
  const customerId = (await signedIn())?.id ?? "";
  return open.begin({ ...deed, id, customerId }).then(
    () => success(id),
    () => notNoted,
  );
}

/** Its end is known, or the customer has said what it is. */
export function forget(id: string): Promise<void> {
  return open.end(id);
}

/**
 * Remembers an order or a booking, sends it, and forgets it unless the answer got lost: `endOf` tells then. `madeBy` names the
 * jobs that an answer tells of.
 */
export async function once<T>(deed: Ordering, send: () => Promise<Reply<T>>, madeBy: (data: T) => JobIds): Promise<Reply<T>> {
  const remembered = await remember(deed);
  if (!remembered.ok) return remembered;
  const reply = await send();
  if (mayBeDone(reply)) return reply;
  // Even a refusal may only mean that the same request came twice.
  if (!reply.ok && reply.kind === "refused" && (await answerOf(() => findOrders(deed))).ok) return { ...reply, kind: "unanswered" };
  await forget(remembered.data);
  if (reply.ok) await belongToAnother(madeBy(reply.data));
  return reply;
}

// ---- Finding out what became of it

/** What was found out in this session, by whichever screen or look in the background came first. */
class Ends {
  readonly found: { deed: OpenDeed; outcome: Outcome; atMs: number }[] = [];

  static get instance(): Ends {
    return ofSession(Ends);
  }

  of({ id, begunMs }: OpenDeed): Outcome | undefined {
    return this.found.find(({ deed }) => deed.id === id && deed.begunMs === begunMs)?.outcome;
  }
}

/** For `openDeeds`: from here on somebody asks. The phone's clock can be put right meanwhile. */
export const askedNow = () => performance.now();

/**
 * Those of the customer who is signed in, the oldest first. Whoever has asked about one since `askedAt` gets it, too, when
 * its end was found elsewhere: a record that is gone doesn't mean that nothing happened.
 */
export async function openDeeds<K extends DeedKind>(kind: K, askedAt = Infinity): Promise<OpenDeed<K>[]> {
  const open = await ownDeeds();
  const ended = Ends.instance.found.filter(({ atMs }) => atMs >= askedAt).map(({ deed }) => deed);
  return [...ended, ...open].filter((deed): deed is OpenDeed<K> => deed.kind === kind);
}

async function ownDeeds(): Promise<OpenDeed[]> {
  const customer = await signedIn();
  return (await open.all()).filter(({ customerId }) => customerId === customer?.id);
}

/** Finds out what became of a deed, and forgets it once that is certain. */
async function lookUp(deed: OpenDeed, { isAwaited }: { isAwaited: boolean }): Promise<Outcome> {
  const known = Ends.instance.of(deed);
  if (known) return known;
  const outcome = await (isAwaited ? whetherDone(JSON.stringify(deed), () => ask(deed)) : patientAnswerOf(() => ask(deed)));
  const isFinal = outcome.ok || (!isUnknown(outcome) && clock.nowMs() - deed.begunMs > openForMs[deed.kind]);
  if (!isFinal) return outcome;
  Ends.instance.found.push({ deed, outcome, atMs: performance.now() });
  await forget(deed.id);
  if (outcome.ok) await belongToAnother(outcome.data.map(({ job_id }) => job_id));
  return outcome;
}

async function ask(deed: OpenDeed): Promise<Outcome> {
  if (deed.kind === "order" || deed.kind === "booking") return findOrders(deed);
  const payments = new PaymentRepository();
  const { transactionId } = deed;
  const isByCredit = deed.kind === "payment" && deed.by === "credit";
  const reply = await (isByCredit ? payments.validate({ transactionId }) : payments.checkTransaction({ transactionId }));
  return reply.ok ? success([]) : reply;
}

const notPlaced = refusal("Your order is not placed.");
const mayBePlaced: Outcome = { ...refusal("There is an order that may be this one."), kind: "unanswered" };

/** An order that is new in the list is the one that was made, for sure if it is for the same work on the same day. */
async function findOrders({ wanted, before, others = [] }: Ordering): Promise<Outcome> {
  const reply = await currentOrders();
  if (!reply.ok) return reply;
  const isWanted = ({ category_name, schedule_date }: Orders) =>
    wanted.some(({ categoryName, date }) => category_name === categoryName && schedule_date === date);
  const orders = reply.data.filter(({ job_id }) => !others.includes(job_id));
  if (!before) return orders.some(isWanted) ? mayBePlaced : notPlaced;

  const made = orders.filter(({ job_id }) => isNew(job_id, before));
  const found = made.filter(isWanted);
  if (found.length) return success(found);
  return made.length ? mayBePlaced : notPlaced;
}

/** The list shows the latest only: one that comes up again because a later one has gone is older than all of them. */
const isNew = (jobId = 0, before: JobIds) =>
  !before.includes(jobId) && (!before.length || jobId > Math.min(...before.map((id) => id ?? Infinity)));

async function currentOrders(): Promise<Reply<readonly Orders[]>> {
  const orders = listOf(await new OrderRepository().getCurrentOrders({ offset: 0 }), (data) => data.orders);
  // Whoever may not look knows nothing either.
  return orders.ok ? orders : { ...orders, kind: "unanswered" };
}

/** For an order that is about to be made: none of these can be it. Nothing when they can't be read in time. */
export async function jobsSoFar(): Promise<JobIds | undefined> {
  const orders = await soon(currentOrders());
  return orders?.ok ? orders.data.map(({ job_id }) => job_id) : undefined;
}

/** Reads them while the customer still looks at the page. What it gives is asked at the tap, and looks again if need be. */
export function readJobsAhead(): typeof jobsSoFar {
  const early = jobsSoFar();
  return () => soon(early.then((jobs) => jobs ?? jobsSoFar()));
}

/** An order that is known to be the end of one deed can't be that of another. */
async function belongToAnother(jobIds: JobIds): Promise<void> {
  if (!jobIds.length) return;
  for (const deed of await ownDeeds()) {
    if ("wanted" in deed) await open.update({ ...deed, others: [...(deed.others ?? []), ...jobIds] });
  }
}

/** The end of several that stand for the same thing, for somebody who waits: done when one is, unknown when one may be. */
export async function endOf(deeds: readonly OpenDeed[]): Promise<Outcome | undefined> {
  return worstOf(await Promise.all(deeds.map((deed) => lookUp(deed, { isAwaited: true }))));
}

export function worstOf<T>(ends: readonly Reply<T>[]): Reply<T> | undefined {
  return ends.find(({ ok }) => ok) ?? ends.find(isUnknown) ?? ends[0];
}

/** Looks all up that is open, in the background. Gives what turned out to be done, and whether something is left. */
export async function settleOpenDeeds(): Promise<{ done: OpenDeed[]; isAnyOpen: boolean }> {
  const done: OpenDeed[] = [];
  // One after the other: an order can be the end of one deed only.
  for (const { id } of await ownDeeds()) {
    const deed = (await ownDeeds()).find((one) => one.id === id);
    if (deed && (await lookUp(deed, { isAwaited: false })).ok) done.push(deed);
  }
  return { done, isAnyOpen: (await ownDeeds()).length > 0 };
}
