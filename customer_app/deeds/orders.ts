import { isUnknown, mayBeDone } from "toolkit/answer.ts";
import { soon, soonWhether } from "toolkit/ask_again.ts";
import { type Begun, finish, isOlder, type Stand, Unfinished } from "toolkit/unfinished.ts";
import type { Orders } from "../models/order_response.ts";
import { OrderRepository } from "../repository/order_repository.ts";
import { answerOf, noAnswer, patientAnswerOf } from "../repository/answer_of.ts";
import { listOf, notNoted, refusal, type Reply, success } from "../repository/reply.ts";
import type { LineKey } from "../screens/orderjourney/cart_comparison.ts";
import { CartDataManager } from "../screens/orderjourney/cart_data_manager.ts";
import { CheckoutRefresh, EventBusUtils } from "../utils/event_bus_utils.ts";
import { signedIn } from "../utils/signed_in.ts";
import { isCancelled } from "../utils/unpaid_visits.ts";
import { cancelledNews } from "./cancelled_news.ts";
import { awaitPayment } from "./unpaid_orders.ts";
import { goToCarRental, goToOrder, goToOrders, wayToCart } from "./ways.tsx";

type JobIds = readonly (number | undefined)[];

/** What an order is known by in the list of orders. */
interface Wanted {
  categoryName: string | undefined;
  date: string | undefined;
}

/** Of the cart, an order for each time at which somebody comes for a category; or the booking of a car with a driver. */
export interface Ordering {
  /** The lines of the cart. A car is booked without one. */
  cartItemIds?: readonly string[];
  /** Of the cart. */
  serviceIds?: readonly number[];
  /** What was ordered at once, while others waited in the cart. */
  atOnce?: readonly LineKey[];
  /** What, when and where, as the customer knows it: the same words are the same wish. */
  words: readonly string[];
  /** What is to be paid, in taka. */
  total: number;
  wanted: readonly Wanted[];
  /** Of a car: what kind of trip, when and where. The car itself doesn't matter. */
  trip?: string;
  /** The jobs that were there already. Nothing when they couldn't be read. */
  before?: JobIds;
  /** Nobody comes before it is paid. */
  isPrepaid?: boolean;
}

export interface Order extends Ordering {
  customerId: string;
  /** Jobs that another order has made since. */
  others?: JobIds;
  /** A car that was waived for another trip: nothing has taken its place. */
  isStillWanted?: boolean;
}

const orders = new Unfinished("order");
type OpenOrder = Order & Begun;

/** Counts what was sent, and what was found to be placed: the orders that were read before it lack it. */
let changes = 0;

// ---- Placing it

/**
 * Writes an order or a booking down, sends it, and forgets it unless the answer got lost: `whatBecameOf` tells then. `madeBy`
 * names the jobs that an answer tells of. Earlier ones like it hold up nothing any more, if this one is sent.
 */
export async function placeOnce<T>(ordering: Ordering, send: () => Promise<Reply<T>>, madeBy: (data: T) => JobIds): Promise<Reply<T>> {
  const customerId = (await signedIn())?.id ?? "";
  const earlier = await openLike(ordering);
  const order = await orders.begin({ ...ordering, customerId }).catch(() => undefined);
  if (!order) return notNoted;
  const giveUpEarlier = (isWaived: boolean) =>
    Promise.all(earlier.map(({ id, trip }) => orders.update({ id, isWaived, isStillWanted: trip !== undefined && trip !== ordering.trip })));
  await giveUpEarlier(true);
  changes++;
  const reply = await send();
  if (mayBeDone(reply)) return reply;
  if (!reply.ok && reply.kind === "refused") {
    const found = await answerOf(() => find(order));
    // A request is only repeated where the line breaks. A list that is merely slow casts no doubt on a first refusal.
    const isClear = found === noAnswer && !earlier.length;
    // The same request may have come twice, and only the second been refused: as long as nobody can look, it may be placed.
    if (found.ok || (isUnknown(found) && found !== mayBePlaced && !isClear)) return { ...reply, kind: "unanswered" };
  }
  if (reply.ok) await hasBecome(order, madeBy(reply.data), { isSeen: true });
  else await giveUpEarlier(false);
  await finish(order);
  return reply;
}

