import { afterAll, beforeEach, describe, expect, test, vi } from "vitest";
import { clock } from "toolkit/clock.ts";
import { TransportFailure, wrapTransport } from "toolkit/http.ts";
import { toast } from "toolkit/messages.tsx";
import type { News } from "toolkit/news.tsx";
import { endSession } from "toolkit/session.ts";
import { carryOn, finish, keepUnfinished, waive } from "toolkit/unfinished.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { nusrat } from "local_services/seed/people.ts";
import type { Bill } from "../models/bills_response.ts";
import { OrderDetailsRepository } from "../repository/order_details_repository.ts";
import { PaymentRepository } from "../repository/payment_repository.ts";
import { OnlinePaymentScreenState } from "../screens/payment/online_payment_view.tsx";
import { OrderPayment } from "../screens/payment/order_payment.ts";
import { payByCredit } from "../screens/payment/roads/credit.tsx";
import { payByGateway } from "../screens/payment/roads/gateway.tsx";
import { clearBill } from "../screens/payment/why_not_now.ts";
import { OnlinePaymentScreen, PaidTooLateView, PaymentFailureScreen } from "../screens/screens.tsx";
import { dataOf } from "../testing/data_of.ts";
import { Marketplace } from "../testing/marketplace.ts";
import { NavigationUtil } from "../utils/navigation_util.tsx";
import { deeds } from "./all.ts";
import { endOfPayment, extraOn, paidBy } from "./end_of_payment.ts";
import { beginPayment, carryOn as standOfPayment } from "./payments.ts";

vi.mock("toolkit/clock.ts", async (original) => ({ ...(await original<object>()), wait: async () => {} }));

const navigator = NavigationUtil.navigatorKey;
const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(async () => {
  await marketplace.reset("2024-05-01T08:00:00");
  await marketplace.signIn(nusrat);
  navigator.replaceAll(null, { name: "home-page" });
});

test("whoever has paid beside a payment that arrives after all hears that the order is paid twice", async () => {
  const jobIds = [904_876];
  const pay = async () => dataOf(await new PaymentRepository().billClear({ jobIds, method: "bkash" })).payment!;
  const [first, second] = [await pay(), await pay()];
  await waive(dataOf(await beginPayment(first.transaction_id!, { by: "gateway", amount: 1000, jobIds })));
  await fetch(`${second.link}/pay`);
  await fetch(`${first.link}/pay`);
  void carryOn();
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ props: { title: "Your order is paid twice" } }));
  expect(navigator.top?.content).toMatchObject({ props: { message: expect.stringContaining("৳1,000 more") } });
  expect(toast.current).toBeUndefined();
});

const by = (method: string, amount: number) => ({ method, amount });
const job = (total: number, ...payment_methods: object[]) => ({ status: "Served", total, payment_methods });

/** What several orders have got, all by cards. The bill lists one payment for each, whoever has made it. */
const jobs = (...gotAndCost: [got: number, cost: number][]) => ({
  total: gotAndCost.reduce((sum, [, cost]) => sum + cost, 0),
  paid: gotAndCost.reduce((sum, [got]) => sum + got, 0),
  ...Object.fromEntries(gotAndCost.map(([got, cost], at) => [at + 1, job(cost, by("online", got))])),
});

test.each<[what: string, bill: object, extra: number]>([
  ["interest, and an order that is still open", { paid: 7490, due: 1000, total: 8000, orders: { 1: { total: 7000 }, 2: { total: 1000 } } }, 490],
  ["only what its grand total asks for", { paid: 0, due: 1050, total: 1000, grand_total: 1050 }, 0],
  ["nothing that is known", { due: 100 }, 0],
])("a bill that has %s", (_, bill, extra) => expect(extraOn(bill as Bill)).toBe(extra));

