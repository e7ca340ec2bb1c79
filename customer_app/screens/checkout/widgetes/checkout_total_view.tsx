/*
 * Draws the bar at the foot of the checkout, with a switch for selecting the whole cart, the total
 * and the button that leads on. It holds no state of its own: the selection is read from the
 * cart's shared manager and the amounts from the price manager, and as an observer it redraws when
 * what it read there changes. Selecting goes the other way, through onSelectAll(), which changes
 * the cart and tells other screens over the event bus.
 */
import { observer } from "mobx-react-lite";
import { taka } from "toolkit/amounts.ts";
import { AnimatedCheckbox } from "toolkit/ui/animated_checkbox.tsx";
import { CheckoutRefresh, EventBusUtils, OnCartChange } from "../../../utils/event_bus_utils.ts";
import { moreFollows } from "../../../utils/order_total.ts";
import { SubmitButtonWithDebounce } from "../../../widgets/submitbutton.tsx";
import { CartDataManager } from "../../orderjourney/cart_data_manager.ts";
import { PriceDataManager } from "../../orderjourney/price_data_manger.ts";

interface CheckoutTotalViewProps {
  onProceed: () => void;
  /** A small phone with its keyboard open has room for one of them: the field, or this bar. */
  isTyping: boolean;
}

/** The foot of the checkout: all or nothing, what it costs, and on to the payment. */
export const CheckoutTotalView = observer(function CheckoutTotalView({ onProceed, isTyping }: CheckoutTotalViewProps) {
  const cart = CartDataManager.instance;
  // The box is ticked only if this and isAllAvailable both hold. With everything selected but one
  // item unavailable, it is shown empty and is inert.
  const isAllSelected = cart.isAllItemSelected();
  const isAllAvailable = cart.checkAvailability();
  // The original total is struck through only when it is higher: 500 against 450 shows both, 450
  // against 450 just the one.
  const { grandTotal, originalGrandTotal, hasOpenPrice } = PriceDataManager.instance.availableTotals;
  return (
    <footer
      className={`relative z-10 shrink-0 bg-white px-4 py-3 shadow-[0_-4px_16px_rgb(20_26_51/0.12)] ${
        isTyping ? "[@media(max-height:480px)]:hidden" : ""
      }`}
    >
      <div className="mb-3 flex items-center justify-between">
        <div className="flex items-start">
          <span inert={!isAllAvailable}>
            <AnimatedCheckbox
              label="Select all"
              isChecked={isAllSelected && isAllAvailable}
              onChanged={(isSelected) => void onSelectAll(isSelected)}
            />
          </span>
          <button type="button" className="reach relative text-left" onClick={() => void onSelectAll(!isAllSelected)}>
            <span className="block text-sm/[1.3] font-medium text-ink">All</span>
            <span className="mt-0.5 block text-xs text-ink-muted">Total (+fee & tax)</span>
          </button>
        </div>
        <div role="group" aria-label="Total" className="shrink-0 text-right">
          <span className="flex flex-wrap items-baseline justify-end gap-x-2">
            {originalGrandTotal > grandTotal && <s className="text-xs text-ink-faint">{taka(originalGrandTotal)}</s>}
            <strong className="text-lg text-ink">{taka(grandTotal)}</strong>
          </span>
          {hasOpenPrice && <span className="block text-xs text-ink-muted">{moreFollows}</span>}
        </div>
      </div>
      <SubmitButtonWithDebounce text="Check out" onTap={onProceed} disabled={!cart.isAtLeastOneItemSelected()} />
    </footer>
  );
});

/**
 * Serves the checkbox, which passes its new value, and the text beside it, which passes the
 * opposite of the present selection.
 */
async function onSelectAll(isSelected: boolean): Promise<void> {
  const bus = EventBusUtils.getInstance();
  // Fired before the cart is changed, so listeners can't count on the new selection yet.
  bus.fire(new OnCartChange(isSelected ? "add" : "remove"));
  await CartDataManager.instance.selectAllItems(isSelected);
  // Waits for selectAllItems(), so that whoever refreshes on this event reads the cart after the
  // change. If that call throws, the event isn't fired.
  bus.fire(new CheckoutRefresh());
}
