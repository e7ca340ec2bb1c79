/*
 * Shows the customer's money requests as two tabs, as one combined list, and one at a time with
 * buttons to answer. These views read the one shared RequestHistoryProvider and ask it to load
 * through useHistory. A tap on a card passes on just the request's id, and the details screen
 * finds the request again in the provider. A rejection made there therefore shows in the lists
 * too, without any message between the screens.
 */
import { observer } from "mobx-react-lite";
import { realText } from "toolkit/model.ts";
import type { Loaded } from "toolkit/loaded.ts";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { SwipeTabs } from "toolkit/ui/swipe_tabs.tsx";
import { useFresh } from "toolkit/view_state.ts";
import { find } from "../../global_binding/shared.ts";
import { Card } from "../../global_widget/card.tsx";
import { LoadedView } from "../../global_widget/loaded_view.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { NotLoaded } from "../../global_widget/not_loaded.tsx";
import { Party } from "../../global_widget/party.tsx";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";
import { UserProfileImage } from "../../global_widget/user_profile_image.tsx";
import { Rows } from "../../money/figures.tsx";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { RequestHistoryProvider } from "./request_history_provider.tsx";
import type { RequestHistoryItem } from "./request_money_repository.ts";
import { StatusChip } from "./status_chip.tsx";

/**
 * Ties finding the provider to loading it, so a screen that uses this hook can be opened first,
 * without another one having loaded the lists.
 */
function useHistory(): RequestHistoryProvider {
  const history = find(RequestHistoryProvider);
  useFresh(history.getInitialData);
  return history;
}

/** What others want of the customer, and the customer of others. */
export const RequestHistoryScreen = observer(function RequestHistoryScreen() {
  // Takes the two Loaded objects rather than plain arrays, so that each tab can show its own
  // loading or failure while the other one has its list.
  const { received, sent } = useHistory();
  // The count stays out of the title until the list is there. A list that has come but is empty
  // does show 0, because ?? replaces undefined and not zero.
  const tab = (name: string, requests: Loaded<RequestHistoryItem[]>) => ({
    title: `${name} ${requests.value?.length ?? ""}`,
    body: (
      <div className="h-full overflow-y-auto px-4">
        <LoadedView of={requests} what="requests">
          {(list) => (list.length ? list.map((request) => <RequestHistoryCard key={request.id} request={request} date={request.createdAt} />) : nothing)}
        </LoadedView>
      </div>
    ),
  });
  return (
    <Page appBar={<NewAppbar title="Request history" />}>
      <SwipeTabs tabs={[tab("Received", received), tab("Sent", sent)]} />
    </Page>
  );
});

/** Received and sent requests in one list, for the wallet's history. */
export const RequestHistorySingleListView = observer(function RequestHistorySingleListView() {
  const { allRequestHistory, isKnown, isLoading, hasFailed, getInitialData } = useHistory();
  const retry = () => void getInitialData();
  // No rows prove nothing while one of the lists is missing. If received came back empty and sent
  // failed, this branch offers a retry instead of saying that there is no history. If received has
  // 3 requests and sent failed, the 3 cards are shown below a retry line.
  if (!allRequestHistory.length && !isKnown) {
    // While a retry is running, isLoading brings back the loading view, even if the earlier
    // failure is still noted.
    return hasFailed && !isLoading ? <NotLoaded what="requests" onRetry={retry} /> : <LoadingView />;
  }
  return (
    <div className="h-full overflow-y-auto px-4 pb-28">
      {hasFailed && <RetryLine onRetry={retry} />}
      {allRequestHistory.length
        ? allRequestHistory.map((request) => <RequestHistoryCard key={request.id} request={request} date={request.requestDate} />)
        : nothing}
    </div>
  );
});

/**
 * Stands below the screens that use it, which works because they read it when they render, after
 * the whole module has run.
 */
const nothing = <p className="py-16 text-center text-ink-muted">You have no request history</p>;

/**
 * A status that isn't listed, such as "pending", gives no class, and the sum keeps the colour of
 * the line around it. "approved" needs no entry, since the card turns it into "accepted"
 * beforehand.
 */
const looksOfSum: Record<string, string> = { accepted: "text-success", rejected: "text-danger", expired: "text-ink-faint" };

