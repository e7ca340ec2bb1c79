/*
 * Draws the search page: a field on top and, below it, the results, a notice that nothing was
 * found, or the recent searches and trending categories. ServiceSearchState holds what is shown
 * and is also the view that the presenter reports to, while the components read it and call its
 * methods. Typing starts a search after a pause, and its outcome comes back through refresh or
 * onSearchLost. Opening a result or a recent search empties the field afterwards.
 */
import { observer } from "mobx-react-lite";
import type { FunctionComponent, ReactNode } from "react";
import { BackButton } from "toolkit/ui/app_bar.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { CloseIcon, SearchIcon } from "toolkit/ui/icons.tsx";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { TextLink } from "toolkit/ui/text_link.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import supportIcon from "../../assets/images/get_support.svg";
import nothingFound from "../../assets/images/no_search_result_found.svg";
import trendingIcon from "../../assets/images/trending_categories.svg";
import type { Secondaries, TrendingCategory } from "../../models/trending_service_response/trending_service_response.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { HelpChat, ServiceListView } from "../screens.tsx";
import { recentSearches } from "./recent_searches.ts";
import type { SearchResult } from "./search_result.ts";
import type { ServiceSearchInterface } from "./service_search_interface.ts";
import { ServiceSearchPresenter } from "./service_search_presenter.ts";

/**
 * Milliseconds without typing before a search starts. A word typed quickly costs one search, not
 * one per letter.
 */
const pauseMs = 250;

export class ServiceSearchState implements ViewState, ServiceSearchInterface {
  text = "";
  /** What the last search has found, and for which text. None before the first one and after clearing. */
  found: { text: string; results: SearchResult[] } | undefined = undefined;
  /** The last search got no answer. What is shown stays as it was. */
  isLost = false;
  recent: SearchResult[] = [];
  trending: Secondaries[] = [];
  isLoading = false;
  private field: HTMLInputElement | null = null;
  private readonly context: ViewContext;
  private readonly presenter: ServiceSearchPresenter;
  private pause: ReturnType<typeof setTimeout> | undefined = undefined;

  constructor(context: ViewContext) {
    this.context = context;
    observeState(this);
    // setLoading is handed over without its object, as other methods are to the timer and the
    // components, so it relies on being bound to this state by then.
    this.presenter = new ServiceSearchPresenter(this, this.setLoading);
  }

  initState(): void {
    // The landing event waits for the history, because it tells whether there was any.
    void this.getRecentSearchData().then(() =>
      EventsTracker.setLogForServiceScreenLanding({ has_recent_search: this.recent.length ? 1 : 0 }),
    );
    void this.presenter.init();
  }

  dispose(): void {
    // Without this, a pause still running would start a search for a page that is gone.
    clearTimeout(this.pause);
  }

  setField(field: HTMLInputElement | null): void {
    this.field = field;
  }

  private focusField(): void {
    // This is called after the trending request, when another page may already lie on top, and the
    // focus must not be taken from that one.
    if (this.context.onTop) this.field?.focus({ preventScroll: true });
  }

  onTextChanged(text: string): void {
    this.text = text;
    // Typing makes the running search outdated at once, not only when the next one starts.
    // Otherwise an answer that comes during the pause would be stored by refresh under the new
    // text.
    this.presenter.dropSearches();
    if (text === "") this.dropResults();
    // Every change starts the pause anew. A text of spaces alone leaves it stopped, so nothing is
    // searched for.
    clearTimeout(this.pause);
    if (text.trim()) this.pause = setTimeout(this.search, pauseMs);
  }

  /**
   * Runs when the pause is over and again from the retry line, each time with the text of that
   * moment. The lost mark is taken off first, so the retry line is hidden while the new search
   * runs.
   */
  search(): void {
    this.isLost = false;
    void this.presenter.searchOnAlgolia(this.text);
  }

  onSearchLost(): void {
    this.isLost = true;
  }

  /**
   * Empties the field without going through onTextChanged, so it has to stop the pause itself. The
   * history is read again because a result opened just before may have joined it.
   */
  clearList(): void {
    clearTimeout(this.pause);
    this.text = "";
    this.dropResults();
    void this.getRecentSearchData();
  }

