/*
 * Offers the usual complaints of one category, asks for an optional text in a sheet and posts the
 * complaint. Success leads to the page of thanks, and a refusal shows its message over the list.
 * The state is not observed, since nothing on the page itself is drawn from it.
 */
import { toast } from "toolkit/messages.tsx";
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { useViewState, type ViewContext } from "toolkit/view_state.ts";
import type { Complains, Presets } from "../../../../models/complain_response.ts";
import { AfterSalesRepository } from "../../../../repository/after_sales_repository.ts";
import { untilKnown } from "../../../../widgets/lost_answers.tsx";
import { ChoiceList } from "../../choice_list.tsx";
import { ExplanationSheet } from "../../explanation_sheet.tsx";
import { ComplainPostSuccessView } from "./complain_post_success_view.tsx";

interface PresetsViewProps {
  category: Complains;
  jobId: number;
}

class PresetsViewState {
  /**
   * Kept here and not in the sheet, so that a sheet opened again, even for another preset, starts
   * with what was typed before.
   */
  private text = "";
  private readonly context: ViewContext;
  private readonly props: PresetsViewProps;

  constructor(context: ViewContext, props: PresetsViewProps) {
    this.context = context;
    this.props = props;
  }

  choose = async ({ id, name }: Presets): Promise<void> => {
    const sheet = (
      <ExplanationSheet
        title={name}
        question="Mention cancel reason for this service"
        hint="Write here (Optional)"
        text={this.text}
        onChanged={(text) => (this.text = text)}
      />
    );
    // Only a confirmed sheet goes on. Closing it sends nothing.
    if (!(await this.context.show("sheet", sheet))) return;
    const { jobId, category } = this.props;
    // The category and the preset are sent side by side. Without an id the category goes as 0 and
    // the preset as null.
    const complaint = { jobId, complain: this.text, accessorId: category.id ?? 0, presetId: id ?? null };
    const reply = await untilKnown(this.context, "your complaint was sent", () => new AfterSalesRepository().postComplain(complaint));
    // The page of thanks is put on top of this one, and takes care itself that back doesn't return
    // here.
    if (reply?.ok) void this.context.push(<ComplainPostSuccessView jobId={jobId} complainId={reply.data.complain_id} />);
    else if (reply) toast.show(reply.message);
  };
}

/** The usual complaints of a kind. */
export function PresetsView(props: PresetsViewProps) {
  const state = useViewState((context) => new PresetsViewState(context, props));
  return (
    <Page appBar={<AppBar title="Issue Type" />}>
      <ChoiceList choices={props.category.presets ?? []} onTap={(preset) => void state.choose(preset)} />
    </Page>
  );
}
