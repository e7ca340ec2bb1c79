import { onPhone } from "./phone.ts";

const networkPlugin = () => import("@capacitor/network");

/** False only when the platform reports no connection at all. */
export async function isConnected(): Promise<boolean> {
  if (!onPhone) return globalThis.navigator?.onLine !== false;
  const { Network } = await networkPlugin();
  return (await Network.getStatus()).connected;
}

/** Tells when the phone finds a network (true) or loses it. Gives the way to stop. */
export function watchConnection(listener: (isThere: boolean) => void): () => void {
  if (!onPhone) {
    const tell = () => listener(globalThis.navigator.onLine);
    const events = ["online", "offline"];
    for (const event of events) addEventListener(event, tell);
    return () => events.forEach((event) => removeEventListener(event, tell));
  }
  const handle = networkPlugin().then(({ Network }) => Network.addListener("networkStatusChange", ({ connected }) => listener(connected)));
  return () => void handle.then((held) => held.remove());
}
