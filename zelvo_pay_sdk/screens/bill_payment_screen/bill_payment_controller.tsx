import type { ReactElement } from "react";
import { wait } from "toolkit/clock.ts";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { FeatureManagerProvider } from "../../core/feature_manager/feature_manager_provider.ts";
import {
  FeatureManagerRepository,
  type SourceGateWay,
  type ZelvoPayAllFeatureSourceListResModelData,
} from "../../core/feature_manager/feature_manager_repository.ts";
import { find } from "../../global_binding/shared.ts";
import type { MoneyRoad } from "../../money/money_road.tsx";
import { PinSheet } from "../../money/pin_sheet.tsx";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { BillPaymentRepository, BillNewMiddlewareRepository } from "./bill_repository.ts";
import type { BillInfo, SavedBillData } from "./bill_records.ts";
import { type BillInputs, billNumberOf, isBREBorBPDB, paidNow } from "./biller.ts";
import { CreditCardBill } from "./credit_card_bill.tsx";
import { LegacyBill } from "./legacy_bill.tsx";
import { PostpaidBill } from "./postpaid_bill.tsx";
import { BillPayPostpaidPinScreen } from "./postpaid_bill_screens.tsx";
import { PrepaidBill } from "./prepaid_bill.tsx";
import { SaveBillInfoRepository } from "./save_bill_info_repository.ts";

/** How a bill is to be kept once it is paid. */
export interface SaveWish {
  name: string;
  hasReminder: boolean;
}

/** One visit to the bills: what can be paid, what is saved, and the way to each payment. */
export class BillPaymentController {
  /** The kinds of bills. Nothing while they load. */
  billSources: ZelvoPayAllFeatureSourceListResModelData[] | undefined = undefined;
  selectedCategory: ZelvoPayAllFeatureSourceListResModelData | undefined = undefined;
  /** The billers of the selected kind. */
  gatewayList: SourceGateWay[] = [];
  savedBills: SavedBillData[] = [];
  private knowsSavedBills = false;
  /** The billers that can be paid now. */
  private activeGateways: SourceGateWay[] = [];
  readonly context: ViewContext;

  constructor(context: ViewContext) {
    this.context = context;
    observeState(this);
  }

  async initState(): Promise<void> {
    const saved = Promise.all([this.getFeaturesStatus(), this.getSaveBillInfo()]);
    const [sources] = await Promise.all([
      FeatureManagerRepository.getZelvoPayAllFeatureSourceList(find(FeatureManagerProvider).idOf("PAYBILL")),
      // They stand first, and what comes later pushes the rest away under the finger. But bills can be paid without them.
      Promise.race([saved, wait(3000)]),
    ]);
    this.billSources = sources ?? [];
  }

  private async getFeaturesStatus(): Promise<void> {
    this.activeGateways = (await FeatureManagerRepository.getFeaturesStatus()) ?? [];
  }

  async getSaveBillInfo(): Promise<void> {
    const bills = await SaveBillInfoRepository.getSavedBill();
    if (!bills) return;
    this.savedBills = bills;
    this.knowsSavedBills = true;
  }

  /** The saved bills that can be paid now. */
  get filteredSavedBills(): SavedBillData[] {
    const keywords = this.activeGateways.flatMap(({ featureGateway }) => featureGateway?.keyword || []);
    return this.savedBills.filter(({ billInfo }) => {
      const keyword = billInfo?.info.keyword;
      return typeof keyword === "string" && keywords.some((active) => keyword.includes(active));
    });
  }

  async selectCategory(category: ZelvoPayAllFeatureSourceListResModelData): Promise<void> {
    this.selectedCategory = category;
    const load = () => FeatureManagerRepository.getZelvoPayAllFeatureSourceGatewayList(category.id ?? "");
    this.gatewayList = (await this.context.whileReading("Please Wait", load)) ?? [];
    if (!this.gatewayList.length) void CustomAlertPopUp.errorAlert("Something Went wrong");
  }

  isBillExist(billNumber: string): boolean {
    return billNumber !== "" && this.savedBills.some(({ billInfo }) => billInfo?.billNumber === billNumber);
  }

  /** "Next" on the form of a biller. */
  async payBill(inputs: BillInputs, wish?: SaveWish): Promise<void> {
    if (inputs.keyword !== "BREB_POSTPAID") return this.payWithPinSheet(inputs, wish);
    const { data } = await this.context.whileReading("Please Wait", () => BillNewMiddlewareRepository.getPostPaidBillDetails(inputs));
    const bill = data?.data;
    if (!data?.issuccess || bill?.status !== "not_paid" || bill.amount === undefined) {
      return void CustomAlertPopUp.errorAlert(bill?.message || "Something Went wrong");
    }
    const visit = new PostpaidBill(this, inputs, bill, () => this.hasBeenPaid(inputs, wish));
    visit.pinPage = this.context.navigator.open("page", <BillPayPostpaidPinScreen visit={visit} />).entry;
  }

