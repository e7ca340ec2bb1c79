/*
 * Shows the kinds of complaint that can be made about an order and leads on to the usual
 * complaints of the tapped kind. The categories are loaded when the page starts, and an empty list
 * shows a picture instead. Each category brings its presets along, so the next page can list them
 * without a request of its own.
 */
import { observer } from "mobx-react-lite";
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import nothingPicture from "../../../assets/images/nothing_to_see_here.svg";
import type { Complains } from "../../../models/complain_response.ts";
import { AfterSalesRepository } from "../../../repository/after_sales_repository.ts";
import { picked } from "../../../repository/reply.ts";
import { CustomerContent, CustomerContentView } from "../../../widgets/customer_content.tsx";
import { ChoiceList } from "../choice_list.tsx";
import { PresetsView } from "./different_issue_presets/presets_view.tsx";

class DifferentIssueViewState implements ViewState {
  readonly categories: CustomerContent<Complains[]>;
  private readonly context: ViewContext;
  private readonly jobId: number;

  constructor(context: ViewContext, jobId: number) {
    this.context = context;
    this.jobId = jobId;
    // The categories are asked for with this job's id. A good reply without any becomes an empty
    // list, which shows the picture.
    this.categories = new CustomerContent(context, async () =>
      picked(await new AfterSalesRepository().getComplains({ jobId }), ({ complains = [] }) => complains),
    );
    observeState(this);
  }

  initState(): void {
    this.categories.start();
  }

  /**
   * Given to ChoiceList without its object, so it has to stay bound to this state.
   */
  choose(category: Complains): void {
    // The job's id goes along because the complaint is posted from the next page.
    void this.context.push(<PresetsView category={category} jobId={this.jobId} />);
  }
}

/**
 * Made once, outside the component, as it depends on nothing that changes.
 */
const nothing = (
  <StatusPage picture={nothingPicture} title="Nothing to see here!" text="Sorry! there is nothing, please check later or back to home." />
);

/** What kind of complaint it is. */
export const DifferentIssueView = observer(function DifferentIssueView({ jobId }: { jobId: number }) {
  const state = useViewState((context) => new DifferentIssueViewState(context, jobId));
  return (
    <Page appBar={<AppBar title="Different Issue" />}>
      <CustomerContentView content={state.categories} empty={nothing}>
        {(categories) => <ChoiceList choices={categories} onTap={state.choose} />}
      </CustomerContentView>
    </Page>
  );
});