test.each<[what: string, bill: object, payment: { amount: number; paymentsBefore?: number; duesBefore?: number[]; extraBefore?: number }, isTwice: boolean]>([
  ["with a bank’s interest", { ...job(7200, by("online", 7632)), paid: 7632 }, { amount: 7200 }, false],
  [
    "with a bank’s interest, for what credit has left open",
    { ...job(7200, by("wallet", 350), by("online", 7261)), paid: 7611 },
    { amount: 6850, paymentsBefore: 1 },
    false,
  ],
  [
    "with a bank’s interest, for two jobs",
    { total: 7200, paid: 7632, 1: job(3600, by("online", 3600)), 2: job(3600, by("online", 4032)) },
    { amount: 7200 },
    false,
  ],
  ["with a bank’s interest, for a large job and a small one", jobs([7000, 7000], [632, 200]), { amount: 7200, duesBefore: [7000, 200] }, false],
  [
    "for the smaller of two jobs, after instalments with interest for the other",
    jobs([7490, 7000], [1000, 1000]),
    { amount: 1000, paymentsBefore: 1, duesBefore: [0, 1000], extraBefore: 490 },
    false,
  ],
  ["for two jobs, one of which another phone has paid", jobs([960, 960], [1360, 400]), { amount: 1360, duesBefore: [960, 400] }, true],
  ["for two jobs, the smaller of which another phone has paid", jobs([7400, 7000], [400, 400]), { amount: 7400, duesBefore: [7000, 400] }, true],
  [
    "for two jobs, one of which credit had paid in part and another phone the rest",
    { ...jobs([960, 960], [7610, 7000]), 1: job(960, by("wallet", 350), by("online", 610)) },
    { amount: 7610, paymentsBefore: 1, duesBefore: [610, 7000] },
    true,
  ],
  [
    "for three jobs, two of which another phone has paid",
    jobs([400, 400], [500, 500], [8900, 8000]),
    { amount: 8900, duesBefore: [400, 500, 8000] },
    true,
  ],
  [
    "with a bank’s interest, for two jobs, one of which another phone has paid",
    jobs([3000, 3000], [7420, 4000]),
    { amount: 7000, duesBefore: [3000, 4000] },
    true,
  ],
  ["for two jobs, with a delivery that only their common bill has", { total: 1460, paid: 1460, 1: job(400), 2: job(1000) }, { amount: 1460 }, false],
  ["beside cash", { ...job(1000, by("cod", 1000), by("nagad", 1000)), paid: 2000 }, { amount: 1000 }, true],
  ["beside credit", { ...job(1000, by("wallet", 350), by("nagad", 1000)), paid: 1350 }, { amount: 1000 }, true],
  ["beside another, on a bill that lists none", { ...job(1000), paid: 1350 }, { amount: 1000 }, true],
  ["beside another of its kind, listed as one", { ...job(1000, by("nagad", 2000)), paid: 2000 }, { amount: 1000 }, true],
])("a payment %s", async (_, bill, payment, isTwice) => {
  await marketplace.fault({ path: "/bills", body: { code: 200, message: "", bill: { due: 0, ...bill } } });
  const jobIds = [1, 2, 3].filter((id) => id === 1 || id in bill);
  const { news } = await endOfPayment({ ...payment, jobIds, said: "yes" });
  expect(news?.toDo?.title ?? news?.message).toBe(isTwice ? "Your order is paid twice" : "Your last payment has arrived.");
});

test("money that didn't reach an order which is paid all the same isn't called a second payment", async () => {
  await marketplace.fault({ path: "/bills", body: { code: 200, message: "", bill: { ...job(1000, by("cod", 1000)), paid: 1000, due: 0 } } });
  const missed = { message: "৳350 have left your credit, but your order didn’t get them." };
  const { news } = await endOfPayment({ amount: 350, jobIds: [1], said: "no", hasLeft: true, missed });
  expect(news).toMatchObject({ ...missed, toDo: { title: "Your payment hasn’t arrived" } });
});

test.each([
  ["Ssl", "wallet", 0],
  ["Bonus", "zelvo_pay", 0],
  ["Bonus", "wallet", 350],
])("৳350 that a bill lists under %o can be of a payment by %s: ৳%i", (way, method, sum) => {
  expect(paidBy(method, { paid: 350, payment_methods: [by(way, 350)] })).toBe(sum);
});

