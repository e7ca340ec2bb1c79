/*
 * Loads the questions about the credit when the page opens and shows them all as cards. The state
 * wraps the request in a CustomerContent, and the content view decides from it whether the cards
 * or the empty view are drawn.
 */
import { observer } from "mobx-react-lite";
import { EmptyView } from "toolkit/ui/empty_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import type { Faqs } from "../../models/faq_response.ts";
import { CreditRepository } from "../../repository/credit_repository.ts";
import { success } from "../../repository/reply.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { CustomerContent, CustomerContentView } from "../../widgets/customer_content.tsx";
import { FaqCard } from "../../widgets/faq_card.tsx";

class FaqViewState implements ViewState {
  readonly content: CustomerContent<Faqs[]>;

  constructor(context: ViewContext) {
    // Unwraps the list from the reply, so that the view gets a plain array. A missing list becomes
    // an empty one; a failure goes through unchanged and isn't mistaken for "no questions".
    this.content = new CustomerContent(context, async () => {
      const reply = await new CreditRepository().getFaqs();
      return reply.ok ? success(reply.data.faqs ?? []) : reply;
    });
  }

  initState(): void {
    this.content.start();
  }
}

/** All questions about the credit. */
export const FaqView = observer(function FaqView() {
  // Questions have no id in use here, so the cards are keyed by position, which suits a list that
  // is shown in the order it came.
  const state = useViewState((context) => new FaqViewState(context));
  return (
    <Page appBar={CommonAppBar.getAppBar("Credit FAQ")}>
      <CustomerContentView content={state.content} empty={<EmptyView />}>
        {(faqs) => (
          <div className="flex flex-col gap-3 p-4">
            {faqs.map((faq, at) => (
              <FaqCard key={at} {...faq} />
            ))}
          </div>
        )}
      </CustomerContentView>
    </Page>
  );
});