/**
 * The date comes from the caller because the views differ: the tabs show createdAt, while the
 * combined list shows requestDate, the field it is sorted by. The request has to be an object from
 * the provider's lists, or otherParty can't tell sent from received.
 */
const RequestHistoryCard = observer(function RequestHistoryCard({ request, date }: { request: RequestHistoryItem; date: string | undefined }) {
  const { name, number, isSent } = find(RequestHistoryProvider).otherParty(request);
  // The service has two words for a request that was paid. In a list both read the same.
  const status = request.status === "approved" ? "accepted" : request.status;
  const open = () => void ZPayNavigationUtil.goToNextScreen(<RequestHistoryDetailsScreen requestId={request.id ?? ""} />);
  return (
    <button type="button" className="flex w-full items-start gap-3 border-b border-line py-3.5 text-left active:bg-black/5" onClick={open}>
      <UserProfileImage size={44} />
      <span className="min-w-0 flex-1 text-xs text-ink-muted">
        <span className="flex flex-wrap gap-x-3 text-base font-medium text-ink">
          <span className="min-w-0 flex-[1_1_7em] break-words">{name}</span>
          <span className={looksOfSum[status ?? ""]}>৳{realText(request.amountRequested ?? 0)}</span>
        </span>
        <span className="flex flex-wrap justify-between gap-x-2">
          <span>{number}</span>
          <span>{ZPayDateTimeUtils.formattedDateFromDateTime(date, "d MMM, yyyy, h:mm a")}</span>
        </span>
        <span className="mt-1.5 flex items-center justify-between">
          <StatusChip status={status} />
          {isSent ? "Sent" : "Received"}
        </span>
      </span>
    </button>
  );
});

/** One request. One that waits for the customer can be paid or refused. */
export const RequestHistoryDetailsScreen = observer(function RequestHistoryDetailsScreen({ requestId }: { requestId: string }) {
  const history = useHistory();
  // Looked up at each render, because updatePendingList puts a new object in the list. A request
  // held from the first render would still read "pending" after a rejection and keep its buttons.
  const request = history.byId(requestId);
  const appBar = <NewAppbar title="Request money" />;
  if (!request) {
    // A request that isn't found is called gone only when both lists have been read and no load is
    // running. Before that it may still arrive, so the spinner is shown.
    return (
      <Page className="flex items-center justify-center" appBar={appBar}>
        {history.isKnown && !history.isLoading ? <p className="text-ink-muted">This request isn't there any more</p> : <Spinner />}
      </Page>
    );
  }
  const { name, number, isSent } = history.otherParty(request);
  const shown = (date: string | undefined, pattern: string) => ZPayDateTimeUtils.formattedDateFromDateTime(date, pattern);
  // Both conditions are needed: a sent request is for the other person to answer, and one that is
  // already accepted, rejected or expired takes no further answer. After a rejection the status
  // changes and the two buttons go away.
  const isOpen = !isSent && request.status === "pending";
  return (
    <Page
      className="space-y-3 bg-surface-strong p-4"
      appBar={appBar}
      bottom={
        isOpen && (
          <div className="flex gap-4 bg-white p-4 *:flex-1">
            <PrimaryButton final text="Reject" isPrimaryButton={false} onTap={() => void history.rejectMoneyRequest(requestId)} />
            <PrimaryButton text="Accept" onTap={() => void history.acceptMoneyRequest(requestId)} />
          </div>
        )
      }
    >
      <p className="py-4 text-center text-3xl font-semibold">৳{request.amountRequested === undefined ? "0.00" : realText(request.amountRequested)}</p>
      <Card>
        <Party picture={<UserProfileImage />} name={name} detail={number}>
          <StatusChip status={request.status} />
        </Party>
        <p className={`mt-3 border-t border-line pt-3 text-sm ${request.status === "pending" ? "text-danger" : "text-ink-muted"}`}>
          Valid till {shown(request.requestExpiredDate, "h:mm a, d MMM yyyy")}
        </p>
      </Card>
      <Card>
        <Rows
          rows={[
            { label: "Fee", value: `৳${request.fee ?? "0.00"}` },
            { label: "Date & time", value: shown(request.createdAt, "d MMM yyyy, h:mm a") },
            { label: "Note", value: request.note ?? "" },
          ]}
        />
      </Card>
    </Page>
  );
});
