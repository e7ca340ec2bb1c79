/*
 * Shows the chosen rental model, its car and its route on one card, read from CarRentalDataManager
 * at each render. The category's name decides whether the route has both ends or just the pick-up.
 */
import carIcon from "../../../assets/images/car_notes.svg";
import { CarRentalDataManager } from "../order_journey_manager/car_rental_data_manager.ts";

/** The marketplace tells the routes apart by name, also in its bills. */
export const leavesCity = (categoryName: string | undefined) => categoryName === "Outside City";

/** The chosen trip and its car. */
export function TripSummary() {
  // Without these defaults a missing name would be printed as "undefined" by the template string
  // of the route.
  const { serviceModel, chosenCar, pickupThanaName = "", destinationThanaName = "" } = CarRentalDataManager.instance;
  // With no serviceModel both fields are read from {}, which leaves categoryName undefined and so
  // hides the route line.
  const { categoryName, name = "" } = serviceModel ?? {};
  return (
    <section className="flex items-center gap-3 rounded-2xl bg-white p-4">
      <img src={carIcon} alt="" width={48} height={48} />
      <div className="min-w-0">
        <h2 className="font-semibold">
          {categoryName} - {name}
        </h2>
        {chosenCar && (
          <p className="mt-0.5 text-sm text-ink-soft">
            {chosenCar.name}, {chosenCar.number_of_seats} seats
          </p>
        )}
        {categoryName !== undefined && (
          <p className="mt-0.5 text-sm text-ink-muted">
            {leavesCity(categoryName) ? `${pickupThanaName} - ${destinationThanaName}` : pickupThanaName}
          </p>
        )}
      </div>
    </section>
  );
}
