/*
 * Shows the offered cars as a radio group and carries the chosen one on to the notes page. The
 * page works on its own copy of the offers and an index into it, both taken from the shared
 * CarRentalDataManager when it opens and again when it is refreshed. Tapping a card changes just
 * the page's state; the manager learns of the choice when the customer proceeds. Without any
 * offers, a notice with a way back to the car rental home takes the place of the list.
 */
import { useState } from "react";
import { taka } from "toolkit/amounts.ts";
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { Picture } from "toolkit/ui/picture.tsx";
import { useFresh } from "toolkit/view_state.ts";
import noCarPicture from "../../../assets/images/no_car_available.svg";
import seatIcon from "../../../assets/images/profile.svg";
import infoIcon from "../../../assets/svgs/ic_Information_circle.svg";
import type { Cars } from "../../../models/car_rental_responses/car_select_response.ts";
import { CacheClearUtils } from "../../../utils/cache_clear_utils.ts";
import { CommonBottomButton } from "../../../utils/common_bottom_button.tsx";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { CarRentalNotesView } from "../notes/car_rental_notes_view.tsx";
import { CarRentalDataManager, placeOf } from "../order_journey_manager/car_rental_data_manager.ts";

/** The cars offered for the trip. The first one is chosen until another is tapped; one that is gone leaves none chosen. */
export function CarSelectView() {
  const [{ cars, index }, setOffer] = useState(() => {
    const selection = CarRentalDataManager.instance;
    // The list is copied because the checkout replaces the contents of the shared one in place;
    // without the copy, this page's cars would change under an index that belongs to the old
    // order.
    return { cars: [...selection.carList], index: selection.placeOfChosen() };
  });
  // The checkout may have read the offers anew. An empty list is one that was cleared while this page moves away.
  useFresh(() => {
    const offered = [...CarRentalDataManager.instance.carList];
    // The index is looked up anew for the car that was chosen, since the order may differ: with
    // Sedan chosen at 0 and the offers now SUV, Sedan, it becomes 1. The updater form reads the
    // page's latest choice rather than the one of an earlier render.
    if (offered.length) setOffer(({ cars, index }) => ({ cars: offered, index: placeOf(cars[index], index, offered) }));
  });
  // Undefined when the index points at no car, which takes away both the PROCEED button and the
  // surcharge note.
  const chosen = cars[index];
  const select = (at: number) => {
    setOffer({ cars, index: at });
    EventsTracker.setLogForProceedFromCarTypes();
  };
  const proceed = () => {
    // There is a car here, because the button is drawn only with one. The manager has to know it
    // before the next page opens: the checkout reads the car, and its place in the list, from
    // there.
    CarRentalDataManager.instance.updateCarPriceData(chosen!, index);
    EventsTracker.setLogForProceedFromPriceDetails();
    void NavigationUtil.goToNextScreen(<CarRentalNotesView />, { routeName: "CarRentalNotesView" });
  };
  return (
    <Page
      appBar={<AppBar title="Select Car" />}
      bottom={chosen && <CommonBottomButton text="PROCEED" onTap={proceed} />}
    >
      {cars.length ? (
        <>
          {chosen?.surcharge_percentage !== undefined && (
            <p className="flex items-center gap-2 bg-warning/10 px-4 py-3 text-sm text-warning">
              <Picture file={infoIcon} color="currentColor" width={18} height={18} />
              <span className="min-w-0">{CarRentalDataManager.getSurchargeNoteForCar(chosen.surcharge_percentage)}</span>
            </p>
          )}
          <div role="radiogroup" aria-label="Car" className="flex flex-col gap-3 p-4">
            {cars.map((car, at) => (
              <CarCard key={at} car={car} isChosen={at === index} onTap={() => select(at)} />
            ))}
          </div>
        </>
      ) : (
        <NoCarAvailable />
      )}
    </Page>
  );
}

/**
 * Shows the discounted price, and the original one struck through only when the discount is above
 * zero: 2800 beside a struck 3000 for a discount of 200. A missing price is shown as 0.
 */
function CarCard({ car, isChosen, onTap }: { car: Cars; isChosen: boolean; onTap: () => void }) {
  const [isPictureLost, setPictureLost] = useState(false);
  // In spite of its name the result serves as the image's address, so it has to be the URL itself,
  // or something falsy when there is none to show.
  const picture = CacheClearUtils.isValidUrl(car.image);
  return (
    <button
      type="button"
      role="radio"
      aria-checked={isChosen}
      className={`rounded-2xl border p-4 text-left ${isChosen ? "border-primary bg-primary/5" : "border-line bg-white"}`}
      onClick={onTap}
    >
      <span className="flex items-center justify-between gap-3">
        <span className="shrink-0">
          <span className="block text-lg font-bold">{car.name}</span>
          <span className="mt-1 flex items-center gap-1.5 text-sm whitespace-nowrap text-ink-muted">
            <img src={seatIcon} alt="" width={16} height={16} />
            {car.number_of_seats} Person
          </span>
          <span className="mt-3 block text-lg font-semibold whitespace-nowrap">{taka(car.discounted_price ?? 0)}</span>
          {(car.calculated_discount_amount ?? 0) > 0 && (
            <s className="text-sm text-ink-faint">{taka(car.original_price ?? 0)}</s>
          )}
        </span>
        <span className="h-[100px] w-40 min-w-0 overflow-hidden rounded-xl">
          {picture && !isPictureLost && (
            <img src={picture} alt="" className="size-full object-cover" onError={() => setPictureLost(true)} />
          )}
        </span>
      </span>
      <span className="mt-3 block border-t border-line pt-3 text-sm text-ink-soft">{car.info}</span>
    </button>
  );
}

/**
 * Stands for an offer that was empty when the page opened. A list emptied later doesn't lead here,
 * as the refresh keeps the cars it had.
 */
function NoCarAvailable() {
  return (
    <div className="flex h-full flex-col items-center justify-center px-8 pb-14 text-center">
      <img src={noCarPicture} alt="" width={220} height={170} />
      <h2 className="mt-6 text-lg font-semibold">All cars are engaged now!</h2>
      <p className="mt-2 mb-6 text-sm/[1.5] text-ink-muted">
        All of our cars are currently engaged in moving people. Please try again later to get available cars.
      </p>
      <Button kind="outlined" size="medium" onTap={() => NavigationUtil.popUntil("CarRentalHomeView")}>
        Back to Home
      </Button>
    </div>
  );
}
