import type { ConnectionStatus } from "@capacitor/network";
import { onPhone } from "./phone.ts";

const networkPlugin = () => import("@capacitor/network");

/** "connected" tells only whether Android could reach its own check page, which some networks keep from it. */
const isThere = ({ connectionType }: ConnectionStatus) => connectionType !== "none";

/** False only when the platform reports no connection at all: some phones can't tell. */
export async function isConnected(): Promise<boolean> {
  if (!onPhone) return globalThis.navigator?.onLine !== false;
  const { Network } = await networkPlugin();
  return Network.getStatus().then(isThere, () => true);
}

/** Tells when the phone finds a network (true) or loses it. Gives the way to stop. */
export function watchConnection(listener: (isConnected: boolean) => void): () => void {
  if (!onPhone) {
    const tell = () => listener(globalThis.navigator.onLine);
    const events = ["online", "offline"];
    for (const event of events) addEventListener(event, tell);
    return () => events.forEach((event) => removeEventListener(event, tell));
  }
  const handle = networkPlugin().then(({ Network }) => Network.addListener("networkStatusChange", (status) => listener(isThere(status))));
  return () => void handle.then((held) => held.remove());
}
