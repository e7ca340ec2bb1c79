/*
 * Drives a `MoneyRoad` over a real `Navigator` with made-up checks, and looks at what is left on
 * top or in `pin`. It covers when a refusal empties the PIN, asking again after turning back from
 * a slow check, and going back before money is asked for.
 */
import { expect, test } from "vitest";
import { Navigator } from "toolkit/navigator.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { ZPayNavigationUtil } from "../utils/navigation_util.tsx";
import { MoneyRoad, type MoneyWay } from "./money_road.tsx";
import { passed, refused } from "./outcome.ts";

/**
 * Without an argument the check resolves to undefined, which stands for no answer and not for a
 * wrong PIN.
 */
const saying = (isRight?: boolean) => ({ ask: async () => (isRight === undefined ? undefined : { isRight, accountStatus: 0 }) });

test.each<[what: string, way: Partial<MoneyWay<unknown>>, pin: string]>([
  ["is emptied when it was wrong", { pinCheck: saying(false) }, ""],
  ["stays when nobody could check it", { pinCheck: saying() }, "123456"],
  ["stays when the charge was refused", { pinCheck: saying(true) }, "123456"],
  ["is emptied by a refused charge where a payment wants it so", { pinCheck: saying(true), emptiesPin: true }, ""],
  ["is emptied by a refused charge that may mean it", {}, ""],
])("the PIN %s", async (_, way, pin) => {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const journey = new ViewContext(navigator, navigator.open("page", "first").entry);
  const checkCharge = async () => refused("Too much");
  const road = new MoneyRoad(journey, { checkCharge, review: null, move: () => Promise.reject(), ...way });
  road.setPin("123456");
  // Not awaited: it ends only when the dialog is answered. The PIN is settled before that dialog
  // opens.
  void road.goToReview();
  await expect.poll(() => navigator.top?.kind).toBe("dialog");
  expect(road.pin).toBe(pin);
});

test("whoever turns back from a check that takes long can ask again", async () => {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const journey = new ViewContext(navigator, navigator.open("page", "first").entry);
  // The first answer never comes, the second passes at once.
  const answers = [new Promise<never>(() => {}), Promise.resolve(passed(undefined))];
  const road = new MoneyRoad(journey, { checkCharge: () => answers.shift()!, review: "review", move: () => Promise.reject() });
  road.setPin("123456");
  void road.goToReview();
  // Turned away because the loader is on top. If it got through, it would use up the second answer
  // and leave none for the last call.
  void road.goToReview();
  await navigator.back();
  await road.goToReview();
  expect(navigator.top?.content).toBe("review");
});

test("whoever goes back right after the slide pays nothing", async () => {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const journey = new ViewContext(navigator, navigator.open("page", "first").entry);
  let hasMoved = false;
  const move = async () => {
    hasMoved = true;
    return refused("");
  };
  // Goes back in the middle of `confirm` and names no purpose, so `mayMoveAgain` isn't asked and
  // only the check that the review is still open can stop `move`.
  const purpose = () => navigator.back().then(() => undefined);
  const road = new MoneyRoad(journey, { checkCharge: async () => passed(undefined), review: "review", purpose, move });
  road.setPin("123456");
  await road.goToReview();
  await road.confirm();
  expect(hasMoved).toBe(false);
});
