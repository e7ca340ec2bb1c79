import { observeState } from "toolkit/view_state.ts";
import { type FeatureGateway, FeatureManagerRepository } from "../../core/feature_manager/feature_manager_repository.ts";
import type { UtilityBillHistoryPayload } from "./bill_records.ts";
import { BillNewMiddlewareRepository, BillPaymentRepository } from "./bill_repository.ts";
import { middlewareBillers } from "./biller.ts";

/** What has been paid: the middleware's bills all at once, the older gateway's page by page. */
export class BillHistory {
  /** The newest first. Nothing until some have been loaded. */
  billHistory: UtilityBillHistoryPayload[] | undefined = undefined;
  /** One of the two services, or both, gave no answer: there may be more than is shown. */
  hasFailed = false;
  isHistoryPageLoading = false;
  hasPageFailed = false;
  private historyPage = 1;
  private middlewareBillHistory: UtilityBillHistoryPayload[] = [];
  private featureGatewayIcons: FeatureGateway[] = [];
  private lastLoad = 0;
  /** Of the newest ones, by a load or quietly. */
  private lastReading = 0;

  constructor() {
    observeState(this);
  }

  async initState(): Promise<void> {
    const mine = ++this.lastLoad;
    this.lastReading++;
    this.hasFailed = false;
    const [icons, middleware, firstPage] = await Promise.all([
      FeatureManagerRepository.getZelvoPayAllFeatureGatewayList(),
      BillNewMiddlewareRepository.middlewareBillPayHistory(),
      BillPaymentRepository.utilityBillPaymentHistoryList(1),
    ]);
    if (mine !== this.lastLoad) return;
    this.featureGatewayIcons = icons ?? this.featureGatewayIcons;
    this.hasFailed = !middleware || !firstPage;
    // What was there stays until all of it can be had anew.
    if (this.hasFailed && this.billHistory) return;
    // Nothing at one of them doesn't mean that there is nothing.
    if (this.hasFailed && !middleware?.length && !firstPage?.length) return;
    this.middlewareBillHistory = middleware ?? [];
    this.historyPage = firstPage ? 1 : 0;
    this.isHistoryPageLoading = this.hasPageFailed = false;
    this.billHistory = [];
    this.mergeAndSortDataDateWise(firstPage ?? []);
  }

  /** Quietly, what may have changed since. Whoever has read on to older ones keeps them. */
  async refresh(): Promise<void> {
    const hasReadOn = this.historyPage > 1;
    if (!this.billHistory || (this.hasFailed && !hasReadOn)) return this.initState();
    const mine = ++this.lastReading;
    const [middleware, firstPage] = await Promise.all([
      BillNewMiddlewareRepository.middlewareBillPayHistory(),
      BillPaymentRepository.utilityBillPaymentHistoryList(1),
    ]);
    if (mine !== this.lastReading) return;
    this.hasFailed &&= !middleware || !firstPage;
    this.middlewareBillHistory = middleware ?? this.middlewareBillHistory;
    this.mergeAndSortDataDateWise(firstPage ?? []);
  }

  /** The next page, once the last item has been seen. One that fails is asked for again. */
  async loadMore(): Promise<void> {
    if (this.isHistoryPageLoading || !this.billHistory) return;
    this.isHistoryPageLoading = true;
    const mine = this.lastLoad;
    const items = await BillPaymentRepository.utilityBillPaymentHistoryList(this.historyPage + 1);
    if (mine !== this.lastLoad) return;
    this.isHistoryPageLoading = false;
    this.hasPageFailed = !items;
    if (!items) return;
    this.historyPage++;
    if (items.length) this.mergeAndSortDataDateWise(items);
  }

  /** Both services can know of one payment: it is listed once, as the later one tells it. */
  private mergeAndSortDataDateWise(page: UtilityBillHistoryPayload[]): void {
    const byId = new Map<string | undefined, UtilityBillHistoryPayload>();
    for (const item of [...this.billHistory!, ...this.middlewareBillHistory, ...page]) byId.set(item.Id, item);
    const moment = ({ CreatedAt = "" }: UtilityBillHistoryPayload) => CreatedAt;
    this.billHistory = [...byId.values()].sort((one, other) => (moment(one) < moment(other) ? 1 : -Number(moment(one) > moment(other))));
  }

  iconOf({ full_nm, bllr_id }: UtilityBillHistoryPayload): string {
    const fits = isOnMiddleware(full_nm)
      ? ({ keyword }: FeatureGateway) => keyword?.startsWith(`${full_nm}_`)
      : ({ billerId }: FeatureGateway) => billerId !== undefined && billerId === bllr_id;
    return this.featureGatewayIcons.find(fits)?.icon ?? "";
  }
}

/** Its payments have receipts of their own. */
export const isOnMiddleware = (biller = "") => middlewareBillers.includes(biller);

export const numberOf = ({ bllr_accno, meter_no, bll_no }: UtilityBillHistoryPayload) => bllr_accno || meter_no || bll_no || "";
