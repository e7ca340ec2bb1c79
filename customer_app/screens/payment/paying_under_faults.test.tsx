import type { ReactElement } from "react";
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import type { Entry } from "toolkit/navigator.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { nusrat } from "local_services/seed/people.ts";
import { dice } from "toolkit/testing/dice.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { OnlinePaymentScreen, PartialPaymentView, PaymentFailureScreen, PaymentSuccessScreen } from "../screens.tsx";
import { OnlinePaymentScreenState } from "./online_payment_view.tsx";
import { OrderPaymentViewState } from "./order_payment_view.tsx";
import { PartialPaymentViewState } from "./partial_payment_view.tsx";

vi.mock("toolkit/clock.ts", async (original) => ({ ...(await original<object>()), wait: async () => {} }));

const navigator = NavigationUtil.navigatorKey;
let marketplace: Marketplace;
beforeAll(async () => void (marketplace = await Marketplace.start()));
afterAll(() => marketplace.close());

const jobs = [904_876, 905_187];
const faulty = ["/transactions/", "/wallet/purchase", "/wallet/validate", "/bills/clear", "/bills", "/settings"];

/** What is wrong about the bills: nothing, when each is paid to the taka. */
async function misbilled(jobIds: number[]): Promise<string[]> {
  const bills = jobIds.map(async (id) => {
    const path = `/marketplace/v2/customers/${nusrat.id}/jobs/${id}/bills?remember_token=${nusrat.rememberToken}`;
    const { total, paid } = (await marketplace.get(path)).bill;
    return paid === total ? [] : [`${paid} of ${total} paid for ${id}`];
  });
  return (await Promise.all(bills)).flat();
}

/** Money that was taken and that the marketplace hasn't heard of is on the bill after this. */
async function hearOfEverything(): Promise<void> {
  await marketplace.call("DELETE", "/_control/faults");
  for (const { method, path } of await marketplace.requests("/pages/gateway")) {
    const transaction = path.split("/")[3];
    if (method === "GET") await marketplace.call("POST", `/marketplace/v2/transactions/${transaction}`);
  }
  for (const { body } of await marketplace.requests("/wallet/purchase")) {
    await marketplace.call("POST", "/marketplace/v2/wallet/validate", { transaction_id: body.transaction_id });
  }
}

/** Somebody impatient on a bad network, who goes on until the app says that the bill is paid. */
async function payImpatiently(seed: number, jobIds: number[]): Promise<string> {
  const { chance, oneOf } = dice(seed);
  await marketplace.reset("2024-05-01T08:00:00");
  await marketplace.signIn(nusrat);
  navigator.replaceAll(null, { name: "home-page" });
  const { entry: home } = navigator.open("page", null, { name: "OrderPaymentView" });
  const screen = new OrderPaymentViewState(new ViewContext(navigator, home), { from: "from Home", jobIds, categoryIds: [7] });
  const { payment } = screen;
  screen.initState();

  const gateways = new Map<Entry, OnlinePaymentScreenState>();
  const atGateway = async (entry: Entry, { props }: ReactElement<any>) => {
    const page = gateways.get(entry) ?? new OnlinePaymentScreenState(new ViewContext(navigator, entry), props);
    gateways.set(entry, page);
    const { link, success_url } = props.billClearResponse.payment;
    const way = new URL(link).pathname;
    await marketplace.call("GET", `${way}/${chance(0.8) ? `pay?notice=${oneOf(["late", "now"])}` : "decline"}`).catch(() => {});
    if (chance(0.3)) return page.leave();
    page.mayNavigate(`${success_url}?a=1`);
    if (chance(0.4)) page.mayNavigate(`${success_url}?a=2`);
    await vi.waitFor(() => expect(page.isChecking).toBe(false), 5000);
    if (page.isUnknown && chance(0.5)) page.leave();
  };

  for (let step = 0; step < 60; step++) {
    const top = navigator.top!;
    const content = top.content as ReactElement<any> | null;
    if (top === home) {
      await vi.waitFor(() => expect(payment.isLoading && navigator.top === home).toBe(false), 5000);
      if (payment.screenState !== ScreenStates.HAS_DATA) await payment.load();
      if (navigator.top !== home || payment.screenState !== ScreenStates.HAS_DATA) continue;
      if (payment.due <= 0) return "paid";
      for (let faults = oneOf([0, 1, 2]); faults > 0; faults--) {
        await marketplace.control("faults", { path: oneOf(faulty), fail: "drop", afterwards: chance(0.6), times: oneOf([1, 2, 4]) });
      }
      // Some bills may be paid in parts.
      if (chance(0.4)) payment.bill = { ...payment.bill, is_partial_payable: true };
      const { onlinePaymentMethods, creditPayment } = payment.choice;
      screen.onPaymentSelected(oneOf([creditPayment!, ...onlinePaymentMethods.filter(({ asset }) => asset !== "emi")]));
      for (let taps = oneOf([1, 2, 3]); taps > 0; taps--) void screen.onPay();
      await vi.waitFor(() => expect(payment.isLoading && navigator.top === home).toBe(false), 5000);
    } else if (content?.type === OnlinePaymentScreen) await atGateway(top, content);
    else if (content?.type === PartialPaymentView) {
      const part = new PartialPaymentViewState(new ViewContext(navigator, top), payment);
      part.onTyped(oneOf(["৳100", "৳900", "৳9999"]));
      void part.proceed();
      await vi.waitFor(() => expect(navigator.top?.kind).not.toBe("loader"), 5000);
      if (navigator.top === top) part.change();
    } else if (content?.type === PaymentSuccessScreen) {
      if (!(await misbilled(jobIds)).length) return "paid";
      navigator.popUntil("OrderPaymentView");
    } else {
      if (top.kind === "page") expect(content?.type).toBe(PaymentFailureScreen);
      navigator.close(top);
    }
  }
  return "never paid";
}

test("whatever is tapped, lost, late or answered twice, bills are paid once", { timeout: 120_000 }, async () => {
  for (let seed = 1; seed <= 25; seed++) {
    const jobIds = jobs.slice(0, 1 + (seed % 2));
    const outcome = await payImpatiently(seed, jobIds);
    await hearOfEverything();
    expect({ seed, outcome, misbilled: await misbilled(jobIds) }).toEqual({ seed, outcome: "paid", misbilled: [] });
  }
});