  /** As `payBill`, for one that was saved earlier: with what was filled in then, and the rest. */
  async paySavedBill({ info }: BillInfo, more: BillInputs): Promise<void> {
    const texts = Object.entries(info).map(([key, value]) => [key, value === null ? "" : String(value)]);
    const inputs: BillInputs = { ...Object.fromEntries(texts), ...more };
    // What was saved can be changed by others: the money goes where the biller has it now, or nowhere.
    const biller = this.activeGateways.find(({ featureGateway }) => featureGateway?.keyword === inputs.keyword);
    inputs.destinationMsisdn = biller?.featureGateway?.integrationWalletMsisdn ?? "";
    await this.payWithPinSheet(inputs);
  }

  private async payWithPinSheet(inputs: BillInputs, wish?: SaveWish): Promise<void> {
    const paid = () => this.hasBeenPaid(inputs, wish);
    if (!inputs.destinationMsisdn) return void CustomAlertPopUp.errorAlert("Something went wrong, please try again later.");
    if (isBREBorBPDB(inputs.keyword ?? "")) return this.askForPin(new PrepaidBill(this.context, inputs, paid));
    const bill = await this.getBill(inputs);
    if (bill) this.askForPin(new LegacyBill(this.context, inputs, bill, paid));
  }

  /** Nothing when there is nothing to pay: the customer has been told. */
  private async getBill(inputs: BillInputs) {
    const { data } = await this.context.whileReading("Please Wait", () => BillPaymentRepository.getBill(inputs));
    const bill = data?.payload;
    if (!data?.issuccess || bill?.resp_status?.rsp_cd !== "0000") {
      void CustomAlertPopUp.errorAlert("Something went wrong, please try again later.");
    } else if (bill.bllr_inf?.is_bll_pd === "Y") void CustomAlertPopUp.errorAlert("Bill Has been Paid");
    else return bill;
  }

  private askForPin({ road }: { road: MoneyRoad<any> }): void {
    // Only its cross closes it: a PIN half typed isn't lost by a slip of the thumb.
    this.context.navigator.open("sheet", <PinSheet road={road} />, { dismissible: false });
  }

  creditCardPayment(way: SourceGateWay): Promise<void> {
    return new CreditCardBill(this.context, way).chooseCard();
  }

  open(screen: ReactElement): void {
    this.context.navigator.open("page", screen);
  }

  /** Notes it in the saved bill, or saves the bill now. The customer is on the receipt by then. */
  private async hasBeenPaid(inputs: BillInputs, wish: SaveWish | undefined): Promise<void> {
    const billNumber = billNumberOf(inputs);
    const lastPaidDate = paidNow();
    if (!this.knowsSavedBills) await this.getSaveBillInfo();
    if (this.isBillExist(billNumber)) return void (await SaveBillInfoRepository.updateSavedBill(billNumber, { lastPaidDate }));
    if (!wish || !billNumber) return;
    const { amount: _, bll_period: __, ...info } = inputs;
    const isSaved = await SaveBillInfoRepository.saveBill({ billNumber, ...wish, lastPaidDate, info });
    if (isSaved) ZPayToastHelper.showSuccessToast("Saved Successfully");
    else ZPayToastHelper.showError("Save Failed");
  }

  /** True when the service has taken the changes. */
  async updateSavedBill({ billNumber = "" }: BillInfo, changes: Partial<BillInfo>): Promise<boolean> {
    const isUpdated = await SaveBillInfoRepository.updateSavedBill(billNumber, changes);
    if (!isUpdated) ZPayToastHelper.showError("Failed");
    else {
      const changed = ({ billInfo, ...bill }: SavedBillData) =>
        billInfo?.billNumber === billNumber ? { ...bill, billInfo: { ...billInfo, ...changes } } : { ...bill, billInfo };
      this.savedBills = this.savedBills.map(changed);
      await this.getSaveBillInfo();
      ZPayToastHelper.showSuccessToast("Update Success");
    }
    return isUpdated;
  }

  async deleteSavedBill({ billNumber = "" }: BillInfo): Promise<void> {
    if (!(await SaveBillInfoRepository.deleteSavedBill(billNumber))) return ZPayToastHelper.showError("Delete Failed");
    ZPayToastHelper.showSuccessToast("Delete Successful");
    this.savedBills = this.savedBills.filter(({ billInfo }) => billInfo?.billNumber !== billNumber);
  }
}