  private dropResults(): void {
    // A search still running must be dropped as well, or its answer would fill the list again
    // right after it was emptied.
    this.presenter.dropSearches();
    this.isLost = false;
    this.found = undefined;
  }

  refresh(results: SearchResult[]): void {
    if (!this.context.mounted) return;
    // The field still holds the text that was searched for: any change to it drops the running
    // search, so an answer to another text doesn't get here.
    this.found = { text: this.text, results };
    if (!results.length) EventsTracker.setLogForNoSearchResult();
  }

  onTrendingServiceLoadingSuccess({ secondaries }: TrendingCategory): void {
    // An empty or missing list leaves the trending section as it was.
    if (secondaries?.length) this.trending = secondaries;
    // The field gets the focus after a good and a failed trending request alike.
    this.focusField();
  }

  onTrendingServiceLoadingFailure(): void {
    this.focusField();
  }

  private setLoading(isLoading: boolean): void {
    this.isLoading = isLoading;
  }

  private async getRecentSearchData(): Promise<void> {
    this.recent = await recentSearches.load();
  }

  clearRecentSearchData(): void {
    // The list disappears at once, without waiting for the store.
    this.recent = [];
    void recentSearches.clear();
  }

  async openResult(result: SearchResult): Promise<void> {
    await openTarget(result);
    // This must be done before clearList, which reads the history again: the other way round, the
    // new entry could be missing from what is shown.
    await recentSearches.add(result);
    EventsTracker.setLogForSelectServiceSearchResult({ type: result.index, ID: result.id, name: result.name });
    this.clearList();
  }

  /**
   * Unlike openResult, this neither adds to the history nor logs a selection, so a recent search
   * keeps its place when it is used again.
   */
  async openRecent(result: SearchResult): Promise<void> {
    await openTarget(result);
    this.clearList();
  }

  openTrending({ id, name }: Secondaries): void {
    // An entry without an id can't be opened, so a tap on it does nothing.
    if (id !== undefined) void openCategory(id, name);
  }

  askForHelp(): void {
    EventsTracker.setLogForServiceRequestTap({ medium: "from Home", source: "ServiceSearchScreen" });
    void NavigationUtil.goToNextScreen(<HelpChat />);
  }
}

function openCategory(categoryId: number, name: string | undefined, serviceId = -999, mode?: string): Promise<unknown> {
  return NavigationUtil.goToNextScreen(
    <ServiceListView source="from Home" categoryId={categoryId} name={name} serviceId={serviceId} mode={mode} />,
    { routeName: "ServiceListView" },
  );
}

/**
 * Tries the car rental check with the result's own id and then with that of its category, and
 * stops at the first that says yes. Otherwise the index decides what is opened, and a result with
 * neither of the two known indexes opens nothing.
 */
async function openTarget(result: SearchResult): Promise<void> {
  for (const id of [result.id, result.category_id]) {
    if (id !== null && (await NavigationUtil.checkCarRentalCategory(id))) return;
  }
  const name = result.name ?? undefined;
  if (result.index === "categories") await openCategory(Number(result.id), name);
  else if (result.index === "services") {
    // A service is opened within its category: one with id "12" and category_id "3" leads to
    // category 3 with service 12. Results keep their ids as text, hence the conversion.
    await openCategory(Number(result.category_id), name, Number(result.id), "forServiceDetail");
  }
}

/** Finds categories and services by name. */
export const ServiceSearchScreen: FunctionComponent<{ source: string }> = observer(function ServiceSearchScreen() {
  const state = useViewState((context) => new ServiceSearchState(context));
  return (
    <Page appBar={<SearchBar state={state} />}>
      {state.isLost && <RetryLine text="This couldn’t be searched" onRetry={state.search} />}
      <Body state={state} />
    </Page>
  );
});

/**
 * The input shows the state's text and writes each change back, so emptying the state empties the
 * input too. The clear button is there only while there is something to clear.
 */
