/*
 * Runs the order's presenter and its view state against made-up answers, without drawing the page.
 * SentCalls supplies the replies and remembers the requests, while wrapTransport holds traffic
 * back so that a test decides what arrives when. Loading goes on in the background, so the checks
 * wait for a result instead of reading it at once.
 */
import { wait } from "toolkit/clock.ts";
import { wrapTransport } from "toolkit/http.ts";
import { somethingChanged } from "toolkit/moments.ts";
import { Navigator } from "toolkit/navigator.ts";
import { phoneTwin } from "toolkit/phone.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { expect, test, vi } from "vitest";
import { SentCalls } from "../../testing/sent_calls.ts";
import type { OrderDetailsInterface } from "./order_details_interface.ts";
import { OrderDetailsPresenter } from "./order_details_presenter.ts";
import { OrderDetailsViewState } from "./order_details_view.tsx";

const calls = new SentCalls();

/**
 * Calls initState itself, so loading has begun when this returns. A test that has to go to another
 * page and back hands in its own navigator.
 */
function show(jobId: string | undefined, navigator = new Navigator()): OrderDetailsViewState {
  const context = new ViewContext(navigator, navigator.open("page", null).entry);
  const state = new OrderDetailsViewState(context, { jobId, source: "from OrderList" });
  state.initState();
  return state;
}

test("once the screen has gone on to another job, nothing of the old one arrives", async () => {
  calls.answer = () => ({ code: 200, job: { id: 101 }, bill: { due: 500 }, logs: [{ status: "work_completed" }] });
  let open = () => {};
  const gate = new Promise<void>((resolve) => (open = resolve));
  // Requests stop here before they are sent, so the presenter is left while its questions are
  // still open.
  const unwrap = wrapTransport((send) => async (request) => {
    await gate;
    return send(request);
  });
  const heard = vi.fn();
  // Every method of this view only notes its own name, so whatever the presenter reports is heard
  // without writing out the interface.
  const view = new Proxy({} as OrderDetailsInterface, { get: (_, name) => () => heard(name) });
  const old = new OrderDetailsPresenter(view, "101");
  old.init();
  // The loader is reported after the network check, so by now the presenter is past its first look
  // at whether it is late.
  await vi.waitFor(() => expect(heard).toHaveBeenCalledWith("showLoader"));
  old.leave();
  // Forgets what came before leaving; anything in the list at the end came after it.
  heard.mockClear();
  open();
  await vi.waitFor(() => expect(calls.sent.length).toBeGreaterThanOrEqual(3));
  // Silence can only be shown by waiting: once the requests are out, their answers get 20 ms to
  // come back.
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(heard.mock.calls).toEqual([]);
  unwrap();
});

test.each([
  [undefined, "/jobs/-999?"],
  ["abc", "/jobs/0?"],
])("job %o is asked for as %s", async (jobId, piece) => {
  show(jobId);
  await vi.waitFor(() => expect(calls.sent.some(({ url }) => url.includes(piece))).toBe(true));
});

// The bill outweighs the job even when it lacks the field: in the last row the job says 0, but the
// empty bill makes it a car's.
test.each<[job: number | undefined, bill: { isRentCar?: number } | undefined, isCar: boolean]>([
  [0, undefined, false],
  [1, undefined, true],
  [undefined, undefined, true],
  [undefined, { isRentCar: 0 }, false],
  [0, { isRentCar: 1 }, true],
  [0, {}, true],
])("an order whose job says %o and whose bill says %o is a car's: %o", async (isRentCar, bill, isCar) => {
  calls.answer = () => ({ code: 200, job: { id: 101, isRentCar }, bill });
  const state = show("101");
  await vi.waitFor(() => expect([state.job?.id, state.bill]).toEqual([101, bill && expect.anything()]));
  expect(state.isCarRental).toBe(isCar);
});

test("back from its payment, the order shows what is due now", async () => {
  const owe = (due: number) => (calls.answer = () => ({ code: 200, job: { id: 101, due }, bill: { due } }));
  owe(440);
  const navigator = new Navigator();
  const state = show("101", navigator);
  await vi.waitFor(() => expect(state).toMatchObject({ job: { due: 440 }, bill: { due: 440 } }));
  // Covering the page and uncovering it again is what makes the state ask anew.
  navigator.open("page", null);
  owe(90);
  navigator.pop();
  await vi.waitFor(() => expect(state).toMatchObject({ job: { due: 90 }, bill: { due: 90 } }));
});

test("an answer that a newer one has overtaken changes nothing", async () => {
  const answer = (due: number) => ({ code: 200, job: { id: 101, due }, bill: { due }, logs: [{ status: `due ${due}` }] });
  let arrive = () => {};
  const late = new Promise<void>((resolve) => (arrive = resolve));
  calls.answer = () => answer(440);
  // The reply is fetched first and held afterwards, so it still says 440 once the answers have
  // changed to 90.
  const unwrap = wrapTransport((send) => async (request) => {
    const reply = await send(request);
    await late;
    return reply;
  });
  const state = show("101");
  // All three questions must be out before the wrapper comes off, or the late replies wouldn't be
  // complete.
  await vi.waitFor(() => expect(calls.sent.filter(({ url }) => url.includes("/jobs/101"))).toHaveLength(3));
  unwrap();
  calls.answer = () => answer(90);
  somethingChanged();
  const isNew = () => expect(state).toMatchObject({ job: { due: 90 }, bill: { due: 90 }, orderLogs: [{ status: "due 90" }] });
  await vi.waitFor(isNew);
  arrive();
  await wait(20);
  // The same check again, now that the held replies with 440 have been let in.
  isNew();
});

test("only web addresses open as invoices", async () => {
  const state = show("101");
  // The web address comes last, so by the time it has opened the two others have had their turn.
  for (const link of ["", "javascript:alert(1)", "https://a.example/invoice.pdf"]) state.invoiceLoadingSuccess(link);
  await vi.waitFor(() => expect(phoneTwin.launcher.opened).not.toHaveLength(0));
  expect(phoneTwin.launcher.opened).toEqual(["https://a.example/invoice.pdf"]);
});
