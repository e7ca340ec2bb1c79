/*
 * Gives the app its build settings as typed getters, each read from `FlavourConfig` by a fixed key
 * at the moment it is asked for. Nothing is kept here, so a value follows whatever flavour is set
 * up at that time. The store address and the map source are put together from other settings.
 */
import { FlavourConfig } from "toolkit/flavour.ts";
import type { MapSource } from "toolkit/map.tsx";

/** The credentials and names of this build. */
export class Config {
  static get isDev(): boolean {
    // Matches this one name exactly; a flavour of any other name counts as not being development.
    return FlavourConfig.name === "development";
  }
  static get appName(): string {
    return FlavourConfig.text("app_name");
  }
  /** The marketplace's own web site. */
  static get webUrl(): string {
    return FlavourConfig.text("base_web_url");
  }
  static get applicationId(): string {
    return FlavourConfig.text("application_id");
  }
  /** The app's page in the store. */
  static get storeUrl(): string {
    return `https://play.google.com/store/apps/details?id=${Config.applicationId}`;
  }
  static get fcmTopicPrefix(): string {
    return FlavourConfig.text("fcm_topic_prefix");
  }
  static get googleAuthClientId(): string {
    return FlavourConfig.text("google_auth_client_id");
  }
  static get facebookAppId(): string {
    return FlavourConfig.text("facebook_app_id");
  }
  static get facebookClientToken(): string {
    return FlavourConfig.text("facebook_client_token");
  }
  static get oneSignalAppId(): string {
    return FlavourConfig.text("onesignal_app_id");
  }
  static get googleMapKey(): string {
    return FlavourConfig.text("google_map_key");
  }
  /** For the map and for finding places. */
  static get mapSource(): MapSource {
    // Made anew on each read, so two reads give equal fields but not the same object.
    return { googleKey: Config.googleMapKey, localUrl: FlavourConfig.text("local_map_url") };
  }
  static get appId(): string {
    return FlavourConfig.text("app_id");
  }
  static get algoliaApiKey(): string {
    return FlavourConfig.text("algolia_api_key");
  }
  static get algoliaAppId(): string {
    return FlavourConfig.text("algolia_app_id");
  }
}
