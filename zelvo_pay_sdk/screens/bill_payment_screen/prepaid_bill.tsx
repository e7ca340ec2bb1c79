/*
 * Pays a chosen amount towards a meter, with a charge check and a review before two calls that
 * initiate and execute it. No bill is looked up first: what is paid comes from the `BillInputs`,
 * which the constructor's callbacks hold on to and pass to `pay`. Only the road is kept on the
 * object. A paid bill ends in a receipt with its token, and a reply that succeeds without data
 * ends as unknown.
 */
import { realText, toNonNullDouble } from "toolkit/model.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import type { AmlData } from "../../global_model/money.ts";
import { MoneyRoad } from "../../money/money_road.tsx";
import { done, notBegun, type Outcome, outcomeOf, refused, unknown } from "../../money/outcome.ts";
import { checkBillCharge, referenceOf } from "./bill_charge.ts";
import { PaidPrepaidBill } from "./bill_records.ts";
import { BillNewMiddlewareRepository } from "./bill_repository.ts";
import { BillSummary } from "./bill_summary.tsx";
import { type BillInputs, billNumberOf, nameOfBill } from "./biller.ts";
import { paidBill, type SaveWish } from "./keep_paid_bill.ts";
import { PrepaidBillSuccess } from "./middleware_bill_receipt.tsx";

/** Without it there is no light. */
const whenPaid = "The token for your meter is in your bill payment history.";

/** Money for an electricity meter. */
export class PrepaidBill {
  readonly road: MoneyRoad<AmlData>;

  constructor(context: ViewContext, inputs: BillInputs, wish?: SaveWish) {
    const { billerType, billType, meterNo, destinationMsisdn, amount = "" } = inputs;
    // `totalOf` has to turn `Amount` into a number first, because it is text while `ChargeAmount`
    // is a number. "500" and 5 would otherwise join to "5005" where 505 is meant.
    this.road = new MoneyRoad(context, {
      checkCharge: (pin) => checkBillCharge({ destinationMsisdn, amount, referenceId: referenceOf(inputs), pin }),
      review: (
        <BillSummary
          visit={this}
          rows={[
            { label: "Confirm", value: billerType },
            { label: "Bill Information", value: meterNo },
            { label: "Bill Type", value: billType },
          ]}
          totalOf={({ Amount = "", ChargeAmount = 0 }) => realText(toNonNullDouble(Amount) + ChargeAmount)}
          amountLabel="Bill Amount"
        />
      ),
      purpose: () => {
        const account = billNumberOf(inputs);
        const name = nameOfBill(billerType, account);
        return { kind: "bill", amount: toNonNullDouble(amount), account, name, bill: paidBill(inputs, wish), whenPaid };
      },
      move: (pin) => this.pay(inputs, pin),
    });
  }

  private async pay(inputs: BillInputs, pin: string): Promise<Outcome> {
    const initiated = await BillNewMiddlewareRepository.billInitiate(inputs, pin);
    if (!initiated.ok) return notBegun(initiated);
    // `payload` falls back to `data`, which has to be named before it for that. The fallback is
    // for an undefined `payload` only, so null stays null, and the `?.` below allow for it.
    const { issuccess, data, payload = data, message } = initiated.data;
    // The message inside the payload goes before the one around it, and the fixed text is used
    // when both are missing.
    if (!issuccess) return refused(payload?.message ?? message ?? "Something Went wrong");
    const executed = await BillNewMiddlewareRepository.payInitiatedBill(payload?.zpayTransactionId);
    return outcomeOf(executed, (reply) => {
      if (!reply.issuccess) {
        // A refusal may carry its reason as plain text in `data`: "Meter not found" there would be
        // shown as it is. With a record or nothing in `data`, the reply's own message is used.
        return refused(typeof reply.data === "string" ? reply.data : (reply.message ?? "Something Went wrong"));
      }
      // Its receipt would be without the token: the history has it.
      if (!reply.data) return unknown;
      const bill = PaidPrepaidBill.fromJson(reply.data);
      return done(<PrepaidBillSuccess bill={bill} />, bill.zpayTransactionId);
    });
  }
}
