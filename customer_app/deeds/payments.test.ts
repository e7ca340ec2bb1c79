import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { clock } from "toolkit/clock.ts";
import { toast } from "toolkit/messages.tsx";
import { carryOn, waive } from "toolkit/unfinished.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { nusrat } from "local_services/seed/people.ts";
import { PaymentRepository } from "../repository/payment_repository.ts";
import { OrderPayment } from "../screens/payment/order_payment.ts";
import { PaidTooLateView } from "../screens/screens.tsx";
import { dataOf } from "../testing/data_of.ts";
import { Marketplace } from "../testing/marketplace.ts";
import { NavigationUtil } from "../utils/navigation_util.tsx";
import { beginPayment, carryOn as standOfPayment } from "./payments.ts";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(async () => {
  await marketplace.reset("2024-05-01T08:00:00");
  await marketplace.signIn(nusrat);
});

test("whoever has paid beside a payment that arrives after all hears that the order is paid twice", async () => {
  const navigator = NavigationUtil.navigatorKey;
  navigator.replaceAll(null, { name: "home-page" });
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
  const unpaid = dataOf(await repository.getBillAndUnpaid({ jobIds })).unpaid.map(({ id }) => id!);
  const { transaction_id, link } = dataOf(await repository.billClear({ jobIds, method: "nagad" })).payment!;
  return { jobIds, link, payment: dataOf(await beginPayment(transaction_id!, { by: "gateway", amount: 1410, jobIds, unpaid })) };
}

async function pass(now: string): Promise<void> {
  clock.set(now);
  await marketplace.control("clock", { now });
}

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
  const navigator = NavigationUtil.navigatorKey;
  const context = new ViewContext(navigator, navigator.open("page", null, { name: "OrderPaymentView" }).entry);
  await new OrderPayment(context, { from: "from Home", jobIds, orderIds: [], orderCodes: [], categoryIds: [7] }).load();
  expect(navigator.top?.content).toMatchObject({ type: PaidTooLateView, props: { toDo: { button: "Choose another time" } } });
});
