import { observer } from "mobx-react-lite";
import { taka } from "toolkit/amounts.ts";
import { toast } from "toolkit/messages.tsx";
import infoIcon from "../../assets/svgs/ic_Information_circle.svg";
import type { Bill } from "../../models/bills_response.ts";
import { EventBusUtils, HomeRefresh } from "../../utils/event_bus_utils.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { FromWhere } from "../../widgets/bills_data.ts";
import { BillsView } from "../../widgets/bills_view.tsx";
import { CommonModalBottomSheetUtils } from "../../widgets/common_modal_bottom_sheet_utils.tsx";
import { SubmitButtonWithDebounce } from "../../widgets/submitbutton.tsx";
import { PriceDataManager } from "../orderjourney/price_data_manger.ts";
import { LandingView, OrderDetailsView } from "../screens.tsx";
import { cashOnDelivery, zelvoPay } from "./payment_methods.ts";

interface PaymentBottomViewProps {
  jobIds: readonly number[];
  /** Of placed orders; before, the cart tells the amount. */
  dueAmount: number;
  beforeOrderPlace: boolean;
  selectedMethodName: string | undefined;
  onPay: () => void;
  onCodConfirm: () => void;
  from: string;
  bill: Bill;
  /** The wallet is loading. */
  isLoading: boolean;
  isZelvoPayReady: boolean;
}

/** The amount and what can be done about it. */
export const PaymentBottomView = observer(function PaymentBottomView(props: PaymentBottomViewProps) {
  const { jobIds, dueAmount, beforeOrderPlace, selectedMethodName, onPay, onCodConfirm, from, bill } = props;
  const { grandTotal, originalGrandTotal } = PriceDataManager.instance.availableTotals;
  const payable = beforeOrderPlace ? grandTotal : dueAmount;
  const undiscounted = beforeOrderPlace ? originalGrandTotal : dueAmount;
  const isPaid = !beforeOrderPlace && payable <= 0;
  const isCash = selectedMethodName === cashOnDelivery;

  const action = (text: string, onTap: () => void) => (
    <div className="min-w-0 flex-1">
      <SubmitButtonWithDebounce text={text} disabled={!selectedMethodName} tapWhenDisabled onTap={() => canProceed(props) && onTap()} />
    </div>
  );
  return (
    <div className="relative z-10 shrink-0 bg-white shadow-[0_-4px_16px_rgb(0_0_0/12%)]">
      <div className="flex flex-col gap-3 px-4 py-3">
        {!isPaid && (
          <div className="flex items-center gap-2">
            <span className="flex-1 text-sm text-[#6B7280]">Total amount due</span>
            {undiscounted > payable && <s className="text-sm text-[#9CA3AF]">{taka(undiscounted)}</s>}
            <strong className="text-base text-[#1F2937]">{taka(payable)}</strong>
            <button
              type="button"
              aria-label="Order summary"
              className="-m-3 p-3 active:opacity-60"
              onClick={() => showSummary(beforeOrderPlace, bill)}
            >
              <img src={infoIcon} alt="" width={16} height={16} />
            </button>
          </div>
        )}
        <div className="flex gap-3">
          {!beforeOrderPlace && (
            <button
              type="button"
              className="h-[46px] min-w-0 flex-1 rounded-xl border border-primary bg-white font-bold text-primary active:bg-primary/5"
              onClick={() => void viewOrders(from, jobIds)}
            >
              View orders
            </button>
          )}
          {beforeOrderPlace && isCash && action("Confirm order", onCodConfirm)}
          {!isCash && !isPaid && action(beforeOrderPlace ? "Confirm order" : "Pay now", onPay)}
        </div>
      </div>
    </div>
  );
});

/** Says what is missing. */
function canProceed({ isLoading, isZelvoPayReady, selectedMethodName }: PaymentBottomViewProps): boolean {
  let missing: string | undefined;
  if (isLoading) missing = "Please wait...";
  else if (selectedMethodName === zelvoPay && !isZelvoPayReady) missing = "Please login to Zelvo Pay first...";
  else if (!selectedMethodName) missing = "Please select a payment method";
  if (missing) toast.show(missing, { background: "#DC2626" });
  return !missing;
}

function showSummary(beforeOrderPlace: boolean, bill: Bill): void {
  void CommonModalBottomSheetUtils.showCustomViewDialogue(
    <div className="px-4 pb-5">
      <h2 className="mb-4 text-lg font-semibold text-[#1F2937]">Order summery</h2>
      {beforeOrderPlace
        ? BillsView.checkout(FromWhere.BEFORE_ORDER_PLACE, { onlyBillBreakdown: true, codCharge: 0 })
        : BillsView.payment(bill, FromWhere.PAYMNET)}
    </div>,
  );
}

async function viewOrders(from: string, jobIds: readonly number[]): Promise<void> {
  if (from === "from OrderDetail") return NavigationUtil.popUntil("orderDetail");
  const [jobId] = jobIds;
  if (jobIds.length !== 1) {
    NavigationUtil.navigatorKey.replaceAll(<LandingView initialIndex={2} fromScreen="checkout" />, { name: "orderList" });
    return;
  }
  await NavigationUtil.goToNextScreen(<OrderDetailsView source="" jobId={String(jobId)} />, { routeName: "orderDetail" });
  // The home shows the orders that run.
  EventBusUtils.getInstance().fire(new HomeRefresh());
  NavigationUtil.popUntil("home-page");
}
