/*
 * Shows how full the cart is and starts the order journey from it. The view is an observer, so it
 * draws itself again when the observable cart data it reads changes. A tap on the button goes
 * through the static onCartClick, which other order bars can call too, with their own preparation
 * put in front.
 */
import type { RouteName } from "toolkit/navigator.ts";
import { observer } from "mobx-react-lite";
import { type ReactNode, useEffect } from "react";
import { Button } from "toolkit/ui/button.tsx";
import { EventBusUtils, TotalPriceUpdate } from "../../../../utils/event_bus_utils.ts";
import { CartDataManager } from "../../../orderjourney/cart_data_manager.ts";
import { OrderJourneyEnum, OrderJourneyManager } from "../../../orderjourney/order_journey_manager.tsx";

interface CartIconViewProps {
  /** "landingView" draws the small icon of the bottom bar; anything else the "View cart" button. */
  fromScreen?: RouteName;
  isSelected?: boolean;
  onLoading?: (isLoading: boolean) => void;
  onTotalUpdated?: () => void;
}

interface CartClick {
  fromScreen?: RouteName;
  onLoading?: (isLoading: boolean) => void;
  onAllChecked?: (isPassed: boolean) => void;
  /** What the cart needs first. Whoever goes elsewhere meanwhile isn't led on. */
  prepare?: () => Promise<void>;
}

export class CartIconViewState {
  /** The way from the cart to the checkout, wherever it begins. */
  static async onCartClick({ fromScreen, onLoading, onAllChecked, prepare }: CartClick): Promise<void> {
    const manager = new OrderJourneyManager((isLoading) => onLoading?.(isLoading));
    // Has to finish before the cart is read below, since it may change which lines are in it. If
    // it fails, the journey does not start.
    await prepare?.();
    // A cart with lines begins at the delivery address, an empty one at the checkout check.
    const firstStep = CartDataManager.instance.cartList.length
      ? OrderJourneyEnum.CHECK_DELIVERY_ADDRESS
      : OrderJourneyEnum.CHECK_CHECKOUT;
    await manager.startJourney(firstStep, { fromScreen, onAllChecked });
  }
}

/** How much is in the cart, and the way to it. */
export const CartIconView = observer(function CartIconView(props: CartIconViewProps) {
  const { fromScreen, isSelected = false, onLoading, onTotalUpdated } = props;
  // What the subscription returns serves as the effect's cleanup. A new onTotalUpdated subscribes
  // again, so callers do well to pass a stable function.
  useEffect(() => EventBusUtils.getInstance().on(TotalPriceUpdate, () => onTotalUpdated?.()), [onTotalUpdated]);

  // The icon shows getCartCount, whereas the button below counts the entries of cartList.
  if (fromScreen === "landingView") {
    return (
      <span className={`relative block ${isSelected ? "text-primary" : "text-ink-muted"}`}>
        <TrolleyIcon />
        <span
          className="absolute -top-1.5 left-3 min-w-4 rounded-full px-1 text-center text-[10px]/4 font-semibold text-white"
          style={{ background: isSelected ? "var(--color-chosen)" : "var(--color-ink-soft)" }}
        >
          {CartDataManager.instance.getCartCount}
        </span>
      </span>
    );
  }
  // Three lines give "View cart (3)"; an empty cart leaves the number and its brackets out.
  const count = CartDataManager.instance.cartList.length;
  return (
    <OutlinedBarButton onTap={() => void CartIconViewState.onCartClick({ fromScreen, onLoading })}>
      View cart {count > 0 && `(${count})`}
    </OutlinedBarButton>
  );
});

/** The quieter button of an order bar. */
export function OutlinedBarButton({ onTap, children }: { onTap: () => void; children: ReactNode }) {
  return (
    <Button kind="outlined" onTap={onTap}>
      {children}
    </Button>
  );
}

function TrolleyIcon() {
  return (
    <svg width="22" height="22" viewBox="0 0 24 24" fill="none" stroke="currentColor" strokeWidth="1.8" strokeLinecap="round" strokeLinejoin="round" aria-hidden="true">
      <path d="M2.5 3.5h2.6l2.4 11.2h10.6l2.2-8H6" />
      <circle cx="9" cy="19" r="1.5" />
      <circle cx="17" cy="19" r="1.5" />
    </svg>
  );
}
