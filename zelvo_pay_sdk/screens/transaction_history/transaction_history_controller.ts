import { observeState } from "toolkit/view_state.ts";
import { FeatureManagerRepository, type SourceGateWay } from "../../core/feature_manager/feature_manager_repository.ts";
import { leaveIfSignedOut } from "../../global/signed_out.ts";
import type { Shared } from "../../global_binding/shared.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import type { TransactionHistoryPayloadItem } from "./transaction.ts";
import { TransactionHistoryRepository } from "./transaction_history_repository.ts";

/** The latest transactions of the signed-in wallet: `find(TransactionHistoryController)`. */
export class TransactionHistoryController implements Shared {
  /** Nothing until they have been loaded once. */
  transactionHistoryList: TransactionHistoryPayloadItem[] | undefined = undefined;
  isLoading = false;
  /** The last load failed; the list is older. */
  hasFailed = false;
  /** Which page of the history is open: kept while the customer looks around elsewhere. */
  tab: "transactions" | "requests" = "transactions";
  /** The wallet whose history this is. */
  msisdn = "";
  private gateways: SourceGateWay[] = [];
  private lastCall = 0;

  constructor() {
    observeState(this);
  }

  async getAllTransactionHistory(): Promise<void> {
    const mine = ++this.lastCall;
    this.isLoading = true;
    this.msisdn = await SharedPrefsHelper.getMsisdn();
    const [gateways, report] = await Promise.all([
      FeatureManagerRepository.getSourceGateWay(),
      TransactionHistoryRepository.getTransactionHistoryListing(this.msisdn),
    ]);
    if (mine !== this.lastCall) return;
    this.isLoading = false;
    if (gateways) this.gateways = gateways;
    const isRead = report.ok && report.data.issuccess === true;
    this.hasFailed = !isRead;
    if (isRead) this.transactionHistoryList = report.data.payload ?? [];
    else await leaveIfSignedOut(Number((report.ok && report.data.statusCode) || report.statusCode));
  }

  show(tab: "transactions" | "requests"): void {
    this.tab = tab;
  }

  /** The bank that a reference names, or the reference itself. */
  getDesName(reference: string): string {
    const named = this.gateways.find(({ featureGateway: { keyword = "" } = {} }) => keyword && reference.includes(keyword));
    return named?.featureGateway?.nameEn || reference;
  }

  clear(): void {
    this.lastCall++;
    this.transactionHistoryList = undefined;
    this.isLoading = this.hasFailed = false;
    this.msisdn = "";
    this.tab = "transactions";
  }
}
