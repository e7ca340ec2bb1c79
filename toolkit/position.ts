import { onPhone } from "./phone.ts";

export interface Position {
  latitude: number;
  longitude: number;
}

/** Where the phone is. Nothing when refused, switched off or too slow. */
export async function currentPosition(timeoutMs: number): Promise<Position | undefined> {
  try {
    if (!onPhone) return await browserPosition(timeoutMs);
    const { Geolocation } = await import("@capacitor/geolocation");
    // Also asks for the permission and to switch location on; the limit is for the search alone.
    const { coords } = await Geolocation.getCurrentPosition({ enableHighAccuracy: true, timeout: timeoutMs });
    return { latitude: coords.latitude, longitude: coords.longitude };
  } catch {
    return undefined;
  }
}

function browserPosition(timeout: number): Promise<Position> {
  return new Promise((resolve, reject) => {
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve({ latitude: coords.latitude, longitude: coords.longitude }),
      reject,
      { timeout },
    );
  });
}
