import { isUnknown, mayBeDone } from "toolkit/answer.ts";
import { soon, soonWhether } from "toolkit/ask_again.ts";
import { type Begun, finish, isOlder, type Stand, Unfinished, waive } from "toolkit/unfinished.ts";
import type { Orders } from "../models/order_response.ts";
import { OrderRepository } from "../repository/order_repository.ts";
import { answerOf, noAnswer, patientAnswerOf } from "../repository/answer_of.ts";
import { listOf, notNoted, refusal, type Reply, success } from "../repository/reply.ts";
import { CartDataManager } from "../screens/orderjourney/cart_data_manager.ts";
import { type ChosenTime, keepTimes } from "../utils/chosen_times.ts";
import { CheckoutRefresh, EventBusUtils } from "../utils/event_bus_utils.ts";
import { signedIn } from "../utils/signed_in.ts";
import { awaitPayment } from "./unpaid_orders.ts";
import { goToCarRental, goToCart, goToOrder } from "./ways.tsx";

type JobIds = readonly (number | undefined)[];

/** What an order is known by in the list of orders. */
export interface Wanted {
  categoryName: string | undefined;
  date: string | undefined;
}

/** Of the cart, an order for each time at which somebody comes for a category; or the booking of a car with a driver. */
interface Ordering {
  /** The lines of the cart. A car is booked without one. */
  cartItemIds?: readonly string[];
  wanted: readonly Wanted[];
  times?: readonly ChosenTime[];
  /** The jobs that were there already. Nothing when they couldn't be read. */
  before?: JobIds;
  /** Nobody comes before it is paid. */
  isPrepaid?: boolean;
}

interface Order extends Ordering {
  customerId: string;
  /** Jobs that another order has made since. */
  others?: JobIds;
}

const orders = new Unfinished<Order>("order");
type OpenOrder = Order & Begun;

// ---- Placing it

/**
 * Writes an order or a booking down, sends it, and forgets it unless the answer got lost: `whatBecameOf` tells then. `madeBy`
 * names the jobs that an answer tells of.
 */
export async function placeOnce<T>(ordering: Ordering, send: () => Promise<Reply<T>>, madeBy: (data: T) => JobIds): Promise<Reply<T>> {
  const customerId = (await signedIn())?.id ?? "";
  const order = await orders.begin({ ...ordering, customerId }).catch(() => undefined);
  if (!order) return notNoted;
  const reply = await send();
  if (mayBeDone(reply)) return reply;
  if (!reply.ok && reply.kind === "refused") {
    const found = await answerOf(() => find(order));
    // The same request may have come twice, and only the second been refused: as long as nobody can look, it may be placed.
    if (found.ok || (isUnknown(found) && found !== mayBePlaced)) return { ...reply, kind: "unanswered" };
  }
  if (reply.ok) await hasBecome(order, madeBy(reply.data), { isSeen: true });
  await finish(order);
  return reply;
}

/** An order that is known to be the end of one can't be that of another. What is left of a prepaid one is its payment. */
async function hasBecome(order: OpenOrder, jobIds: JobIds, { isSeen }: { isSeen: boolean }): Promise<void> {
  if (order.isPrepaid) await awaitPayment(jobIds.filter((id) => id !== undefined), { isSeen });
  for (const { id, others = [] } of await unanswered()) {
    if (id !== order.id) await orders.update({ id, others: [...others, ...jobIds] });
  }
  if (order.times) await keepTimes(jobIds, order.times);
}

/** Those of the customer who is signed in that nobody has answered for. */
async function unanswered(): Promise<OpenOrder[]> {
  const customerId = (await signedIn())?.id;
  return (await orders.all()).filter((order) => order.customerId === customerId);
}

export const isOfCart = (itemIds: readonly string[]) => (order: Ordering) => order.cartItemIds?.some((id) => itemIds.includes(id)) ?? false;
export const isTrip = ({ categoryName, date }: Wanted) => ({ cartItemIds, wanted: [one] }: Ordering) =>
  !cartItemIds && one?.categoryName === categoryName && one?.date === date;

// ---- Finding out what became of it

/**
 * What became of those that nobody has answered for, for somebody who waits: the orders of one that was placed, a failure when
 * one may be or may still arrive. Nothing when there are none.
 */
