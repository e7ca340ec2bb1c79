/*
 * Checks what a customer hears of an order that was placed to be paid at once. Each test places
 * real orders with a test marketplace that is reset beforehand, then asks `carryOn` for its news.
 * The first table varies the time and what has been paid, so the bill decides. The second fixes
 * what is known of one payment by replacing the deeds that would find it out. The last test goes
 * through the payment page instead, where a visit whose time has come holds back the money.
 */
import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { clock } from "toolkit/clock.ts";
import { finish, keepUnfinished, type Stand, Unfinished, waive } from "toolkit/unfinished.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { aSlot } from "../models/schedule_response.ts";
import { AfterSalesRepository } from "../repository/after_sales_repository.ts";
import { PaymentRepository } from "../repository/payment_repository.ts";
import { OrderPayment } from "../screens/payment/order_payment.ts";
import { clearBill, whyNotNow } from "../screens/payment/why_not_now.ts";
import { dataOf } from "../testing/data_of.ts";
import { Marketplace } from "../testing/marketplace.ts";
import { NavigationUtil } from "../utils/navigation_util.tsx";
import { nusrat } from "local_services/seed/people.ts";
import { deeds } from "./all.ts";
import { beginPayment } from "./payments.ts";
import { carryOn } from "./unpaid_orders.ts";

// Vitest lifts this call above the imports, so the code under test gets the replaced `wait` as
// well, and pauses end at once. The rest of the module, `clock.set` among it, stays real.
vi.mock("toolkit/clock.ts", async (original) => ({ ...(await original<object>()), wait: async () => {} }));

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(async () => {
  await marketplace.reset("2024-05-01T08:00:00");
  await marketplace.signIn(nusrat);
  // `carryOn` answers "not so far" without any news while the customer is at the payment. The last
  // test opens such a page, so each test starts from home.
  NavigationUtil.navigatorKey.replaceAll(null, { name: "home-page" });
});

const cleaning = { service_id: 12, category_id: 7, quantity: 2 };
const stove = { service_id: 300, category_id: 22, quantity: 1 };

/** To be paid at once, for 2 May at nine. Gives its jobs: each of these is a visit of its own. */
async function order(...services: object[]): Promise<number[]> {
  const slot = { schedule_date: "2024-05-02", schedule_start_time: "09:00:00", schedule_end_time: "11:00:00" };
  // The price sent here isn't what will be due: the cleaning's bill comes to ৳1,060 all the same.
  const items = services.map((service) => ({ ...service, ...slot, options: [], price: "1.0", sales_channel: "App", status: "created" }));
  const who = { customer_id: nusrat.id, name: "Nusrat", mobile: nusrat.mobile, address: "House 12", address_id: 50_127 };
  const cart = await marketplace.call("POST", "/cart/api/v1/carts", { ...who, cart_items: items });
  const wish = { remember_token: nusrat.rememberToken, pay_type: "pay_now" };
  const { orders } = await marketplace.call("POST", `/cart/api/v1/carts/carts/${cart.id}/checkout`, wish);
  // The ids come in the order of `services`. The last test relies on it when it takes the first
  // for the cleaning.
  return orders.map(({ job_id }: { job_id: number }) => job_id);
}

/**
 * The calls depend on each other: `billClear` gives the transaction's id, `purchase` takes the
 * credit, and `validate` lets it pay the bill. None of this is noted with `beginPayment`, so
 * `carryOn` finds no payment to ask about and goes by the bill alone.
 */
async function payWithCredit(jobIds: number[]): Promise<void> {
  const repository = new PaymentRepository();
  const transactionId = dataOf(await repository.billClear({ jobIds, method: "wallet" })).payment!.transaction_id!;
  dataOf(await repository.purchase({ transactionId }));
  dataOf(await repository.validate({ transactionId }));
}

/**
 * The app and the marketplace each have a clock. If only one moved, the app would judge visits by
 * another time than the one the marketplace works with.
 */
async function pass(now: string): Promise<void> {
  clock.set(now);
  await marketplace.control("clock", { now });
}

