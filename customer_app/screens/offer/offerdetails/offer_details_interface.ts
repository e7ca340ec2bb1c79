import type { Offer } from "../../../models/offer_details_response.ts";

export interface OfferDetailsInterface {
  showLoader(isLoading: boolean): void;
  noInternet(): void;
  onGuestUser(): void;
  /** The voucher's offer is known now. */
  onOfferIdGet(id: string): void;
  onOfferDetailsSuccess(offer: Offer): void;
  onOfferDetailsError(): void;
  showPostCallLoader(isLoading: boolean): void;
  onPromoAddSuccess(message: string): void;
}
