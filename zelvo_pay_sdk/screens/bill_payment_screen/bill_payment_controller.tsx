import type { ReactElement } from "react";
import { mayBeDone, whyNot } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
import { wait } from "toolkit/clock.ts";
import { Loaded } from "toolkit/loaded.ts";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { FeatureManagerProvider } from "../../core/feature_manager/feature_manager_provider.ts";
import {
  FeatureManagerRepository,
  type SourceGateWay,
  type ZelvoPayAllFeatureSourceListResModelData,
} from "../../core/feature_manager/feature_manager_repository.ts";
import { find } from "../../global_binding/shared.ts";
import type { MoneyRoad } from "../../money/money_road.tsx";
import { reasonOf } from "../../money/outcome.ts";
import { PinMisses } from "../../money/pin_check.ts";
import { PinSheet } from "../../money/pin_sheet.tsx";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import type { ZPayApiResult } from "../../utils/networking/api_result.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { BillPaymentRepository, BillNewMiddlewareRepository } from "./bill_repository.ts";
import type { BillInfo, SavedBillData } from "./bill_records.ts";
import { type BillInputs, billerOf } from "./biller.ts";
import { CreditCardBill } from "./credit_card_bill.tsx";
import type { SaveWish } from "./keep_paid_bill.ts";
import { LegacyBill } from "./legacy_bill.tsx";
import { PostpaidBill } from "./postpaid_bill.tsx";
import { BillPayPostpaidPinScreen } from "./postpaid_bill_screens.tsx";
import { PrepaidBill } from "./prepaid_bill.tsx";
import { SaveBillInfoRepository } from "./save_bill_info_repository.ts";

/** One visit to the bills: what can be paid, what is saved, and the way to each payment. */
export class BillPaymentController {
  /** The kinds of bills. */
  readonly billSources = new Loaded(() => this.readSources());
  selectedCategory: ZelvoPayAllFeatureSourceListResModelData | undefined = undefined;
  /** The billers of the selected kind. */
  readonly gatewayList = new Loaded(() => FeatureManagerRepository.getZelvoPayAllFeatureSourceGatewayList(this.selectedCategory?.id ?? ""));
  readonly saved = new Loaded(SaveBillInfoRepository.getSavedBill);
  /** The billers that can be paid now. */
  readonly activeGateways = new Loaded(FeatureManagerRepository.getFeaturesStatus);
  readonly context: ViewContext;
  /** For the bills of credit cards. */
  private readonly cardPinMisses = new PinMisses();

  constructor(context: ViewContext) {
    this.context = context;
    observeState(this);
  }

  async initState(): Promise<void> {
    await this.billSources.load();
  }

  private async readSources() {
    const [sources] = await Promise.all([
      find(FeatureManagerProvider).sourcesOf("PAYBILL"),
      // The saved bills stand first: coming late, they push the rest away under the finger. But bills can be paid without them.
      Promise.race([this.loadSavedBills(), wait(3000)]),
    ]);
    return sources;
  }

  async loadSavedBills(): Promise<void> {
    await Promise.all([this.activeGateways.load(), this.saved.load()]);
  }

  get savedBills(): SavedBillData[] {
    return this.saved.value ?? [];
  }

  /** None shown doesn't mean that there is none. */
  get areSavedBillsMissing(): boolean {
    return [this.saved, this.activeGateways].some(({ value, hasFailed, isLoading }) => !value && hasFailed && !isLoading);
  }

  /** The saved bills that can be paid now. */
  get filteredSavedBills(): SavedBillData[] {
    const keywords = (this.activeGateways.value ?? []).flatMap(({ featureGateway }) => featureGateway?.keyword || []);
    return this.savedBills.filter(({ billInfo }) => {
      const keyword = billInfo?.info.keyword;
      return typeof keyword === "string" && keywords.some((active) => keyword.includes(active));
    });
  }

  async selectCategory(category: ZelvoPayAllFeatureSourceListResModelData): Promise<void> {
    this.selectedCategory = category;
    // Another kind's billers must never pass for this one's.
    this.gatewayList.clear();
    await this.context.whileReading("Please Wait", () => this.gatewayList.load());
  }

  isBillExist(billNumber: string): boolean {
    return billNumber !== "" && this.savedBills.some(({ billInfo }) => billInfo?.billNumber === billNumber);
  }

  /** "Next" on the form of a biller. */
  payBill(inputs: BillInputs, wish?: SaveWish, title = this.selectedCategory?.nameEn): Promise<void> {
    const ways = { meter: this.chargeMeter, postpaid: this.payPostpaidBill, "older gateway": this.payLegacyBill };
    return ways[billerOf(inputs.keyword).way](inputs, wish, title);
  }

  private async payPostpaidBill(inputs: BillInputs, wish?: SaveWish, title?: string): Promise<void> {
    const reply = await this.context.whileReading("Please Wait", () => BillNewMiddlewareRepository.getPostPaidBillDetails(inputs));
    const bill = reply.ok && reply.data.issuccess ? reply.data.data : undefined;
    if (bill?.status !== "not_paid" || bill.amount === undefined) {
      if (bill?.status === "paid" && bill.message) return void CustomAlertPopUp.successAlert(bill.message, nothingToPay);
      const words = reply.ok ? reply.data.data?.message || reasonOf(reply.data, "Something Went wrong") : notRead;
      return void CustomAlertPopUp.errorAlert(words);
    }
    const visit = new PostpaidBill({ context: this.context, title }, inputs, bill, wish);
    visit.pinPage = this.context.navigator.open("page", <BillPayPostpaidPinScreen visit={visit} />).entry;
  }

