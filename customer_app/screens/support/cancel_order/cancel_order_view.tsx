/*
 * Lets the customer pick a reason for cancelling an order, asks for an explanation in a sheet and
 * sends both. The reasons are loaded when the page starts, and choosing one leads to the
 * cancelling once the sheet is confirmed. The explanation lives in the page's state, so it
 * outlasts the sheet. Success replaces this page, while a refusal leaves the reasons there to
 * choose again.
 */
import { observer } from "mobx-react-lite";
import { toast } from "toolkit/messages.tsx";
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { EmptyView } from "toolkit/ui/empty_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import type { CancelReason } from "../../../models/order_cancel_reasons_response.ts";
import { AfterSalesRepository } from "../../../repository/after_sales_repository.ts";
import { picked } from "../../../repository/reply.ts";
import { Network } from "../../../utils/networking/network.ts";
import { CustomerContent, CustomerContentView } from "../../../widgets/customer_content.tsx";
import { untilKnown } from "../../../widgets/lost_answers.tsx";
import { ChoiceList } from "../choice_list.tsx";
import { ExplanationSheet } from "../explanation_sheet.tsx";
import { CancelSuccessView } from "../support_success_screens/cancel_success.tsx";

class CancelReasonsViewState implements ViewState {
  readonly reasons: CustomerContent<CancelReason[]>;
  private explanation = "";
  private readonly jobId: number;
  private readonly context: ViewContext;
  private readonly repository = new AfterSalesRepository();

  constructor(context: ViewContext, jobId: number) {
    this.context = context;
    this.jobId = jobId;
    // A good reply without reasons counts as an empty list, for which the page has its own view.
    this.reasons = new CustomerContent(context, async () =>
      picked(await this.repository.getOrderCancelReasons(), ({ reasons = [] }) => reasons),
    );
    observeState(this);
  }

  initState(): void {
    this.reasons.start();
  }

  async choose({ name, key = "" }: CancelReason): Promise<void> {
    const sheet = (
      <ExplanationSheet
        title={name}
        question="Can you tell us more about it?"
        hint="Write here..."
        autoFocus
        text={this.explanation}
        onChanged={this.explain}
      />
    );
    // Closing the sheet without confirming cancels nothing. What was typed stays and is filled in
    // again, even for another reason.
    if (await this.context.show("sheet", sheet)) await this.cancel(key);
  }

  private explain(text: string): void {
    this.explanation = text;
  }

  private async cancel(reason: string): Promise<void> {
    // Without a network it ends here, before anything is sent.
    if (!(await Network.instance.checkNetworkWithToast())) return;
    // Taken once before sending, so the callback posts the same values however often it is called.
    const { jobId, explanation: details } = this;
    const reply = await untilKnown(this.context, "your order was cancelled", () =>
      this.repository.postCancelReason({ jobId, reason, details }),
    );
    // Replaces this page's entry instead of adding one, so that going back doesn't lead to the
    // reasons of an order already cancelled.
    if (reply?.ok) this.context.navigator.replace(this.context.entry, <CancelSuccessView jobId={jobId} />);
    else if (reply) toast.show(reply.message);
  }
}

export const CancelReasonsView = observer(function CancelReasonsView({ jobId }: { jobId: number }) {
  const state = useViewState((context) => new CancelReasonsViewState(context, jobId));
  return (
    <Page appBar={<AppBar title="Cancel Order" />}>
      <CustomerContentView content={state.reasons} empty={<EmptyView />}>
        {(reasons) => <ChoiceList choices={reasons} onTap={(reason) => void state.choose(reason)} />}
      </CustomerContentView>
    </Page>
  );
});
