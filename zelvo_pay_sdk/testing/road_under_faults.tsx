import { autorun } from "mobx";
import { type FunctionComponent, isValidElement } from "react";
import { expect } from "vitest";
import { clock } from "toolkit/clock.ts";
import { Navigator } from "toolkit/navigator.ts";
import { allFates, BadNetwork } from "toolkit/testing/bad_network.ts";
import { dice } from "toolkit/testing/dice.ts";
import { carryOn, finish, paymentsOf, standOf, waive } from "toolkit/unfinished.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { SharedPrefsHelper } from "../global_binding/shared_prefs_helper.ts";
import { type GatewayPage, PaymentWebView } from "../money/gateway_page.tsx";
import type { MoneyRoad } from "../money/money_road.tsx";
import { awaited, foundJustNow, movesOf, type OpenMove } from "../money/open_moves.ts";
import { noAnswer } from "../money/unanswered.tsx";
import { ZPayNavigationUtil } from "../utils/navigation_util.tsx";
import type { WalletServices } from "./wallet_services.ts";

interface Run {
  services: WalletServices;
  /** A visit whose only missing piece is the PIN. */
  begin(context: ViewContext): MoneyRoad<any> | Promise<MoneyRoad<any>>;
  pin: string;
  /** The wallet that pays or is paid. */
  wallet: string;
  /** What one payment does to its balance, or would do in the visit that has just begun. */
  changes: number | (() => Promise<number>);
  /** The page that says that it is done. Left out for an order: there the page of the order hears of it. */
  receipt?: FunctionComponent<any>;
  /** The order that is paid: its page asks how that stands. */
  jobId?: number;
  /** What the customer does at a gateway's page, which ends with a result or with nothing. */
  atGateway?: (page: GatewayPage<any>) => Promise<unknown>;
  /** The customer never pays the same once more, whatever is asked. */
  isWantedOnce?: boolean;
  visits?: number;
}

/** What happens follows from the seed. Other ones find more: `MONEY_SEED=123 npm run unit -- under_faults`. */
const seed = Number(process.env.MONEY_SEED ?? 1);

const hour = 3_600_000;

/**
 * Taps wildly on a payment while requests, answers and look-ups get lost and the phone's clock is wrong, and holds what
 * the customer was told against the ledger: one visit moves money once at most, a receipt stands for money that moved, a
 * refusal for money that didn't. Doubts stay from visit to visit, beside payments of the same, until the customer ends
 * them or they are too old.
 */