/** An order that is known to be the end of one can't be that of another. What is left of a prepaid one is its payment. */
async function hasBecome(order: OpenOrder, jobIds: JobIds, { isSeen }: { isSeen: boolean }): Promise<void> {
  changes++;
  if (order.isPrepaid) await awaitPayment(jobIds.filter((id) => id !== undefined), { isSeen });
  for (const { id, others = [] } of await unanswered()) {
    if (id !== order.id) await orders.update({ id, others: [...others, ...jobIds] });
  }
}

/** Those of the customer who is signed in that nobody has answered for, the oldest first. */
async function unanswered(): Promise<OpenOrder[]> {
  const customerId = (await signedIn())?.id;
  return (await orders.all()).filter((order) => order.customerId === customerId);
}

const share = <T>(some: readonly T[] = [], others: readonly T[] = []) => some.some((one) => others.includes(one));

/** Those that would be there twice with this one: some of the same services, whatever their number or time, or another car. */
async function openLike({ cartItemIds, serviceIds, trip }: Ordering): Promise<OpenOrder[]> {
  const isLike = (order: Ordering) =>
    cartItemIds ? share(cartItemIds, order.cartItemIds) || share(serviceIds, order.serviceIds) : !order.cartItemIds;
  const isWaived = (order: OpenOrder) => order.isWaived && !(order.isStillWanted && order.trip === trip);
  return (await unanswered()).filter((order) => !isWaived(order) && isLike(order));
}

/** At another price it isn't what the customer agreed to. Whoever wants to pay later doesn't want one that waits for its payment. */
export const isSameWish = (earlier: Ordering, now: Ordering): boolean =>
  String([earlier.words, earlier.total]) === String([now.words, now.total]) && (now.isPrepaid || !earlier.isPrepaid);

// ---- Finding out what became of it

/** An order that nobody has answered for. */
export interface Unanswered {
  order: OpenOrder;
  /** What it has become, if it was placed. Otherwise it may be, or may still arrive. */
  end: Reply<readonly Orders[]>;
}

/** What became of those like this one, for somebody who waits. Whoever tells the customer that one was placed calls `hasHeard`. */
export async function whatBecameOf(ordering: Ordering): Promise<Unanswered[]> {
  const all = await Promise.all(
    (await openLike(ordering)).map(async (order) => {
      const key = JSON.stringify([order.id, order.others]);
      const end = (await soonWhether(key, () => patientAnswerOf(() => find(order)), ({ ok }) => ok)) ?? noAnswer;
      // One that was cancelled since stands for nothing.
      const isOver = end.ok ? end.data.every(isCancelled) : !isUnknown(end) && isSettled(order);
      if (!isOver) return { order, end };
      // Whoever books another trip hasn't heard of this one.
      if (order.trip === ordering.trip) await hasHeard({ order, end }, { isSeen: true });
      return [];
    }),
  );
  return all.flat();
}

/** `isSeen`: they go on to the order, and see what is left to do. */
export async function hasHeard({ order, end }: Unanswered, { isSeen }: { isSeen: boolean }): Promise<void> {
  if (end.ok) await hasBecome(order, end.data.map(({ job_id }) => job_id), { isSeen });
  await finish(order);
}

/** A request can be late by so much, and not by more. */
const isSettled = (order: OpenOrder) => isOlder(order, 10);

const notPlaced = refusal("Your order is not placed.");
const mayBePlaced: Reply<never> = { ...refusal("There is an order that may be this one."), kind: "unanswered" };

const isWantedBy = ({ wanted }: Order) => ({ category_name, schedule_date }: Orders) =>
  wanted.some(({ categoryName, date }) => category_name === categoryName && schedule_date === date);

