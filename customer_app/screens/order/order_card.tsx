/*
 * Draws one order as a piece of a paper receipt that joins its neighbours of the same invoice into
 * one longer slip. The order's place in its group chooses the cut of the paper and whether the
 * invoice head stands above it, while the history flag decides on price, time, payment badge and
 * the row of buttons. A button stretched over the whole paper opens the order. The content above
 * it lets taps through, except for the pending payment and the button row, which take their own.
 */
import { memo, type ReactNode } from "react";
import { taka } from "toolkit/amounts.ts";
import { Button } from "toolkit/ui/button.tsx";
import { StarIcon } from "toolkit/ui/icons.tsx";
import { Picture } from "toolkit/ui/picture.tsx";
import callIcon from "../../assets/images/call_icon_co.svg";
import serviceIcon from "../../assets/images/sl_service.svg";
import expertIcon from "../../assets/images/sl_sp.svg";
import timeIcon from "../../assets/images/sl_time.svg";
import receipt from "../../assets/pngs/receipt.svg";
import type { Orders } from "../../models/order_response.ts";
import { DateTimeUtils } from "../../utils/date_time_utils.ts";
import { hotline, LaunchUtils } from "../../utils/launch_utils.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { hasOpenPrice } from "../../utils/order_total.ts";
import { ColorUtils } from "../../utils/style/color_utils.tsx";
import { isCancelled, isPaymentPending } from "../../utils/unpaid_visits.ts";
import { CopyButton } from "../../widgets/copy_button.tsx";
import { ImageViewerUtil } from "../../widgets/image_viewer_util.tsx";
import { IssueBadge } from "../../widgets/issue_badge.tsx";
import { PendingPayment } from "../../widgets/pending_payment.tsx";
import { OrderDetailsView } from "../screens.tsx";
import type { OrderType } from "./order_groups.ts";
import { paymentState, priceText, shownRating, timeText } from "./order_texts.ts";

/**
 * The card is memoised and compares these props shallowly. An order altered in place is still the
 * same object, so the parent's next draw wouldn't update the card.
 */
interface OrderCardProps {
  order: Orders;
  orderType: OrderType;
  /**
   * In the history the price is the discounted one, left out for a cancelled order, and the time
   * is the scheduled day. Elsewhere both follow the order's payment and progress.
   */
  isHistory: boolean;
}

// The picture is a whole receipt: round at the top, torn off at the bottom. Stretched, it gives a part of one.
const whole = "mb-3 bg-[length:100%_100%] pb-6";
/**
 * At twice the height of the box only half of the picture fits. Without a position that is the top
 * half, so the round edge shows and the torn one is cut off. There is no bottom margin, since a
 * gap would part this order from the next one on the slip.
 */
const upper = "border-b border-dashed border-line-strong bg-[length:100%_200%] pb-4";
/**
 * For a card 200px high the picture is drawn about 400px high: `FIRST` shows 0 to 200, `MIDDLE`
 * 100 to 300 and `LAST` 200 to 400. Only the pieces that end a slip have a margin below, which
 * sets one invoice apart from the next.
 */
const papers: Record<OrderType, string> = {
  SINGLE: whole,
  NONE: whole,
  FIRST: upper,
  MIDDLE: `${upper} bg-center`,
  LAST: "mb-3 bg-[length:100%_200%] bg-bottom pb-8",
};

