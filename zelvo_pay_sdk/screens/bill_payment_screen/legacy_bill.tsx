/*
 * Carries a found bill through the charge check, the review and the transfer, and turns the
 * gateway's codes into an outcome. The constructor hands all of these steps to a `MoneyRoad`,
 * which calls back into `pay` to move the money. A transfer that is accepted leads on to
 * `getResult`, which waits, asks how it ended and builds the success page. That page takes its
 * figures from the charge the road has kept, so the charge check has to come before the payment.
 */
import { soon } from "toolkit/ask_again.ts";
import { wait } from "toolkit/clock.ts";
import { realText, toNonNullDouble } from "toolkit/model.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import type { AmlData, TransferResponse } from "../../global_model/money.ts";
import { GlobalRepository } from "../../global_repository/global_repository.ts";
import { MoneyRoad } from "../../money/money_road.tsx";
import { done, type Outcome, outcomeOf, refused, underProcess } from "../../money/outcome.ts";
import { TransactionSuccessPage } from "../../money/transaction_success.tsx";
import { checkBillCharge } from "./bill_charge.ts";
import type { BillInfoPayload } from "./bill_records.ts";
import { BillSummary } from "./bill_summary.tsx";
import { type BillInputs, billNumberOf } from "./biller.ts";
import { paidBill, type SaveWish } from "./keep_paid_bill.ts";

/** A bill that the older gateway has found. */
export class LegacyBill {
  readonly road: MoneyRoad<AmlData>;
  private readonly inputs: BillInputs;
  private readonly bill: BillInfoPayload;

  constructor(context: ViewContext, inputs: BillInputs, bill: BillInfoPayload, wish?: SaveWish) {
    this.inputs = inputs;
    // Has to be set before the road is made: the review element is built in this constructor, and
    // `this.lines` reads `this.bill` right then.
    this.bill = bill;
    const { bill_amount: amount = "" } = bill;
    this.road = new MoneyRoad(context, {
      checkCharge: (pin) => checkBillCharge({ destinationMsisdn: inputs.destinationMsisdn, amount, pin }),
      review: (
        <BillSummary
          visit={this}
          rows={this.lines}
          totalOf={({ ConvertedAmount = "" }) => ConvertedAmount}
          amountLabel="amount"
          agreesBy="কনফার্ম করুন"
        />
      ),
      // A function, so that `paidBill` runs when the purpose is asked for. The `lastPaidDate` it
      // takes from `paidNow()` is then of that moment and not of the moment the bill was found.
      purpose: () => ({ kind: "bill", amount: toNonNullDouble(amount), account: billNumberOf(inputs), bill: paidBill(inputs, wish) }),
      move: (pin) => this.pay(pin),
    });
  }

  private get lines() {
    return (this.bill.common_resp ?? []).map(({ key_label = "", key_value = "" }) => ({ label: key_label, value: key_value }));
  }

  private async pay(PIN: string): Promise<Outcome> {
    const { trx, bllr_inf, ref = "", bill_amount = "" } = this.bill;
    // These parts of the found bill travel as JSON text in REFERENCEID. The empty strings matter:
    // `JSON.stringify` would drop a key whose value is undefined.
    const reference = { trx: { trx_id: trx?.trx_id ?? "" }, bllr_inf: { bll_amnt_ttl: bllr_inf?.bll_amnt_ttl ?? "" }, ref };
    const sent = await GlobalRepository.transfer({
      SOURCEMSISDN: await SharedPrefsHelper.getMsisdn(),
      DESTMSISDN: this.inputs.destinationMsisdn ?? "",
      REFERENCEID: JSON.stringify(reference),
      KEYWORD: "BILL",
      AMOUNT: bill_amount,
      PIN,
    });
    // Code 100 alone goes on to ask for the result. Any other code, or none, ends in `failed`
    // without a second question.
    const read = ({ ResponseCode, TransactionId }: TransferResponse) => (ResponseCode === 100 ? this.getResult(TransactionId) : failed);
    return outcomeOf(sent, read, failed);
  }

  /** The money has been taken by now: without a word of a failure it is on its way. */
  private async getResult(sentId: string | undefined): Promise<Outcome> {
    // The gateway needs a while to hear from the biller.
    await wait(5000);
    const result = await soon(GlobalRepository.getTransactionResult(sentId ?? "null"));
    // No usable answer is not a failure: the payment stays under process, with the id the transfer
    // gave.
    if (!result?.ok) return underProcess(undefined, sentId);
    const { ResponseCode: code, ResponseDescription: words, TransactionId: id = sentId } = result.data;
    // Codes sort into three groups. None or 999 stays under process, 100 and 998 count as paid,
    // and any other, say 1, is a failure when the transfer had an id but under process when it had
    // none.
    if (code === undefined || code === 999) return underProcess(words, id);
    // A no to a question that names no transaction says nothing of the money.
    if (code !== 100 && code !== 998) return sentId ? failed : underProcess();
    const { Amount = "0", ChargeAmount = 0, ConvertedAmount = "" } = this.road.charge ?? {};
    return done(
      <TransactionSuccessPage
        title="Pay bill"
        headline="Bill Paid Successfully"
        note={`${Amount} Taka paid successfully`}
        figures={[
          { label: "amount", value: `৳${Amount}` },
          { label: "Service Charge", value: `৳${realText(ChargeAmount)}` },
          { label: "Total", value: `৳${ConvertedAmount}` },
        ]}
        rows={[...this.lines, ...(id ? [{ label: "Transaction ID", value: id, copies: id }] : [])]}
      />,
      id,
    );
  }
}

/**
 * Stands below the class but is read only while a payment runs. By then the module has been
 * evaluated and the constant is set.
 */
const failed = refused("The Transaction Failed", { leadsTo: "home" });
