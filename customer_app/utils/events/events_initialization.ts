import { amplitudeClient, facebookClient, firebaseClient } from "toolkit/analytics.ts";
import { crashReporter } from "toolkit/crash_reporter.ts";
import { FlavourConfig } from "toolkit/flavour.ts";
import { SharedPreference } from "../shared_preference/shared_preference.ts";

/** Tells the analytics services who the customer is. Their failures are recorded and never reach the caller. */
export class EventsInitialization {
  /** As text and as it is stored; none for a guest. Every event carries it. */
  static userId: string | undefined;

  /** At start-up, after a sign-in, and whenever Home is asked for anew. */
  static async init(): Promise<void> {
    EventsInitialization.userId = (await SharedPreference.getValue("user_id")) ?? undefined;
    const id = EventsInitialization.userId ?? "-999";
    const setting = FlavourConfig.text;
    await attempt(() => facebookClient.start(setting("facebook_app_id"), setting("facebook_client_token"), id));
    await attempt(() => amplitudeClient.start(setting("amplitude_project"), setting("amplitude_project_key"), id));
    await attempt(async () => {
      void attempt(() => firebaseClient.collect(false));
      await firebaseClient.setUser(id);
    });
  }

  /** For the sign-out. */
  static clearUserData(): void {
    EventsInitialization.userId = undefined;
    void attempt(() => amplitudeClient.clearUserProperties());
    void attempt(() => facebookClient.clearUserData());
    // Reports name their sender by phone number.
    void crashReporter.setUser("");
  }
}

async function attempt(step: () => Promise<void>): Promise<void> {
  try {
    await step();
  } catch (error) {
    crashReporter.record(error, { fatal: false });
  }
}
