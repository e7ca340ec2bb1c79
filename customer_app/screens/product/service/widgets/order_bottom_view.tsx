import type { RouteName } from "toolkit/navigator.ts";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { SubmitButtonWithDebounce } from "../../../../widgets/submitbutton.tsx";
import { CartDataManager } from "../../../orderjourney/cart_data_manager.ts";
import { OrderJourneyType } from "../../../orderjourney/datamodel/model_classes_for_oder.ts";
import { CartIconView, CartIconViewState, OutlinedBarButton } from "./cart_icon_view.tsx";

interface OrderBottomViewProps {
  /** The services of the page, whose cart lines "Order now" orders. */
  serviceIds: readonly number[];
  /** Narrows them to lines with one of these answers. */
  optionArrays?: readonly number[][];
  fromScreen: RouteName;
  onLoader: (isLoading: boolean) => void;
  onCartUpdate?: () => void;
  onOrderNowDone?: () => void;
}

function Bar({ left, right }: { left: ReactNode; right: ReactNode }) {
  return (
    <div className="relative z-10 shrink-0 bg-white shadow-[0_-2px_16px_rgb(20_26_51/0.12)]">
      <div className="grid grid-cols-2 gap-4 px-4 py-3">
        {left}
        {right}
      </div>
    </div>
  );
}

/** Under lists: the whole cart, or only what the page shows. Nothing while the cart is empty. */
export const OrderBottomView = observer(function OrderBottomView(props: OrderBottomViewProps) {
  const { serviceIds, optionArrays = [], fromScreen, onLoader, onCartUpdate, onOrderNowDone } = props;
  const cart = CartDataManager.instance;
  if (!cart.cartList.length) return null;
  const count = cart.getCartListFromServiceIdList(serviceIds, optionArrays).length;

  const orderNow = async () => {
    // The cart service may take its time.
    onLoader(true);
    const prepare = () => cart.setCartsForOrderNow(serviceIds, { optionArrays });
    await CartIconViewState.onCartClick({ fromScreen, onLoading: onLoader, prepare });
    await cart.setCartsForAddToCart();
    onOrderNowDone?.();
  };
  return (
    <Bar
      left={<CartIconView fromScreen={fromScreen} onLoading={onLoader} onTotalUpdated={onCartUpdate} />}
      right={
        <SubmitButtonWithDebounce
          text={`Order now ${count ? `(${count})` : ""}`}
          disabled={!count}
          onTap={() => count && void orderNow()}
        />
      }
    />
  );
});

/** Under a service's own page. */
export function ServiceOrderBottomView({ onAction }: { onAction: (type: OrderJourneyType) => void }) {
  return (
    <Bar
      left={
        <OutlinedBarButton onTap={() => onAction(OrderJourneyType.addToCart)}>Add to Cart</OutlinedBarButton>
      }
      right={<SubmitButtonWithDebounce text="Order now" onTap={() => onAction(OrderJourneyType.orderNow)} />}
    />
  );
}
