import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { ViewContext } from "toolkit/view_state.ts";
import { payOrderFromWallet } from "zelvo_pay_sdk/index.ts";
import { nusrat } from "local_services/seed/people.ts";
import { Marketplace } from "../../../testing/marketplace.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { ScreenStates } from "../../../utils/screen_states_enum.ts";
import { PaymentFailureScreen } from "../../screens.tsx";
import { OrderPayment } from "../order_payment.ts";
import { payByWallet } from "./wallet.tsx";

vi.mock("toolkit/clock.ts", async (original) => ({ ...(await original<object>()), wait: async () => {} }));
vi.mock("zelvo_pay_sdk/index.ts", async (original) => ({ ...(await original<object>()), payOrderFromWallet: vi.fn() }));

const navigator = NavigationUtil.navigatorKey;
const fromWallet = vi.mocked(payOrderFromWallet);
let marketplace: Marketplace;
beforeAll(async () => void (marketplace = await Marketplace.start()));
afterAll(() => marketplace.close());
beforeEach(async () => {
  await marketplace.reset("2024-05-01T08:00:00");
  await marketplace.signIn(nusrat);
  fromWallet.mockReset();
});

async function openPayment(): Promise<OrderPayment> {
  navigator.replaceAll(null, { name: "home-page" });
  const context = new ViewContext(navigator, navigator.open("page", null, { name: "OrderPaymentView" }).entry);
  const payment = new OrderPayment(context, { from: "from Home", jobIds: [904_876], orderIds: [], orderCodes: [], categoryIds: [7] });
  await payment.load();
  return payment;
}

test("money that the marketplace hasn't confirmed holds back every other payment until it has", async () => {
  const payment = await openPayment();
  const validate = vi.fn(async (): Promise<boolean | undefined> => undefined);
  fromWallet.mockResolvedValue({ success: false, validate });
  await payByWallet(payment);
  expect(fromWallet).toHaveBeenCalledWith(payment.context, expect.objectContaining({ zelvoMerchantNumber: "8801811000333" }), "1000.0", expect.any(Function));
  expect(payment.screenState).toBe(ScreenStates.ON_ERROR);
  await payByWallet(payment);
  expect(fromWallet).toHaveBeenCalledTimes(1);

  validate.mockResolvedValue(true);
  await payment.load();
  expect(payment).toMatchObject({ screenState: ScreenStates.HAS_DATA, paymentStatus: "OrderPaymentStatus.paymentSuccess" });
});

test("a payment that the marketplace doesn't accept has failed; one that was never made may be made again", async () => {
  const payment = await openPayment();
  fromWallet.mockResolvedValue(undefined);
  await payByWallet(payment);
  expect(payment.paymentStatus).toBe("OrderPaymentStatus.paymentCancelled");
  fromWallet.mockResolvedValue({ success: false, validate: async () => false });
  void payByWallet(payment);
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: PaymentFailureScreen }));
});

test("a payment is told of once, though its page comes back before the wallet's answer", async () => {
  const payment = await openPayment();
  const readBill = vi.spyOn(payment.repository, "getBills");
  fromWallet.mockImplementation(async () => {
    payment.returned();
    return { success: true, validate: async () => true };
  });
  await payByWallet(payment);
  // Waits for whatever the way back has begun.
  await payment.act(async () => {});
  // Before and after it.
  expect(readBill).toHaveBeenCalledTimes(2);
});

test("the last look at the bill holds nobody under the loader of a payment for long", async () => {
  const payment = await openPayment();
  vi.spyOn(payment.repository, "getBills").mockReturnValue(new Promise(() => {}));
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  const objection = payment.whyNotNow();
  await vi.advanceTimersByTimeAsync(10_000);
  vi.useRealTimers();
  expect(await objection).toBe("The service did not answer in time");
});