// The credit pays ৳350. Of the cleaning's ৳1,060 that leaves ৳710; with the stove's ৳400 the bill
// is ৳1,460, which leaves ৳1,110. The first and the last row lie a minute apart, on both sides of
// the visit's start: at 08:59 it can still be paid for, at 09:00 it is missed.
test.each([
  {
    when: "nothing is paid",
    services: [cleaning],
    now: "2024-05-02T08:59:00",
    title: "Your order isn’t paid yet",
    message: "It is placed, and ৳1,060 are due. Nobody comes before it is paid.",
  },
  {
    when: "credit has paid for a part of two visits",
    services: [cleaning, stove],
    hasCredit: true,
    now: "2024-05-01T10:00:00",
    title: "Your order isn’t fully paid yet",
    message:
      "৳350 have arrived, and ৳1,110 are still to be paid. Nobody comes for Gas Stove & Geyser (2 May, 9 AM-11 AM) before the rest is paid.",
  },
  {
    when: "credit has paid for a part of the only visit, which takes place",
    services: [cleaning],
    hasCredit: true,
    now: "2024-05-03T10:00:00",
    title: "Your order isn’t fully paid yet",
    message: "৳350 have arrived, and ৳710 are still to be paid.",
  },
  {
    when: "its time has come",
    services: [cleaning],
    now: "2024-05-02T09:00:00",
    title: "No payment arrived in time",
    message: "Nobody comes any more for Home Cleaning (2 May, 9 AM-11 AM). Choose another time, then pay.",
  },
])("of an order to be paid at once, when $when, the customer hears who comes", async ({ services, hasCredit, now, title, message }) => {
  const placed = await order(...services);
  if (hasCredit) await payWithCredit(placed);
  await pass(now);
  // Without `seenIn` the order doesn't count as seen in this run, so a `begunMs` of 0 has no
  // influence here.
  const { news } = await carryOn({ id: "1", deed: "unpaid order", begunMs: 0, customerId: String(nusrat.id), placed });
  // The text may hold non-breaking spaces, which would never equal the plain ones in the table.
  expect([news?.toDo?.title, news?.message.replaceAll("\u00a0", " ")]).toEqual([title, message]);
});

const [isUnpaid, isUnclear] = ["Your order isn’t paid yet", "Your payment isn’t confirmed yet"];
const failed: Stand = { is: "not done", news: { message: "The money is in your wallet." } };
const left: Stand = { is: "unknown", isAbandoned: true };
/** `mayArrive`: they hear that they needn't pay again if they have paid. */
type More = { isMade?: boolean; minutes?: number; isWaived?: boolean; mayArrive?: boolean };

