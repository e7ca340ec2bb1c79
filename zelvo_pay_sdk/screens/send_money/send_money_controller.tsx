/*
 * Holds the state of one transfer and carries it from the picked receiver to the receipt. The
 * pages write the receiver, amount, reference and gift card here, and MoneyRoad calls back for the
 * charge, the review page, the purpose and the move of the money. With a request, the fields are
 * filled from it and the move accepts that request instead of sending a new transfer. Replies
 * become outcomes, and a reply that leaves the fate of the money open must end as under process,
 * not as a failure.
 */
import { soon } from "toolkit/ask_again.ts";
import { realText, toNonNullDouble } from "toolkit/model.ts";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import type { AmlData } from "../../global_model/money.ts";
import { GlobalRepository } from "../../global_repository/global_repository.ts";
import type { Person } from "../../money/contact_picker.tsx";
import { MoneyRoad } from "../../money/money_road.tsx";
import { type Checked, done, type Outcome, outcomeOf, passed, refused, refusedBy, underProcess } from "../../money/outcome.ts";
import { pinOfCustomer } from "../../money/pin_check.ts";
import { chargeNotChecked } from "../../money/read_charge.ts";
import { sumFault } from "../../money/sum_fault.ts";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { hasNoVerdict } from "../../utils/networking/api_result.ts";
import { numberNotChecked, ZPayNumberFormatterUtil } from "../../utils/number_formatter_util.ts";
import { BalanceController } from "../get_balance/balance_controller.ts";
import { RequestHistoryProvider } from "../request_money/request_history_provider.tsx";
import { RequestMoneyRepository } from "../request_money/request_money_repository.ts";
import { SendMoneyRepository } from "./send_money_repository.ts";
import { SendMoneyReviewSummary } from "./send_money_review_summary.tsx";
import { SendMoneySuccess } from "./send_money_success.tsx";

/** A request for money that is being paid. */
export interface RequestToPay {
  id: string;
  senderName: string;
  senderMsisdn: string;
  amount: string;
  note: string;
}

/** One visit: money for another wallet, or for somebody who has asked for it. */
export class SendMoneyController {
  /** With the number as it was picked. */
  receiver: Person;
  /**
   * Text as typed, and sent to the service as text. It becomes a number only for the checks and
   * for the purpose of the payment.
   */
  amount: string;
  reference: string;
  /** Of the chosen gift card. */
  eventTag: string | null = null;
  /**
   * Its charge is undefined until the service has answered getAmlRequest, so whatever reads it
   * needs a fallback.
   */
  readonly road: MoneyRoad<AmlData>;
  /**
   * Undefined when the customer picks the receiver. When set, it makes the reference read-only and
   * decides how the money moves.
   */
  readonly request: RequestToPay | undefined;
  private readonly context: ViewContext;

  constructor(context: ViewContext, request?: RequestToPay) {
    this.context = context;
    this.request = request;
    this.receiver = { name: request?.senderName ?? "", number: request?.senderMsisdn ?? "" };
    this.amount = request?.amount ?? "";
    this.reference = request?.note ?? "";
    this.road = new MoneyRoad(context, {
      pinCheck: pinOfCustomer,
      // The callbacks read the fields when they are called, not when the visit is made, so a
      // receiver, amount or reference entered later is the one that counts.
      checkCharge: () => this.getAmlRequest(),
      review: <SendMoneyReviewSummary visit={this} />,
      purpose: () => {
        const { destination: account, receiver } = this;
        return { kind: "send", amount: toNonNullDouble(this.amount), account, name: receiver.name, isReceiver: true };
      },
      // A request is paid by accepting it under its id, so neither the typed amount nor the gift
      // card goes along with it.
      move: (pin) => (request ? this.acceptRequest(request, pin) : this.sendMoneyToCustomer(pin)),
    });
    observeState(this);
  }

  setAmount(amount: string): void {
    this.amount = amount;
  }

  setReference(reference: string): void {
    this.reference = reference;
  }

  chooseGiftCard(eventTag: string): void {
    this.eventTag = eventTag;
  }

