/*
 * Draws one cart line at the checkout with its answers, price, schedule and quantity, and carries
 * out changes to it. What a row offers depends on the line: the stepper needs a loaded service, an
 * offered line and an available schedule, and in other cases a Remove button takes its place.
 * Changes go through changeQuantity or removeLine and end with a CheckoutRefresh, by which the
 * rest of the checkout learns of them.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { afterPaint } from "toolkit/after_paint.ts";
import { taka } from "toolkit/amounts.ts";
import { follow } from "toolkit/follow.ts";
import { Button } from "toolkit/ui/button.tsx";
import { ChevronDownIcon } from "toolkit/ui/icons.tsx";
import downArrow from "../../../assets/svgs/ic_arrow_narrow_down.svg";
import type { Service } from "../../../models/service_list_response.ts";
import { CommonCalculation } from "../../../utils/common_calculation.ts";
import { CheckoutRefresh, EventBusUtils, OnCartChange } from "../../../utils/event_bus_utils.ts";
import { ElegantNumberButton } from "../../../widgets/elegantnumberbutton.tsx";
import { ImageViewerUtil } from "../../../widgets/image_viewer_util.tsx";
import { CartDataManager } from "../../orderjourney/cart_data_manager.ts";
import { changeQuantity, minQuantityOf } from "../../orderjourney/change_quantity.ts";
import type { CartInfo } from "../../orderjourney/datamodel/model_classes_for_oder.ts";
import { isOptionsService, isPricedLater } from "../../orderjourney/price_calculation.ts";
import { PriceDataManager } from "../../orderjourney/price_data_manger.ts";
import { SelectedScheduleView } from "../../product/service/widgets/selected_schedule_view.tsx";

interface CartItemViewProps {
  line: CartInfo;
  /** None while its category isn't loaded. */
  service: Service | undefined;
  /** Given by the list: a row that asked the cart itself would be drawn anew at every change of any line. */
  isAvailable: boolean;
  isLast: boolean;
  onLoading: (isLoading: boolean) => void;
}

/** One line of the cart at the checkout. */
export const CartItemView = observer(function CartItemView({ line, service, isAvailable, isLast, onLoading }: CartItemViewProps) {
  follow(line);
  // Stays empty for services that aren't priced by answers, which hides the grey answer strip.
  const answers = isOptionsService(service) ? answersOf(service, line) : "";
  return (
    <li className={`py-4 first:pt-1.5 [contain-intrinsic-height:auto_140px] [content-visibility:auto] ${isLast ? "" : "border-b border-line"}`}>
      <div className="flex gap-3">
        <span className={`shrink-0 overflow-hidden rounded-lg ${isAvailable ? "" : "grayscale"}`}>
          {ImageViewerUtil.showNetworkImage(service?.app_thumb, 96, 96)}
        </span>
        <div className="flex min-w-0 flex-1 flex-col items-start gap-1.5">
          <h3 className={`line-clamp-2 text-sm/[1.45] font-medium ${isAvailable ? "text-ink" : "text-ink-faint"}`}>
            {service?.name ?? line.serviceName}
          </h3>
          {answers && (
            <p className="flex max-w-full items-center gap-1 rounded bg-surface-strong px-2 py-1 text-xs text-ink-soft">
              <span className="truncate">{answers}</span>
              <ChevronDownIcon size={12} />
            </p>
          )}
          {line.isOffered ? (
            <Price line={line} service={service} isAvailable={isAvailable} />
          ) : (
            <p className="text-sm text-danger">No longer available</p>
          )}
        </div>
      </div>
      <div className="mt-3 flex items-center justify-between gap-2">
        <div className="min-w-0 flex-1">
          {service && line.isOffered && <SelectedScheduleView placement="fromCart" service={service} cartInfo={line} onLoading={onLoading} />}
        </div>
        {service && line.isOffered && line.isScheduleAvailable ? (
          <Quantity line={line} service={service} isAvailable={isAvailable} />
        ) : (
          <Button kind="outlined" size="small" onTap={() => void removeLine(line)}>
            Remove
          </Button>
        )}
      </div>
    </li>
  );
});

/**
 * Pairs questions and chosen answers by position: option [1, 0] takes the second answer of the
 * first question and the first answer of the second. A question without a choice looks up index
 * -1, gets undefined and is filtered out, so no stray separator appears.
 */
