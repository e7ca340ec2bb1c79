import { onPhone } from "./phone.ts";

export interface Position {
  latitude: number;
  longitude: number;
  /** Good for a neighbourhood, not for a house: the person allows no more, or the phone knows no better. */
  isRough: boolean;
}

const roughFromMetres = 100;
const positionAt = ({ latitude, longitude, accuracy }: Pick<GeolocationCoordinates, "latitude" | "longitude" | "accuracy">): Position => ({
  latitude,
  longitude,
  isRough: accuracy > roughFromMetres,
});

/** Where the phone is. Nothing when refused, switched off or too slow. */
export async function currentPosition(timeoutMs: number): Promise<Position | undefined> {
  try {
    if (!onPhone) return await browserPosition(timeoutMs);
    const { Geolocation } = await import("@capacitor/geolocation");
    // Also asks for the permission and to switch location on; the limit is for the search alone.
    const { coords } = await Geolocation.getCurrentPosition({ enableHighAccuracy: true, timeout: timeoutMs });
    return positionAt(coords);
  } catch {
    return undefined;
  }
}

function browserPosition(timeout: number): Promise<Position> {
  return new Promise((resolve, reject) => {
    navigator.geolocation.getCurrentPosition(({ coords }) => resolve(positionAt(coords)), reject, { timeout });
  });
}
