import { realText } from "toolkit/model.ts";

export interface Place {
  latitude: number | null;
  longitude: number | null;
}

/** A place as the services read it: 90 is "90.0", and what isn't known isn't sent. */
export const placeTexts = ({ latitude, longitude }: Place) => ({
  lat: latitude === null ? undefined : realText(latitude),
  lng: longitude === null ? undefined : realText(longitude),
});