/** One visit for 2 May, nine to eleven, and one for the day after. */
async function order(payType = "pay_now"): Promise<number[]> {
  const common = { schedule_start_time: "09:00:00", schedule_end_time: "11:00:00", options: [], price: "1.0", sales_channel: "App", status: "created" };
  const items = [
    { ...common, service_id: 12, category_id: 7, quantity: 2, schedule_date: "2024-05-02" },
    { ...common, service_id: 300, category_id: 22, quantity: 1, schedule_date: "2024-05-03" },
  ];
  const who = { customer_id: nusrat.id, name: "Nusrat", mobile: nusrat.mobile, address: "House 12", address_id: 50_127 };
  const cart = await marketplace.call("POST", "/cart/api/v1/carts", { ...who, cart_items: items });
  const wish = { remember_token: nusrat.rememberToken, pay_type: payType };
  const { orders } = await marketplace.call("POST", `/cart/api/v1/carts/carts/${cart.id}/checkout`, wish);
  return orders.map(({ job_id }: { job_id: number }) => job_id);
}

/** On the page of a gateway, which stays open. */
async function beginToPay(payType?: string) {
  const jobIds = await order(payType);
  const repository = new PaymentRepository();
  const unpaid = dataOf(await repository.getBillAndUnpaid({ jobIds })).unpaid;
  const { transaction_id, link } = dataOf(await repository.billClear({ jobIds, method: "nagad" })).payment!;
  return { jobIds, link, payment: dataOf(await beginPayment(transaction_id!, { by: "gateway", amount: 1410, jobIds, unpaid })) };
}

async function pass(now: string): Promise<void> {
  clock.set(now);
  await marketplace.control("clock", { now });
}

async function openBill(jobIds: number[]): Promise<OrderPayment> {
  const context = new ViewContext(navigator, navigator.open("page", null, { name: "OrderPaymentView" }).entry);
  const payment = new OrderPayment(context, { from: "from Home", jobIds, orderIds: [], orderCodes: [], categoryIds: [7] });
  await payment.page.load();
  return payment;
}

const nagad = (payment: OrderPayment) => payment.confirm({ method_name: "nagad" });

const cancel = (jobId: number) =>
  marketplace.call("POST", `/marketplace/v2/customers/${nusrat.id}/jobs/${jobId}/cancel?remember_token=${nusrat.rememberToken}&cancel_reason=other`);

const tooLate = "Your payment has arrived, but too late for Home Cleaning (2 May, 9 AM-11 AM). It stays valid: please choose another time.";
const arrived = "Your last payment has arrived.";

test.each([
  { when: "the time of one visit has come", paidAt: "2024-05-02T09:00:00", message: tooLate },
  { when: "there is still time, though it is heard of later", paidAt: "2024-05-02T08:59:00", heardAt: "2024-05-02T09:00:30", message: arrived },
  { when: "an expert has set out all the same", paidAt: "2024-05-02T09:00:00", setsOut: true, message: arrived },
  { when: "nobody has waited for the payment", payType: "pay_later", paidAt: "2024-05-02T09:00:00", message: arrived },
])("of a payment that is made when $when", async ({ payType, paidAt, heardAt = paidAt, setsOut, message }) => {
  // Nobody is on the way yet to whoever pays later.
  if (payType === "pay_later") await pass("2024-05-02T08:58:30");
  const { jobIds, payment, link } = await beginToPay(payType);
  await pass(paidAt);
  await fetch(`${link}/pay`);
  await pass(heardAt);
  if (setsOut) await marketplace.control("orders", { job: jobIds[0], until: "expert_on_the_way" });
  const { is, news } = await standOfPayment(payment);
  expect([is, news?.message.replaceAll("\u00a0", " ")]).toEqual(["done", message]);
});

test("whoever finds on the payment page that they have paid too late isn't congratulated", async () => {
  const { jobIds, link } = await beginToPay();
  await pass("2024-05-02T09:00:00");
  await fetch(`${link}/pay`);
  await openBill(jobIds);
  expect(navigator.top?.content).toMatchObject({ type: PaidTooLateView, props: { toDo: { button: "Choose another time" } } });
});