// A row without `told` expects silence. An unknown end keeps `carryOn` quiet for an hour: at 0
// minutes it says "not so far", at 61 it tells that the payment isn't confirmed. An abandoned
// payment skips that wait, and so does a waived one, but only the abandoned one adds that money
// may still arrive.
test.each<[by: "wallet" | "gateway" | "credit", what: string, stand: Stand, told?: string, more?: More]>([
  ["wallet", "is on its way, or can't be told of", { is: "unknown" }],
  ["wallet", "nobody knows the end of after an hour", { is: "unknown" }, isUnclear, { minutes: 61 }],
  ["wallet", "may have left, though the customer pays anyway", { is: "unknown" }, isUnpaid, { isWaived: true }],
  ["wallet", "hasn't left by all that is known, and the customer pays anyway", left, isUnpaid, { isWaived: true }],
  ["wallet", "was left at a bank's page", left, isUnpaid, { mayArrive: true }],
  ["wallet", "was left at a bank's page an hour ago", left, isUnpaid, { minutes: 61, mayArrive: true }],
  ["wallet", "has failed, which has news of its own", failed],
  ["wallet", "was left, and never came", { is: "not done" }, isUnpaid],
  ["gateway", "is made, and may come late", { is: "not so far" }],
  ["gateway", "is made, and can't be asked for", { is: "unknown" }],
  ["gateway", "was left at its page", { is: "not so far" }, isUnpaid, { isMade: false, mayArrive: true }],
  ["gateway", "was left at its page, and can't be asked for", left, isUnpaid, { isMade: false, mayArrive: true }],
  ["gateway", "was left at its page, and never came", { is: "not done" }, isUnpaid, { isMade: false }],
  ["gateway", "was left at its page by who says that they haven't paid", { is: "not so far" }, isUnpaid, { isMade: false, isWaived: true }],
  ["credit", "nobody knows the end of", { is: "unknown" }],
  ["credit", "wasn't taken so far", { is: "not so far" }, isUnpaid],
])("of an order whose payment by %s %s, the customer hears what is known", async (by, _, stand, told, { isMade = true, minutes = 0, isWaived, mayArrive = false } = {}) => {
  const jobIds = await order(cleaning);
  // Money from a wallet is kept under "money", the other two ways under "payment". That is why
  // both names get the same stand below.
  const paid =
    by === "wallet"
      ? await new Unfinished("money").begin({ kind: "pay", amount: 1060, account: "Zelvo", wallet: "hers", jobIds })
      : dataOf(await beginPayment("T1", { by, amount: 1060, jobIds, isMade }));
  if (isWaived) await waive(paid);
  const paying = async () => ({ carryOn: async () => stand });
  keepUnfinished({ deeds: { payment: paying, money: paying }, tell: async () => {} });
  // Only payments older than 60 minutes count as unclear, so 61 is just past the limit. The
  // order's visit is still a day ahead and isn't missed by this.
  clock.set(new Date(clock.nowMs() + minutes * 60_000));
  const { news } = await carryOn({ id: "1", deed: "unpaid order", begunMs: 0, customerId: String(nusrat.id), placed: jobIds });
  // The real deeds are back before anything is expected, so a failed expectation doesn't leave the
  // replaced ones to the next case.
  keepUnfinished({ deeds, tell: async () => {} });
  expect(news?.toDo?.title).toBe(told);
  // Where there is no news at all, this compares false with the default of `mayArrive`.
  expect(news?.message.includes("If you have paid already") ?? false).toBe(mayArrive);
});

test("no money leaves for a visit whose time has come, until it has another", async () => {
  const jobIds = await order(cleaning, stove);
  const navigator = NavigationUtil.navigatorKey;
  const context = new ViewContext(navigator, navigator.open("page", null, { name: "OrderPaymentView" }).entry);
  const payment = new OrderPayment(context, { from: "from Home", jobIds, orderIds: [], orderCodes: [], categoryIds: [7] });
  const nagad = () => payment.confirm({ method_name: "nagad" });
  await payment.page.load();
  expect(payment).toMatchObject({ page: { state: "ready" }, missed: undefined });

  await pass("2024-05-02T09:00:00");
  // The page was loaded while both visits were still ahead and hasn't been loaded since. The check
  // has to notice by itself that their time has come.
  expect(await whyNotNow(payment, nagad())).toContain("Nobody comes any more");
  // No bill is cleared, and the attempt leaves the first missed visit in `missed` for the page to
  // show.
  expect(await clearBill(payment, nagad())).toBeUndefined();
  expect(payment.missed?.id).toBe(jobIds[0]);

  // Whoever has paid in time isn't told to choose another one while the money is on its way.
  const paid = dataOf(await beginPayment("T1", { by: "gateway", amount: 1, jobIds, isMade: true }));
  await payment.page.load();
  expect(payment.missed).toBeUndefined();
  // Once the payment is finished, no money is on its way that could excuse a missed visit, so the
  // next load can name one again.
  await finish(paid);

  const slot = aSlot({ start: "1 PM", end: "3 PM", key: "13:00:00-15:00:00" });
  // It is nine o'clock, so one o'clock on the same day is still ahead. That settles the cleaning,
  // and the stove, missed since the same minute, comes up next.
  dataOf(await new AfterSalesRepository().reschedule({ jobId: jobIds[0]!, date: "2024-05-02", slot }));
  await payment.page.load();
  expect(payment.missed?.id).toBe(jobIds[1]);
  await payment.leaveOut(payment.missed!);
  // Without the stove only the cleaning's ৳1,060 are due, and the bill can be cleared.
  expect(payment).toMatchObject({ missed: undefined, due: 1060 });
  expect(await clearBill(payment, nagad())).toMatchObject({ ok: true });
});
