/*
 * Drives wallet payments against a test marketplace that is started once and reset before each
 * test, with the wallet's own payment call replaced by a mock. The mock's result stands for the
 * wallet's answer, and `takeMoney` adds the unfinished "money" deed that a real departure of money
 * would leave behind. What `keepUnfinished` is given then decides how that deed ends. The tests
 * read the outcome from the page's state, the payment's status and the entry on top of the shared
 * navigator, which `openPayment` sets up afresh.
 */
import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { keepUnfinished, lostFor, paymentsOf, type Stand, Unfinished } from "toolkit/unfinished.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { payOrderFromWallet } from "zelvo_pay_sdk/index.ts";
import { nusrat } from "local_services/seed/people.ts";
import { Marketplace } from "../../../testing/marketplace.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { PaymentFailureScreen } from "../../screens.tsx";
import { OrderPayment } from "../order_payment.ts";
import { whyNotNow } from "../why_not_now.ts";
import { payByWallet } from "./wallet.tsx";

// Pauses made through `wait` end at once here, while the rest of the clock module stays real.
vi.mock("toolkit/clock.ts", async (original) => ({ ...(await original<object>()), wait: async () => {} }));
vi.mock("zelvo_pay_sdk/index.ts", async (original) => ({ ...(await original<object>()), payOrderFromWallet: vi.fn() }));

const navigator = NavigationUtil.navigatorKey;
const fromWallet = vi.mocked(payOrderFromWallet);
const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(async () => {
  await marketplace.reset("2024-05-01T08:00:00");
  await marketplace.signIn(nusrat);
  // Drops the calls and the behaviour left by the test before, so that `toHaveBeenCalledTimes`
  // counts one test's payments only.
  fromWallet.mockReset();
});

/**
 * The job id is the one `openPayment` uses, which ties this deed to the order being paid.
 */
const takeMoney = () => new Unfinished("money").begin({ kind: "pay", amount: 1000, account: "Zelvo", wallet: "hers", jobIds: [904_876] });

async function openPayment(): Promise<OrderPayment> {
  // The home page lies below the payment's page, so going back or closing a page has somewhere to
  // land.
  navigator.replaceAll(null, { name: "home-page" });
  const context = new ViewContext(navigator, navigator.open("page", null, { name: "OrderPaymentView" }).entry);
  const payment = new OrderPayment(context, { from: "from Home", jobIds: [904_876], orderIds: [], orderCodes: [], categoryIds: [7] });
  await payment.page.load();
  return payment;
}

/**
 * Confirms anew at each call, so a second `pay` goes by the bill that the payment holds at that
 * moment.
 */
const wallet = (payment: OrderPayment) => payment.confirm({ method_name: "zelvo_pay" });
const pay = (payment: OrderPayment) => payByWallet(payment, wallet(payment));

test("money that the marketplace hasn't heard of holds back every other payment until it has", async () => {
  const payment = await openPayment();
  const carryOn = vi.fn(async (): Promise<Stand> => ({ is: "unknown" }));
  keepUnfinished({ deeds: { money: async () => ({ carryOn }) }, tell: async () => {} });
  // Money is under way, yet the wallet's answer is undefined: the case in which nobody can tell
  // whether it was paid.
  fromWallet.mockImplementation(async () => void (await takeMoney()));
  await payment.page.act(() => pay(payment));
  // The due amount travels as text with a decimal, so 1000 is expected as "1000.0".
  expect(fromWallet).toHaveBeenCalledWith(payment.context, expect.objectContaining({ zelvoMerchantNumber: "8801811000333" }), "1000.0", expect.objectContaining({ mayGo: expect.any(Function) }));
  expect(payment.page.state).toBe("unclear");
  // The second try must end before the wallet is asked, which is why the count stays at one.
  await payment.page.act(() => pay(payment));
  expect(fromWallet).toHaveBeenCalledTimes(1);

  carryOn.mockResolvedValue({ is: "done" });
  await payment.page.load();
  expect(payment).toMatchObject({ page: { state: "ready" }, paymentStatus: "OrderPaymentStatus.paymentSuccess" });
});

