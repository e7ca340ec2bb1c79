/*
 * Draws the sheet where the customer picks a route inside or outside the city. It keeps no choice
 * of its own: a tap on a card goes to selectRoute on the home's state, and the cards read
 * isInsideCity from that same state to show which is chosen. Continue saves nothing and just
 * closes the sheet.
 */
import { observer } from "mobx-react-lite";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import insidePicture from "../../../assets/images/car_inside.svg";
import outsidePicture from "../../../assets/images/car_outside.svg";
import type { CarRentalHomeViewState } from "./car_rental_home_view.tsx";

export const pictureOf = (isInsideCity: boolean) => (isInsideCity ? insidePicture : outsidePicture);

/** Within the city or out of it. */
export const RouteSheet = observer(function RouteSheet({ state }: { state: CarRentalHomeViewState }) {
  const { navigator, entry } = useEntry();
  // Without settings or sub_cats the empty object leaves both descriptions undefined, and the
  // cards still show their titles.
  const { inside_city, outside_city } = state.settings?.sub_cats ?? {};
  return (
    <SheetFrame title="Travel Route">
      <div role="radiogroup" aria-label="Travel Route" className="flex flex-col gap-3 px-4 pt-3 pb-6">
        <Card title="Inside City" text={inside_city?.short_description} isInsideCity state={state} />
        <Card title="Outside City" text={outside_city?.short_description} isInsideCity={false} state={state} />
      </div>
      <div className="px-4 pb-4">
        <Button onTap={() => navigator.close(entry)}>Continue</Button>
      </div>
    </SheetFrame>
  );
});

interface CardProps {
  title: string;
  text: string | undefined;
  isInsideCity: boolean;
  state: CarRentalHomeViewState;
}

/**
 * isInsideCity of the state is read in here and not in RouteSheet, so the card observes it itself.
 */
const Card = observer(function Card({ title, text, isInsideCity, state }: CardProps) {
  // Comparing the two sides lets one line serve both cards: with false in the state, the outside
  // card is the chosen one.
  const isChosen = state.isInsideCity === isInsideCity;
  return (
    <button
      type="button"
      role="radio"
      aria-checked={isChosen}
      className={`flex items-center gap-4 rounded-2xl border p-3 text-left ${isChosen ? "border-primary bg-primary/5" : "border-line"}`}
      onClick={() => state.selectRoute(isInsideCity)}
    >
      <img src={pictureOf(isInsideCity)} alt="" width={96} height={72} />
      <span>
        <span className="block font-semibold">{title}</span>
        <span className="mt-0.5 block text-sm text-ink-muted">{text}</span>
      </span>
    </button>
  );
});
