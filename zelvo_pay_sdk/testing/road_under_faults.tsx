import { autorun } from "mobx";
import { type FunctionComponent, isValidElement } from "react";
import { expect } from "vitest";
import { wait } from "toolkit/clock.ts";
import { Navigator } from "toolkit/navigator.ts";
import { allFates, BadNetwork } from "toolkit/testing/bad_network.ts";
import { dice } from "toolkit/testing/dice.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { type GatewayPage, PaymentWebView } from "../money/gateway_page.tsx";
import type { MoneyRoad } from "../money/money_road.tsx";
import { fateOf, forget, hasMoved, looseMoves } from "../money/open_moves.ts";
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
  /** Holds what the page of the order got against what has moved. */
  checkOrder?: (data: unknown, change: number) => Promise<void>;
  /** What the customer does at a gateway's page, which ends with a result or with nothing. */
  atGateway?: (page: GatewayPage<any>) => Promise<unknown>;
  visits?: number;
}

/** A failed run can be had again: `MONEY_SEED=123 npm run unit -- under_faults`. */
const seed = Number(process.env.MONEY_SEED ?? Math.floor(Math.random() * 1e9));

/**
 * Taps wildly on a payment while requests and answers get lost, and holds what the customer was told against the
 * ledger: one visit moves money once at most, a receipt stands for money that moved, a refusal for money that didn't.
 */
export async function roadUnderFaults({ services, begin, pin, wallet, changes, receipt, checkOrder, atGateway, visits = 25 }: Run): Promise<void> {
  const random = dice(seed);
  const network = new BadNetwork(random, ({ url }) => (/\/wallet\/|zelvo-pay$/.test(url) ? allFates : []));
  const undo = network.begin();
  for (let visit = 0; visit < visits; visit++) {
    const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
    const { entry: home } = navigator.open("page", "home", { name: receipt ? "zelvoPayHome" : "OrderPaymentView" });
    const journey = new ViewContext(navigator, navigator.open("page", "the payment's first screen").entry);
    const road = await begin(journey);
    const before = (await services.balances())[wallet]!;
    const expected = typeof changes === "number" ? changes : await changes();
    let told: "nothing" | "unsure" | "done" = "nothing";
    const stopListening = autorun(() => {
      const { content } = navigator.top!;
      if (home.args.data) told = "unsure";
      if (!isValidElement<{ title?: string }>(content)) return;
      const { title = "" } = content.props;
      if (content.type === receipt || title === "Successful") told = "done";
      else if (["Something went wrong", "Pending", noAnswer].includes(title)) told = "unsure";
    });
    network.story.length = 0;

    /** True when a gateway's page was open. */
    const settleGateway = async (): Promise<boolean> => {
      const { top } = navigator;
      if (!isValidElement<GatewayPage<unknown>>(top?.content) || top.content.type !== PaymentWebView) return false;
      const result = await atGateway?.(top.content.props);
      // Whoever leaves a gateway may have paid there.
      if (result === undefined) told = "unsure";
      return navigator.close(top, result);
    };

    const taps = {
      typePin: () => road.setPin(pin),
      continue: () => void road.goToReview(),
      slide: () => void road.confirm(),
      back: () => void navigator.back(),
      answer: () => navigator.top?.kind === "dialog" && navigator.close(navigator.top, true),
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
      if (random.chance(0.8)) await wait(random.below(12));
      if (random.chance(0.5)) tap("answer");
      // A tap is an event of its own: what closing the gateway's page leads to at once comes first.
      if (await settleGateway()) await wait(0);
    }
    await network.calm();
    while (navigator.top?.kind === "loader" || (await settleGateway())) await wait(5);
    tap("answer");

    const change = (await services.balances())[wallet]! - before;
    // What the customer couldn't be told, the history knows now.
    for (const move of await looseMoves()) {
      expect((await fateOf(move)).is === "gone", `seed ${seed}, visit ${visit}`).toBe(change !== 0);
      await (change ? hasMoved(move) : forget(move));
    }
    const possible = { nothing: [0], unsure: [0, expected], done: [expected] }[told];
    expect(possible, `seed ${seed}, visit ${visit}\n${network.story.join("\n")}\nTold: ${told}`).toContain(change);
    if (home.args.data) await checkOrder?.(home.args.data, change);
    stopListening();
    journey.leave();
  }
  undo();
}
