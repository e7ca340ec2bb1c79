import { observer } from "mobx-react-lite";
import { toast } from "toolkit/messages.tsx";
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import nothingPicture from "../../../assets/images/nothing_to_see_here.svg";
import type { Complains } from "../../../models/complain_response.ts";
import { AfterSalesRepository } from "../../../repository/after_sales_repository.ts";
import { SingleTask } from "../../../utils/single_task.ts";
import { ChoiceList } from "../choice_list.tsx";
import { PresetsView } from "./different_issue_presets/presets_view.tsx";

class DifferentIssueViewState implements ViewState {
  /** Unknown until they have arrived. */
  categories: Complains[] | undefined = undefined;
  readonly task: SingleTask;
  private readonly context: ViewContext;
  private readonly jobId: number;

  constructor(context: ViewContext, jobId: number) {
    this.context = context;
    this.jobId = jobId;
    this.task = new SingleTask(context);
    observeState(this);
  }

  initState(): void {
    void this.load();
  }

  choose(category: Complains): void {
    void this.context.push(<PresetsView category={category} jobId={this.jobId} />);
  }

  private async load(): Promise<void> {
    const reply = await this.task.run(() => new AfterSalesRepository().getComplains({ jobId: this.jobId }));
    if (reply?.ok) this.categories = reply.data.complains;
    else if (reply) toast.show(reply.message);
  }
}

/** What kind of complaint it is. */
export const DifferentIssueView = observer(function DifferentIssueView({ jobId }: { jobId: number }) {
  const state = useViewState((context) => new DifferentIssueViewState(context, jobId));
  const { categories, task } = state;
  return (
    <Page appBar={<AppBar title="Different Issue" />} overlay={task.isRunning && <LoadingViewTransparent />}>
      {categories?.length === 0 ? (
        <StatusPage
          picture={nothingPicture}
          title="Nothing to see here!"
          text="Sorry! there is nothing, please check later or back to home."
        />
      ) : (
        <ChoiceList choices={categories ?? []} onTap={state.choose} />
      )}
    </Page>
  );
});
