/*
 * Keeps what the customer enters for one recharge (phone, operator, amount, type, PIN) and pays
 * for it through a MoneyRoad. The road calls back into the class: `checkCharge` on the way to the
 * review, `doTopUp` with the PIN once the customer confirms. The sheet and pages of a visit share
 * one instance and read its state directly.
 */
import { FlavourConfig } from "toolkit/flavour.ts";
import { toNonNullInt } from "toolkit/model.ts";
import { mobileNumberOf } from "toolkit/typed.ts";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import type { AmlData } from "../../global_model/money.ts";
import { GlobalRepository } from "../../global_repository/global_repository.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import type { Person } from "../../money/contact_picker.tsx";
import { MoneyRoad } from "../../money/money_road.tsx";
import { type Checked, done, type Outcome, outcomeOf, refused, refusedBy, signedOut } from "../../money/outcome.ts";
import { readUntilKnown } from "../../money/read_again.tsx";
import { readCharge } from "../../money/read_charge.ts";
import { sumFault } from "../../money/sum_fault.ts";
import { returnToWalletHome } from "../../utils/navigation_util.tsx";
import { ZPayNumberFormatterUtil } from "../../utils/number_formatter_util.ts";
import { MobileRechargeSummary } from "./mobile_recharge_summary.tsx";
import { type OperatorListPayload, TopUpRepository, type TopUpResponse } from "./top_up_repository.ts";
import { TopUpSuccess } from "./top_up_success.tsx";

export type ConnectionType = "prepaid" | "postpaid";

/** Taka. */
const minimumAmount = 20;

/** One visit: airtime for a phone. */
export class TopUpController {
  /** Nothing until they have been loaded. */
  operatorList: OperatorListPayload[] | undefined = undefined;
  receiver: Person = { name: "", number: "" };
  selectedOperator: OperatorListPayload = {};
  /** None until it is chosen: operators differ in what they offer. */
  connectionType: ConnectionType | undefined = undefined;
  amountText = "";
  readonly road: MoneyRoad<AmlData>;
  private readonly context: ViewContext;

  constructor(context: ViewContext) {
    this.context = context;
    // The callbacks read the visit when they are called, not now: phone and amount are still empty
    // while the road is being built.
    this.road = new MoneyRoad(context, {
      checkCharge: () => this.checkCharge(),
      // The check doesn't see it.
      emptiesPin: false,
      review: <MobileRechargeSummary visit={this} />,
      purpose: () => ({ kind: "recharge", amount: this.amount, account: this.number, name: this.receiver.name }),
      move: (pin) => this.doTopUp(pin),
      checking: { title: "Please Wait" },
      moving: { title: "Please Wait" },
    });
    observeState(this);
  }

  /**
   * When the phone is signed out, the alert must be answered before the way leads home, and the
   * list stays undefined.
   */
  async initState(): Promise<void> {
    const operators = await readUntilKnown(this.context, TopUpRepository.getOperatorList, "The mobile operators couldn't be loaded.");
    if (operators !== "signed out") return void (this.operatorList = operators);
    await CustomAlertPopUp.errorAlert(signedOut.message, { mustAnswer: true });
    returnToWalletHome();
  }

  /** False as long as they can't be loaded: the customer has been told. */
  async hasOperators(): Promise<boolean> {
    // A list that is there isn't read again when another person is picked. An empty one counts as
    // loaded, too.
    if (!this.operatorList) await this.initState();
    return this.operatorList !== undefined;
  }

  /** False when there is no mobile number in it. */
  chooseReceiver(receiver: Person): boolean {
    // Stored even when the answer is false, as `number` reads it from here. The caller must not go
    // on then.
    this.receiver = receiver;
    return mobileNumberOf(this.number) !== undefined;
  }

  /**
   * The form that is checked, shown as the paying account and sent: "+880 1911-223344" gives
   * "8801911223344".
   */
  private get number(): string {
    return ZPayNumberFormatterUtil.formatNumberWith88(this.receiver.number);
  }

  /**
   * Type and amount belong to the operator chosen before, so they must be set after this call.
   */
  chooseOperator(operator: OperatorListPayload): void {
    this.selectedOperator = operator;
    this.connectionType = undefined;
    this.amountText = "";
  }

  /** The operator has such connections. */
  offers(type: ConnectionType): boolean {
    // The type makes the name of the field: "prepaid" reads `is_prepaid_available`. A missing
    // value means no.
    return this.selectedOperator[`is_${type}_available`] === 1;
  }

  /**
   * A type that the operator lacks is ignored, and the earlier choice stays.
   */
  updateSelectedTypeValue(type: ConnectionType): void {
    if (this.offers(type)) this.connectionType = type;
  }

  setAmount(text: string): void {
    this.amountText = text;
  }

  /**
   * "20" is the least that passes; "19" is a proper sum, but too small.
   */
  get isAmountValid(): boolean {
    return !sumFault(this.amountText) && this.amount >= minimumAmount;
  }

  /** What stands below the amount: the rule, or how it is broken. */
  get amountHint(): string {
    // An empty field gets the rule and not a reproach. Otherwise a fault in the text itself goes
    // before the minimum.
    if (!this.amountText || this.isAmountValid) return `Minimum ৳${minimumAmount}`;
    return sumFault(this.amountText) ?? `The amount have to be equal or more than ${minimumAmount}.`;
  }

  private get amount(): number {
    return toNonNullInt(this.amountText);
  }

  /**
   * Asks about the same receiving wallet that `TopUpRepository.doTopUp` pays into, so the two must
   * keep using one setting.
   */
  private async checkCharge(): Promise<Checked<AmlData>> {
    const check = {
      msisdn: await SharedPrefsHelper.getMsisdn(),
      destinationMsisdn: FlavourConfig.text("rechargeWallet"),
      referenceId: "",
      keyword: "TPUP",
      amount: this.amountText,
    };
    return readCharge(await GlobalRepository.getAml(check), "An error occurred");
  }

  private async doTopUp(pin: string): Promise<Outcome> {
    // Taken before anything is awaited, so what is sent can't change on the way.
    const { number, amount, selectedOperator, connectionType = "" } = this;
    const sent = await TopUpRepository.doTopUp(pin, {
      topup_mobile_no: number,
      amount,
      vendor_id: String(selectedOperator.id),
      connection_type: connectionType,
    });
    const read = (answer: TopUpResponse) => {
      // The message of the whole answer stands in when the payload gives no description.
      const { ResponseCode: code, ResponseDescription: reason = answer.message, TransactionId: id } = answer.payload ?? {};
      // Code 100 alone leads to the receipt. Any other, or none, is a refusal that carries the
      // reason.
      return code === 100 ? done(<TopUpSuccess visit={this} />, id) : refusedBy(answer, code, failed(reason));
    };
    // A request that failed brings its own reason along. Without one the message is just "Failed
    // to recharge mobile", as the empty second line is trimmed off.
    return outcomeOf(sent, read, failed(sent.ok ? undefined : sent.reason));
  }
}

/** Nobody has checked the PIN before, and another slide would send it again: whatever the reason, it is typed anew. */
const failed = (reason = "") => refused(`Failed to recharge mobile\n${reason}`.trim(), { leadsTo: "pin" });
