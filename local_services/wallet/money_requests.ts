/*
 * Lets wallet owners ask each other for money, answer such requests and keep groups of people to
 * ask. A new request starts as pending and ends as accepted, rejected or expired; accepting it
 * sends the money from its receiver to its sender. Expiry has no timer: requestsOf marks old
 * requests whenever the list is read, so handlers should go through it and not read the part
 * directly. Requests and groups are two lists held by the world, and handlers change their entries
 * in place.
 */
import type { Incoming } from "../route.ts";
import type { World } from "../world.ts";
import { done, middleware, refused } from "./calls.ts";
import { codes } from "./money.ts";
import { send } from "./send_money.ts";
import { nusratsWallet, tanvirsWallet, type Wallet, wallets } from "./wallets.ts";

/** Somebody asks for money: the sender of a request is the one who gets it. */
export interface MoneyRequest {
  id: string;
  senderMsisdn: string;
  senderName: string;
  /**
   * The one who is asked, and from whose wallet the money goes on acceptance.
   */
  receiverMsisdn: string;
  receiverName: string;
  amountRequested: number;
  note: string;
  requestDate: string;
  /**
   * An ISO date, validDays after requestDate. requestsOf compares it with the world's clock.
   */
  requestExpiredDate: string;
  createdAt: string;
  /**
   * Null for a request that belongs to no group.
   */
  groupId: string | null;
  isSplitPayment: boolean;
  status: "pending" | "accepted" | "rejected" | "expired";
  /**
   * Null until the request is accepted, then the id of the ledger move that paid it.
   */
  transactionId: string | null;
}

/**
 * Requests store the resulting text, so a later change of name doesn't alter those already made.
 */
const nameOf = ({ firstName, lastName }: Wallet) => `${firstName} ${lastName}`;

/**
 * Used for the real expiry and for the figure told in limits, which keeps the two in step.
 */
const validDays = 3;

/**
 * "from" asks and will receive the money; "of" is asked to pay. This only builds the request, and
 * the caller has to store it.
 */
function ask(world: World, from: Wallet, of: Wallet, amountRequested: number, note: string, { daysAgo = 0, groupId = null as string | null, isSplitPayment = false } = {}): MoneyRequest {
  // Shifts the creation back, and the expiry with it: with daysAgo 2 and three valid days, one day
  // is left.
  const at = world.now().getTime() - daysAgo * 86_400_000;
  const date = new Date(at).toISOString();
  return {
    id: `R${world.newId()}`,
    senderMsisdn: from.msisdn,
    senderName: nameOf(from),
    receiverMsisdn: of.msisdn,
    receiverName: nameOf(of),
    amountRequested,
    note,
    requestDate: date,
    createdAt: date,
    requestExpiredDate: new Date(at + validDays * 86_400_000).toISOString(),
    groupId,
    isSplitPayment,
    status: "pending",
    transactionId: null,
  };
}

/**
 * The list a world starts with. Its dates hang on the world's clock, and the oldest is two days
 * back, so all three are still open at that moment.
 */
export const moneyRequests = (world: World) => [
  ask(world, tanvirsWallet, nusratsWallet, 250, "Bus tickets", { daysAgo: 2 }),
  ask(world, tanvirsWallet, nusratsWallet, 480, "Lunch on Sunday", { daysAgo: 1 }),
  ask(world, nusratsWallet, tanvirsWallet, 1200, "Books", { daysAgo: 2 }),
];

/** The requests as they stand: one that is out of date can't be answered any more. */
function requestsOf(world: World): MoneyRequest[] {
  const all = world.part(moneyRequests);
  // Only pending requests can expire; an accepted or rejected one keeps its status whatever its
  // date. At the exact moment of expiry a request is still open.
  const isOver = ({ status, requestExpiredDate }: MoneyRequest) => status === "pending" && Date.parse(requestExpiredDate) < world.now().getTime();
  for (const request of all.filter(isOver)) request.status = "expired";
  // The shared list itself, not a copy: a push on it stores a request, and a change to an entry
  // lasts.
  return all;
}

interface Group {
  id: string;
  name: string;
  /**
   * The owner's number. ownGroup compares it with the caller's, so others can't find the group by
   * id.
   */
  msisdn: string;
  groupMembers: { id: string; groupId: string; name: string; msisdn: string }[];
}

/** People whom somebody asks together. */
const groups = (_world: World): Group[] => [];

