/*
 * Pays a credit card bill from the wallet, holding the state of one visit while a MoneyRoad runs
 * its steps. In the normal flow chooseCard comes first: it fills the card and the settlement, then
 * opens the amount page. The road is built before either is known, so its callbacks read them from
 * the visit when they are called. The charge found on the way stays on the road, where the total,
 * the new balance and the payment itself read it. The gateway's answer then becomes a refusal, a
 * pending receipt or a finished one.
 */
import { clock } from "toolkit/clock.ts";
import { realText, toNonNullDouble } from "toolkit/model.ts";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import type { SourceGateWay } from "../../core/feature_manager/feature_manager_repository.ts";
import { find } from "../../global_binding/shared.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import type { AmlData } from "../../global_model/money.ts";
import { withLastDigits } from "../../money/bank_card.ts";
import { chooseCardAtCheckout, type Settlement } from "../../money/card_checkout.ts";
import { MoneyRoad } from "../../money/money_road.tsx";
import { done, type Outcome, outcomeOf, pending, refused } from "../../money/outcome.ts";
import { type PinMisses, pinOfGateway } from "../../money/pin_check.ts";
import { sumFault } from "../../money/sum_fault.ts";
import type { CreditCardPaymentSSLSuccess } from "../../utils/ssl_payment_sdk.ts";
import { BalanceController } from "../get_balance/balance_controller.ts";
import { checkBillCharge } from "./bill_charge.ts";
import { BillNewMiddlewareRepository } from "./bill_repository.ts";
import { CreditCardBillPayment, CreditCardBillPaymentSuccess, CreditCardBillPaymentSummary } from "./credit_card_screens.tsx";

/** The bill of a credit card, which its owner chooses at the card gateway's own checkout. */
export class CreditCardBill {
  card: Partial<CreditCardPaymentSSLSuccess> = {};
  amountText = "";
  readonly road: MoneyRoad<AmlData>;
  readonly way: SourceGateWay;
  /**
   * Holds the merchant number and keyword for the charge check. Only chooseCard fills it; until
   * then both are undefined.
   */
  private settlement: Settlement = {};
  private readonly context: ViewContext;

  constructor(context: ViewContext, way: SourceGateWay, misses?: PinMisses) {
    this.context = context;
    this.way = way;
    this.road = new MoneyRoad(context, {
      pinCheck: { ...pinOfGateway, neverForgives: true },
      misses,
      // Needs the PIN, so no charge can be shown before the customer has entered one.
      checkCharge: (pin) => {
        const { zelvoPayMerchantNumber: destinationMsisdn, paymentKeyword: keyword } = this.settlement;
        return checkBillCharge({ destinationMsisdn, keyword, amount: this.amountText, pin });
      },
      review: <CreditCardBillPaymentSummary visit={this} />,
      purpose: () => {
        const { maskedCardNumber: account = "" } = this.card;
        return { kind: "bill", amount: this.amount, account, name: withLastDigits("your credit card", account) };
      },
      move: (pin) => this.pay(pin),
      checking: { title: "Please Wait" },
      moving: { title: "Please Wait", message: "Processing your payment..." },
    });
    observeState(this);
  }

  /**
   * A checkout that ends without a card leaves the visit unchanged and opens nothing. Otherwise
   * both fields are set before the page opens, because the page shows the card.
   */
  async chooseCard(): Promise<void> {
    const chosen = await chooseCardAtCheckout(this.context, { gatewayId: this.way.id, cardType: "VISA" });
    if (!chosen) return;
    this.card = chosen.card;
    this.settlement = chosen.settlement;
    this.context.navigator.open("page", <CreditCardBillPayment visit={this} />);
  }

  setAmount(text: string): void {
    this.amountText = text;
  }

  /** What is wrong with the amount. A charge comes on top, so all of the balance is too much, if it is known. */
  get amountError(): string {
    // An empty field shows no message, so isAmountValid has to test for empty text itself.
    if (!this.amountText) return "";
    const fault = sumFault(this.amountText, 6);
    if (fault) return fault;
    // Written as a negation so that NaN is turned away along with zero and negative numbers.
    if (!(this.amount > 0)) return "Please enter a valid amount";
    // With 500 taka in the wallet, 500 is too much and 499 passes. An unknown balance counts as
    // Infinity, which no finite amount reaches.
    return this.amount >= (find(BalanceController).taka ?? Infinity) ? "Insufficient balance" : "";
  }

  get isAmountValid(): boolean {
    return this.amountText !== "" && !this.amountError;
  }

  private get amount(): number {
    return toNonNullDouble(this.amountText);
  }

  get charge(): string {
    return realText(this.road.charge?.ChargeAmount ?? 0);
  }

  /**
   * Adds up the figures of the charge check, not the typed text: "40" and a charge of 10 give
   * "50.00".
   */
  get total(): string {
    const { Amount = "", ChargeAmount = 0 } = this.road.charge ?? {};
    return (toNonNullDouble(Amount) + ChargeAmount).toFixed(2);
  }

  /** What will be left. */
  get newBalance(): string {
    // Starts from the balance that came with the charge: 500 less "50.00" gives "450.00", while a
    // balance of 50 or less gives "0".
    const left = (this.road.charge?.CurrentBalance ?? 0) - toNonNullDouble(this.total);
    return left > 0 ? left.toFixed(2) : "0";
  }

  private async pay(pin: string): Promise<Outcome> {
    const { maskedCardNumber: cardMaskNumber, cardToken } = this.card;
    const chargeAmount = this.road.charge?.ChargeAmount ?? 0;
    const sent = await BillNewMiddlewareRepository.payCreditCard({ pin, amount: this.amount, chargeAmount, cardMaskNumber, cardToken });
    // Fetched before outcomeOf because the callback below is synchronous and cannot await it.
    const walletNumber = await SharedPrefsHelper.getMsisdn();
    return outcomeOf(sent, ({ issuccess, data = {} }) => {
      // A "failed" status refuses the payment even if issuccess is true.
      if (!issuccess || data.status === "failed") return refused(data.messageEn ?? "An error occurred.", { leadsTo: "home" });
      const isPending = data.status === "pending";
      // With neither id present this is empty text, and the receipt leaves out its row.
      const transactionId = data.zpayTransactionId ?? data.transactionId ?? "";
      const about = { isPending, walletNumber, transactionId, paidAt: clock.now() };
      const receipt = <CreditCardBillPaymentSuccess visit={this} {...about} />;
      return (isPending ? pending : done)(receipt, transactionId);
    });
  }
}
