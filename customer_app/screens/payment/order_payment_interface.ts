import type { PayType } from "../../models/place_order/place_order_body.ts";
import type { PlaceOrderResponse } from "../../models/place_order/place_order_response.ts";
import type { GroupedAds } from "../ad_banner/model/ad_banner_response.ts";

export interface OrderPaymentInterface {
  onAdBannerSuccess(ads: GroupedAds): void;
  onPlaceOrderLoadingSuccess(response: PlaceOrderResponse, payType: PayType): void;
  onPlaceOrderLoadingFailure(message: string): void;
  /** The cart service has ordered the cart, but its answer never came. */
  onOrderPlacedUnseen(placed: { isAll: boolean }): void;
  /** A part of the cart was refused and is still in it. */
  onSomeNotOrdered(): void;
  /** What the customer agreed to can't be ordered any more. */
  onCartChanged(message: string): void;
}
