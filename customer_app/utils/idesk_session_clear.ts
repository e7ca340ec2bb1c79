import { FlavourConfig } from "toolkit/flavour.ts";
import { ApiClient } from "./networking/api_client.ts";

/** Ends the help desk's chat session. */
export class IDeskClearSession {
  readonly url = FlavourConfig.text("help_desk_url");

  async clearIDeskSession(): Promise<void> {
    await ApiClient.get(this.url).catch(() => {});
  }
}
