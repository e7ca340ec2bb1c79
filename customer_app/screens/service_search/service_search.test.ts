/*
 * Tests how the search treats answers that come late, first in the presenter alone and then
 * through the state of the page, and how opened results are remembered. Algolia is replaced by a
 * mock, so the tests decide when an answer arrives. The store is emptied before each test because
 * the history lives in it.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { wait } from "toolkit/clock.ts";
import { secureStore } from "toolkit/key_value_store.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { AlgoliaInitManager } from "../../utils/algolia_init_manager.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { recentSearches } from "./recent_searches.ts";
import { SearchResult } from "./search_result.ts";
import { ServiceSearchPresenter } from "./service_search_presenter.ts";
import { ServiceSearchState } from "./service_search_view.tsx";

/**
 * The id goes in as a number and comes out as the text "7", which a test below relies on.
 */
const found = (name: string, index = "categories") => SearchResult.fromJson({ index, id: 7, name });

beforeEach(() => secureStore.clear());

test("the results of an older text never take the place of newer ones", async () => {
  const held = new Map<string, () => void>();
  const search = vi.fn(async ({ requests: [{ query, indexName }] }) => {
    // Only the categories request waits, as the presenter asks that index first. The test lets
    // each one go by its query.
    if (indexName === "categories") await new Promise<void>((resolve) => held.set(query, resolve));
    return { results: [{ hits: indexName === "categories" ? [{ id: 1, name: query }] : [] }] };
  });
  vi.spyOn(AlgoliaInitManager.instance, "algolia", "get").mockReturnValue({ search } as never);
  const refresh = vi.fn();
  const presenter = new ServiceSearchPresenter({ refresh } as never, () => {});
  // Each call has one argument, a list, so flattening two levels leaves the results of all calls
  // in a row.
  const shown = () => refresh.mock.calls.flat(2).map(({ name }) => name);

  const searches = ["ac", "clean"].map((text) => presenter.searchOnAlgolia(text));
  // The newer search is answered first, so the older answer arrives when it is already out of
  // date.
  held.get("clean")!();
  await searches[1];
  held.get("ac")!();
  await searches[0];
  expect(shown()).toEqual(["clean"]);

  // The field was emptied meanwhile.
  const last = presenter.searchOnAlgolia("sofa");
  presenter.dropSearches();
  held.get("sofa")!();
  await last;
  expect(shown()).toEqual(["clean"]);
});

test("nothing is said of a text that wasn't searched for yet", async () => {
  const answers: ((found: object) => void)[] = [];
  const search = vi.fn(() => new Promise((resolve) => answers.push(resolve)));
  vi.spyOn(AlgoliaInitManager.instance, "algolia", "get").mockReturnValue({ search } as never);
  const { navigatorKey: navigator } = NavigationUtil;
  const state = new ServiceSearchState(new ViewContext(navigator, navigator.open("page", "search").entry));
  state.onTextChanged("qq");
  await expect.poll(() => answers).toHaveLength(1);
  answers[0]!({ results: [{ hits: [] }] });
  await expect.poll(() => answers).toHaveLength(2);
  // The text changes while the services request for "qq" is still open. Its empty answer must not
  // become "no matches" for "clean".
  state.onTextChanged("clean");
  answers[1]!({ results: [{ hits: [] }] });
  // Long enough for the answer to come through, but shorter than the 250 ms pause, so no search
  // for "clean" has begun.
  await wait(20);
  expect(state.found).toBeUndefined();
});

test("the newest five names are remembered, each at its first place with its last content", async () => {
  const names = async () => (await recentSearches.load()).map(({ name }) => name);
  for (const name of ["A", "B", "C"]) await recentSearches.add(found(name));
  expect(await names()).toEqual(["C", "B", "A"]);

  // B again with another index: it keeps its middle place but takes the new content.
  await recentSearches.add(found("B", "services"));
  expect(await names()).toEqual(["C", "B", "A"]);
  expect((await recentSearches.load())[1]).toMatchObject({ index: "services", id: "7" });

  for (const name of ["D", "E", "F"]) await recentSearches.add(found(name));
  expect(await names()).toEqual(["F", "E", "D", "C", "B"]);

  await recentSearches.clear();
  expect(await names()).toEqual([]);
});

test("what isn't a list of searches counts as none", async () => {
  // This is valid JSON but no list, so it is the reading that fails here, not the parsing.
  await secureStore.set("recent_search", "{}");
  expect(await recentSearches.load()).toEqual([]);
});
