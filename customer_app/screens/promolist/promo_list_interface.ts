/*
 * Lists the calls by which a promotions screen is told of loading, results, failures, a missing
 * connection and guests.
 */
import type { Promotions } from "../../models/promo_list_response.ts";

export interface PromoListInterface {
  showLoader(isLoading: boolean): void;
  noInternet(): void;
  onGuestUser(): void;
  onPromoLoadSuccess(promotions: Promotions[]): void;
  onPromoLoadError(): void;
  showPostCallLoader(isLoading: boolean): void;
  onPromoAddSuccess(): void;
}
