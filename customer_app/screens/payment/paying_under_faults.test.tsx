import { AsyncLocalStorage } from "node:async_hooks";
import type { ReactElement } from "react";
import { afterAll, expect, test, vi } from "vitest";
import { clock } from "toolkit/clock.ts";
import { wrapTransport } from "toolkit/http.ts";
import type { Entry } from "toolkit/navigator.ts";
import { endSession } from "toolkit/session.ts";
import { MessageSheet } from "toolkit/ui/message_sheet.tsx";
import { carryOn } from "toolkit/unfinished.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { nusrat, tanvir } from "local_services/seed/people.ts";
import { type Dice, dice } from "toolkit/testing/dice.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { OnlinePaymentScreen, PartialPaymentView, PaymentFailureScreen, PaymentSuccessScreen } from "../screens.tsx";
import { OnlinePaymentScreenState } from "./online_payment_view.tsx";
import { OrderPaymentViewState } from "./order_payment_view.tsx";
import { PartialPaymentViewState } from "./partial_payment_view.tsx";

vi.mock("toolkit/clock.ts", async (original) => ({ ...(await original<object>()), wait: async () => {} }));

const navigator = NavigationUtil.navigatorKey;
const marketplace = await Marketplace.start();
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

/** The app from one start to the next. What an earlier one has begun goes no further than its last request. */
const run = new AsyncLocalStorage<object>();
let running: object | undefined;
const dead = () => new Promise<never>(() => {});
wrapTransport((inner) => async (request) => {
  const own = run.getStore();
  if (own !== running) return dead();
  const reply = await inner(request).catch((error) => (own === running ? Promise.reject(error) : dead()));
  return own === running ? reply : dead();
});

/** Money that was taken and that the marketplace hasn't heard of is on the bill after this. */
async function hearOfEverything(): Promise<void> {
  await marketplace.call("DELETE", "/_control/faults");
  await marketplace.control("notices");
  for (const { body } of await marketplace.requests("/wallet/purchase")) {
    await marketplace.call("POST", "/marketplace/v2/wallet/validate", { transaction_id: body.transaction_id });
  }
}

/** Somebody impatient on a bad network, who goes on until the app says that the bill is paid. */
class Payer {
  private readonly dice: Dice;
  private readonly jobIds: number[];
  private readonly gateways = new Map<Entry, OnlinePaymentScreenState>();
  private readonly parts = new Map<Entry, PartialPaymentViewState>();
  private home!: Entry;
  private screen!: OrderPaymentViewState;
  /** Money has left for a gateway, whatever the app says. */
  private hasPaidUnheard = false;
  /** From then on something may be on its way, and no other phone pays what this one has paid already. */
  private hasTapped = false;

  constructor(dice: Dice, jobIds: number[]) {
    this.dice = dice;
    this.jobIds = jobIds;
  }

  /** The app is opened on the bill; before, it may be killed at any moment. */
  start(): void {
    navigator.replaceAll(null, { name: "home-page" });
    this.home = navigator.open("page", null, { name: "OrderPaymentView" }).entry;
    const context = new ViewContext(navigator, this.home);
    this.screen = new OrderPaymentViewState(context, { from: "from Home", jobIds: this.jobIds, categoryIds: [7] });
    this.screen.initState();
    if (this.dice.chance(0.5)) void carryOn();
  }

  /** True when the app says that all is paid. */
  async step(): Promise<boolean> {
    const top = navigator.top!;
    const content = top.content as ReactElement<any> | null;
    if (top === this.home) return this.atBill();
    if (top.kind === "loader") await vi.waitFor(() => expect(navigator.top).not.toBe(top), 5000);
    else if (content?.type === OnlinePaymentScreen) await this.atGateway(top, content);
    else if (content?.type === PartialPaymentView) await this.atPart(top, content);
    else if (content?.type === MessageSheet && content.props.title === "Have you paid already?") await this.answerHonestly(top);
    else if (content?.type === PaymentSuccessScreen) {
      if (!(await misbilled(this.jobIds)).length) return true;
      navigator.popUntil("OrderPaymentView");
    } else {
      if (top.kind === "page") expect(content?.type).toBe(PaymentFailureScreen);
      navigator.close(top);
    }
    return false;
  }

  /** Also ends when something else opens, and when the app is killed: see `payImpatiently`. */
  private settled(entry: Entry): Promise<void> {
    return vi.waitFor(() => expect(["reading", "acting"].includes(this.screen.payment.page.state) && navigator.top === entry).toBe(false), 5000);
  }

  private async atBill(): Promise<boolean> {
    const { dice, screen, home } = this;
    const { payment } = screen;
    await this.settled(home);
    if (payment.page.screenState !== ScreenStates.HAS_DATA) await payment.page.load();
    if (navigator.top !== home || payment.page.screenState !== ScreenStates.HAS_DATA) return false;
    if (payment.due <= 0) return true;
    for (let faults = dice.oneOf([0, 1, 2]); faults > 0; faults--) {
      const times = dice.oneOf([1, 2, 4]);
      await marketplace.control("faults", { path: dice.oneOf(faulty), fail: "drop", afterwards: dice.chance(0.6), times });
    }
    // Some bills may be paid in parts.
    if (dice.chance(0.4)) payment.bill = { ...payment.bill, is_partial_payable: true };
    if (!this.hasTapped && dice.chance(0.4)) await this.payOnOtherPhone();
    this.hasTapped = true;
    const { onlinePaymentMethods, creditPayment } = payment.choice;
    screen.onPaymentSelected(dice.oneOf([creditPayment!, ...onlinePaymentMethods.filter(({ asset }) => asset !== "emi")]));
    for (let taps = dice.oneOf([1, 2, 3]); taps > 0; taps--) void screen.onPay();
    if (dice.chance(0.8)) await this.settled(home);
    return false;
  }

