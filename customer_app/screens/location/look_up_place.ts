import type { PlaceDetails, PlacesClient } from "toolkit/places.ts";
import { failureOf, generalFailure, type Reply, success } from "../../repository/reply.ts";
import { untilAnswered } from "../../widgets/lost_answers.tsx";

/** Asks about a chosen place until there is an answer, or the customer gives up. */
export function lookUpPlace<T>(showLoader: (isLoading: boolean) => void, ask: () => Promise<Reply<T>>): Promise<Reply<T>> {
  return untilAnswered("This place couldn’t be loaded", "Please check your internet connection and try again.", async () => {
    showLoader(true);
    const reply = await ask();
    showLoader(false);
    return reply;
  });
}

/** What the map service knows of a place that it has suggested. It never says why it fails. */
export async function detailsOf(places: PlacesClient, placeId: string): Promise<Reply<PlaceDetails>> {
  const place = await places.details(placeId);
  return place ? success(place) : failureOf(undefined, generalFailure);
}
