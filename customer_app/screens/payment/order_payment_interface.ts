import type { BillsResponse } from "../../models/bills_response.ts";
import type { PaymentMethodsResponse } from "../../models/payment_methods_response.ts";
import type { PlaceOrderResponse } from "../../models/place_order/place_order_response.ts";
import type { ZelvoCreditResponse } from "../../models/zelvo_credit_response.ts";
import type { GroupedAds } from "../ad_banner/model/ad_banner_response.ts";

export interface OrderPaymentInterface {
  readonly jobIds: readonly number[];
  onAdBannerSuccess(ads: GroupedAds): void;
  onZelvoCreditLoadingSuccess(response: ZelvoCreditResponse): void;
  onZelvoCreditLoadingFailure(message: string): void;
  onPaymentMethodsLoadingSuccess(response: PaymentMethodsResponse): void;
  onPaymentMethodsLoadingFailure(message: string): void;
  /** Nothing is ordered yet: the cart tells the amount. */
  onLoadOrderPlaceView(): void;
  onBillsLoadingSuccess(response: BillsResponse, checkIfPartialPayment: boolean): void;
  onBillsLoadingFailure(message: string): void;
  onNoInternet(): void;
  onPlaceOrderLoadingSuccess(response: PlaceOrderResponse): void;
  onPlaceOrderLoadingFailure(message: string): void;
  /** The cart service has ordered the cart, but its answer never came. */
  onOrderPlacedUnseen(): void;
  /** A part of the cart was refused and is still in it. */
  onSomeNotOrdered(): void;
  /** What the customer agreed to can't be ordered any more. */
  onCartChanged(message: string): void;
}