  /** A part of the bill, while this phone goes on showing what was due before. */
  private async payOnOtherPhone(): Promise<void> {
    const path = `/marketplace/v2/customers/${nusrat.id}/jobs/${this.dice.oneOf(this.jobIds)}/bills/clear`;
    const query = `remember_token=${nusrat.rememberToken}&payment_method=bkash&amount=50`;
    const cleared = await marketplace.get(`${path}?${query}`).catch(() => undefined);
    if (cleared?.payment) await marketplace.call("GET", `${new URL(cleared.payment.link).pathname}/pay?notice=now`).catch(() => {});
  }

  private async atPart(top: Entry, { props: { method } }: ReactElement<any>): Promise<void> {
    const part = this.parts.get(top) ?? new PartialPaymentViewState(new ViewContext(navigator, top), this.screen.payment, method);
    this.parts.set(top, part);
    part.onTyped(part.read(this.dice.oneOf(["৳100", "৳900", "৳9999"])));
    void part.proceed();
    await vi.waitFor(() => expect(navigator.top?.kind).not.toBe("loader"), 5000);
    if (navigator.top === top) part.change();
  }

  private async atGateway(entry: Entry, { props }: ReactElement<any>): Promise<void> {
    const { chance, oneOf } = this.dice;
    const page = this.gateways.get(entry) ?? new OnlinePaymentScreenState(new ViewContext(navigator, entry), props);
    const isNew = !this.gateways.has(entry);
    if (isNew) await page.initState();
    this.gateways.set(entry, page);
    const { link, success_url, fail_url } = props.billClearResponse.payment;
    const way = new URL(link).pathname;
    if (isNew && chance(0.8)) {
      const how = oneOf(["notice=now", "notice=none", "answer=unheard"]);
      await marketplace.call("GET", `${way}/pay?${how}`).catch(() => {});
      this.hasPaidUnheard ||= how === "answer=unheard";
    } else if (isNew && chance(0.5)) {
      await marketplace.call("GET", `${way}/failure`).catch(() => {});
      page.mayNavigate(fail_url);
    }
    if (chance(0.3)) return page.leave();
    page.mayNavigate(`${success_url}?a=1`);
    if (chance(0.4)) page.mayNavigate(`${success_url}?a=2`);
    await vi.waitFor(() => expect(page.isChecking).toBe(false), 5000);
    if (page.isUnknown && chance(0.5)) page.leave();
  }

  /** Whoever has paid waits until that is heard of. */
  private async answerHonestly(sheet: Entry): Promise<void> {
    const hasPaid = this.hasPaidUnheard;
    if (hasPaid && this.dice.chance(0.5)) {
      await marketplace.control("notices");
      this.hasPaidUnheard = false;
    }
    navigator.close(sheet, hasPaid ? this.dice.oneOf(["check", undefined]) : "repeat");
    await this.settled(this.home);
  }
}

async function payImpatiently(seed: number, jobIds: number[]): Promise<string> {
  const fate = dice(seed);
  await run.run({}, async () => {
    running = run.getStore();
    await marketplace.reset("2024-05-01T08:00:00");
    await marketplace.signIn(nusrat);
  });
  const payer = new Payer(fate, jobIds);
  /** She opens the bill: after the app was closed, after a link has led away from it, or after another customer. */
  const reopen = async (how: "closed" | "link" | "signed out") => {
    if (how === "signed out") {
      await marketplace.signOut();
      await marketplace.signIn(tanvir);
      await run.run({}, () => carryOn());
      await marketplace.signOut();
      await marketplace.signIn(nusrat);
    }
    if (how !== "link") {
      running = {};
      // What was under way gets to its next request, and no further.
      await new Promise((resolve) => setTimeout(resolve, 5));
      endSession();
    }
    run.run(running!, () => payer.start());
  };
  await reopen("closed");
  for (let step = 0; step < 150; step++) {
    if (await run.run(running!, () => payer.step())) return "paid";
    if (!fate.chance(0.15)) continue;
    // The phone's clock may be wrong, and put right later.
    clock.set(new Date(Date.parse("2024-05-01T08:00:00") + fate.oneOf([-5, 0, 0, 0.5, 5]) * 3_600_000));
    await reopen(fate.oneOf(["closed", "link", "signed out"]));
    // Time has passed, and the network is another.
    if (fate.chance(0.5)) await marketplace.call("DELETE", "/_control/faults");
  }
  return "never paid";
}

test("whatever is tapped, lost, late, answered twice or cut off by a restart, bills are paid once", { timeout: 120_000 }, async () => {
  for (let seed = 1; seed <= 25; seed++) {
    const jobIds = jobs.slice(0, 1 + (seed % 2));
    const outcome = await payImpatiently(seed, jobIds);
    await hearOfEverything();
    expect({ seed, outcome, misbilled: await misbilled(jobIds) }).toEqual({ seed, outcome: "paid", misbilled: [] });
  }
});
