/*
 * Tries the recharge controller against local services that can be told to fail. The tests drive
 * it without its screens: they fill in a visit, let its road check, review and confirm, and then
 * look at the navigator and at the requests that arrived. Services are shared by the tests and
 * reset before each, while navigators and visits are made anew.
 */
import { afterAll, beforeEach, expect, test } from "vitest";
import { Navigator } from "toolkit/navigator.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { nusratsWallet } from "local_services/wallet/wallets.ts";
import { roadUnderFaults } from "../../testing/road_under_faults.tsx";
import { WalletServices } from "../../testing/wallet_services.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { TopUpController } from "./top_up_controller.tsx";
import { TopUpSuccess } from "./top_up_success.tsx";

const services = await WalletServices.start();
afterAll(() => services.close());
// The reset comes first: the sign-in has to happen on services that are already fresh.
beforeEach(async () => {
  await services.reset();
  await services.signIn(nusratsWallet);
});

/**
 * Has prepaid connections and no postpaid ones, which the test of connection types relies on.
 */
const operator = { id: 3, name: "Banglalink", is_prepaid_available: 1, is_postpaid_available: 0 };

/**
 * The operator has to come before the type and the amount, as choosing one empties both.
 */
function fill(visit: TopUpController): void {
  visit.chooseReceiver({ name: "Tanvir", number: "+880 1911-223344" });
  visit.chooseOperator(operator);
  visit.updateSelectedTypeValue("prepaid");
  visit.setAmount("50");
}

test("a recharge that was refused first is for one phone, once", async () => {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const visit = new TopUpController(new ViewContext(navigator, navigator.open("page", "first").entry));
  fill(visit);
  const pay = async () => {
    visit.road.setPin(nusratsWallet.pin);
    await visit.road.goToReview();
  };
  await services.control("faults", { path: "config/aml", body: { payload: { data: { ResponseCode: 101, ResponseDescription: "Low balance" } } } });
  // Not awaited: the refusal opens a dialog, which the test itself has to close before it goes on.
  void pay();
  await expect.poll(() => navigator.top?.kind).toBe("dialog");
  await navigator.back();
  // The charge check never sees the PIN, so a refusal there leaves it in place.
  expect(visit.road.pin).toBe(nusratsWallet.pin);
  await pay();
  await visit.road.confirm();
  // The default makes a missing request fail at the comparison of `Items` below, not while it is
  // taken apart. A second request would land in `more`.
  const [{ body } = { body: {} }, ...more] = await services.requests("ctpupsapi/recharge");
  expect(more).toHaveLength(0);
  // "+880 1911-223344" has become "8801911223344", the typed "50" a number, and the operator's id
  // 3 a text.
  expect(body.Items).toEqual([{ topup_mobile_no: "8801911223344", amount: 50, vendor_id: "3", connection_type: "prepaid" }]);
});

// The columns: the case, the PIN, what the service is made to answer, the message, and how many
// pages stay above the home page. With 0 the customer is back at home, with 1 still in the visit.
test.each([
  ["its PIN is wrong", "111111", {}, "Failed to recharge mobile\nYour PIN is wrong.", 1],
  ["it was refused, and no more", nusratsWallet.pin, { status: 400 }, "Failed to recharge mobile", 1],
  ["another phone has the wallet", nusratsWallet.pin, { status: 401 }, "Session Expired Please Login", 0],
])("a recharge says that %s, and never sends the same PIN again", async (_, pin, fault, message, pagesLeft) => {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  navigator.open("page", "home", { name: "zelvoPayHome" });
  const visit = new TopUpController(new ViewContext(navigator, navigator.open("page", "first").entry));
  fill(visit);
  visit.road.setPin(pin);
  await visit.road.goToReview();
  await services.control("faults", { path: "ctpupsapi/recharge", ...fault });
  void visit.road.confirm();
  await expect.poll(() => navigator.top?.content).toMatchObject({ props: { message } });
  navigator.close(navigator.top, true);
  await expect.poll(() => navigator.entries.length).toBe(1 + pagesLeft);
  // The refusal has emptied the PIN, so confirming again must send nothing: the count of requests
  // stays at 1.
  await visit.road.confirm();
  expect([visit.road.pin, (await services.requests("ctpupsapi/recharge")).length]).toEqual(["", 1]);
});

test("operators that could not be loaded can be asked for again", async () => {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const visit = new TopUpController(new ViewContext(navigator, navigator.open("page", "first").entry));
  await services.control("faults", { path: "operator-list", status: 503 });
  // Ends only after the dialog is closed and the list has been read again, so it is awaited last.
  const reading = visit.initState();
  await expect.poll(() => navigator.top?.kind).toBe("dialog");
  navigator.close(navigator.top, true);
  await reading;
  expect(visit.operatorList).toHaveLength(6);
});

test("each operator is asked for its own kind of connection", () => {
  const navigator = new Navigator();
  const visit = new TopUpController(new ViewContext(navigator, navigator.open("page", "first").entry));
  fill(visit);
  visit.updateSelectedTypeValue("postpaid");
  // This operator has no postpaid connections: the earlier choice stands.
  expect(visit.connectionType).toBe("prepaid");
  visit.chooseOperator({ ...operator, id: 6 });
  // Even the same kinds of connection must be chosen again after another operator is picked.
  expect(visit.connectionType).toBeUndefined();
});

// A recharge of 50 takes 50 out of the wallet, hence the change of -50.
test("a phone is recharged once or not at all, and the customer is told which", { timeout: 60_000 }, () =>
  roadUnderFaults({
    services,
    pin: nusratsWallet.pin,
    wallet: nusratsWallet.msisdn,
    changes: -50,
    receipt: TopUpSuccess,
    begin(context) {
      const visit = new TopUpController(context);
      fill(visit);
      return visit.road;
    },
  }),
);
