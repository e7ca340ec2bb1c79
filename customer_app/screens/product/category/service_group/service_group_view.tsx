/*
 * Shows service groups beside the services of the selected group. The state object starts the load
 * through its presenter, which calls back into that same object. Each callback sets screenState,
 * and Body picks what to draw from it. Selecting a group only moves selectedIndex, from which the
 * services are derived, so no second request is made.
 */
import { observer } from "mobx-react-lite";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import type { ServiceGroups, Services } from "../../../../models/service_group_response.ts";
import { ScreenStates } from "../../../../utils/screen_states_enum.ts";
import { CommonAppBar } from "../../../../widgets/common_app_bar.tsx";
import { TwoColumnBrowser } from "../two_column_browser.tsx";
import type { ServiceGroupInterface } from "./service_group_interface.ts";
import { ServiceGroupPresenter } from "./service_group_presenter.tsx";

export interface ServiceGroupViewProps {
  source?: string;
  /** The group to select first; the first one when it is absent or unknown. */
  serviceGroupId?: number | null;
}

class ServiceGroupViewState implements ViewState, ServiceGroupInterface {
  screenState: ScreenStates = ScreenStates.LOADING_START;
  groups: ServiceGroups[] = [];
  selectedIndex = 0;
  private readonly context: ViewContext;
  private readonly props: ServiceGroupViewProps;
  /**
   * This initialiser runs before the constructor body, when context and props are not yet set.
   * That works because the presenter's constructor only keeps the reference.
   */
  readonly presenter = new ServiceGroupPresenter(this);

  constructor(context: ViewContext, props: ServiceGroupViewProps) {
    this.context = context;
    this.props = props;
    observeState(this);
  }

  /**
   * Derived from the index, so it cannot disagree with the selection. With no groups, index 0
   * finds nothing and the result is an empty list.
   */
  get services(): Services[] {
    return this.groups[this.selectedIndex]?.services ?? [];
  }

  initState(): void {
    void this.presenter.getServices();
  }

  /**
   * A call with false changes nothing: loading ends when one of the outcome callbacks sets another
   * screenState.
   */
  showLoader(isLoading: boolean): void {
    if (isLoading) this.screenState = ScreenStates.LOADING_START;
  }

  onNoInternet(): void {
    this.screenState = ScreenStates.NO_INTERNET;
  }

  onServiceGroupLoadError(): void {
    this.screenState = ScreenStates.ON_ERROR;
  }

  onServiceGroupLoadSuccess(groups: ServiceGroups[]): void {
    // The reply may arrive after the page is gone; it is then dropped.
    if (!this.context.mounted) return;
    this.groups = groups;
    // An id that is not found gives -1, which is raised to 0. With groups 4, 9 and 6, a
    // serviceGroupId of 9 selects index 1, and 5 selects index 0.
    this.selectedIndex = Math.max(0, groups.findIndex(({ id }) => id === this.props.serviceGroupId));
    this.screenState = groups.length ? ScreenStates.HAS_DATA : ScreenStates.NO_DATA;
  }

  /**
   * The browser gets this method without its object, so it has to stay bound to this state.
   */
  onSelect(index: number): void {
    this.selectedIndex = index;
  }
}

/** Service groups, each with the services in it. */
export const ServiceGroupView = observer(function ServiceGroupView(props: ServiceGroupViewProps) {
  const state = useViewState((context) => new ServiceGroupViewState(context, props));
  return (
    <Page appBar={CommonAppBar.getAppBar("Service Group")}>
      <Body state={state} props={props} />
    </Page>
  );
});

const Body = observer(function Body({ state, props }: { state: ServiceGroupViewState; props: ServiceGroupViewProps }) {
  switch (state.screenState) {
    case ScreenStates.HAS_DATA:
      return (
        <TwoColumnBrowser
          groups={state.groups}
          members={state.services}
          selectedIndex={state.selectedIndex}
          groupEntry={({ name, app_thumb }) => ({ name, picture: app_thumb })}
          memberEntry={({ name, app_thumb }) => ({ name, picture: app_thumb })}
          onSelectGroup={state.onSelect}
          onOpenMember={(service) => void state.presenter.goToServiceList(service)}
        />
      );
    case ScreenStates.NO_DATA:
    case ScreenStates.ON_ERROR:
      // An empty result and a failed load share this view. The page handed to it carries the same
      // props, so it would ask for the same group again.
      return <ErrorView screen={<ServiceGroupView {...props} />} />;
    case ScreenStates.NO_INTERNET:
      return <NoInternetView screen={<ServiceGroupView {...props} />} />;
    default:
      return <LoadingView />;
  }
});
