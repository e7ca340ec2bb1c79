/*
 * Tests that a voucher payment left open is noticed when the customer tries to buy again. The
 * state classes are driven directly, without drawing the pages, against a test marketplace that is
 * reset before each test. What a page would have received is read from the element on top of the
 * navigator.
 */
import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { clock } from "toolkit/clock.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { nusrat } from "local_services/seed/people.ts";
import { CreditRepository } from "../../repository/credit_repository.ts";
import { dataOf } from "../../testing/data_of.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { OnlinePaymentScreenState } from "../payment/online_payment_view.tsx";
import { PaymentSuccessScreen } from "../screens.tsx";
import { PurchaseViewState } from "./purchase_view.tsx";

const navigator = NavigationUtil.navigatorKey;
const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

beforeEach(async () => {
  await marketplace.reset("2024-05-01T08:00:00");
  await marketplace.signIn(nusrat);
});

/**
 * A function, because the top page changes during a test and its props must be read anew each
 * time.
 */
const topProps = () => (navigator.top?.content as any)?.props;

/**
 * Starts over from the home page with a new state object, as after a restart, so nothing held in
 * memory by an earlier purchase screen can help.
 */
async function buy(): Promise<void> {
  const giftCard = dataOf(await new CreditRepository().getVouchers()).data!.gift_cards![0]!;
  navigator.replaceAll(null, { name: "home-page" });
  const { entry } = navigator.open("page", null, { name: "purchaseVoucher" });
  const state = new PurchaseViewState(new ViewContext(navigator, entry), { giftCard, returnTo: "toVoucherPurchase" });
  // Not awaited: buyVoucher() ends only once the pages it opened are closed, so the tests wait for
  // the page they expect instead.
  void state.buyVoucher({ method_name: "bkash" });
}

async function openGateway(): Promise<void> {
  await buy();
  await vi.waitFor(() => expect(navigator.top?.name).toBe("OnlinePaymentScreen"));
  await new OnlinePaymentScreenState(new ViewContext(navigator, navigator.top!), topProps()).initState();
}

// Both answers must end alike, because even "repeat" looks once more before it buys.
test.each(["check", "repeat"])("a voucher that was paid before a restart isn't sold again, however late the marketplace hears of it (%s)", async (choice) => {
  await openGateway();
  await fetch(`${topProps().billClearResponse.payment.link}/pay?answer=unheard`);
  await buy();
  await vi.waitFor(() => expect(topProps()?.title).toBe("Have you paid already?"));
  await marketplace.control("notices");
  navigator.close(navigator.top, choice);
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: PaymentSuccessScreen }));
  // One request in all shows that the second attempt was stopped before it reached the purchase.
  expect(await marketplace.requests("purchase-gift-card")).toHaveLength(1);
});

test("a voucher that was left unpaid a day ago can be bought", async () => {
  await openGateway();
  // 25 hours after the time set by the reset. The purchase then goes straight to the gateway,
  // without the question.
  clock.set("2024-05-02T09:00:00");
  await buy();
  await vi.waitFor(() => expect(navigator.top?.name).toBe("OnlinePaymentScreen"));
});
