/*
 * Shows groups of categories in one column and the members of the selected group in the other. The
 * state object is also the presenter's view: `initState` starts the load, the callbacks move
 * `screenState`, and `Body` picks what to draw from it. The selection is just an index, from which
 * the selected group and its members are derived.
 */
import { observer } from "mobx-react-lite";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import type { Categories, Children } from "../../../../models/category_group_response.ts";
import { EventsTracker } from "../../../../utils/events/events_tracker.ts";
import { ScreenStates } from "../../../../utils/screen_states_enum.ts";
import { CommonAppBar } from "../../../../widgets/common_app_bar.tsx";
import { TwoColumnBrowser } from "../two_column_browser.tsx";
import { ServiceListView } from "../../../screens.tsx";
import type { CategoryGroupInterface } from "./category_group_interface.ts";
import { CategoryGroupPresenter } from "./category_group_presenter.tsx";

export interface CategoryGroupViewProps {
  /** True: hand-picked groups of categories. False: all master categories. */
  isCategoryGroup: boolean;
  source?: string;
  /** The entry to select first; the first one when it is absent or unknown. */
  masterCatId?: number | null;
}

const screenName = "_CategoryGroupViewState";
/**
 * These two ids lead to car rental in `onOpen`; other members open a service list.
 */
const insideCityId = 222;
const outsideCityId = 223;

class CategoryGroupViewState implements ViewState, CategoryGroupInterface {
  /**
   * Starts as loading, so there is something to draw while the network check is still running and
   * `showLoader` hasn't been called.
   */
  screenState: ScreenStates = ScreenStates.LOADING_START;
  categories: Categories[] = [];
  selectedIndex = 0;
  private readonly context: ViewContext;
  private readonly props: CategoryGroupViewProps;
  /**
   * Created before the constructor's body has set `context` and `props`. That works because the
   * presenter only stores the reference it is given.
   */
  private readonly presenter = new CategoryGroupPresenter(this);

  constructor(context: ViewContext, props: CategoryGroupViewProps) {
    this.context = context;
    this.props = props;
    observeState(this);
  }

  /**
   * Undefined while the list is empty, which is why `children` falls back to an empty array.
   */
  get selected(): Categories | undefined {
    return this.categories[this.selectedIndex];
  }

  get children(): Children[] {
    return this.selected?.children ?? [];
  }

  initState(): void {
    void this.presenter.getCategories(this.props.isCategoryGroup);
    EventsTracker.logForMasterCategoryFB({});
  }

  /**
   * False changes nothing: loading ends when one of the other callbacks sets its own state.
   */
  showLoader(isLoading: boolean): void {
    if (isLoading) this.screenState = ScreenStates.LOADING_START;
  }

  onNoInternet(): void {
    this.screenState = ScreenStates.NO_INTERNET;
  }

  onCategoryGroupLoadError(): void {
    this.screenState = ScreenStates.ON_ERROR;
  }

  onCategoryGroupLoadSuccess(categories: Categories[]): void {
    // The reply may come after the customer has left. Then no state is set and no landing is
    // logged.
    if (!this.context.mounted) return;
    if (!categories.length) {
      this.screenState = ScreenStates.NO_DATA;
      return;
    }
    const { masterCatId } = this.props;
    this.categories = categories;
    // `findIndex` gives -1 for an id that isn't there, and `Math.max` turns that into the first
    // entry. With ids 10, 20 and 30, a `masterCatId` of 20 selects index 1, and 99 selects index
    // 0.
    this.selectedIndex = Math.max(0, categories.findIndex(({ id }) => id === masterCatId));
    // Set after the list and the index, because this state makes `Body` read both.
    this.screenState = ScreenStates.HAS_DATA;
    // Started ahead of a tap and not waited for. A failure is swallowed, so it can't disturb the
    // categories already on show.
    void ServiceListView.prepare().catch(() => {});
    this.logEvent(masterCatId ?? this.selected?.id, this.selected?.name ?? "");
  }

  onSelect(index: number): void {
    // The index must change first: `selected` is derived from it, and the events below are to name
    // the new group.
    this.selectedIndex = index;
    const { id, name } = this.selected ?? {};
    EventsTracker.setLogForSelectSecondaryCategory({ source: screenName, secondary_category_id: id, secondary_category_name: name });
    EventsTracker.logForMasterCategoryFB({ event_name: name });
  }

  onOpen(child: Children): void {
    if (child.id === outsideCityId) void this.presenter.navigateToCarRental(false);
    else if (child.id === insideCityId) void this.presenter.navigateToCarRental(true);
    else void this.presenter.goToServiceList(child);
  }

  private logEvent(id: number | undefined, name: string): void {
    // The id goes out as text here, but an absent one stays undefined instead of becoming the word
    // "undefined".
    EventsTracker.setLogForUserLandsOnAllServicesList({ item_id: id === undefined ? undefined : String(id), item_name: name });
    EventsTracker.setLogForSecondaryCategoryListLanding({
      source: screenName,
      type: this.props.isCategoryGroup ? "CategoryGroup" : "all services",
      active_id: id,
      active_name: name,
    });
  }
}

/** Master categories or category groups, each with the categories in it. */
export const CategoryGroupView = observer(function CategoryGroupView(props: CategoryGroupViewProps) {
  const state = useViewState((context) => new CategoryGroupViewState(context, props));
  return (
    <Page appBar={CommonAppBar.getAppBar(props.isCategoryGroup ? "Category Group" : "All Services")}>
      <Body state={state} props={props} />
    </Page>
  );
});

const Body = observer(function Body({ state, props }: { state: CategoryGroupViewState; props: CategoryGroupViewProps }) {
  switch (state.screenState) {
    case ScreenStates.HAS_DATA:
      // `onSelect` and `onOpen` are handed over without a wrapper although they use `this`, so
      // they must already be bound to the state.
      return (
        <TwoColumnBrowser
          groups={state.categories}
          members={state.children}
          selectedIndex={state.selectedIndex}
          groupEntry={({ name, icon_png }) => ({ name, picture: icon_png })}
          memberEntry={({ name, app_thumb }) => ({ name, picture: app_thumb })}
          onSelectGroup={state.onSelect}
          onOpenMember={state.onOpen}
        />
      );
    // An empty list and a failed load look the same to the customer. The new view gets the same
    // props, so the kind of list and the entry to select first are kept.
    case ScreenStates.NO_DATA:
    case ScreenStates.ON_ERROR:
      return <ErrorView screen={<CategoryGroupView {...props} />} />;
    case ScreenStates.NO_INTERNET:
      return <NoInternetView screen={<CategoryGroupView {...props} />} />;
    default:
      return <LoadingView />;
  }
});
