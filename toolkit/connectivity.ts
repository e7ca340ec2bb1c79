import { onPhone } from "./phone.ts";

/** False only when the platform reports no connection at all. */
export async function isConnected(): Promise<boolean> {
  if (!onPhone) return globalThis.navigator?.onLine !== false;
  const { Network } = await import("@capacitor/network");
  return (await Network.getStatus()).connected;
}
