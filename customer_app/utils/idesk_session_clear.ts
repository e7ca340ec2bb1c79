import { FlavourConfig } from "toolkit/flavour.ts";
import { ApiClient } from "./networking/api_client.ts";

/** Ends the help desk's chat session. */
export class IDeskClearSession {
  readonly url = FlavourConfig.text("help_desk_url");

  /** By the time of the call the phone has forgotten whose it is. */
  async clearIDeskSession(userId: string): Promise<void> {
    await ApiClient.get(this.url, undefined, false, { headers: { "user-id": userId } }).catch(() => {});
  }
}
