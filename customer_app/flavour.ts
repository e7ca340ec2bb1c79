import { FlavourConfig, fullAddress as address, type Settings } from "toolkit/flavour.ts";

/** Fills the configuration from the build's settings (`.env`). Without them nothing can start. */
export function createFlavour(settings: Settings): void {
  if (!settings.VITE_BASE_URL) throw new Error("The build has no settings: see customer_app/.env");
  const credential = (name: string) => settings[`VITE_${name}`] ?? "";
  FlavourConfig.create("production", {
    app_name: settings.VITE_APP_NAME,
    toast: "Production",
    base_url: address(settings.VITE_BASE_URL),
    base_web_url: address(settings.VITE_BASE_WEB_URL),
    auth_url: address(settings.VITE_AUTH_URL),
    accountkit_url: address(settings.VITE_ACCOUNTKIT_URL),
    app_id: credential("APP_ID"),
    onesignal_app_id: credential("ONESIGNAL_APP_ID"),
    google_map_key: credential("GOOGLE_MAP_KEY"),
    google_auth_client_id: credential("GOOGLE_AUTH_CLIENT_ID"),
    crisp_website_id: credential("CRISP_WEBSITE_ID"),
    algolia_app_id: credential("ALGOLIA_APP_ID"),
    algolia_api_key: credential("ALGOLIA_API_KEY"),
    fcm_topic_prefix: "customer_",
    amplitude_project: settings.VITE_APP_NAME,
    amplitude_project_key: credential("AMPLITUDE_PROJECT_KEY"),
    sentry_enable: false,
    log_interceptor: false,
    cart_url: address(settings.VITE_CART_URL),
    ad_manager_url: address(settings.VITE_AD_MANAGER_URL),
    ad_product_id: 2,
    zelvo_analytics: address(settings.VITE_ANALYTICS_URL),
    // Not the marketplace's own: outside pages and the geocoding credentials.
    application_id: settings.VITE_APPLICATION_ID,
    geocoding_app_id: credential("GEOCODING_APP_ID"),
    geocoding_app_secret: credential("GEOCODING_APP_SECRET"),
    local_map_url: address(settings.VITE_LOCAL_MAP_URL),
    facebook_app_id: credential("FACEBOOK_APP_ID"),
    facebook_client_token: credential("FACEBOOK_CLIENT_TOKEN"),
    live_chat_url: address(settings.VITE_LIVE_CHAT_URL),
    live_chat_account: settings.VITE_LIVE_CHAT_ACCOUNT,
    help_desk_url: address(settings.VITE_HELP_DESK_URL),
    default_campaign_url: address(settings.VITE_DEFAULT_CAMPAIGN_URL),
    youtube_url: address(settings.VITE_YOUTUBE_URL),
    public_ip_url: address(settings.VITE_PUBLIC_IP_URL),
  });
}