  /** Why the amount can't be sent. Where the balance isn't known, the service says whether it is enough. */
  get amountFault(): string | undefined {
    // An unknown balance counts as Infinity, so the first check can't fail then. With 500 taka
    // known, an amount of 600 is stopped here before the other rules are asked. The minimum comes
    // last: 0.5 reaches it only if sumFault finds nothing.
    const { taka = Infinity } = find(BalanceController);
    const amount = toNonNullDouble(this.amount);
    if (amount > taka) return "Insufficient balance";
    return sumFault(this.amount) ?? (amount < 1 ? "Minimum: ৳1" : undefined);
  }

  get totalAmount(): string {
    // The service sends the amount as text and the charge as a number, so the amount is converted
    // before adding: "100" and 5 give 105, where plain joining would give "1005". The typed amount
    // plays no part.
    const { Amount = "", ChargeAmount = 0 } = this.road.charge ?? {};
    return realText(toNonNullDouble(Amount) + ChargeAmount);
  }

  /** What will be left once the money has gone. Nothing as long as nobody knows what is there. */
  get newBalance(): string | undefined {
    const { taka } = find(BalanceController);
    if (taka === undefined) return undefined;
    // A balance of 500 and a total of 105 leave "395.00". If nothing or less would be left, the
    // answer is "0", which is still a text that the review page shows, unlike undefined.
    const left = taka - toNonNullDouble(this.totalAmount);
    return left > 0 ? left.toFixed(2) : "0";
  }

  /** The wallet that gets the money. */
  get destination(): string {
    // Worked out from the receiver at each reading, so it changes the moment the receiver does.
    return ZPayNumberFormatterUtil.formatNumberWith88(this.receiver.number);
  }

  /** True when money can go to this person. */
  async checkUserHasWallet({ number }: Person): Promise<boolean> {
    // The number is brought into the same form as destination, because it is compared with that
    // and with the customer's own wallet further down.
    const msisdn = ZPayNumberFormatterUtil.formatNumberWith88(number);
    const wallet = await this.context.whileReading(<Spinner />, () => GlobalRepository.getZelvoCustomerInfo(msisdn));
    // A look-up that failed or decided nothing is kept apart from a number without a wallet, so
    // nobody is called unregistered because of a bad connection.
    if (!wallet.ok || hasNoVerdict(wallet)) {
      ZPayToastHelper.showError(numberNotChecked);
      return false;
    }
    // An answer without an MSISDN is how an unregistered number shows itself.
    if (!wallet.data.payload?.MSISDN) {
      ZPayToastHelper.showMessage("This number is not registered in ZelvoPay");
      return false;
    }
    if (msisdn === find(ZPayGlobalController).sourceWallet) {
      ZPayToastHelper.showMessage("You can't send money to yourself");
      return false;
    }
    // The visit is changed only from here on, after the checks have passed. A pick that is turned
    // down leaves the earlier receiver, amount and reference as they were.
    const { First_Name = "", Last_Name = "" } = wallet.data.payload;
    // A greeting and a note are for one person.
    if (msisdn !== this.destination) {
      this.eventTag = null;
      this.reference = "";
    }
    // Must follow the comparison above: destination is derived from the receiver, so assigning
    // first would make the numbers equal and keep the last person's greeting and note.
    this.receiver = { name: `${First_Name} ${Last_Name}`, number };
    // Cleared even when the same person is picked again, while the gift card and the reference
    // stay in that case.
    this.amount = "";
    return true;
  }

  /**
   * Asks the service what the transfer will cost and whether it may go ahead. The answer that
   * passes is what the review page and the receipt later read as the road's charge.
   */
  private async getAmlRequest(): Promise<Checked<AmlData>> {
    const reply = await GlobalRepository.getAml({
      msisdn: await SharedPrefsHelper.getMsisdn(),
      destinationMsisdn: this.destination,
      referenceId: this.reference,
      keyword: "CSEND",
      amount: this.amount,
    });
    if (!reply.ok) return chargeNotChecked;
    const { payload, message = "Something Went wrong" } = reply.data;
    const answer = payload?.data;
    // The number 100 is the one code that passes. Other answers are refused with the service's
    // description, or with the general message if there is none.
    if (answer?.ResponseCode === 100) return passed(answer);
    return refused(answer?.ResponseDescription ?? message, { title: "Failed" });
  }

