import { onPhone } from "./phone.ts";

export interface Position {
  latitude: number;
  longitude: number;
}

/** Where the phone is. Asks for the permission when it must; nothing when refused, switched off or too slow. */
export async function currentPosition(timeoutMs: number): Promise<Position | undefined> {
  try {
    if (!onPhone) return await browserPosition(timeoutMs);
    const { Geolocation } = await import("@capacitor/geolocation");
    let permission = await Geolocation.checkPermissions();
    if (permission.location !== "granted") permission = await Geolocation.requestPermissions();
    if (permission.location !== "granted") return undefined;
    const { coords } = await withLimit(Geolocation.getCurrentPosition({ enableHighAccuracy: true, timeout: timeoutMs }), timeoutMs);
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

/** Some phones never answer while they look for satellites. */
function withLimit<T>(work: Promise<T>, milliseconds: number): Promise<T> {
  return Promise.race([
    work,
    new Promise<T>((_, reject) => setTimeout(() => reject(new Error("timed out")), milliseconds)),
  ]);
}
