import { observable } from "mobx";
import { toNonNullInt } from "toolkit/model.ts";
import { codeOf, emailOf, phoneOf, type Reader, sumOf } from "toolkit/typed.ts";
import { observeState } from "toolkit/view_state.ts";
import type { FeatureGateway, InputFields } from "../../core/feature_manager/feature_manager_repository.ts";
import { sumFault } from "../../money/sum_fault.ts";
import type { BillPaymentController } from "./bill_payment_controller.tsx";
import { type BillInputs, billerOf, billNumberOf, splitKeyword } from "./biller.ts";

export const required = "This Field Is Required";

export function amountFault(amount: string, mostDigits?: number): string | undefined {
  if (!amount) return required;
  return sumFault(amount, mostDigits) ?? (toNonNullInt(amount) < 20 ? "Minimum amount is 20 Taka" : undefined);
}

/** What one biller asks for, as far as it is filled in. Made anew for each biller that is opened. */
export class BillForm {
  readonly featureGateway: FeatureGateway;
  readonly inputFields: InputFields[];
  inputPreferences: BillInputs;
  /** The bill is to be kept. */
  saveBillInfo = false;
  hasReminder = false;
  referenceName = "";
  /** "Next" was pressed: from then on the form says what is wrong. */
  isChecked = false;
  private readonly controller: BillPaymentController;

  constructor(controller: BillPaymentController, gateway: FeatureGateway) {
    this.controller = controller;
    this.featureGateway = gateway;
    this.inputFields = gateway.inputFields ?? [];
    const { keyword = "", icon = "", nameEn = "", description, billerId = "", integrationWalletMsisdn = "" } = gateway;
    this.inputPreferences = observable<BillInputs>({
      ...splitKeyword(keyword),
      destinationMsisdn: integrationWalletMsisdn,
      keyword,
      ...(billerOf(keyword).way !== "meter" && { bllr_id: billerId, lng: "EN" }),
      operatorIcon: icon,
      operatorName: nameEn,
      operatorOrg: typeof description === "string" ? description : "",
    });
    observeState(this);
  }

  get isPrepaid(): boolean {
    return this.inputPreferences.keyword!.toLowerCase().includes("prepaid");
  }

  get billAlreadySaved(): boolean {
    return this.controller.isBillExist(billNumberOf(this.inputPreferences));
  }

  /** What opens with a tap on a field, where it isn't the keyboard. */
  pickerOf({ fieldName }: InputFields): "month" | "type" | undefined {
    const { picks } = billerOf(this.inputPreferences.keyword);
    return fieldName === { month: "bll_period", type: "bll_typ" }[picks!] ? picks : undefined;
  }

  updateInputPreference(fieldName: string, text: string): void {
    this.inputPreferences[fieldName] = text;
    if (this.billAlreadySaved) this.toggleSaveBill(false);
  }

  toggleSaveBill(isWanted: boolean): void {
    this.saveBillInfo = isWanted;
    // The field for the name isn't wrong before "Next" has seen it.
    if (isWanted) this.isChecked = false;
    else this.hasReminder = false;
  }

  toggleReminder(isWanted: boolean): void {
    this.hasReminder = isWanted;
  }

  setReferenceName(name: string): void {
    this.referenceName = name;
  }

  /** A text that is too long is refused, and never cut: it would be another sum, or somebody else's meter. */
  faultOf({ fieldName = "", minLength = 0, maxLength = Infinity }: InputFields): string | undefined {
    const value = this.inputPreferences[fieldName] ?? "";
    if (!value) return required;
    if (value.length < minLength) return `Minimum Length is ${minLength}`;
    if (fieldName === "amount") return amountFault(value, maxLength);
    return value.length > maxLength ? `Maximum Length is ${maxLength}` : undefined;
  }

  get nameFault(): string | undefined {
    return this.saveBillInfo && !this.referenceName.trim() ? required : undefined;
  }

  async next(): Promise<void> {
    this.isChecked = true;
    if (this.nameFault || this.inputFields.some(this.faultOf)) return;
    const { saveBillInfo, hasReminder, referenceName: name } = this;
    await this.controller.payBill({ ...this.inputPreferences }, saveBillInfo ? { name, hasReminder } : undefined);
  }
}

const mobileOf = (typed: string) => phoneOf(typed).replace(/^[^01]+/, "");

/** Bills print their numbers with blanks and dashes of all kinds. */
const billedNumberOf = (typed: string) => codeOf(typed).replaceAll(/\p{Pd}/gu, "");

/** How a biller's field takes what is typed into it. Nothing where any text will do. */
export function readerOf({ fieldName, fieldType = "" }: InputFields): Reader | undefined {
  if (fieldName === "bill_mobno") return mobileOf;
  if (fieldName === "amount") return sumOf;
  if (fieldType === "email") return emailOf;
  return ["number", "phone"].includes(fieldType) ? billedNumberOf : undefined;
}
