/*
 * Checks how the order list grows page by page, and what a refresh or a failed load does to it.
 * The loader queues a resolver for each request and `answer` settles the oldest, so a test decides
 * how answers and new requests interleave. The first page, orders 1 to 5, is already in when a
 * test gets the list.
 */
import { Navigator } from "toolkit/navigator.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { expect, test, vi } from "vitest";
import type { OrderResponse, Orders } from "../../models/order_response.ts";
import { refusal, type Reply, success } from "../../repository/reply.ts";
import { SentCalls } from "../../testing/sent_calls.ts";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { type LoadPage, OrderListState } from "./order_list_state.ts";

// Signs a customer in.
void new SentCalls();

/**
 * The orders are numbered onward from `first`: `page(6)` holds 6 to 10.
 */
const page = (first: number, count = 5): Reply<OrderResponse> =>
  success({ code: 200, orders: Array.from({ length: count }, (_, at) => ({ job_id: first + at }) as Orders) });

/** A list whose pages arrive when the test says so. */
async function open() {
  const navigator = new Navigator();
  const answers: ((reply: Reply<OrderResponse>) => void)[] = [];
  const load = vi.fn<LoadPage>(() => new Promise((resolve) => answers.push(resolve)));
  const list = new OrderListState(new ViewContext(navigator, navigator.open("page", null).entry), load);
  list.initState();
  const answer = async (reply: Reply<OrderResponse>) => {
    // A request may start later than the call that causes it, so this waits until one is queued.
    await vi.waitFor(() => expect(answers).not.toHaveLength(0));
    answers.shift()!(reply);
    // A turn of the timer lets pending promise callbacks run, so the list has taken the reply in
    // before the test looks.
    await new Promise((resolve) => setTimeout(resolve));
  };
  const shown = () => list.content.data?.map(({ job_id }) => job_id);
  await answer(page(1));
  return { list, load, answer, shown };
}

test("a page that was asked for before a refresh doesn't join the new list", async () => {
  const { list, answer, shown } = await open();
  void list.pages.loadMore();
  list.refresh();
  // This settles the page asked for before the refresh; the next answer belongs to the refreshed
  // list.
  await answer(page(6));
  await answer(page(21));
  expect(shown()).toEqual([21, 22, 23, 24, 25]);
});

test.each([0, 3])("pages follow until one isn't full but has %i orders, and an order that moved on is listed once", async (count) => {
  const { list, load, answer, shown } = await open();
  void list.pages.loadMore();
  // A second call while the first is still running adds no request, as the list of calls at the
  // end shows.
  void list.pages.loadMore();
  // This page repeats order 5, as happens when the rows shift between two requests. Nine rows
  // remain, yet the next offset is 10: it counts full pages, not the rows kept.
  await answer(page(5));
  expect(shown()).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9]);
  void list.pages.loadMore();
  await answer(page(10, count));
  void list.pages.loadMore();
  expect(load.mock.calls).toEqual([[{ offset: 0 }], [{ offset: 5 }], [{ offset: 10 }]]);
});

const lost: Reply<OrderResponse> = { ok: false, kind: "unanswered", code: 500, message: "" };

// The 404 leaves no next offset and counts as no failure. The lost answer keeps offset 5, so the
// same page can be asked for again.
test.each([
  ["the end", refusal("No order found.", 404), false],
  ["a lost answer", lost, true],
])("a later page tells of %s, and the rows stay", async (_, reply, mayTryAgain) => {
  const { list, answer, shown } = await open();
  void list.pages.loadMore();
  await answer(reply);
  expect(shown()).toHaveLength(5);
  expect(list.pages).toMatchObject({ hasPageFailed: mayTryAgain, nextOffset: mayTryAgain ? 5 : undefined });
});

test("a list that can't be loaded again stays, and is called old", async () => {
  const { list, answer, shown } = await open();
  list.refresh();
  await answer(lost);
  expect(shown()).toHaveLength(5);
  expect(list.content).toMatchObject({ screenState: ScreenStates.HAS_DATA, isOld: true });
});
