/*
 * Lists earlier bill payments and opens a receipt for the one that is tapped. One history object
 * per visit holds the list, its paging and its failures, and the screen only draws what that
 * object says. The biller's name decides both which total a card shows and which receipt it opens.
 * Receipts of the older gateway are built here, from rows that vanish when their sum is nothing,
 * while the middleware has a screen of its own.
 */
import { observer } from "mobx-react-lite";
import { Page } from "toolkit/ui/page.tsx";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { LoadMore } from "toolkit/ui/load_more.tsx";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { PullToRefresh } from "toolkit/ui/pull_to_refresh.tsx";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import { useViewState } from "toolkit/view_state.ts";
import nothingHere from "../../assets/nothing_here.svg";
import type { Figure } from "../../money/figures.tsx";
import { PaperPage } from "../../money/paper_page.tsx";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { CustomImageView } from "../../global_widget/custom_image_view.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { NotLoaded } from "../../global_widget/not_loaded.tsx";
import { AlertPicture, SuccessPicture, WaitingPicture } from "../../global_widget/pictures.tsx";
import { BillHistory, isOnMiddleware, numberOf } from "./bill_history.ts";
import { lookOf, PaidAmount, sumRow } from "./bill_receipt_parts.tsx";
import type { UtilityBillHistoryPayload } from "./bill_records.ts";
import { NewMiddlewareBillHistoryDetailsScreen } from "./middleware_bill_receipt.tsx";

/**
 * Until a first list has arrived, the page shows either the failure or the loading view. Once
 * there is one, a failed reload only adds a retry line above it. An empty list after a failure
 * doesn't say "No Data Found", since that isn't known. The key of LoadMore is the length of the
 * unfiltered list, so it is mounted anew after each page that adds payments, even if the filter
 * hides all of them.
 */
export const BillPaymentHistoryScreen = observer(function BillPaymentHistoryScreen() {
  // The refresh function is handed over without its object, as initState is further down, so both
  // must work when they are called on their own.
  const history = useViewState((context) => {
    const state = new BillHistory();
    context.keepFresh(state.refresh);
    return state;
  });
  // Reading these during render is what makes the observer draw again when they change.
  const { billHistory, isHistoryPageLoading, hasFailed, hasPageFailed } = history;
  // A failed payment without a biller tells nobody anything.
  const shown = billHistory?.filter(({ full_nm, Status }) => full_nm || Status !== 2);
  return (
    <Page appBar={<NewAppbar title="Recent bill payments" />}>
      {!shown && hasFailed && <NotLoaded what="bill payments" onRetry={() => void history.initState()} />}
      {!shown && !hasFailed && <LoadingView />}
      {shown && (
        <PullToRefresh onRefresh={history.initState} className="px-4">
          {hasFailed && <RetryLine onRetry={() => void history.initState()} />}
          {shown.length ? (
            <>
              <h2 className="py-3 text-sm font-semibold">Recent Payment</h2>
              {shown.map((item, at) => (
                <HistoryCard key={item.Id ?? at} item={item} icon={history.iconOf(item)} />
              ))}
              <LoadMore key={billHistory?.length} hasFailed={hasPageFailed && !isHistoryPageLoading} onSeen={() => void history.loadMore()} />
              {isHistoryPageLoading && (
                <div className="flex justify-center py-3">
                  <Spinner size={24} />
                </div>
              )}
            </>
          ) : (
            !hasFailed && <StatusPage picture={nothingHere} height={120} title="No Data Found" />
          )}
        </PullToRefresh>
      )}
    </Page>
  );
});

/**
 * Status 1 gets the success picture, 2 the alert, and anything else, a missing status included,
 * the waiting one. The picture alone would tell a screen reader nothing, so the word for it
 * follows the amount as hidden text.
 */
function HistoryCard({ item, icon }: { item: UtilityBillHistoryPayload; icon: string }) {
  const { full_nm, Status, CreatedAt = "", totalPaidAmount = "", bll_amnt_ttl = "" } = item;
  // This one answer picks the amount and the receipt together. Middleware payments carry their
  // total in totalPaidAmount, the others in bll_amnt_ttl.
  const onMiddleware = isOnMiddleware(full_nm);
  // The same cases as in lookOf, which gives the word. A new status has to be added in both, or
  // picture and word disagree.
  const Sign = Status === 1 ? SuccessPicture : Status === 2 ? AlertPicture : WaitingPicture;
  const [status] = lookOf(Status);
  // Creating the element doesn't run the screen yet; that happens when the tap opens it.
  const details = onMiddleware ? <NewMiddlewareBillHistoryDetailsScreen item={item} /> : <BillPaymentHistoryDetails item={item} />;
  return (
    <button
      type="button"
      className="mb-3 flex w-full items-center gap-3 rounded-xl bg-surface-strong p-3 text-left active:brightness-95"
      onClick={() => void ZPayNavigationUtil.goToNextScreen(details)}
    >
      <span className="relative shrink-0">
        <CustomImageView image={icon} className="size-9 rounded-full" />
        <span className="absolute -top-1 -right-1 rounded-full bg-white">
          <Sign size={16} />
        </span>
      </span>
      <span className="min-w-0 flex-1">
        <span className="block text-sm font-semibold break-words">{full_nm}</span>
        <span className="block text-sm break-words text-ink-muted">{numberOf(item)}</span>
        <span className="relative block text-xs">
          ৳{onMiddleware ? totalPaidAmount : bll_amnt_ttl}
          <span className="sr-only">, {status}</span>
        </span>
      </span>
      <span className="shrink-0 text-right text-[11px]">
        <span className="block text-ink-soft">{ZPayDateTimeUtils.extractMonthYear(CreatedAt)}</span>
        <span className="block text-ink-soft">{ZPayDateTimeUtils.timeOfDay(CreatedAt)}</span>
        <span className="mt-1 block text-primary">See Details</span>
      </span>
    </button>
  );
}

/** One payment through the older gateway. */
function BillPaymentHistoryDetails({ item }: { item: UtilityBillHistoryPayload }) {
  const { bll_amnt_ttl = "0", Status = 2, CreatedAt, Zpay_trxid: id = "" } = item;
  // sumRow gives an empty list for a sum that is missing or zero, and spreading it adds no row. A
  // bill with a bll_vat of "15" and no rebate has a Vat row but no Rebate row. The last three rows
  // are there for every bill. The transaction's id is copied without surrounding spaces but shown
  // as it came.
  const rows: Figure[] = [
    ...sumRow("amount", item.bll_amnt),
    ...sumRow("Vat", item.bll_vat),
    ...sumRow("Demand Charge", item.demandCharge),
    ...sumRow("Rebate", item.rebate),
    ...sumRow("Meter Rent", item.meterRent),
    ...sumRow("Energy Cost", item.energyCost),
    ...sumRow("Revenue", item.revenue),
    ...sumRow("Due Amount", item.dues),
    { label: "Bill Information", value: numberOf(item) },
    { label: "Date & Time", value: ZPayDateTimeUtils.convertAny_DateTime_To_31_Jan_2000_And_11_18_AM(CreatedAt) },
    { label: "Transaction ID", value: id, copies: id.trim(), copied: "Transaction id successfully copied" },
  ];
  return (
    <PaperPage title="Details of Recent Payment" shareText={`Bill Receipt of ${numberOf(item)}`}>
      <PaidAmount amount={bll_amnt_ttl} status={Status} rows={rows} />
    </PaperPage>
  );
}
