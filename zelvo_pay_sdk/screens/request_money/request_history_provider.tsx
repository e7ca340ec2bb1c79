import { realText } from "toolkit/model.ts";
import { observeState } from "toolkit/view_state.ts";
import type { Shared } from "../../global_binding/shared.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { SendMoneyPinScreen } from "../screens.tsx";
import { type RequestHistoryItem, RequestMoneyRepository } from "./request_money_repository.ts";

/** The requests for money that concern the signed-in customer: `find(RequestHistoryProvider)`. */
export class RequestHistoryProvider implements Shared {
  receivedRequests: RequestHistoryItem[] = [];
  sentRequests: RequestHistoryItem[] = [];
  /** One of the lists did not come: an empty one doesn't mean that there is nothing. */
  hasFailed = false;
  private loads = 0;
  private logins = 0;

  constructor() {
    observeState(this);
  }

  get isLoading(): boolean {
    return this.loads > 0;
  }

  /** The newest first. */
  get allRequestHistory(): RequestHistoryItem[] {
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
    const isSent = this.sentRequests.includes(request);
    const { senderName = "", senderMsisdn = "", receiverName = "", receiverMsisdn = "" } = request;
    return isSent ? { name: receiverName, number: receiverMsisdn, isSent } : { name: senderName, number: senderMsisdn, isSent };
  }

  /** A failed load leaves the requests as they were. */
  async getInitialData(): Promise<void> {
    const { logins } = this;
    this.loads++;
    const [received, sent] = await Promise.all([
      RequestMoneyRepository.fetchReceivedRequestHistory(),
      RequestMoneyRepository.fetchSentRequestHistory(),
    ]);
    this.loads--;
    // Whoever asked has signed out since.
    if (logins !== this.logins) return;
    this.hasFailed = !received || !sent;
    this.receivedRequests = received ?? this.receivedRequests;
    this.sentRequests = sent ?? this.sentRequests;
  }

  /** Opens the payment of a request. */
  async acceptMoneyRequest(id: string): Promise<void> {
    const request = this.receivedRequests.find((one) => one.id === id);
    if (!request) return;
    const { senderName = "", senderMsisdn = "", amountRequested = 0, note = "" } = request;
    const toPay = { id, senderName, senderMsisdn, amount: realText(amountRequested), note };
    await ZPayNavigationUtil.goToNextScreen(<SendMoneyPinScreen request={toPay} />);
  }

  async rejectMoneyRequest(id: string): Promise<void> {
    const { data, message } = await ZPayNavigationUtil.navigatorKey.whileLoading("Loading...", () => RequestMoneyRepository.rejectRequest(id));
    // Whatever was answered, and if nothing was: the list knows whether the request still waits.
    void this.getInitialData();
    if (!data?.issuccess) return ZPayToastHelper.showError(data?.message ?? message ?? "Something went wrong");
    await CustomAlertPopUp.successAlert(data.message ?? "", { title: "This Request has been rejected" });
  }

  /** A paid request waits no longer, even before the next load says so. */
  updatePendingList(id: string): void {
    this.receivedRequests = this.receivedRequests.map((one) => (one.id === id ? { ...one, status: "accepted" } : one));
  }

  clear(): void {
    this.logins++;
    this.hasFailed = false;
    this.receivedRequests = [];
    this.sentRequests = [];
  }
}

/** The service's dates sort as texts. */
function byDate({ requestDate: one = "" }: RequestHistoryItem, { requestDate: other = "" }: RequestHistoryItem): number {
  return one < other ? -1 : Number(one > other);
}