const SearchBar = observer(function SearchBar({ state }: { state: ServiceSearchState }) {
  return (
    <header className="pt-safe relative z-10 shrink-0 border-b border-line bg-white">
      <div className="flex h-14 items-center">
        <div className="flex w-14 justify-center">
          <BackButton />
        </div>
        <input
          ref={state.setField}
          type="text"
          inputMode="search"
          enterKeyHint="search"
          autoComplete="off"
          aria-label="Search"
          placeholder="What are you looking for?"
          className="h-full min-w-0 flex-1 caret-primary outline-none placeholder:text-ink-muted"
          value={state.text}
          onChange={(event) => state.onTextChanged(event.target.value)}
        />
        <div className="flex w-14 justify-center">
          {state.text && (
            <IconButton label="Clear" className="text-primary" onTap={state.clearList}>
              <CloseIcon size={20} />
            </IconButton>
          )}
        </div>
      </div>
    </header>
  );
});

/**
 * Picks one of three contents in a fixed order: results, then a search without any, then recent
 * and trending for when nothing was searched for. Earlier results stay visible while a changed
 * text is being searched for. The rows are keyed by index and id together, since a category and a
 * service may have the same id.
 */
const Body = observer(function Body({ state }: { state: ServiceSearchState }) {
  const { found, recent, trending } = state;
  if (found?.results.length) {
    return (
      <Rows>
        {found.results.map((result) => (
          <Row key={`${result.index} ${result.id}`} icon={<SearchIcon size={18} />} onTap={() => void state.openResult(result)}>
            {result.name}
          </Row>
        ))}
      </Rows>
    );
  }
  // Names the text that was searched for and not the field's, which may have changed since.
  if (found) return <NothingFound text={found.text} onAsk={state.askForHelp} />;
  return (
    <>
      {recent.length > 0 && (
        <section aria-label="Recent Search" className="px-4 pt-5">
          <div className="flex items-center justify-between">
            <h2 className="text-sm font-semibold text-ink">Recent Search</h2>
            <TextLink className="text-xs" onTap={state.clearRecentSearchData}>
              Clear All
            </TextLink>
          </div>
          <div className="mt-3 flex flex-wrap gap-2">
            {recent.map((result) => (
              <button
                key={result.name}
                type="button"
                className="reach relative min-h-9 max-w-full rounded-full bg-surface-strong px-3.5 py-2 text-left text-xs text-ink-soft active:bg-line"
                onClick={() => void state.openRecent(result)}
              >
                {result.name}
              </button>
            ))}
          </div>
        </section>
      )}
      {state.isLoading && (
        <div className="flex justify-center pt-6">
          <Spinner />
        </div>
      )}
      {trending.length > 0 && (
        <section aria-label="Trending" className="pt-6">
          <h2 className="px-4 pb-1 text-sm font-semibold text-ink">Trending</h2>
          <Rows>
            {trending.map((entry) => (
              <Row key={entry.id} icon={<img src={trendingIcon} alt="" width={20} height={20} />} onTap={() => state.openTrending(entry)}>
                {entry.name}
              </Row>
            ))}
          </Rows>
        </section>
      )}
    </>
  );
});

function Rows({ children }: { children: ReactNode }) {
  return <ul className="px-4">{children}</ul>;
}

function Row({ icon, children, onTap }: { icon: ReactNode; children: ReactNode; onTap: () => void }) {
  return (
    <li className="border-b border-line">
      <button
        type="button"
        className="flex min-h-13 w-full items-center gap-3 py-3 text-left text-sm text-ink active:bg-black/[0.03]"
        onClick={onTap}
      >
        <span className="shrink-0 text-ink-muted">{icon}</span>
        {children}
      </button>
    </li>
  );
}

/**
 * The searched text is repeated as it was typed, so it may hold a very long word. wrap-anywhere
 * lets such a word break instead of running off the page.
 */
function NothingFound({ text, onAsk }: { text: string; onAsk: () => void }) {
  return (
    <div className="flex flex-col items-center px-8 pt-16 text-center">
      <img src={nothingFound} alt="" className="h-40 object-contain" />
      <p className="mt-6 max-w-full text-sm/[1.5] wrap-anywhere text-ink-soft">
        Sorry, we couldn’t find any matches for “{text}”
      </p>
      <Button
        kind="outlined"
        size="medium"
        icon={<img src={supportIcon} alt="" width={24} height={24} />}
        className="mt-6"
        onTap={onAsk}
      >
        Tell us what you’re looking for
      </Button>
    </div>
  );
}