test("who checks again and may pay hears where the money is that didn't arrive", async () => {
  const payment = await openPayment();
  const news = { message: "The money is in your wallet." };
  const tell = vi.fn(async () => {});
  keepUnfinished({ deeds: { money: async () => ({ carryOn: async () => ({ is: "not done", news }) }) }, tell, pausesMs: [0] });
  await takeMoney();
  await payment.page.load();
  expect(payment.page.state).toBe("ready");
  await vi.waitFor(() => expect(tell).toHaveBeenCalledWith([news]));
});

test("a payment that the marketplace doesn't accept has failed; one that was never made may be made again", async () => {
  const payment = await openPayment();
  fromWallet.mockResolvedValue(undefined);
  await pay(payment);
  expect(payment.paymentStatus).toBe("OrderPaymentStatus.paymentCancelled");
  fromWallet.mockResolvedValue(false);
  // Not awaited, because `payByWallet` waits for `showFailed`, and only the screen that this opens
  // matters here. No deed was begun, so there is no stand to look up and the failure is shown
  // directly.
  void pay(payment);
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: PaymentFailureScreen }));
});

test("a payment that the marketplace names no transaction for can't be initiated", async () => {
  const payment = await openPayment();
  // The reply is a success with an empty payment, so `payByWallet` stops at the absent transaction
  // id.
  await marketplace.fault({ path: "clear-with-zelvoPay", body: { code: 200, message: "Successful", payment: {} } });
  await pay(payment);
  expect(fromWallet).not.toHaveBeenCalled();
  expect(navigator.top?.content).toMatchObject({ props: { title: "Payment can't be initiated now!" } });
});

/** At the page that tells of it. */
async function loseMoney(): Promise<OrderPayment> {
  const payment = await openPayment();
  const lost: Stand = { is: "not done", isLost: true, news: { message: "Your order didn’t get it." } };
  keepUnfinished({ deeds: { money: async () => ({ carryOn: async () => lost }) }, tell: async () => {} });
  // Begins the deed and then answers false, the one answer that makes `payByWallet` look up where
  // the money stands.
  fromWallet.mockImplementation(async () => !(await takeMoney()));
  void payment.page.act(() => pay(payment));
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: PaymentFailureScreen, props: { lost: lost.news } }));
  return payment;
}

test("money that the marketplace refuses is told of, and nothing more leaves unasked", async () => {
  const payment = await loseMoney();
  // Closing the failure page lets the first payment come to its end. The next one meets the
  // recorded loss in `begin`, which asks before the wallet is called again.
  navigator.close(navigator.top);
  await vi.waitFor(() => expect(payment.page.state).toBe("ready"));
  void payment.page.act(() => pay(payment));
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ props: { title: "Pay once more?", message: "Your order didn’t get it." } }));
  expect(fromWallet).toHaveBeenCalledTimes(1);
});

test("who goes home from the page that tells of lost money has heard of it", async () => {
  await loseMoney();
  // Leaves without closing the failure page itself. The deed must still be settled: no open
  // payment remains, and one loss is on record.
  navigator.replaceAll(null);
  await vi.waitFor(async () => expect([await paymentsOf([904_876]), await lostFor([904_876])]).toMatchObject([[], [{}]]));
});

test("the looks at the bill before a payment are waited for however slow the line is, and hold nobody", async () => {
  const payment = await openPayment();
  const bills = await payment.repository.getBills(payment);
  const reading = vi.spyOn(payment.repository, "getBills");
  let answer: (reply: typeof bills) => void = () => {};
  // The first reading waits for `answer`, the second never ends, and later ones reach the real
  // repository again.
  reading.mockReturnValueOnce(new Promise((resolve) => (answer = resolve))).mockReturnValueOnce(new Promise(() => {}));
  // Only `setTimeout` is faked, so ten seconds of waiting pass at once. A time limit on the
  // reading would show itself as an objection.
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  const objection = whyNotNow(payment, wallet(payment));
  await vi.advanceTimersByTimeAsync(10_000);
  vi.useRealTimers();
  answer(bills);
  expect(await objection).toBeUndefined();

  const paying = payment.page.act(() => pay(payment));
  await vi.waitFor(() => expect(reading).toHaveBeenCalledTimes(2));
  // Going back must free the page from the reading that never ends, after which a third try gets
  // through to the wallet.
  await navigator.back();
  await paying;
  expect([navigator.top, payment.page.state]).toEqual([payment.context.entry, "ready"]);
  await payment.page.act(() => pay(payment));
  expect(fromWallet).toHaveBeenCalledTimes(1);
});
