import { makeAutoObservable, observableRef } from "mobx";
import { realText } from "toolkit/model.ts";
import type { Shared } from "../../global_binding/shared.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { SendMoneyPinScreen } from "../screens.tsx";
import { type RequestHistoryItem, RequestMoneyRepository } from "./request_money_repository.ts";

/** The requests for money that concern the signed-in customer: `find(RequestHistoryProvider)`. */
export class RequestHistoryProvider implements Shared {
  receivedRequests: RequestHistoryItem[] = [];

  constructor() {
    makeAutoObservable(this, { receivedRequests: observableRef }, { autoBind: true });
  }

  /** The oldest first. */
  get pendingRequests(): RequestHistoryItem[] {
    const pending = this.receivedRequests.filter(({ status }) => status === "pending");
    return pending.sort(({ requestDate: one = "" }, { requestDate: other = "" }) => (one < other ? -1 : Number(one > other)));
  }

  /** A failed load leaves the requests as they were. */
  async getInitialData(): Promise<void> {
    this.receivedRequests = (await RequestMoneyRepository.fetchReceivedRequestHistory()) ?? this.receivedRequests;
  }

  /** Opens the payment of a request. */
  async acceptMoneyRequest(id: string): Promise<void> {
    const request = this.receivedRequests.find((one) => one.id === id);
    if (!request) return;
    const { senderName = "", senderMsisdn = "", amountRequested = 0, note = "" } = request;
    const toPay = { id, senderName, senderMsisdn, amount: realText(amountRequested), note };
    await ZPayNavigationUtil.goToNextScreen(<SendMoneyPinScreen request={toPay} />);
  }

  /** A paid request waits no longer, even before the next load says so. */
  hasBeenPaid(id: string): void {
    this.receivedRequests = this.receivedRequests.map((one) => (one.id === id ? { ...one, status: "accepted" } : one));
  }

  clear(): void {
    this.receivedRequests = [];
  }
}
