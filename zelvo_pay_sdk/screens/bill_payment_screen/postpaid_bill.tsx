/*
 * Pays a postpaid bill in two calls, one that initiates the payment and one that executes it, and
 * turns the answers into an outcome. The constructor ties the charge check, the review and `pay`
 * to a `MoneyRoad`, while the pages read the fields and getters of this object. An executed
 * payment can end as refused, done or pending. A pending one is already noted in the saved bills,
 * together with what is needed to take that back. `pinPage` has to be set from outside for
 * `backToForm` to close that page.
 */
import type { Entry } from "toolkit/navigator.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import type { AmlData } from "../../global_model/money.ts";
import { MoneyRoad } from "../../money/money_road.tsx";
import { note, type OpenMove } from "../../money/open_moves.ts";
import { done, notBegun, type Outcome, outcomeOf, pending, reasonOf, refused, saysFailed } from "../../money/outcome.ts";
import { checkBillCharge, referenceOf } from "./bill_charge.ts";
import type { BREBData, PostpaidBillData } from "./bill_records.ts";
import { BillNewMiddlewareRepository } from "./bill_repository.ts";
import { type BillInputs, billNumberOf, nameOfBill } from "./biller.ts";
import { keepPaidBill, paidBill, type SaveWish } from "./keep_paid_bill.ts";
import { PostPaidBillSuccessScreen, PostpaidBillSummaryScreen } from "./postpaid_bill_screens.tsx";

/** An electricity bill that comes after the month. */
export class PostpaidBill {
  readonly road: MoneyRoad<AmlData>;
  readonly inputs: BillInputs;
  readonly bill: PostpaidBillData;
  /** Of the pages: the kind of bill. */
  readonly title: string;
  /** Where the PIN is typed. */
  pinPage: Entry | undefined = undefined;
  private readonly context: ViewContext;

  constructor(
    { context, title = "" }: { context: ViewContext; title?: string },
    inputs: BillInputs,
    bill: PostpaidBillData,
    wish?: SaveWish,
  ) {
    this.inputs = inputs;
    this.bill = bill;
    this.title = title;
    this.context = context;
    this.road = new MoneyRoad(context, {
      checkCharge: async (pin) => {
        const { totalPaidAmount } = bill;
        // Stops before a charge is asked for, because `amount` would turn a missing total into 0.
        // A total that really is 0 passes: only undefined is refused.
        if (totalPaidAmount === undefined) return refused("Total amount is missing or invalid.");
        const { destinationMsisdn } = inputs;
        return checkBillCharge({ destinationMsisdn, amount: String(totalPaidAmount), referenceId: referenceOf(inputs), pin });
      },
      review: <PostpaidBillSummaryScreen visit={this} />,
      purpose: () => {
        // The bill's own number comes first, and the one from the inputs stands in when it has
        // none. The name is built from the same number, so the two agree.
        const account = bill.billNo ?? billNumberOf(inputs);
        return { kind: "bill", amount: this.amount, account, name: nameOfBill(bill.billProvider, account), bill: paidBill(inputs, wish) };
      },
      move: (pin, asked) => this.pay(pin, asked),
      moving: { title: "Please Wait", message: "Processing your payment..." },
    });
  }

  /** Over the PIN's page, too. */
  backToForm = (): void => {
    // The road leaves its later steps before the page of the PIN is closed. Being an arrow field,
    // this keeps its `this` when the summary passes it on as a bare `onBack`.
    this.road.backToPin();
    this.context.navigator.close(this.pinPage);
  };

  get amount(): number {
    return this.bill.totalPaidAmount ?? 0;
  }

  /**
   * 0 as long as the road has no charge yet.
   */
  get charge(): number {
    return this.road.charge?.ChargeAmount ?? 0;
  }

  private async pay(pin: string, asked: OpenMove | undefined): Promise<Outcome> {
    const initiated = await BillNewMiddlewareRepository.initiateMiddlePostpaidBillPayment(this.bill, pin);
    // Nothing has been executed so far, so a call that fails here counts as not begun. The second
    // call is judged by `outcomeOf` instead.
    if (!initiated.ok) return notBegun(initiated);
    const { issuccess, data, message = "Something Went wrong" } = initiated.data;
    if (!issuccess) return refused(message);
    return outcomeOf(await BillNewMiddlewareRepository.postPaidBillExecute(data?.zpayTransactionId), (reply) => {
      const paid: BREBData = reply.data ?? {};
      // Comes before the look at "payment_success", so a reply with that status but a false
      // `issuccess` is still refused.
      if (!reply.issuccess || saysFailed(paid.status)) return refused(reasonOf(reply, "Something Went wrong"), { leadsTo: "home" });
      if (paid.status === "payment_success") return done(<PostPaidBillSuccessScreen visit={this} paid={paid} />, paid.zpayTransactionId);
      // It is kept as paid already.
      const bill = asked?.bill;
      // Not awaited, so the outcome isn't held up by the saved bills. `keep` waits for this note
      // before it changes the date, so the day before is on record by the time `takeBackPaidBill`
      // could need it. Without an asked move there is nowhere to note it, and nothing is kept.
      if (bill) void keepPaidBill(bill, (dayBefore) => note(asked, { bill: { ...bill, dayBefore } }));
      return pending(undefined, paid.zpayTransactionId);
    });
  }
}
