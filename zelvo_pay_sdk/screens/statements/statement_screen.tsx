/*
 * Lists the statements requested so far and leads to asking for another one. The screen makes one
 * StatementVisit, which loads the list, and passes that same visit to the period screen, so the
 * choice made there and the request sent from there act on the list shown here. A tap on a card
 * goes back to the visit too, which fetches a readable address and opens the PDF.
 */
import { observer } from "mobx-react-lite";
import { PlusIcon } from "toolkit/ui/icons.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import { useViewState } from "toolkit/view_state.ts";
import nothingHere from "../../assets/nothing_here.svg";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { DocumentIcon } from "../../global_widget/icons.tsx";
import { LoadedView } from "../../global_widget/loaded_view.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";
import type { RequestedStatement } from "./statement_repository.ts";
import { TransactionHistoryDetailsScreen } from "./transaction_history_details_screen.tsx";
import { StatementVisit } from "./statement_visit.tsx";

/** The statements asked for so far. */
export const StatementScreenv2 = observer(function StatementScreenv2() {
  const visit = useViewState((context) => new StatementVisit(context));
  const { statements } = visit;
  // False while the list is still undefined as well as when it is empty. The bottom button
  // therefore appears only beside real cards, and the empty page brings its own.
  const isAny = !!statements.value?.length;
  const askForOne = () => void ZPayNavigationUtil.goToNextScreen(<TransactionHistoryDetailsScreen visit={visit} />);
  // Both places that offer a new request share this button and differ only in its text.
  const button = (text: string) => <PrimaryButton text={text} leadingIcon={<PlusIcon size={18} />} onTap={askForOne} />;
  return (
    <Page
      className={isAny ? "space-y-3 bg-surface-strong p-4" : ""}
      appBar={<NewAppbar title="Statement Requests" />}
      bottom={isAny && <div className="bg-white p-4">{button("New Statement Request")}</div>}
    >
      <LoadedView of={statements} what="statements">
        {(list) =>
          list.length ? (
            list.map((statement, at) => <StatementCard key={statement.id ?? at} statement={statement} onTap={() => void visit.open(statement)} />)
          ) : (
            <StatusPage picture={nothingHere} height={120} title="No statement request found" text="Please request a statement according to your needs">
              {button("Statement Requests")}
            </StatusPage>
          )
        }
      </LoadedView>
    </Page>
  );
});

/**
 * The model allows either date to be missing, so both default to an empty string before they are
 * converted.
 */
function StatementCard({ statement: { startDate = "", endDate = "" }, onTap }: { statement: RequestedStatement; onTap: () => void }) {
  // The day count and the range appear only when both conversions give a text. If one comes back
  // empty, the card falls back to the plain title "Statement" and can still be tapped.
  const [from, to] = [startDate, endDate].map(ZPayDateTimeUtils.convertDateTo_As_31_Jan_2000);
  return (
    <button type="button" className="flex w-full items-center gap-3 rounded-2xl bg-white p-4 text-left active:opacity-70" onClick={onTap}>
      <span className="flex size-10 shrink-0 items-center justify-center rounded-full bg-surface-strong text-ink-soft">
        <DocumentIcon size={20} />
      </span>
      <span className="min-w-0 flex-1">
        {from && to ? (
          <>
            <span className="block font-medium">Last {Math.abs(ZPayDateTimeUtils.getDateDifferenceInDays(startDate, endDate))} days</span>
            <span className="block text-xs text-ink-muted">
              From {from} To {to}
            </span>
          </>
        ) : (
          <span className="block font-medium">Statement</span>
        )}
      </span>
      <span className="text-xs font-semibold text-primary">Download</span>
    </button>
  );
}