export async function whatBecameOf(isMeant: (order: Ordering) => boolean): Promise<Reply<readonly Orders[]> | undefined> {
  const meant = (await unanswered()).filter((order) => isMeant(order) && !order.isWaived);
  const ends: (Reply<readonly Orders[]> | undefined)[] = await Promise.all(
    meant.map(async (order) => {
      const key = JSON.stringify([order.id, order.others]);
      const end = (await soonWhether(key, () => patientAnswerOf(() => find(order)), ({ ok }) => ok)) ?? noAnswer;
      if (end.ok) await hasBecome(order, end.data.map(({ job_id }) => job_id), { isSeen: true });
      if (isUnknown(end) || (!end.ok && !isSettled(order))) return end;
      await finish(order);
      return end.ok ? end : undefined;
    }),
  );
  return ends.find((end) => end?.ok) ?? ends.find((end) => end && isUnknown(end)) ?? ends.find((end) => end);
}

/** The customer wants another one, whatever became of these. */
export async function giveUp(isMeant: (order: Ordering) => boolean): Promise<void> {
  for (const order of await unanswered()) if (isMeant(order)) await waive(order);
}

/** A request can be late by so much, and not by more. */
const isSettled = (order: OpenOrder) => isOlder(order, 10);

const notPlaced = refusal("Your order is not placed.");
const mayBePlaced: Reply<never> = { ...refusal("There is an order that may be this one."), kind: "unanswered" };

/** An order that is new in the list is the one that was made, for sure if it is for the same work on the same day. */
async function find({ wanted, before, others = [] }: Order): Promise<Reply<readonly Orders[]>> {
  const reply = await currentOrders();
  if (!reply.ok) return reply;
  const isWanted = ({ category_name, schedule_date }: Orders) =>
    wanted.some(({ categoryName, date }) => category_name === categoryName && schedule_date === date);
  const listed = reply.data.filter(({ job_id }) => !others.includes(job_id));
  if (!before) return listed.some(isWanted) ? mayBePlaced : notPlaced;

  const made = listed.filter(({ job_id }) => isNew(job_id, before));
  const found = made.filter(isWanted);
  if (found.length) return success(found);
  return made.length ? mayBePlaced : notPlaced;
}

/** The list shows the latest only: one that comes up again because a later one has gone is older than all of them. */
const isNew = (jobId = 0, before: JobIds) =>
  !before.includes(jobId) && (!before.length || jobId > Math.min(...before.map((id) => id ?? Infinity)));

async function currentOrders(): Promise<Reply<readonly Orders[]>> {
  const reply = listOf(await new OrderRepository().getCurrentOrders({ offset: 0 }), (data) => data.orders);
  // Whoever may not look knows nothing either.
  return reply.ok ? reply : { ...reply, kind: "unanswered" };
}

/** For an order that is about to be made: none of these can be it. Nothing when they can't be read in time. */
export async function jobsSoFar(): Promise<JobIds | undefined> {
  const reply = await soon(currentOrders());
  return reply?.ok ? reply.data.map(({ job_id }) => job_id) : undefined;
}

/** Reads them while the customer still looks at the page. What it gives is asked at the tap, and looks again if need be. */
export function readJobsAhead(): typeof jobsSoFar {
  const early = jobsSoFar();
  return () => soon(early.then((jobs) => jobs ?? jobsSoFar()));
}

// ---- Carrying it on

export async function carryOn(order: OpenOrder): Promise<Stand> {
  const end = await patientAnswerOf(() => find(order));
  if (isUnknown(end)) return { is: "unknown" };
  if (!end.ok) return isSettled(order) ? { is: "not done", news: order.isWaived ? undefined : notPlacedNews(order) } : { is: "not so far" };
  const jobIds = end.data.map(({ job_id }) => job_id);
  await hasBecome(order, jobIds, { isSeen: false });
  // What was ordered has left it.
  void CartDataManager.instance.getCartFromApi().then(() => EventBusUtils.getInstance().fire(new CheckoutRefresh()));
  return { is: "done", news: order.isPrepaid ? undefined : placedNews(order, jobIds[0]) };
}

function placedNews({ cartItemIds }: Order, jobId: number | undefined) {
  if (cartItemIds) return { message: "Your order was placed." };
  const message = "The connection was lost before we could show it to you.";
  return { message, toDo: { title: "Your car is booked", button: "View order", go: () => goToOrder(jobId) } };
}

function notPlacedNews({ cartItemIds, wanted }: Order) {
  if (cartItemIds) {
    const message = "It never reached us, and nobody will come. Your services are still in your cart.";
    return { message, toDo: { title: "Your order isn’t placed", button: "Go to cart", go: goToCart } };
  }
  const message = "Your booking never reached us, and no car will come.";
  return { message, toDo: { title: "Your car isn’t booked", button: "Book again", go: () => goToCarRental(wanted[0]?.categoryName) } };
}
