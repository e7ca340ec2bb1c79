/*
 * Drives OnlinePaymentScreenState against a local marketplace by calling what its page would call,
 * then reads the navigator, the toast and the requests that came in. The first tests build the
 * state through atGateway; the table at the end starts from an OrderPayment and payByGateway, and
 * changes things while the gateway's page is open. One navigator and one marketplace serve the
 * whole run, so pages left open by one test have to be cleared by the next.
 */
import { afterAll, expect, test, vi } from "vitest";
import { toast } from "toolkit/messages.tsx";
import { somethingChanged } from "toolkit/moments.ts";
import { paymentsOf } from "toolkit/unfinished.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { nusrat } from "local_services/seed/people.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { OnlinePaymentScreen, PaymentFailureScreen, PaymentFirstSuccessView, PaymentSuccessScreen } from "../screens.tsx";
import { OrderPayment } from "./order_payment.ts";
import { type OnlinePaymentScreenProps, OnlinePaymentScreenState } from "./online_payment_view.tsx";
import { payByGateway } from "./roads/gateway.tsx";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

const deed = { kind: "voucher", giftCardId: 1 } as const;
const navigator = NavigationUtil.navigatorKey;
function atGateway(success_url: string | undefined, paid: Partial<OnlinePaymentScreenProps> = {}): OnlinePaymentScreenState {
  // Clears what the test before left open. The payment's entry is then on top, and its end shows
  // as the content that replaces it.
  navigator.replaceAll(null, { name: "home-page" });
  const { entry } = navigator.open("page", null, { name: "OnlinePaymentScreen" });
  const billClearResponse = { payment: { transaction_id: "T1", success_url, fail_url: "https://api.example/declined" } };
  const props = { billClearResponse, paymentMethodName: "online", returnTo: "toOrderPayment", dueAmount: 1500, deed, ...paid } as const;
  return new OnlinePaymentScreenState(new ViewContext(navigator, entry), props);
}

// leadsTo trims the target and asks whether anything is left before it compares. Without that, a
// blank address would be found in any page's address and end the payment.
test.each([undefined, "", " "])("without a success address (%j) no page ends the payment", async (address) => {
  expect(atGateway(address).mayNavigate("https://gateway.example/next")).toBe(true);
  expect(await marketplace.requests("/transactions/")).toHaveLength(0);
});

test("the success page stays closed, and the transaction is checked once: it has failed if the gateway declined it", async () => {
  const page = atGateway("https://api.example/paid");
  // The declined page may open, but it sets isDeclined. Without that, the check below would end in
  // doubt instead of on PaymentFailureScreen.
  expect(page.mayNavigate("https://api.example/declined")).toBe(true);
  // The queries show that an address only has to contain success_url. The second call comes while
  // the first check still runs, so isChecking turns it away and a single request goes out.
  expect(["?a=1", "?a=2"].map((query) => page.mayNavigate(`https://api.example/paid${query}`))).toEqual([false, false]);
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: PaymentFailureScreen, props: { amount: 1500 } }));
  expect(await marketplace.requests("POST /marketplace/v2/transactions/T1")).toHaveLength(1);
});

test("what the gateway calls paid, and the marketplace hasn't heard of yet, is no failure, and is paid once it has", async () => {
  const page = atGateway("https://api.example/paid");
  // Needed for the last step: initState hands lookAgain to keepFresh, and somethingChanged relies
  // on that to have the payment checked again.
  await page.initState();
  page.mayNavigate("https://api.example/paid");
  // isChecking is already true when mayNavigate returns, so this can't pass before the check has
  // ended.
  await vi.waitFor(() => expect(page.isChecking).toBe(false));
  expect(page.isUnknown).toBe(true);
  await marketplace.fault({ path: "/transactions/", body: { code: 200 } });
  // As isUnknown is set, lookAgain skips the bill and asks about the transaction straight away.
  somethingChanged();
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: PaymentSuccessScreen }));
});

test("what is paid before an inspection isn't called the whole price", async () => {
  await marketplace.fault({ path: "/transactions/", body: { code: 200 } });
  // The original_price of 0 marks the price as open though 40 is the total. With "pay_now" the end
  // is PaymentFirstSuccessView, which has to be told so.
  const payment = { bill: { total: 40, original_price: 0 }, changePaymentStatus() {} } as unknown as OrderPayment;
  atGateway("https://api.example/paid", { payment, payType: "pay_now" }).mayNavigate("https://api.example/paid");
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: PaymentFirstSuccessView, props: { amount: 40, hasOpenPrice: true } }));
});

const jobs = `/marketplace/v2/customers/${nusrat.id}/jobs`;
const token = `remember_token=${nusrat.rememberToken}`;
const cancel = () => marketplace.call("POST", `${jobs}/905187/cancel?${token}&cancel_reason=provider`);
/**
 * Pays 100 of the same order by a transaction of its own: the bill changes, while the payment on
 * the page stays unpaid.
 */
