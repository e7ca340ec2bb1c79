/*
 * Draws the pages of a postpaid bill: the one for the PIN, the review and the receipt. They are
 * observers over the `PostpaidBill` given as `visit` and hold no state themselves. The first leads
 * on through `road.goToReview()`, the second is the review that the bill gave to its road, and
 * `pay` makes the third once the status is "payment_success". The amounts come from the visit's
 * `amount` and `charge` throughout, not from the answer to the payment.
 */
import { observer } from "mobx-react-lite";
import { Card } from "../../global_widget/card.tsx";
import { Figures } from "../../money/figures.tsx";
import { PinBox } from "../../money/pin_box.tsx";
import { ReviewPage } from "../../money/review_page.tsx";
import { StepPage } from "../../money/step_page.tsx";
import { TransactionSuccessPage } from "../../money/transaction_success.tsx";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import { returnToWalletHome, ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { formatAmountWithLeftSideSymbol as money } from "../../utils/number_formatter_util.ts";
import type { BREBData } from "./bill_records.ts";
import { BillerCard } from "./biller_card.tsx";
import type { PostpaidBill } from "./postpaid_bill.tsx";

export const BillPayPostpaidPinScreen = observer(function BillPayPostpaidPinScreen({ visit }: { visit: PostpaidBill }) {
  // `charge` isn't taken from the visit here, because the charge check needs the PIN that is typed
  // on this page.
  const { road, bill, title, inputs, amount } = visit;
  // The button waits for `road.isPinComplete`. "Not Paid" is a fixed text and isn't read from the
  // bill.
  return (
    <StepPage title={title} button="Confirm" isReady={road.isPinComplete} onContinue={() => void road.goToReview()}>
      <BillerCard info={inputs} />
      <Card>
        <Figures
          figures={[
            { label: "Meter No", value: bill.billNo },
            { label: "Total Amount", value: money(amount) },
          ]}
        />
      </Card>
      <Card>
        <Figures
          figures={[
            { label: "Due by", value: ZPayDateTimeUtils.getBanglaDDMMYYYYtoEnglish(bill.dueDate ?? "") },
            { label: "Status", value: "Not Paid" },
          ]}
        />
      </Card>
      <PinBox road={road} title="Enter Your PIN" />
    </StepPage>
  );
});

export const PostpaidBillSummaryScreen = observer(function PostpaidBillSummaryScreen({ visit }: { visit: PostpaidBill }) {
  // `amount` is the bill without the charge, so the total adds the two: 1200 with a charge of 10
  // comes to 1210. Both are numbers up to that point, and `money` turns them into text only after
  // the sum.
  const { road, bill, title, inputs, amount, charge } = visit;
  // Back uses `visit.backToForm` and so goes past the PIN's page as well, not just one step.
  return (
    <ReviewPage
      title={title}
      road={road}
      onBack={visit.backToForm}
      caption="To complete bill payment"
      figures={[
        { label: "Amount", value: money(amount) },
        { label: "Charge", value: money(charge) },
        { label: "Total", value: money(amount + charge) },
      ]}
      rows={[
        { label: "via", value: "Zelvo Pay" },
        { label: "Meter No", value: bill.billNo },
      ]}
    >
      <BillerCard info={inputs} />
    </ReviewPage>
  );
});

export const PostPaidBillSuccessScreen = observer(function PostPaidBillSuccessScreen({ visit, paid }: { visit: PostpaidBill; paid: BREBData }) {
  // The sums are worked out from the bill and the road's charge, as on the review, so the receipt
  // repeats what was agreed to. `paid` adds the number, the month, the id and the time.
  const { title, amount, charge } = visit;
  // The defaults keep the word "undefined" out of the joined texts, such as the month and year.
  // `billNo` and `timestamp` stand alone and are passed on as they come.
  const { full_nm = "", bll_type = "", zpayTransactionId = "", billMonth = "", billYear = "" } = paid;
  return (
    <TransactionSuccessPage
      title={title}
      headline="Payment Successful"
      note={`${full_nm} ${bll_type}`}
      figures={[
        { label: "Account No", value: paid.billNo },
        { label: "Charge", value: money(charge) },
        { label: "Total Amount", value: money(amount + charge) },
      ]}
      rows={[
        { label: "Bill Month", value: `${billMonth}, ${billYear}` },
        { label: "Transaction ID", value: zpayTransactionId, copies: zpayTransactionId, copied: "Copied to clipboard" },
        { label: "Date & Time", value: paid.timestamp },
      ]}
      button="Go to Home"
      onBack={() => {
        // The way back from here leads out of the wallet.
        returnToWalletHome();
        // Has to come second. Popped first, it would take off the page on top, and the call above
        // would still end at the wallet's home.
        ZPayNavigationUtil.navigatorKey.pop();
      }}
    />
  );
});
