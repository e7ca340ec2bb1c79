import { afterAll, expect, test, vi } from "vitest";
import { somethingChanged } from "toolkit/moments.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { PaymentFailureScreen, PaymentFirstSuccessView, PaymentSuccessScreen } from "../screens.tsx";
import type { OrderPayment } from "./order_payment.ts";
import { type OnlinePaymentScreenProps, OnlinePaymentScreenState } from "./online_payment_view.tsx";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

const deed = { kind: "voucher", giftCardId: 1 } as const;
const navigator = NavigationUtil.navigatorKey;
function atGateway(success_url: string | undefined, paid: Partial<OnlinePaymentScreenProps> = {}): OnlinePaymentScreenState {
  navigator.replaceAll(null, { name: "home-page" });
  const { entry } = navigator.open("page", null, { name: "OnlinePaymentScreen" });
  const billClearResponse = { payment: { transaction_id: "T1", success_url, fail_url: "https://api.example/declined" } };
  const props = { billClearResponse, paymentMethodName: "online", returnTo: "toOrderPayment", dueAmount: 1500, deed, ...paid } as const;
  return new OnlinePaymentScreenState(new ViewContext(navigator, entry), props);
}

test.each([undefined, "", " "])("without a success address (%j) no page ends the payment", async (address) => {
  expect(atGateway(address).mayNavigate("https://gateway.example/next")).toBe(true);
  expect(await marketplace.requests("/transactions/")).toHaveLength(0);
});

test("the success page stays closed, and the transaction is checked once: it has failed if the gateway declined it", async () => {
  const page = atGateway("https://api.example/paid");
  expect(page.mayNavigate("https://api.example/declined")).toBe(true);
  expect(["?a=1", "?a=2"].map((query) => page.mayNavigate(`https://api.example/paid${query}`))).toEqual([false, false]);
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: PaymentFailureScreen, props: { amount: 1500 } }));
  expect(await marketplace.requests("POST /marketplace/v2/transactions/T1")).toHaveLength(1);
});

test("what the gateway calls paid, and the marketplace hasn't heard of yet, is no failure, and is paid once it has", async () => {
  const page = atGateway("https://api.example/paid");
  await page.initState();
  page.mayNavigate("https://api.example/paid");
  await vi.waitFor(() => expect(page.isChecking).toBe(false));
  expect(page.isUnknown).toBe(true);
  await marketplace.fault({ path: "/transactions/", body: { code: 200 } });
  somethingChanged();
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: PaymentSuccessScreen }));
});

test("what is paid before an inspection isn't called the whole price", async () => {
  await marketplace.fault({ path: "/transactions/", body: { code: 200 } });
  const payment = { bill: { total: 40, original_price: 0 }, changePaymentStatus() {} } as unknown as OrderPayment;
  atGateway("https://api.example/paid", { payment, payType: "pay_now" }).mayNavigate("https://api.example/paid");
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: PaymentFirstSuccessView, props: { amount: 40, hasOpenPrice: true } }));
});