  /**
   * Sends the transfer, then asks for its result by transaction id, since this first answer
   * carries neither fee nor final amount.
   */
  private async sendMoneyToCustomer(pin: string): Promise<Outcome> {
    const { amount, eventTag, destination: destinationWallet } = this;
    const sent = await SendMoneyRepository.sendMoneyToCustomer({ pin, amount, destinationWallet, eventTag });
    return outcomeOf(sent, (answer) => {
      const { zpayResponseCode: code, zpayTransactionId = "" } = answer.data ?? {};
      // The code is text here, whereas the transaction result has the number 100. Comparing with
      // the wrong type would turn a payment that was taken into a refusal.
      if (code === "100") return this.getTransactionResult(zpayTransactionId);
      return refusedBy(answer, code, refused(answer.message ?? "", { title: "Failed", leadsTo: "home" }));
    });
  }

  /** The money has been taken by now. What can't be read here is settled later, not failed. */
  private async getTransactionResult(transactionId: string): Promise<Outcome> {
    const reply = await soon(GlobalRepository.getTransactionResult(transactionId));
    // Without a usable reply the transfer stays under process and keeps its id. Calling it failed
    // could lead the customer to pay a second time.
    if (!reply?.ok) return underProcess(undefined, transactionId);
    const { ResponseCode: code, ResponseDescription: words, TransactionAmount = 0, ChargeAmount = 0, TransactionId = transactionId } = reply.data;
    if (code === undefined || code === 998 || code === 999) return underProcess(words, TransactionId);
    // A no to a question that names no transaction says nothing of the money.
    if (code !== 100) return transactionId ? refused(words ?? "Failed", { title: "Failed", leadsTo: "home" }) : underProcess();
    // An amount of 100 with a charge of 5 gives a total of 105. The receiver is shown as the
    // charge check named them: an empty number falls back to the destination, but an empty name is
    // kept, as only a missing one is replaced.
    return done(
      <SendMoneySuccess
        amountSent={this.amount}
        fee={String(ChargeAmount)}
        totalAmount={String(TransactionAmount + ChargeAmount)}
        toNumber={this.road.charge?.DestinationMsisdn || this.destination}
        toAccount={this.road.charge?.DestinationFullName ?? this.receiver.name}
        transactionId={TransactionId}
      />,
      TransactionId,
    );
  }

  /** Accepted is paid, unless the same answer says otherwise of the money. What fails later is told once the history says so. */
  private async acceptRequest({ id, senderName, senderMsisdn }: RequestToPay, pin: string): Promise<Outcome> {
    return outcomeOf(await RequestMoneyRepository.acceptRequest(id, pin), ({ issuccess, payload, message = "" }) => {
      // Not accepted means not paid: the customer is led back to the PIN, and the request stays as
      // it is in the pending list.
      if (!issuccess) return refused(message, { title: "Failed", leadsTo: "pin" });
      // Done before the code is read, because from here on the request is accepted whatever the
      // answer says of the money.
      find(RequestHistoryProvider).updatePendingList(id, "accepted");
      const { ResponseCode: code, ResponseDescription: words, TransactionId = "" } = payload?.transactionDetails ?? {};
      const paid = payload?.receivedMoneyRequest;
      const transactionId = paid?.transactionId || TransactionId;
      if (code === 998 || code === 999) return underProcess(words, transactionId);
      // A missing code is no refusal here, as acceptance alone counts as paid. In
      // getTransactionResult a missing code leaves the transfer under process instead.
      if (code && code !== 100) return refused(words ?? "Failed", { title: "Failed", leadsTo: "home" });
      return done(
        <SendMoneySuccess
          amountSent={paid?.amountRequested ?? this.amount}
          fee={realText(this.road.charge?.ChargeAmount ?? 0)}
          totalAmount={this.totalAmount}
          toNumber={senderMsisdn}
          toAccount={senderName}
          transactionId={transactionId}
        />,
        transactionId,
      );
    });
  }
}