function answersOf(service: Service | undefined, line: CartInfo): string {
  const answers = service?.questions?.map((question, at) => question.answers[line.option[at] ?? -1]) ?? [];
  return answers.filter(Boolean).join(" · ");
}

function Price({ line, service, isAvailable }: { line: CartInfo; service: Service | undefined; isAvailable: boolean }) {
  const prices = line.priceModel?.discountPrices;
  // Has to come before the amounts, since such a service would otherwise be shown with a price, or
  // with 0 where none is known.
  if (isPricedLater(service, prices?.discountedPrice)) return <p className="text-sm text-ink-muted">Price after inspection</p>;
  return (
    <p className="flex flex-wrap items-center gap-x-2 text-sm">
      <span className={`font-semibold ${isAvailable ? "text-ink" : "text-ink-faint"}`}>
        {taka(prices?.discountedPrice ?? 0)}
      </span>
      {prices?.hasDiscount && (
        <>
          <s className="text-xs text-ink-faint">{taka(prices.originalPrice ?? 0)}</s>
          <span className="flex items-center text-xs text-danger">
            <img src={downArrow} alt="" width={14} height={14} />
            {CommonCalculation.getCartDiscountText(service)}
          </span>
        </>
      )}
    </p>
  );
}

/** The last one takes the order with it: that is asked first. */
async function removeLine(line: CartInfo): Promise<void> {
  const cart = CartDataManager.instance;
  // Counts the whole cart, not just the selected lines. With two lines, one goes without a
  // question; with a single line left, clearCartAlert asks, and a refusal returns before any event
  // is fired.
  if (cart.cartList.length > 1) void cart.removeCartItem(line);
  else if (!(await cart.clearCartAlert(() => {}))) return;
  EventBusUtils.getInstance().fire(new OnCartChange("remove"));
  EventBusUtils.getInstance().fire(new CheckoutRefresh());
}

/**
 * Connects the stepper to the line: it passes new quantities to changeQuantity, removal to
 * removeLine, and redraws itself after either.
 */
const Quantity = observer(function Quantity({ line, service, isAvailable }: { line: CartInfo; service: Service; isAvailable: boolean }) {
  follow(line);
  // What the stepper shows is its own until it is drawn anew.
  const [, redraw] = useState(0);
  // Holds the quantity from the moment the edit sheet opens, so that closing the sheet can go back
  // to it.
  const [beforeTyping, setBeforeTyping] = useState(line.quantity);

  const change = async (quantity: number, fallback?: number) => {
    // Awaited so that the redraw below reads the line after the change. The redraw is forced
    // because the quantity may have stayed the same, and then nothing else would bring the stepper
    // back to it.
    await changeQuantity(service, line.option, quantity, { fallback, source: "CartItemViewState" });
    redraw((times) => times + 1);
    // The line and the total have their new price; the rest of the checkout follows.
    afterPaint(() => EventBusUtils.getInstance().fire(new CheckoutRefresh()));
  };

  // Redraws after a refused removal too, as the line is then still there and the stepper must show
  // its quantity again.
  const remove = async () => {
    await removeLine(line);
    redraw((times) => times + 1);
  };

  return (
    <ElegantNumberButton
      quantity={line.quantity}
      minQuantity={minQuantityOf(service)}
      disable={!isAvailable}
      onChanged={(quantity, fallback, { checkMaxOrderAmount }) => void change(quantity, checkMaxOrderAmount ? fallback : undefined)}
      onDelete={() => void remove()}
      getTotals={() => {
        // Read when the stepper calls getTotals, not while drawing, so it gets the totals of that
        // moment.
        const { discountedTotal, isAboveMaxOrderAmount } = PriceDataManager.instance.selectedTotals;
        return { total: discountedTotal, isAboveMaximum: isAboveMaxOrderAmount };
      }}
      onEditSheet={(isOpen) => {
        // Opened at 2 and closed while the line stands at 5, the sheet sets the line to 2 again.
        // If the quantity is unchanged, closing does nothing and saves a refresh.
        if (isOpen) setBeforeTyping(line.quantity);
        else if (line.quantity !== beforeTyping) void change(beforeTyping);
      }}
    />
  );
});
