/*
 * Callbacks for loading state, lost connection, guest user, offers and failure.
 */
import type { Offers } from "../../../models/offer_list_response.ts";

export interface OfferListInterface {
  showLoader(isLoading: boolean): void;
  noInternet(): void;
  onGuestUser(): void;
  onOfferListSuccess(offers: Offers[]): void;
  onOfferListError(): void;
}