test.each([
  { what: "is paid", cancelled: 0, shows: { amount: 1460 } },
  { what: "was cancelled meanwhile", cancelled: 2, shows: { message: expect.stringMatching(/^Nobody will come\. ৳1,460/) } },
  { what: "has lost a visit meanwhile", cancelled: 1, shows: { message: expect.stringMatching(/^Nobody will come for Home Cleaning\. ৳1,060/) } },
])("back from the gateway's page, the marketplace is asked once, and the customer hears that the order $what", async ({ cancelled, shows }) => {
  const jobIds = await order();
  const payment = await openBill(jobIds);
  void payByGateway(payment, nagad(payment));
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: OnlinePaymentScreen }));
  const { props } = navigator.top!.content as any;
  const page = new OnlinePaymentScreenState(new ViewContext(navigator, navigator.top!), props);
  await page.initState();
  for (const jobId of jobIds.slice(0, cancelled)) await cancel(jobId);
  await fetch(`${props.billClearResponse.payment.link}/pay`);
  await page.checkTransaction();
  expect(navigator.top?.content).toMatchObject({ props: shows });
  expect(await marketplace.requests("/v2/transactions/")).toHaveLength(1);
});

test.each<[what: string, meanwhile: (jobIds: number[]) => unknown]>([
  ["an order that is cancelled", ([job]) => cancel(job!)],
  [
    "one whose last payment nobody answers for",
    async (jobIds) => {
      await beginPayment("T1", { by: "gateway", amount: 1, jobIds });
      await marketplace.fault({ path: "/v2/transactions/", fail: "drop", times: 99 });
    },
  ],
])("the page says why %s can't be paid, though an amount is being chosen over it", async (_, meanwhile) => {
  const jobIds = (await order("pay_later")).slice(0, 1);
  const payment = await openBill(jobIds);
  navigator.open("page", "How much?");
  await meanwhile(jobIds);
  expect(await clearBill(payment, nagad(payment))).toBeUndefined();
  expect(navigator.top).toBe(payment.context.entry);
});