/**
 * The minimum and maximum apply to the whole sum asked for, not to each person's share.
 */
const limits = { request_amount_min: 10, request_amount_max: 50_000, monthly_request_amount: 50_000, max_requests_per_day: 5, request_expiry_day: validDays };
const maxRecipients = 10;

/**
 * Makes the group's members exactly the given list. Those already in it, matched by number, keep
 * their entry with its id and old name; new ones get an id, and those not listed drop out. From A
 * and B to B and C, B stays the same and only C is new. The old list remains readable during the
 * map, as it is replaced only afterwards.
 */
function joinGroup(world: World, group: Group, members: { name: string; msisdn: string }[]): void {
  group.groupMembers = members.map(({ name, msisdn }) => {
    const known = group.groupMembers.find((member) => member.msisdn === msisdn);
    return known ?? { id: String(world.newId()), groupId: group.id, name, msisdn };
  });
}

/** The group with this id, when it belongs to the caller. */
const ownGroup = ({ world, params, body }: Incoming) => world.part(groups).find(({ id, msisdn }) => id === params.id && msisdn === body.msisdn);

/** Asking others for money: one by one, or a group at once. */
export const routes = [
  middleware("GET", "reqmapi/v1/request-money/:msisdn/received", ({ world, params }) =>
    done({ payload: requestsOf(world).filter(({ receiverMsisdn }) => receiverMsisdn === params.msisdn) }),
  ),
  middleware("GET", "reqmapi/v1/request-money/:msisdn/sent", ({ world, params }) =>
    done({ payload: requestsOf(world).filter(({ senderMsisdn }) => senderMsisdn === params.msisdn) }),
  ),
  middleware("GET", "reqmapi/v1/request-money/recipients/max", () => ({ maxRecipients })),
  middleware("GET", "reqmapi/v1/request-money/:msisdn/limit", ({ world, params }) => {
    // The last 24 hours, not the calendar day. A request made exactly 86,400,000 ms ago no longer
    // counts.
    const since = world.now().getTime() - 86_400_000;
    // The status isn't looked at, so rejected and expired requests count too.
    const sent = requestsOf(world).filter(({ senderMsisdn, createdAt }) => senderMsisdn === params.msisdn && Date.parse(createdAt) > since);
    const sum = sent.reduce((total, { amountRequested }) => total + amountRequested, 0);
    return { ...limits, current_req_sent: sent.length, current_sent_amount: sum };
  }),
  middleware("GET", "reqmapi/v1/request-money/:msisdn/frequent-request", ({ world, params }) => {
    const asked = requestsOf(world).filter(({ senderMsisdn }) => senderMsisdn === params.msisdn);
    // The Map keeps one entry for each receiver, in the order first asked, with the name from the
    // latest request in the list.
    const people = new Map(asked.map(({ receiverMsisdn, receiverName }) => [receiverMsisdn, { receiverMsisdn, receiverName }]));
    return done({ payload: [...people.values()] });
  }),
  middleware("POST", "reqmapi/v1/request-money/has-wallet", ({ world, body }) =>
    done({ payload: { hasWallet: world.part(wallets).find(body.msisdn)?.scope === "C" } }),
  ),
  middleware("POST", "reqmapi/v1/request-money", ({ world, body }) => {
    const { find } = world.part(wallets);
    const { senderMsisdn, amountRequested, receiverDetails = [], note, groupId, isSplitPayment } = body;
    const sender = find(senderMsisdn);
    const asked = receiverDetails.map((one: any) => ({ receiver: find(one.receiverMsisdn), amount: one.amountRequested }));
    const sum = asked.reduce((total: number, { amount }: { amount: number }) => total + amount, 0);
    const isAmountRight = amountRequested >= limits.request_amount_min && amountRequested <= limits.request_amount_max;
    // The shares must add up to the total, with less than 0.01 of slack for fractions: three
    // shares of 33.333 make 99.999 and pass for 100. The test is negated so that a missing share,
    // which makes the sum NaN, is refused.
    if (!sender || !asked.length || !isAmountRight || !(Math.abs(sum - amountRequested) < 0.01)) return refused("This can’t be asked for.");
    // Sender and receiver are compared as objects, which relies on find giving the same object for
    // the same number. One bad entry refuses the whole call before any request is made.
    const isEveryoneRight = asked.every(({ receiver, amount }: any) => receiver && receiver !== sender && amount > 0);
    if (!isEveryoneRight) return refused("Somebody of these can’t be asked.");
    // Each share is rounded to two decimals when stored, so 33.333 becomes 33.33.
    const made = asked.map(({ receiver, amount }: any) =>
      ask(world, sender, receiver, Math.round(amount * 100) / 100, note, { groupId: groupId === null ? null : String(groupId), isSplitPayment }),
    );
    requestsOf(world).push(...made);
    // originalAmount is the whole sum and exists only in the answer; the spread copies each
    // request, so the stored ones don't get it.
    return { ...done({ payload: made.map((request: MoneyRequest) => ({ ...request, originalAmount: amountRequested })) }), message: "Success" };
  }),
  middleware("PUT", "reqmapi/v1/request-money/:id/reject", ({ world, params, body }) => {
    // Only the person asked can reject, so the number must match as well as the id.
    const request = requestsOf(world).find(({ id, receiverMsisdn }) => id === params.id && receiverMsisdn === body.msisdn);
    // A missing request gives undefined and fails this test too, so one refusal covers unknown,
    // answered and expired ones.
    if (request?.status !== "pending") return refused("This request can’t be rejected any more.");
    request.status = "rejected";
    return done({ payload: { receivedMoneyRequest: request } });
  }),
  middleware("POST", "reqmapi/v1/request-money/:id/accept", ({ world, params, body }) => {
    const request = requestsOf(world).find(({ id }) => id === params.id);
    if (request?.status !== "pending") return refused("This request can’t be paid any more.");
    // The roles turn round here: the request's receiver pays and its sender is paid.
    const { receiverMsisdn: from, senderMsisdn: to, amountRequested: amount, note: reference } = request;
    // Must come before the status changes. If send throws, for instance, the request stays pending
    // and can be tried again.
    const move = send(world, { from, to, pin: body.Pin, amount, reference });
    Object.assign(request, { status: "accepted", transactionId: move.id });
    // The move's own status goes into the answer, while the request counts as accepted whatever
    // that status is.
    const [ResponseCode, ResponseDescription] = codes[move.status];
    const transactionDetails = { TransactionId: move.id, ResponseCode, ResponseDescription };
    return done({ payload: { transactionDetails, receivedMoneyRequest: request } });
  }),

  middleware("GET", "reqmapi/v1/group/:msisdn", ({ world, params }) =>
    done({ payload: world.part(groups).filter(({ msisdn }) => msisdn === params.msisdn) }),
  ),
  middleware("POST", "reqmapi/v1/group", ({ world, body }) => {
    const { name, msisdn, groupMembers } = body;
    if (!name || !groupMembers?.length || groupMembers.length > maxRecipients) return refused("This can’t be a group.");
    // Starts without members, so joinGroup finds nobody known and gives each one a new id.
    const group: Group = { id: String(world.newId()), name, msisdn, groupMembers: [] };
    joinGroup(world, group, groupMembers);
    world.part(groups).push(group);
    return done({ payload: group });
  }),
  middleware("PUT", "reqmapi/v1/group/:id/edit", (request) => {
    const group = ownGroup(request);
    if (!group || request.body.memberList.length > maxRecipients) return refused("This group can’t be changed.");
    joinGroup(request.world, group, request.body.memberList);
    return done({});
  }),
  middleware("PUT", "reqmapi/v1/group/:id/name", (request) => {
    const group = ownGroup(request);
    if (!group) return refused("There is no such group.", 404);
    group.name = request.body.name;
    return done({});
  }),
  middleware("PUT", "reqmapi/v1/group/members/:member", ({ world, params, body }) => {
    // Looks for the member only in the caller's own groups, as the path names no group.
    const group = world.part(groups).find(({ msisdn, groupMembers }) => msisdn === body.msisdn && groupMembers.some(({ id }) => id === params.member));
    if (!group) return refused("There is no such member.", 404);
    // Taking out the last member leaves an empty group; deleting it is a separate call.
    group.groupMembers = group.groupMembers.filter(({ id }) => id !== params.member);
    return done({});
  }),
  middleware("PUT", "reqmapi/v1/group/:id", (request) => {
    const group = ownGroup(request);
    if (!group) return refused("There is no such group.", 404);
    const all = request.world.part(groups);
    // ownGroup gives the very object from this list, so indexOf finds it. With a copy it would
    // give -1, and splice would remove the last group instead.
    all.splice(all.indexOf(group), 1);
    return done({ payload: { msg: "Deleted" } });
  }),
];