/** One order as a receipt; those of one invoice hang together under one head. */
export const OrderCard = memo(function OrderCard({ order, orderType, isHistory }: OrderCardProps) {
  // Shared by the button under the content and by DETAILS, whose row keeps taps from reaching that
  // button.
  const open = () => {
    // The optional call leaves a missing id undefined instead of turning it into text.
    const jobId = order.job_id?.toString();
    void NavigationUtil.goToNextScreen(<OrderDetailsView jobId={jobId} source="from OrderList" />, { routeName: "orderDetail" });
  };
  // The head stands once per invoice, so a `MIDDLE` or `LAST` card relies on the `FIRST` one being
  // listed before it. An order without an invoice gets no head.
  return (
    <>
      {(orderType === "FIRST" || orderType === "SINGLE") && <InvoiceHead order={order} />}
      <article
        // In a long history only what is near the screen is drawn.
        className={`relative px-4 pt-4 [contain-intrinsic-height:auto_200px] [content-visibility:auto] ${papers[orderType]}`}
        style={{ backgroundImage: `url("${receipt}")` }}
      >
        <button
          type="button"
          aria-label={`${order.category_name ?? "Order"} ${order.order_code ?? ""}`.trim()}
          className="absolute inset-0 active:bg-black/5"
          onClick={open}
        />
        <div className="pointer-events-none relative">
          <div className="flex items-start justify-between gap-3">
            <h2 className="min-w-0 font-semibold">{order.category_name}</h2>
            <p className="max-w-3/5 shrink-0 text-right font-semibold">
              {isHistory ? !isCancelled(order) && taka(order.discounted_price) : priceText(order)}
            </p>
          </div>
          <div className="mt-2 flex flex-wrap items-center gap-2 empty:hidden">
            {order.status !== "Served" && ColorUtils.getOrderStatusView(order.readable_status)}
            {!isHistory && <PaymentBadge order={order} />}
            <Rating order={order} />
            <IssueBadge count={order.complain_count} />
          </div>
          <div className="mt-3 flex items-center justify-between gap-3">
            <ul className="flex min-w-0 flex-col gap-2 text-sm text-ink-soft">
              <Detail icon={timeIcon}>{isHistory ? order.schedule_date_readable : timeText(order)}</Detail>
              {order.partner_name !== undefined && <Detail icon={serviceIcon}>{order.partner_name}</Detail>}
              {order.resource_name !== undefined && <Detail icon={expertIcon}>{order.resource_name}</Detail>}
            </ul>
            {order.resource_pic !== undefined && (
              <span className="size-12 shrink-0 overflow-hidden rounded-full">
                {ImageViewerUtil.showNetworkImage(order.resource_pic, 48, 48, { isUser: true })}
              </span>
            )}
          </div>
          {isPaymentPending(order) && (
            <div className="pointer-events-auto mt-4">
              <PendingPayment order={order} />
            </div>
          )}
          {!isHistory && (
            <div className="pointer-events-auto mt-4 grid grid-cols-2 gap-3 border-t border-dashed border-line-strong pt-4">
              <Button
                kind="outlined"
                size="medium"
                icon={<Picture file={callIcon} width={18} height={18} />}
                onTap={() => void LaunchUtils.sendCall(hotline)}
              >
                CALL
              </Button>
              <Button size="medium" onTap={open}>
                DETAILS
              </Button>
            </div>
          )}
        </div>
      </article>
    </>
  );
});

/**
 * The head is drawn from the first listed order of the invoice alone, so the time shown is that
 * order's. A number made of blanks counts as none and gets no copy button.
 */
function InvoiceHead({ order }: { order: Orders }) {
  const { created_at_timestamp: placed = 0, invoice_number: invoice = "" } = order;
  return (
    <div className="flex flex-wrap items-center justify-between gap-x-3 gap-y-1 pb-2 text-xs whitespace-nowrap text-ink-muted">
      <span>
        {DateTimeUtils.getFormattedDate(placed)}, {DateTimeUtils.getFormattedTime(placed)}
      </span>
      {invoice.trim() && (
        <CopyButton text={invoice} message="Transaction id successfully copied" background="var(--color-success)">
          {invoice}
        </CopyButton>
      )}
    </div>
  );
}

/** Not beside the price: that is the whole order's, and a part of it may be paid. */
function PaymentBadge({ order }: { order: Orders }) {
  // The payment status is matched without regard to letter case, and one that is neither due nor
  // paid gives no badge. An open price hides only the paid badge; a due one stays.
  const state = paymentState(order);
  // What is paid isn't all where a price follows after the inspection.
  if (!state || (state === "paid" && hasOpenPrice(order))) return null;
  // Only `due` and `paid` get this far, so whatever isn't due here is paid.
  return (
    <span className={`h-6 rounded px-2 text-[11px]/6 font-medium text-white ${state === "due" ? "bg-danger" : "bg-success"}`}>
      {state === "due" ? "Payment due" : "Paid"}
    </span>
  );
}

/**
 * The answer of `shownRating` has three forms: undefined draws nothing, "not rated" one pale star
 * with a note, and a number the row of five.
 */
function Rating({ order }: { order: Orders }) {
  const rating = shownRating(order);
  if (rating === undefined) return null;
  if (rating === "not rated") {
    return (
      <span className="flex items-center gap-1 text-xs text-ink-muted">
        <span className="text-line-strong">
          <StarIcon size={16} />
        </span>
        Not rated
      </span>
    );
  }
  // The number is already rounded: 4.6 arrives as 5 and fills the whole row, 4.4 arrives as 4 and
  // leaves the last star pale. The role and label make a screen reader announce one image instead
  // of five icons.
  return (
    <span role="img" aria-label={`Rated ${rating} of 5`} className="flex">
      {[1, 2, 3, 4, 5].map((star) => (
        <span key={star} className={star <= rating ? "text-star" : "text-line-strong"}>
          <StarIcon size={16} />
        </span>
      ))}
    </span>
  );
}

/**
 * The icon only decorates the text beside it, hence its empty `alt`. The text may shrink and break
 * within a word, so a long name stays inside the card.
 */
function Detail({ icon, children }: { icon: string; children: ReactNode }) {
  return (
    <li className="flex items-start gap-2">
      <img src={icon} alt="" width={16} height={16} className="mt-0.5 shrink-0" />
      <span className="min-w-0 break-words">{children}</span>
    </li>
  );
}