export async function roadUnderFaults(run: Run): Promise<void> {
  const { services, begin, pin, wallet, changes, receipt, jobId, atGateway, isWantedOnce, visits = 25 } = run;
  const random = dice(seed);
  const network = new BadNetwork(random, ({ url }) => (/\/wallet\/|zelvo-pay$/.test(url) ? allFates : []));
  const undo = network.begin();
  /** What became of each payment without an end, by its id. */
  const hasGone = new Map<string, boolean>();
  let daysGone = 0;
  const setClock = (error: number) => clock.set(new Date(Date.now() + daysGone * 24 * hour + error));
  for (let visit = 0; visit < visits; visit++) {
    const at = () => `seed ${seed}, visit ${visit}\n${network.story.join("\n")}`;
    setClock(random.oneOf([0, 0, -5 * hour, -hour / 4, hour / 4, 5 * hour]));
    const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
    navigator.open("page", "home", { name: receipt ? "zelvoPayHome" : "OrderPaymentView" });
    const journey = new ViewContext(navigator, navigator.open("page", "the payment's first screen").entry);
    const road = await begin(journey);
    const before = (await services.balances())[wallet]!;
    const expected = typeof changes === "number" ? changes : await changes();
    const doubts = [...(await awaited()), ...(await foundJustNow())];
    let told: "nothing" | "unsure" | "done" = "nothing";
    let isAskedAbout = false;
    const stopListening = autorun(() => {
      const { content } = navigator.top!;
      if (!isValidElement<{ title?: string }>(content)) return;
      const { title = "" } = content.props;
      if (content.type === receipt || ["Successful", "Your application is with the bank"].includes(title)) told = "done";
      else if (["Something went wrong", "Pending", noAnswer].includes(title)) told = "unsure";
      else if (title === "Pay once more?") isAskedAbout = true;
    });
    network.story.length = 0;

    let hasAnsweredGateway = false;
    /** True when a gateway's page was open. */
    const settleGateway = async (): Promise<boolean> => {
      const { top } = navigator;
      if (!isValidElement<GatewayPage<unknown>>(top?.content) || top.content.type !== PaymentWebView) return false;
      const { props } = top.content;
      const result = random.chance(0.1) ? props.ifNeverLoaded : await atGateway?.(props);
      hasAnsweredGateway ||= result !== undefined && result !== props.ifNeverLoaded;
      return navigator.close(top, result);
    };

    const taps = {
      typePin: () => road.setPin(pin),
      continue: () => void road.goToReview(),
      slide: () => void road.confirm(),
      back: () => void navigator.back(),
      answer: () => navigator.top?.kind === "dialog" && navigator.close(navigator.top, true),
      // "Close", "Pay once more", or "I haven't paid", which nobody says who may have.
      answerOtherwise: () => navigator.top?.kind === "dialog" && navigator.close(navigator.top, isWantedOnce || hasAnsweredGateway ? undefined : false),
      putClockRight: () => setClock(0),
    };
    const names = Object.keys(taps) as (keyof typeof taps)[];
    const tap = (name: keyof typeof taps) => {
      network.story.push(name);
      taps[name]();
    };
    network.isBad = true;
    for (let count = 0; count < 30; count++) {
      // Mostly the way to the end, so that money moves at all.
      tap(random.chance(0.15) ? random.oneOf(names) : names[count % 3]!);
      if (random.chance(0.8)) await network.wait(random.below(12));
      if (random.chance(0.5)) tap(random.chance(0.7) ? "answer" : "answerOtherwise");
      // A tap is an event of its own: what closing the gateway's page leads to at once comes first.
      if (await settleGateway()) await network.wait(0);
    }
    await network.calm();
    const settle = async () => {
      while (navigator.top?.kind === "loader" || (await settleGateway())) await network.wait(5);
    };
    await settle();
    tap("answer");
    await settle();
    // What a bank confirms late arrives now at the latest.
    await services.control("settle");
    // What the customer has heard ends in silence, unless it ended otherwise.
    for (const move of await movesOf(await SharedPrefsHelper.getSignedInMsisdn())) {
      const { is, news } = move.heard === "done" ? await standOf(move) : { is: "not so far" };
      expect(news, at()).toBeUndefined();
      if (is === "done") await finish(move);
    }
    // What they couldn't be told, and what got stuck on the way, is carried on.
    const open = await Promise.all((await awaited()).map(async (move) => ({ move, is: (await standOf(move)).is })));

    const change = (await services.balances())[wallet]! - before;
    const money = jobId ? await paymentsOf([jobId]) : [];
    if (money.length) told = "unsure";
    const possible = { nothing: [0], unsure: [0, expected], done: [expected] }[told];
    expect(possible, `${at()}\nTold: ${told}`).toContain(change);
    if (!doubts.length && !isWantedOnce) expect(isAskedAbout, at()).toBe(false);
    for (const one of money) {
      const { is } = await standOf(one);
      // Nobody can say as long as it may still come.
      expect(is === "done", `${at()}\nThe order's page hears: ${is}`).toBe(change !== 0);
      await finish(one);
    }
    stopListening();
    journey.leave();

    for (const { move, is } of open) {
      if (!hasGone.has(move.id)) hasGone.set(move.id, change !== 0);
      if (is === "done" || is === "not done") expect(is, at()).toBe(hasGone.get(move.id) ? "done" : "not done");
      else if (move.heard === "pending") expect(hasGone.get(move.id), at()).toBe(true);
      // The only one of its kind is found, if there was a history to compare with.
      else if (hasGone.size === 1 && move.before) expect(hasGone.get(move.id), at()).toBe(false);
    }
    if (random.chance(0.3)) {
      const msisdn = await SharedPrefsHelper.getSignedInMsisdn();
      await SharedPrefsHelper.logoutZelvoPay();
      expect(await awaited()).toEqual([]);
      await services.signIn({ msisdn });
    }
    if (isWantedOnce) continue;
    if (random.chance(0.2)) for (const move of await awaited()) await waive(move);
    if (random.chance(0.2)) {
      daysGone += 2;
      setClock(0);
      // By now everything has an end, and the customer hears it. What the service has taken is never given up.
      await carryOn();
      const isOpen = ({ heard, before }: OpenMove) => !heard || before !== undefined;
      await expect.poll(async () => (await awaited()).filter(isOpen), { message: at() }).toEqual([]);
      hasGone.clear();
      for (const { id } of await awaited()) hasGone.set(id, true);
    }
  }
  clock.reset();
  undo();
}