/** An order that is new in the list is the one that was made, for sure if it is for the same work on the same day. */
async function find(order: OpenOrder): Promise<Reply<readonly Orders[]>> {
  const { before, others = [] } = order;
  const reply = await currentOrders();
  if (!reply.ok) return reply;
  const open = await unanswered();
  const later = open.slice(open.findIndex(({ id }) => id === order.id) + 1);
  // What came up only after a later one was sent is that one's.
  const isOfLater = (listed: Orders) => later.some((one) => one.before && isNew(listed.job_id, one.before) && isWantedBy(one)(listed));
  const listed = reply.data.filter((one) => !others.includes(one.job_id) && !isOfLater(one));
  if (!before) return listed.some(isWantedBy(order)) ? mayBePlaced : notPlaced;

  const made = listed.filter(({ job_id }) => isNew(job_id, before));
  const found = made.filter(isWantedBy(order));
  if (found.some((one) => later.some((other) => !other.before && isWantedBy(other)(one)))) return mayBePlaced;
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

/**
 * Reads them while the customer still looks at the page, or waits for something else. What it gives is asked when the order is
 * sent, and looks again if need be: when an earlier order may have come up since. An `older` reading is better than none.
 */
export function readJobsAhead(older = jobsSoFar): typeof jobsSoFar {
  const early = jobsSoFar();
  const changesThen = changes;
  return async () => {
    const isOutdated = changes > changesThen || (await unanswered()).length > 0;
    return soon(isOutdated ? jobsSoFar() : early.then((jobs) => jobs ?? older()));
  };
}

// ---- Carrying it on

export async function carryOn(order: OpenOrder): Promise<Stand> {
  const end = await patientAnswerOf(() => find(order));
  const isReplaced = order.isWaived && !order.isStillWanted;
  // Nobody will ever know better than the customer.
  if (end === mayBePlaced && isSettled(order)) return { is: "not done", news: isReplaced ? undefined : unclearNews(order) };
  if (isUnknown(end)) return { is: "unknown" };
  if (!end.ok) return isSettled(order) ? { is: "not done", news: isReplaced ? undefined : notPlacedNews(order) } : { is: "not so far" };
  const jobIds = end.data.map(({ job_id }) => job_id);
  await hasBecome(order, jobIds, { isSeen: false });
  // What was ordered has left it.
  void CartDataManager.instance.getCartFromApi().then(() => EventBusUtils.getInstance().fire(new CheckoutRefresh()));
  const coming = end.data.find((one) => !isCancelled(one));
  if (!coming) return { is: "done", news: isReplaced ? undefined : cancelledNews(jobIds[0]) };
  return { is: "done", news: order.isPrepaid ? undefined : placedNews(order, coming.job_id) };
}

function placedNews({ cartItemIds, isWaived, words }: OpenOrder, jobId: number | undefined) {
  if (isWaived) {
    const message = `${words.join(", ")}. Cancel it if you don’t need it any more.`;
    return { message, toDo: { title: "An earlier order was placed after all", button: "View order", go: () => goToOrder(jobId) } };
  }
  if (cartItemIds) return { message: "Your order was placed." };
  const message = "The connection was lost before we could show it to you.";
  return { message, toDo: { title: "Your car is booked", button: "View order", go: () => goToOrder(jobId) } };
}

function unclearNews({ cartItemIds, words }: Order) {
  const doubt = "The connection was lost on the way, and there is an order that may be this one. Please look before you order again.";
  const message = cartItemIds ? doubt : `${words.join(", ")}. ${doubt}`;
  return { message, toDo: { title: cartItemIds ? "Is your order placed?" : "Is your car booked?", button: "View orders", go: goToOrders } };
}

function notPlacedNews({ cartItemIds, atOnce, wanted, words }: Order) {
  if (cartItemIds) {
    const message = "It never reached us, and nobody will come. Your services are still in your cart.";
    return { message, toDo: { title: "Your order isn’t placed", button: "Go to cart", go: wayToCart(atOnce) } };
  }
  // There may be another car by now.
  const message = `${words.join(", ")}. This booking never reached us, and no car will come for it.`;
  return { message, toDo: { title: "Your car isn’t booked", button: "Book again", go: () => goToCarRental(wanted[0]?.categoryName) } };
}