describe("credit of ৳350", () => {
  const [purchase, validate] = ["/wallet/purchase", "/wallet/validate"];
  const cut = (path: string, afterwards = false) => marketplace.fault({ path, fail: "drop", times: 99, afterwards });
  const mendLine = () => marketplace.call("DELETE", "/_control/faults");
  const pay = (payment: OrderPayment) => payment.page.act(() => payByCredit(payment, payment.confirm({ method_name: "wallet" })));
  const shown = () => (navigator.top!.content as any)?.props.title;
  const sent = async () => (await marketplace.requests(validate)).length;

  /** The app is opened anew, and carries on for a while. Gives what it tells. */
  async function reopenAt(...moments: string[]): Promise<string[]> {
    const told: News[] = [];
    keepUnfinished({ deeds, tell: async (news) => void told.push(...news) });
    endSession();
    for (const now of moments) {
      await pass(`2024-05-${now}:00`);
      await carryOn();
    }
    return told.map(({ message, toDo }) => toDo?.title ?? message);
  }

  test.each<[what: string, fault: () => unknown, calls: number]>([
    ["on a good line", () => {}, 1],
    ["when the answer to the call that takes it is lost", () => cut(purchase, true), 1],
    ["when the yes is lost and the repeat refused", () => marketplace.fault({ path: validate, fail: "drop", afterwards: true }), 2],
  ])("pays its part %s, and nothing that was answered is sent again", async (_, fault, calls) => {
    const payment = await openBill([904_876]);
    await fault();
    await pay(payment);
    expect([shown(), payment.due, payment.choice.credit]).toEqual(["Partially paid", 650, 0]);
    expect(await reopenAt("01T08:01", "01T08:11")).toEqual([]);
    expect(await sent()).toBe(calls);
  });

  test("that the marketplace has said yes to isn't doubted when the bill can't be read", async () => {
    const payment = await openBill([904_876]);
    const late = await marketplace.lateAnswer({ path: validate }, () => void pay(payment));
    await cut("/bills");
    await late.arrived();
    await vi.waitFor(() => expect(payment.page.state).toBe("failed"));
    await mendLine();
    await payment.page.load();
    expect([shown(), await sent()]).toEqual(["Partially paid", 1]);
  });

  test("that has paid in time is a success however slowly the bill comes, and no job is read for it", { timeout: 12_000 }, async () => {
    const jobIds = (await order()).slice(0, 1);
    const payment = await openBill(jobIds);
    let paying: Promise<void> | undefined;
    const late = await marketplace.lateAnswer({ path: validate }, () => void (paying = pay(payment)));
    const readJobs = vi.spyOn(OrderDetailsRepository.prototype, "getOrderDetail");
    await marketplace.fault({ path: "/bills", waitMs: 5200 });
    await late.arrived();
    await paying;
    expect([shown(), readJobs.mock.calls]).toEqual(["Partially paid", []]);
    readJobs.mockRestore();
  });

  test("that was taken, and that the marketplace refuses, isn't lost in silence", async () => {
    const payment = await openBill([904_876]);
    await marketplace.fault({ path: validate, body: { code: 400, message: "No" } });
    void pay(payment);
    await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: PaymentFailureScreen }));
    expect([await reopenAt("01T08:01", "01T08:11"), await sent()]).toEqual([["Your order isn’t paid"], 1]);
  });

  const loseYes = () => marketplace.fault({ path: validate, fail: "drop", afterwards: true });
  test.each<[what: string, fault: () => unknown, told: string[]]>([
    ["", () => {}, []],
    [", with a yes that got lost,", loseYes, []],
    [", with no answer heard at all,", async () => [await cut(purchase, true), await loseYes()], []],
    [", as is found out after a restart,", () => cut(validate, true), [arrived]],
    [", as only its bill tells after a restart,", async () => [await cut(purchase, true), await cut(validate, true)], [arrived]],
  ])("that wasn't taken for one order, and has paid another since%s isn't called lost", async (_, fault, told) => {
    const payment = await openBill([904_876]);
    await cut(purchase);
    void pay(payment);
    await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: PaymentFailureScreen }));
    await mendLine();
    await fault();
    await pay(await openBill([905_187]));
    await mendLine();
    expect(await reopenAt("01T08:01", "01T08:11")).toEqual(told);
    const { bill } = dataOf(await new PaymentRepository().getBills({ jobIds: [905_187] }));
    expect(bill?.paid).toBe(350);
  });

  test("that is gone isn't called lost as long as a later payment may have it", async () => {
    const begin = async (id: string, jobId: number) =>
      dataOf(await beginPayment(id, { by: "credit", amount: 350, jobIds: [jobId], creditBefore: 350, isMade: true }));
    const [first, later] = [await begin("T1", 904_876), await begin("T2", 905_187)];
    await marketplace.fault({ path: validate, body: { code: 400, message: "No" }, times: 99 });
    await marketplace.fault({ path: `/customers/${nusrat.id}/settings`, body: { code: 200, message: "", settings: { credit: 0 } }, times: 99 });
    expect(await standOfPayment(first)).toEqual({ is: "unknown" });
    await finish(later);
    expect(await standOfPayment(first)).toMatchObject({ is: "not done", isLost: true });
  });

  test.each<[what: string, fault: () => unknown, told: string]>([
    ["was taken", () => {}, "৳350 have left your credit, but your order didn’t get them."],
    ["was taken without an answer", () => cut(purchase, true), "৳350 of your credit are gone, and this order didn’t get them. If they haven’t paid for something else,"],
  ])("that %s in vain lets nothing else be paid without the customer's word, and not for ever", async (_, fault, told) => {
    const payment = await openBill([904_876]);
    await fault();
    await marketplace.fault({ path: validate, body: { code: 400, message: "No" }, times: 9 });
    void pay(payment);
    await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ props: { lost: { message: expect.stringContaining(told) } } }));
    await vi.waitFor(() => expect(payment.choice.credit).toBe(0));
    await reopenAt("01T08:01");

    const clear = async () => {
      const again = await openBill([904_876]);
      return clearBill(again, nagad(again));
    };
    const payAgain = async (word?: string) => {
      const cleared = clear();
      await vi.waitFor(() => expect(shown()).toBe("Pay once more?"));
      navigator.close(navigator.top!, word);
      return cleared;
    };
    expect(await payAgain()).toBeUndefined();
    expect(await payAgain("repeat")).toMatchObject({ ok: true });
    expect(await clear()).toMatchObject({ ok: true });
  });

  test.each<[what: string, meanwhile: (jobIds: number[]) => unknown, at: string, told: string, payType?: string]>([
    ["in time", () => {}, "01T09:00", arrived],
    ["after the expert has taken cash", ([job]) => marketplace.control("orders", { job, until: "work_completed" }), "01T09:00", "Your order is paid twice", "pay_later"],
    ["after the time of the visit", () => {}, "02T10:00", "Your appointment has passed"],
    ["after the order was cancelled", ([job]) => cancel(job!), "01T09:00", "This order is cancelled"],
  ])("that reaches its order %s", async (_, meanwhile, at, told, payType) => {
    const jobIds = (await order(payType)).slice(0, 1);
    await cut(validate);
    await pay(await openBill(jobIds));
    await mendLine();
    await meanwhile(jobIds);
    expect(await reopenAt(at, at)).toEqual([told]);
  });

  test.each<[what: string, then: (payment: OrderPayment, arrive: () => Promise<unknown>) => unknown, told: string[], calls: number]>([
    ["never arrives", () => {}, ["Your payment hasn’t arrived"], 1],
    ["arrives late", (_, arrive) => arrive(), [arrived], 2],
    ["never arrives, and a second one pays", pay, [], 2],
  ])("whose call %s", async (_, then, told, calls) => {
    const payment = await openBill([904_876]);
    let arrive = async () => {};
    const undo = wrapTransport((inner) => async (request) => {
      if (request.url.includes(purchase)) arrive = async () => void (await inner(request));
      if (request.url.includes("/wallet/")) throw new TransportFailure("timeout", request);
      return inner(request);
    });
    await pay(payment);
    undo();
    await payment.page.load();
    await then(payment, arrive);
    expect(await reopenAt("01T08:01", "01T08:02", "01T08:11")).toEqual(told);
    expect(await sent()).toBe(calls);
  });

  test.each(["the keeper", "the page"])("that reaches a cancelled order is told of once when keeper and page both look, %s being first", async (first) => {
    const tell = vi.fn((_news: readonly News[]) => new Promise<void>(() => {}));
    keepUnfinished({ deeds, tell });
    const payment = await openBill([905_187]);
    await cut(validate);
    await pay(payment);
    await mendLine();
    await cancel(905_187);
    let round: Promise<void> | undefined;
    const late = await marketplace.lateAnswer({ path: "/bills" }, () => void (round = carryOn()));
    if (first === "the page") await payment.page.refresh();
    await late.arrived();
    await round;
    await payment.page.refresh();
    const isOnPage = (navigator.top!.content as any)?.type === PaidTooLateView;
    expect([tell.mock.calls.length, isOnPage]).toEqual(first === "the page" ? [0, true] : [1, false]);
  });

  test("that was spent on another phone is neither asked for nor promised", async () => {
    const [payment, ordering] = [await openBill([905_187]), await openBill([])];
    payment.choice.select({ method_name: "wallet" });
    const [repository, jobIds] = [new PaymentRepository(), [904_876]];
    const { transaction_id: transactionId = "" } = dataOf(await repository.billClear({ jobIds, method: "wallet" })).payment!;
    dataOf(await repository.purchase({ transactionId }));
    await pay(payment);
    expect(await marketplace.requests(purchase)).toHaveLength(1);
    ordering.choice.select({ method_name: "cod" });
    await ordering.page.refresh();
    await vi.waitFor(() => expect(ordering.choice).toMatchObject({ credit: 0, selectedMethodName: "cod" }));
  });

  test("that another phone spends at the very moment is refused, and not promised any more", async () => {
    const payment = await openBill([904_876]);
    await marketplace.fault({ path: purchase, body: { code: 422, message: "You have no credit." } });
    const undo = wrapTransport((inner) => async (request) => {
      const spent = { path: `/customers/${nusrat.id}/settings`, body: { code: 200, message: "", settings: { credit: 0 } }, times: 99 };
      if (request.url.includes(purchase)) await marketplace.fault(spent);
      return inner(request);
    });
    void pay(payment);
    await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: PaymentFailureScreen }));
    undo();
    await vi.waitFor(() => expect(payment.choice.credit).toBe(0));
  });

  test("that nobody knows of stays a warning when the check fails, too", async () => {
    const payment = await openBill([904_876]);
    await cut(validate);
    await pay(payment);
    await cut("/v2/payments");
    await payment.page.load();
    expect(payment.page.state).toBe("unclear");
  });
});
