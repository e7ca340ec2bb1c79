/*
 * Checks the timing and counting rules of the registration: which eye openings count as a blink,
 * when the review is asked about, and how long a card's front is kept. The controllers run without
 * their screens, on a real Navigator and ViewContext, while spies stand in for the repository and
 * the image picker. Time is moved by fake timers or by the toolkit's clock, so no test really
 * waits.
 */
import { clock } from "toolkit/clock.ts";
import { Navigator } from "toolkit/navigator.ts";
import { phoneTwin } from "toolkit/phone.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { afterEach, expect, test, vi } from "vitest";
import { GlobalRepository } from "../../global_repository/global_repository.ts";
import { CommonImagePicker } from "../../global_widget/common_image_picker.tsx";
import { FaceScanVerification } from "../screens.tsx";
import { KYCController } from "./kyc_controller.tsx";
import { KycProcessingController } from "./kyc_processing.tsx";
import { Liveness } from "./liveness.ts";

// Timers, spies and the clock are shared by the whole module, and a leftover would change the next
// test.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  clock.reset();
});

const eyes = (open: number) => ({ left: open, right: open });

test("two blinks and wide open eyes take the photo", () => {
  const liveness = new Liveness();
  // 0.05 closes the eyes, 0.3 is not yet open again, and 0.9 completes the first blink. 0.1
  // doesn't count as closed, because both eyes must be below it. The next 0.05 and 0.6 make the
  // second blink, but the photo waits for more than 0.8, which 0.85 gives.
  const seen = [0.9, 0.05, 0.3, 0.9, 0.1, 0.6, 0.05, 0.6, 0.6, 0.85].map((open) => [liveness.see([eyes(open)]), liveness.progress]);
  expect(seen).toEqual([
    [false, 0],
    [false, 0],
    [false, 0],
    [false, 50],
    [false, 50],
    [false, 50],
    [false, 50],
    [false, 100],
    [false, 100],
    [true, 100],
  ]);
});

test.each([
  [[], "Bring your face inside the frame"],
  [[eyes(1), eyes(1)], "Multiple faces in the frame are not allowed"],
])("%j start the blinks over, but no longer after the second", (faces, words) => {
  const liveness = new Liveness();
  const look = (...frames: number[]) => frames.forEach((open) => liveness.see([eyes(open)]));
  look(0.05, 0.9);
  liveness.see(faces);
  expect([liveness.progress, liveness.instructionText]).toEqual([0, words]);
  // The blink before the bad frame is lost, so two full ones are needed again. After them the same
  // faces no longer reset anything.
  look(0.05, 0.9, 0.05, 0.9);
  liveness.see(faces);
  expect(liveness.progress).toBe(100);
});

/** Nothing for a state is no answer. */
function openStatus(...states: (number | undefined)[]) {
  // Must come before initState, so that the controller's timer is a fake one.
  vi.useFakeTimers();
  const ask = vi.spyOn(GlobalRepository, "userAppConfigStatus").mockImplementation(async () => {
    const state = states.shift();
    return state === undefined ? undefined : { ID_Number: "1234567890", IsKycVerified: state };
  });
  const navigator = new Navigator();
  // Lies under the status screen, which makes two entries before anything is pushed.
  navigator.open("page", "home");
  const { entry } = navigator.open("page", "status");
  const context = new ViewContext(navigator, entry);
  new KycProcessingController(context).initState();
  return { ask, navigator, context };
}

test("the review is asked about every ten seconds, answered or not, until it wants a selfie", async () => {
  const { ask, navigator } = openStatus(2, undefined, 4);
  const callsAfter = async (milliseconds: number) => {
    await vi.advanceTimersByTimeAsync(milliseconds);
    return ask.mock.calls.length;
  };
  // The calls are awaited in order: one question at the start, none up to 9,999 ms, the second at
  // 10,000 and the third at 20,000. That one is answered with 4, and the minute that follows
  // brings no more.
  expect([await callsAfter(0), await callsAfter(9_999), await callsAfter(1), await callsAfter(10_000)]).toEqual([1, 1, 2, 3]);
  expect(await callsAfter(60_000)).toBe(3);
  expect(navigator.entries).toHaveLength(3);
  expect(navigator.top?.content).toEqual(<FaceScanVerification />);
});

// State 2 sets a question for ten seconds on, and the screen goes after five, so the 4 is never
// fetched.
test("nobody asks for a screen that is gone", async () => {
  const { ask, context } = openStatus(2, 4);
  await vi.advanceTimersByTimeAsync(5_000);
  context.close();
  context.leave();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(ask).toHaveBeenCalledTimes(1);
});

// The limit is 60 minutes, and the two cases lie on either side of it.
test.each([
  [5, "/front.jpg"],
  [61, ""],
])("after %i minutes without the app, the front of a card is %j", async (minutes, expected) => {
  const navigator = new Navigator();
  const open = () => new ViewContext(navigator, navigator.open("page", "check").entry);
  phoneTwin.textOnPictures = "Name: TANVIR AHMED\n14 Apr 1990\n123 456 7890";
  vi.spyOn(CommonImagePicker, "showImagePicker").mockResolvedValue(new File([], "front.jpg"));
  const data = { issuccess: true, payload: { image_url: "/front.jpg", message: undefined } };
  vi.spyOn(GlobalRepository, "uploadImageFile").mockResolvedValue({ ok: true, statusCode: 200, data });
  const context = open();
  await new KYCController(context).openImageChooserDialog(context, "front");
  clock.set(new Date(clock.nowMs() + minutes * 60_000));
  // A second controller stands for the app after a restart and knows just what was stored. The
  // first context isn't left, because that would forget the front.
  const later = new KYCController(open());
  await later.initState();
  expect(later.images.front).toBe(expected);
});
