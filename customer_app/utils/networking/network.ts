/*
 * Tells whether the device is connected, silently or with an offline message. Either way the
 * caller gets the boolean and must stop by itself.
 */
import { isConnected } from "toolkit/connectivity.ts";
import { tellOffline } from "toolkit/messages.tsx";

/** What presenters ask before they call a repository. */
export class Network {
  static readonly instance = new Network();

  checkNetwork(): Promise<boolean> {
    return isConnected();
  }

  async checkNetworkWithToast(): Promise<boolean> {
    const connected = await isConnected();
    if (!connected) tellOffline();
    return connected;
  }
}
