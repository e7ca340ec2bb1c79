/*
 * Lists the promotions that are valid for the trip and lets the customer pick one or ask to type a
 * code. It changes nothing itself: the result goes back through the navigator to the checkout,
 * which awaits the sheet and stores the choice.
 */
import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { PlusIcon } from "toolkit/ui/icons.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { CarRentalDataManager } from "../order_journey_manager/car_rental_data_manager.ts";

/** Closes with the promotion that is tapped, or with "new" to type a code. */
export function TripPromoSheet() {
  // The entry is this sheet's own place in the navigator; closing needs it to hand the result to
  // whoever opened the sheet.
  const { navigator, entry } = useEntry();
  const { validPromotions, selectedPromotion } = CarRentalDataManager.instance;
  return (
    <SheetFrame title="Choose Promo">
      <div className="px-4 pb-4">
        <ul className="mt-3 mb-4 flex flex-col gap-3">
          {validPromotions.map((promotion) => {
            // Compared by code, so the mark doesn't depend on both being the same object. A typed
            // code that isn't in this list marks no row.
            const isChosen = promotion.code === selectedPromotion?.code;
            return (
              <li key={promotion.id}>
                <button
                  type="button"
                  aria-pressed={isChosen}
                  className={`min-h-21 w-full rounded-xl border px-4 py-3 text-left ${isChosen ? "border-primary bg-primary/5" : "border-line bg-white"}`}
                  onClick={() => navigator.close(entry, promotion)}
                >
                  <span className="block font-bold break-words text-ink">{promotion.code}</span>
                  <span className="mt-0.5 line-clamp-3 text-sm text-ink-muted">{promotion.title}</span>
                </button>
              </li>
            );
          })}
        </ul>
        <Button kind="outlined" icon={<PlusIcon size={18} />} onTap={() => navigator.close(entry, "new")}>
          Add New Promo
        </Button>
      </div>
    </SheetFrame>
  );
}
