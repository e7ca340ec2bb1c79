/*
 * Looks up places by typed text and then the details of one by its id, either at Google or at a
 * local server. `placesClient` chooses the source once and wraps both calls so that failures come
 * out as undefined. Both sources bring their replies into the same shapes, so a `placeId` from
 * `autocomplete` goes back into `details` of the same client.
 */
import type { MapPoint, MapSource } from "./map.tsx";

export interface PlacePrediction {
  placeId?: string;
  mainText?: string;
  secondaryText?: string;
}

export interface PlaceDetails {
  name?: string;
  formattedAddress?: string;
  /** The short address: the street and its neighbourhood. */
  vicinity?: string;
  location?: MapPoint;
}

/** Finds places of one country by what is typed. Each call gives nothing when it fails. */
export interface PlacesClient {
  autocomplete(text: string, country: string): Promise<PlacePrediction[] | undefined>;
  details(placeId: string): Promise<PlaceDetails | undefined>;
}

export function placesClient(source: MapSource): PlacesClient {
  // A missing or empty key leads to the local server.
  const client = source.googleKey ? googlePlaces(source.googleKey) : localPlaces(source.localUrl);
  // Undefined means that the call failed; an empty list means that nothing was found.
  const quietly = <A extends unknown[], R>(call: (...values: A) => Promise<R>) =>
    async (...values: A) => {
      try {
        // The `await` matters: a promise returned without it would reject outside this `try`.
        return await call(...values);
      } catch {
        return undefined;
      }
    };
  // The methods are handed over detached from their object, so they must not use `this`.
  return { autocomplete: quietly(client.autocomplete), details: quietly(client.details) };
}

function googlePlaces(key: string): PlacesClient {
  const library = async () => (await import("./google.ts")).googleLibrary(key, "places");
  return {
    async autocomplete(input, country) {
      const { AutocompleteSuggestion } = await library();
      const { suggestions } = await AutocompleteSuggestion.fetchAutocompleteSuggestions({ input, includedRegionCodes: [country] });
      // A suggestion without a place prediction is dropped: `flatMap` turns its empty list into no
      // entry.
      return suggestions.flatMap(({ placePrediction }) =>
        placePrediction
          ? {
              placeId: placePrediction.placeId,
              mainText: placePrediction.mainText?.text,
              secondaryText: placePrediction.secondaryText?.text,
            }
          : [],
      );
    },
    async details(placeId) {
      const { Place } = await library();
      const { place } = await new Place({ id: placeId }).fetchFields({ fields: ["displayName", "formattedAddress", "location"] });
      // The short address is the first two parts between commas: "12 Lake Road, Dhanmondi, Dhaka
      // 1205" gives "12 Lake Road, Dhanmondi".
      return {
        name: place.displayName ?? undefined,
        formattedAddress: place.formattedAddress ?? undefined,
        vicinity: place.formattedAddress?.split(",").slice(0, 2).join(",").trim(),
        location: place.location?.toJSON(),
      };
    },
  };
}

interface LocalPlace {
  id: string;
  name: string;
  where: string;
  address: string;
  /**
   * Latitude first, then longitude.
   */
  at: [number, number];
}

function localPlaces(url: string): PlacesClient {
  async function get<T>(path: string): Promise<T> {
    const reply = await fetch(`${url}/${path}`);
    // `fetch` doesn't reject on an error status. Thrown here, it becomes undefined like other
    // failures.
    if (!reply.ok) throw new Error(`status ${reply.status}`);
    return reply.json();
  }
  return {
    // The country is left out: this server is asked by the text alone.
    async autocomplete(text) {
      const found = await get<LocalPlace[]>(`places?text=${encodeURIComponent(text)}`);
      return found.map(({ id, name, where }) => ({ placeId: id, mainText: name, secondaryText: where }));
    },
    async details(placeId) {
      const { name, where, address, at } = await get<LocalPlace>(`places/${encodeURIComponent(placeId)}`);
      return { name, formattedAddress: address, vicinity: where, location: { lat: at[0], lng: at[1] } };
    },
  };
}
