import { clock } from "toolkit/clock.ts";
import { KeptList } from "toolkit/kept_list.ts";
import type { Orders } from "../models/order_response.ts";
import { session } from "../utils/session.ts";
import { answerOf } from "./answer_of.ts";
import { CartRepository } from "./cart_repository.ts";
import { OrderRepository } from "./order_repository.ts";
import { PaymentRepository } from "./payment_repository.ts";
import { isUnknown, refusal, type Reply, success } from "./reply.ts";

/** What moves money, orders or books. */
export type Deed =
  /** Of placed jobs, or of a part of their bill. */
  | { kind: "payment"; jobIds: readonly number[]; by: "credit" | "gateway"; transactionId: string }
  | { kind: "voucher"; giftCardId: number; transactionId: string }
  /** Of what the cart held as selected. `earlier` are the jobs that were there before: see `jobsSoFar`. */
  | { kind: "order"; cartItemIds: readonly string[]; earlier?: JobIds }
  /** Of a car with a driver. */
  | { kind: "booking"; categoryName: string | undefined; date: string; earlier?: JobIds };
type JobIds = readonly (number | undefined)[];
type DeedKind = Deed["kind"];

/** One that was begun, and whose end isn't known. */
export type OpenDeed<K extends DeedKind = DeedKind> = Extract<Deed, { kind: K }> & { id: string; customerId: string; begunMs: number };

/** What came of a deed: an order or a booking gives the orders it made. */
type Outcome = Reply<readonly Orders[]>;

interface Fate<K extends DeedKind> {
  /** A refusal says that it isn't done so far. */
  lookUp: (deed: OpenDeed<K>) => Promise<Outcome>;
  /** For so long "not done" may still change: a request or a gateway's notice can be late. */
  openForMs: number;
}

const minute = 60_000;
const day = 24 * 60 * minute;
const payments = new PaymentRepository();

const fates: { [K in DeedKind]: Fate<K> } = {
  payment: {
    lookUp: async ({ by, transactionId }) =>
      bare(await (by === "credit" ? payments.validate({ transactionId }) : payments.checkTransaction({ transactionId }))),
    openForMs: day,
  },
  voucher: { lookUp: async ({ transactionId }) => bare(await payments.checkTransaction({ transactionId })), openForMs: day },
  order: { lookUp: findOrder, openForMs: 10 * minute },
  booking: {
    lookUp: (deed) => {
      const { categoryName, date } = deed;
      return ordersSince(deed, ({ category_name, schedule_date }) => category_name === categoryName && schedule_date === date);
    },
    openForMs: 10 * minute,
  },
};

const bare = (reply: Reply<unknown>): Outcome => (reply.ok ? success([]) : reply);

/** What was ordered leaves the cart. So does what the customer takes out, but no order comes of that. */
async function findOrder(deed: OpenDeed<"order">): Promise<Outcome> {
  const carts = await new CartRepository().getCartList({ customerId: deed.customerId });
  if (!carts.ok) return carts;
  const held = new Set(carts.data.flatMap(({ cartItems }) => cartItems ?? []).map(({ id }) => id));
  return deed.cartItemIds.every((id) => held.has(id)) ? refusal("Your order is not placed.") : ordersSince(deed);
}

/** The clocks of phone and service may differ by so much. */
const clockErrorMs = 10 * minute;

type Ordering = OpenDeed<"order" | "booking">;

async function ordersSince({ begunMs, earlier = [] }: Ordering, fits: (order: Orders) => boolean = () => true): Promise<Outcome> {
  const reply = await new OrderRepository().getCurrentOrders({ offset: 0 });
  // Without any order the list is refused. Any other refusal, such as of an old session, says nothing about the order.
  if (!reply.ok && reply.code !== 404) return { ...reply, kind: "failed" };
  const made = ((reply.ok && reply.data.orders) || []).filter(
    (order) => (order.created_at_timestamp ?? 0) * 1000 > begunMs - clockErrorMs && !earlier.includes(order.job_id) && fits(order),
  );
  return made.length ? success(made) : refusal("Your order is not placed.");
}

/** For an order that is about to be made: none of these can be it. Nothing when they can't be read. */
export async function jobsSoFar(): Promise<JobIds | undefined> {
  const reply = await new OrderRepository().getCurrentOrders({ offset: 0 });
  return reply.ok ? reply.data.orders?.map(({ job_id }) => job_id) : undefined;
}

// ---- The list of them

const kept = new KeptList<OpenDeed>("open_deeds");

/** To be awaited before the call or the page that may do it. Gives its id: a payment goes by its transaction. */
export async function remember(deed: Deed): Promise<string> {
  const id = "transactionId" in deed ? deed.transactionId : crypto.randomUUID();
  await kept.put({ ...deed, id, customerId: (await session())?.id ?? "", begunMs: clock.nowMs() });
  return id;
}

/** Its end is known. */
export function forget(id: string): Promise<void> {
  return kept.drop(id);
}

/** Those of the customer who is signed in, the oldest first. */
export async function openDeeds<K extends DeedKind>(kind: K): Promise<OpenDeed<K>[]> {
  return (await ownDeeds()).filter((deed): deed is OpenDeed<K> => deed.kind === kind);
}

async function ownDeeds(): Promise<OpenDeed[]> {
  const customer = await session();
  return (await kept.all()).filter(({ customerId }) => customerId === customer?.id);
}

/** Remembers a deed, sends it, and forgets it unless the answer got lost: `endOf` tells then. */
export async function once<T>(deed: Deed, send: () => Promise<Reply<T>>): Promise<Reply<T>> {
  const id = await remember(deed);
  const reply = await send();
  if (!isUnknown(reply)) await forget(id);
  return reply;
}

/** Finds out what became of a deed, and forgets it once that is certain. */
export async function lookUp(deed: OpenDeed): Promise<Outcome> {
  const { lookUp: ask, openForMs } = fates[deed.kind] as Fate<DeedKind>;
  const outcome = await answerOf(() => ask(deed));
  const isFinal = outcome.ok || (!isUnknown(outcome) && clock.nowMs() - deed.begunMs > openForMs);
  if (isFinal) await forget(deed.id);
  return outcome;
}

/** The end of several that stand for the same thing: done when one of them is, unknown when one may be. */
export async function endOf(deeds: readonly OpenDeed[]): Promise<Outcome | undefined> {
  return worstOf(await Promise.all(deeds.map(lookUp)));
}

export function worstOf<T>(ends: readonly Reply<T>[]): Reply<T> | undefined {
  return ends.find(({ ok }) => ok) ?? ends.find(isUnknown) ?? ends[0];
}

/** Looks all up that is open, and gives what turned out to be done. */
export async function settleOpenDeeds(): Promise<OpenDeed[]> {
  const deeds = await ownDeeds();
  const outcomes = await Promise.all(deeds.map(lookUp));
  return deeds.filter((_, at) => outcomes[at]!.ok);
}
