/*
 * Lets the home presenter report loading, settings, addresses and times to its page without
 * knowing the page itself.
 */
import type { CarHomeSettings } from "../../../models/car_rental_responses/car_home_settings_response.ts";
import type { Dates } from "../../../models/schedule_response.ts";
import type { TripPoint } from "./car_rental_home_presenter.ts";

export interface CarRentalHomeInterface {
  showLoader(isLoading: boolean): void;
  onSuccessCarRentalHomeSettings(settings: CarHomeSettings): void;
  onFailureCarRentalHomeSettings(): void;
  updatePickupAddress(point: TripPoint): void;
  updateDestinationAddress(point: TripPoint): void;
  /**
   * The category comes along because the route may have changed since the times were asked for.
   */
  updateDate(categoryId: number, dates: Dates[]): void;
}
