/*
 * Holds the requests a customer has received and sent, and carries out the answer to a received
 * one. The two lists load separately, and the combined, pending and by-id views are worked out
 * from them on reading, so there is no second copy to keep in step. Accepting leads to
 * SendMoneyPinScreen, where the payment goes on. Rejecting calls the service, finds out whether it
 * took effect, corrects the received list and then tells the customer.
 */
import { mayBeDone } from "toolkit/answer.ts";
import { realText } from "toolkit/model.ts";
import { Loaded } from "toolkit/loaded.ts";
import { somethingChanged } from "toolkit/moments.ts";
import { observeState } from "toolkit/view_state.ts";
import type { Shared } from "../../global_binding/shared.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { wasDone } from "../../utils/networking/api_client.ts";
import { SendMoneyPinScreen } from "../screens.tsx";
import { type RequestHistoryItem, RequestMoneyRepository } from "./request_money_repository.ts";

/** The requests for money that concern the signed-in customer: `find(RequestHistoryProvider)`. */
export class RequestHistoryProvider implements Shared {
  /**
   * The fetch is wrapped in a function, so making the provider sends no request; that waits for
   * load.
   */
  readonly received = new Loaded(() => RequestMoneyRepository.fetchReceivedRequestHistory());
  readonly sent = new Loaded(() => RequestMoneyRepository.fetchSentRequestHistory());

  constructor() {
    // Screens take getInitialData off this object and call it on its own, which works only with
    // methods bound to the provider.
    observeState(this);
  }

  get isLoading(): boolean {
    return this.received.isLoading || this.sent.isLoading;
  }

  /** Both lists have been read once. */
  get isKnown(): boolean {
    return this.received.value !== undefined && this.sent.value !== undefined;
  }

  /** One of the lists did not come: an empty one doesn't mean that there is nothing. */
  get hasFailed(): boolean {
    return this.received.hasFailed || this.sent.hasFailed;
  }

  get receivedRequests(): RequestHistoryItem[] {
    return this.received.value ?? [];
  }

  get sentRequests(): RequestHistoryItem[] {
    return this.sent.value ?? [];
  }

  /** The newest first. */
  get allRequestHistory(): RequestHistoryItem[] {
    // The spread makes a new array, because sort and reverse work in place and would otherwise
    // reorder the loaded list. Sorting keeps the order of equal dates and reversing turns it
    // round, so of two requests with the same date the received one comes before the sent one.
    return [...this.sentRequests, ...this.receivedRequests].sort(byDate).reverse();
  }

  /** The oldest first. */
  get pendingRequests(): RequestHistoryItem[] {
    const pending = this.receivedRequests.filter(({ status }) => status === "pending");
    return pending.sort(byDate);
  }

  byId(id: string): RequestHistoryItem | undefined {
    return this.allRequestHistory.find((request) => request.id === id);
  }

  /** Whom the customer has asked, or who asks the customer. */
  otherParty(request: RequestHistoryItem): { name: string; number: string; isSent: boolean } {
    // Compares objects, not ids, so the request must come from the current lists. A copy of a sent
    // request would count as received, and the customer's own name would be shown as the other
    // party.
    const isSent = this.sentRequests.includes(request);
    const { senderName = "", senderMsisdn = "", receiverName = "", receiverMsisdn = "" } = request;
    return isSent ? { name: receiverName, number: receiverMsisdn, isSent } : { name: senderName, number: senderMsisdn, isSent };
  }

  async getInitialData(): Promise<void> {
    await Promise.all([this.received.load(), this.sent.load()]);
  }

  /** Opens the payment of a request. */
  async acceptMoneyRequest(id: string): Promise<void> {
    // Looks among the received requests alone, as a request the customer has sent can't be paid by
    // the customer. An unknown id does nothing.
    const request = this.receivedRequests.find((one) => one.id === id);
    if (!request) return;
    const { senderName = "", senderMsisdn = "", amountRequested = 0, note = "" } = request;
    const toPay = { id, senderName, senderMsisdn, amount: realText(amountRequested), note };
    await ZPayNavigationUtil.goToNextScreen(<SendMoneyPinScreen request={toPay} />);
  }

  async rejectMoneyRequest(id: string): Promise<void> {
    const [reply, isRejected] = await ZPayNavigationUtil.navigatorKey.whileLoading("Loading...", async () => {
      const answer = await RequestMoneyRepository.rejectRequest(id);
      // The callback gives wasDone a way to look for itself: it reloads the received list and says
      // yes only if the load succeeded and the request now has the status "rejected". Both steps
      // run under the loading view, and the reply is kept next to the verdict for its wording.
      return [answer, await wasDone(answer, async () => (await this.received.load()) && this.byId(id)?.status === "rejected")] as const;
    });
    if (isRejected) this.updatePendingList(id, "rejected");
    // Runs whatever the outcome, since an unclear answer may have changed the request as well. The
    // list has been corrected by then.
    somethingChanged();
    const words = reply.ok ? reply.data.message : reply.message;
    if (isRejected) {
      // The rejection can be confirmed by the reload although the reply itself failed. The words
      // of that failure are then left out, as they would contradict the title.
      return void (await CustomAlertPopUp.successAlert((reply.ok && words) || "", { title: "This Request has been rejected" }));
    }
    const unclear = "We couldn't find out whether the request was rejected. Please look at it again.";
    // A reply that leaves the outcome open gets a text of its own, because plain words of failure
    // would claim that nothing had happened. Otherwise the service's words are shown, or the
    // general text if there are none.
    ZPayToastHelper.showError(mayBeDone(reply) ? unclear : words || "Something went wrong");
  }

  /** A request that has been answered waits no longer, even before the next load says so. */
  updatePendingList(id: string, status: "accepted" | "rejected"): void {
    // Replaces the matching request with a changed copy in a new array; the others stay the same
    // objects.
    this.received.set(this.receivedRequests.map((one) => (one.id === id ? { ...one, status } : one)));
  }

  clear(): void {
    this.received.clear();
    this.sent.clear();
  }
}

/** The service's dates sort as texts. */
function byDate({ requestDate: one = "" }: RequestHistoryItem, { requestDate: other = "" }: RequestHistoryItem): number {
  // A missing date counts as an empty text and sorts before any real one, so such a request leads
  // the pending list and ends the combined one. Two equal dates give Number(false), which is 0.
  return one < other ? -1 : Number(one > other);
}
