/*
 * Shows the credit transactions in three tabs, unfiltered or by one type, and loads more as the
 * list is scrolled. Each tab's view creates its own list state, so page position and failures in
 * one don't touch the others. A page travels from the repository through PagedContent to the rows,
 * and the marker at the end of the list asks for the next one when it is seen.
 */
import { observer } from "mobx-react-lite";
import { EmptyView } from "toolkit/ui/empty_view.tsx";
import { LoadMore } from "toolkit/ui/load_more.tsx";
import { SwipeTabs } from "toolkit/ui/swipe_tabs.tsx";
import { useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import type { Transactions } from "../../models/credit_response.ts";
import { CreditRepository, type CreditType } from "../../repository/credit_repository.ts";
import { success } from "../../repository/reply.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { CustomerContentView } from "../../widgets/customer_content.tsx";
import { PagedContent } from "../../widgets/paged_content.ts";
import { TransactionRow } from "./transaction_row.tsx";

class CreditListState implements ViewState {
  readonly pages: PagedContent<Transactions>;

  constructor(context: ViewContext, type: CreditType | undefined) {
    const repository = new CreditRepository();
    this.pages = new PagedContent(context, {
      pageSize: 10,
      // Gives PagedContent the identity of a transaction; the rows below use the same id as their
      // key, or their position when there is none.
      idOf: ({ id }) => id,
      // `page` carries the part to fetch and is spread into the request beside the type, which is
      // undefined for the "All" tab.
      loadPage: async (page) => {
        const reply = await repository.getCreditHistory({ ...page, type });
        // A reply without a list counts as an empty page. A failed reply is passed on as it is, so
        // that PagedContent can tell it from an empty one.
        return reply.ok ? success(reply.data.transactions ?? []) : reply;
      },
    });
  }

  initState(): void {
    this.pages.content.start({ keepsFresh: true });
  }
}

/** What came in and went out, or only one of them. */
export const CreditListView = observer(function CreditListView({ type }: { type?: CreditType }) {
  // The marker is keyed by nextOffset: after a page has arrived, React mounts a new one, which can
  // be seen afresh. Once nextOffset is undefined there is no marker and loading ends.
  const { pages } = useViewState((context) => new CreditListState(context, type));
  return (
    <CustomerContentView content={pages.content} empty={<EmptyView />}>
      {(transactions) => (
        <div className="h-full divide-y divide-line overflow-y-auto pb-6">
          {transactions.map((transaction, at) => (
            <TransactionRow key={transaction.id ?? at} transaction={transaction} />
          ))}
          {pages.nextOffset !== undefined && <LoadMore key={pages.nextOffset} hasFailed={pages.hasPageFailed} onSeen={() => void pages.loadMore()} />}
        </div>
      )}
    </CustomerContentView>
  );
});

/**
 * The elements are made once for the module, but their state belongs to each mounted view.
 */
const tabs = [
  { title: "All", body: <CreditListView /> },
  { title: "+ In", body: <CreditListView type="credit" /> },
  { title: "- Out", body: <CreditListView type="debit" /> },
];

export function CreditHistoryView() {
  return (
    <div className="flex h-full flex-col bg-white">
      {CommonAppBar.getAppBar("Transactions History", { elevation: 0 })}
      <div className="min-h-0 flex-1">
        <SwipeTabs tabs={tabs} />
      </div>
    </div>
  );
}