  /** As `payBill`, for a bill that was saved earlier: with what was filled in then, and the rest. */
  async paySavedBill({ info }: BillInfo, more: BillInputs): Promise<void> {
    const texts = Object.entries(info).map(([key, value]) => [key, value === null ? "" : String(value)]);
    const inputs: BillInputs = { ...Object.fromEntries(texts), ...more };
    // What was saved can be changed by others: the money goes where the biller has it now, or nowhere.
    const biller = this.activeGateways.value?.find(({ featureGateway }) => featureGateway?.keyword === inputs.keyword);
    inputs.destinationMsisdn = biller?.featureGateway?.integrationWalletMsisdn ?? "";
    // A saved bill is opened without choosing its kind.
    const category = this.billSources.value?.find(({ id }) => id === biller?.sourceId);
    await this.payBill(inputs, undefined, category?.nameEn ?? inputs.operatorName ?? "");
  }

  private async chargeMeter(inputs: BillInputs, wish?: SaveWish): Promise<void> {
    if (hasReceiver(inputs)) this.askForPin(new PrepaidBill(this.context, inputs, wish));
  }

  private async payLegacyBill(inputs: BillInputs, wish?: SaveWish): Promise<void> {
    const bill = hasReceiver(inputs) && (await this.getBill(inputs));
    if (bill) this.askForPin(new LegacyBill(this.context, inputs, bill, wish));
  }

  /** Nothing when there is nothing to pay: the customer has been told. */
  private async getBill(inputs: BillInputs) {
    const reply = await this.context.whileReading("Please Wait", () => BillPaymentRepository.getBill(inputs));
    const bill = reply.ok && reply.data.issuccess ? reply.data.payload : undefined;
    const isBill = bill?.resp_status?.rsp_cd === "0000";
    if (isBill && bill.bllr_inf?.is_bll_pd !== "Y") return bill;
    if (isBill) void CustomAlertPopUp.successAlert("Bill Has been Paid", nothingToPay);
    else void CustomAlertPopUp.errorAlert(reply.ok ? tryLater : notRead);
    return undefined;
  }

  private askForPin({ road }: { road: MoneyRoad<any> }): void {
    // Only its cross closes the sheet: a PIN half typed isn't lost by a slip of the thumb.
    this.context.navigator.open("sheet", <PinSheet road={road} />, { dismissible: false });
  }

  creditCardPayment(way: SourceGateWay): Promise<void> {
    return new CreditCardBill(this.context, way, this.cardPinMisses).chooseCard();
  }

  open(screen: ReactElement): void {
    this.context.navigator.open("page", screen);
  }

  /** Tells whether a change was made. Without an answer the saved bills know, if they can be read. */
  private async hasChanged(reply: ZPayApiResult<unknown>, isThere: (bills: BillInfo[]) => boolean, yes: string, no: string): Promise<boolean> {
    const bills = mayBeDone(reply) ? (await soon(this.saved.load()))?.flatMap(({ billInfo }) => billInfo ?? []) : undefined;
    const isDone = mayBeDone(reply) ? bills && isThere(bills) : reply.ok && reply.statusCode < 300;
    if (isDone) ZPayToastHelper.showSuccessToast(yes);
    else ZPayToastHelper.showError(isDone === false ? whyNot(reply, no) : notAnswered);
    return isDone === true;
  }

  /** True when the service has taken the changes. */
  async updateSavedBill({ billNumber = "" }: BillInfo, changes: Partial<BillInfo>): Promise<boolean> {
    const isLike = (bill: BillInfo) =>
      bill.billNumber === billNumber && Object.entries(changes).every(([key, value]) => bill[key as keyof BillInfo] === value);
    const isUpdated = await this.context.whileLoading("Please Wait", async () =>
      this.hasChanged(await SaveBillInfoRepository.updateSavedBill(billNumber, changes), (bills) => bills.some(isLike), "Update Success", "Failed"),
    );
    const changed = ({ billInfo, ...bill }: SavedBillData) =>
      billInfo?.billNumber === billNumber ? { ...bill, billInfo: { ...billInfo, ...changes } } : { ...bill, billInfo };
    if (isUpdated) this.saved.set(this.savedBills.map(changed));
    return isUpdated;
  }

  async deleteSavedBill({ billNumber = "" }: BillInfo): Promise<void> {
    const isGone = (bills: BillInfo[]) => bills.every((bill) => bill.billNumber !== billNumber);
    const isDeleted = await this.context.whileLoading("Please Wait", async () =>
      this.hasChanged(await SaveBillInfoRepository.deleteSavedBill(billNumber), isGone, "Delete Successful", "Delete Failed"),
    );
    if (isDeleted) this.saved.set(this.savedBills.filter(({ billInfo }) => billInfo?.billNumber !== billNumber));
  }
}

/** False when the customer has been told that the money would have nowhere to go. */
function hasReceiver({ destinationMsisdn }: BillInputs): boolean {
  if (!destinationMsisdn) void CustomAlertPopUp.errorAlert(tryLater);
  return !!destinationMsisdn;
}

/** Good news, and no error. */
const nothingToPay = { title: "Nothing to pay" };
const notAnswered = "No answer so far. Please look at your saved bills before you try again.";
const tryLater = "Something went wrong, please try again later.";
const notRead = "The bill couldn't be loaded. Please try again.";
