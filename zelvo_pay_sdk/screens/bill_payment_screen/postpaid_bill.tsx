import type { Entry } from "toolkit/navigator.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import type { AmlData } from "../../global_model/money.ts";
import { MoneyRoad } from "../../money/money_road.tsx";
import { done, notBegun, type Outcome, outcomeOf, pending, refused, saysFailed } from "../../money/outcome.ts";
import { checkBillCharge, referenceOf } from "./bill_charge.ts";
import type { BREBData, PostpaidBillData } from "./bill_records.ts";
import type { BillPaymentController } from "./bill_payment_controller.tsx";
import { BillNewMiddlewareRepository } from "./bill_repository.ts";
import { type BillInputs, billNumberOf } from "./biller.ts";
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
  private readonly hasBeenPaid: () => Promise<void>;
  private readonly context: ViewContext;

  constructor(
    { context, selectedCategory }: Pick<BillPaymentController, "context" | "selectedCategory">,
    inputs: BillInputs,
    bill: PostpaidBillData,
    hasBeenPaid: () => Promise<void>,
  ) {
    this.inputs = inputs;
    this.bill = bill;
    this.title = selectedCategory?.nameEn ?? "";
    this.hasBeenPaid = hasBeenPaid;
    this.context = context;
    this.road = new MoneyRoad(context, {
      checkCharge: async (pin) => {
        const { totalPaidAmount } = bill;
        if (totalPaidAmount === undefined) return refused("Total amount is missing or invalid.");
        const { destinationMsisdn } = inputs;
        return checkBillCharge({ destinationMsisdn, amount: String(totalPaidAmount), referenceId: referenceOf(inputs), pin });
      },
      review: <PostpaidBillSummaryScreen visit={this} />,
      purpose: () => ({ kind: "bill", amount: this.amount, account: bill.billNo ?? billNumberOf(inputs), name: bill.billProvider }),
      move: (pin) => this.pay(pin),
      hasBeenFound: () => void hasBeenPaid(),
      moving: { title: "Please Wait", message: "Processing your payment..." },
    });
  }

  /** Over the PIN's page, too. */
  backToForm = (): void => {
    this.road.backToPin();
    this.context.navigator.close(this.pinPage);
  };

  get amount(): number {
    return this.bill.totalPaidAmount ?? 0;
  }

  get charge(): number {
    return this.road.charge?.ChargeAmount ?? 0;
  }

  private async pay(pin: string): Promise<Outcome> {
    const initiated = await BillNewMiddlewareRepository.initiateMiddlePostpaidBillPayment(this.bill, pin);
    if (!initiated.ok) return notBegun(initiated);
    const { issuccess, data, message = "Something Went wrong" } = initiated.data;
    if (!issuccess) return refused(message);
    return outcomeOf(await BillNewMiddlewareRepository.postPaidBillExecute(data?.zpayTransactionId), (reply) => {
      const paid: BREBData = reply.data ?? {};
      const isPaid = reply.issuccess && paid.status === "payment_success";
      if (!reply.issuccess || saysFailed(paid.status)) {
        return refused(reply.message ?? "Something Went wrong", { leadsTo: "home" });
      }
      void this.hasBeenPaid();
      return isPaid ? done(<PostPaidBillSuccessScreen visit={this} paid={paid} />) : pending;
    });
  }
}