const payTheRest = async () => {
  const { payment } = await marketplace.get(`${jobs}/905187/bills/clear?${token}&payment_method=bkash&amount=100`);
  await fetch(`${payment.link}/pay`);
};
const answer = (bill: object) => marketplace.fault({ path: "/bills", body: bill });
/**
 * Nine in a row, so that a check that asks more than once still gets no answer.
 */
const noWord = () => marketplace.fault({ path: "/transactions/", fail: "drop", times: 9 });

type Meanwhile = (link: string) => unknown;
// The last column is where the customer ends up. "itself" means that the gateway's page stays as
// it was; "its doubt" and "where they have gone" are stops on the way, after which these rows,
// too, return to the bill.
test.each<[what: string, jobIds: number[], meanwhile: Meanwhile, leadsTo: "itself" | "the bill" | "its success" | "its doubt" | "where they have gone"]>([
  ["nothing", [905_187], () => {}, "itself"],
  ["nothing about several orders", [904_876, 905_187], () => {}, "itself"],
  ["a bill that can't be read", [905_187], () => answer({ code: 404, message: "No data found" }), "itself"],
  ["a bill that doesn't say what is due", [905_187], () => answer({ code: 200, message: "", bill: { paid: 0 } }), "itself"],
  ["a visit that was cancelled", [905_187], cancel, "the bill"],
  ["a visit that was cancelled, and follows its notice", [905_187], cancel, "where they have gone"],
  ["one of several that was cancelled", [904_876, 905_187], cancel, "the bill"],
  ["a part that another phone has paid", [905_187], payTheRest, "the bill"],
  ["this very payment, which has arrived", [905_187], (link) => fetch(`${link}/pay`), "its success"],
  ["another bill, while nobody can say whether this payment is the reason", [905_187], () => Promise.all([cancel(), noWord()]), "its doubt"],
])("back on the gateway's page, the customer finds %s", async (_, jobIds, meanwhile, leadsTo) => {
  await marketplace.reset("2024-05-01T08:00:00");
  await marketplace.signIn(nusrat);
  toast.dismiss();
  navigator.replaceAll(null, { name: "home-page" });
  const { entry: billPage } = navigator.open("page", null, { name: "OrderPaymentView" });
  // Loaded before anything happens, so that the payment holds the bill as it was before the
  // change.
  const payment = new OrderPayment(new ViewContext(navigator, billPage), { from: "from Home", jobIds, orderIds: [], orderCodes: [], categoryIds: [] });
  await payment.page.load();
  void payByGateway(payment, payment.confirm({ method_name: "nagad" }));
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: OnlinePaymentScreen }));
  const entry = navigator.top!;
  const { props } = entry.content as any;
  const page = new OnlinePaymentScreenState(new ViewContext(navigator, entry), props);
  await page.initState();

  await meanwhile(props.billClearResponse.payment.link);
  const bill = await marketplace.lateAnswer({ path: "/bills" }, somethingChanged);
  // Opened after the bill was asked for and before it arrives, so that lookAgain finishes under a
  // page that covers the payment.
  const notice = leadsTo === "where they have gone" ? navigator.open("page", "the visit").entry : undefined;
  await bill.arrived();
  if (notice) {
    // The request is awaited first, since isChecking is also false before the check begins.
    await vi.waitFor(async () => expect(await marketplace.requests("/transactions/")).toHaveLength(1));
    await vi.waitFor(() => expect(page.isChecking).toBe(false));
    // backToBill gives up when its page isn't seen: the notice stays on top and no toast appears.
    // Only once it is closed may the customer be led to the bill.
    expect([navigator.top, toast.current]).toEqual([notice, undefined]);
    navigator.close(notice);
  }
  if (leadsTo === "its success") await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: PaymentSuccessScreen }));
  if (leadsTo === "its doubt") {
    await vi.waitFor(() => expect(page.isUnknown).toBe(true), 7000);
    await marketplace.call("DELETE", "/_control/faults");
    // This time the marketplace answers. isOutdated is still set from the first look, so an unpaid
    // transaction now leads back to the bill instead of into doubt again.
    somethingChanged();
  }
  if (leadsTo === "itself") expect([navigator.top, page.isChecking, page.isUnknown]).toEqual([entry, false, false]);
  const isToBeChecked = leadsTo !== "itself" && leadsTo !== "its success";
  if (isToBeChecked) await vi.waitFor(() => expect(navigator.top).toBe(billPage));
  expect(toast.current?.text).toBe(isToBeChecked ? "Your bill has changed. Please check it again." : undefined);
  // They may have paid a second before.
  expect(await paymentsOf(jobIds)).toHaveLength(leadsTo === "its success" ? 0 : 1);
}, 15_000);
