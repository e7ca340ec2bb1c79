/*
 * Turns the host's `.env` settings into the entries of the shared `FlavourConfig.variables`, with
 * the flavour choosing some service names. It also holds two fixed values of the wallet.
 */
import { FlavourConfig, fullAddress, type Settings } from "toolkit/flavour.ts";

/** The code by which the wallet's services know this app. */
export const platformCode = "zelvo_qiv";

/** Of the customer care. */
export const hotline = "17347";

/** Adds the wallet's settings to the host's, from the same `.env`. Base addresses end in "/". */
export function fillSettings(flavour: string, settings: Settings): void {
  // A configuration that already has a name is kept, along with its flavour.
  if (!FlavourConfig.name) FlavourConfig.create(flavour, {});
  // Only the exact text "production" counts; any other flavour gets the other service names.
  const isProduction = flavour === "production";
  // `credential("UM_TOKEN")` reads `VITE_ZELVO_PAY_UM_TOKEN`; a missing one becomes "", not
  // undefined.
  const credential = (name: string) => settings[`VITE_ZELVO_PAY_${name}`] ?? "";
  // The registration address is joined straight onto this, so it relies on the closing "/".
  const gateway = fullAddress(settings.VITE_ZELVO_PAY_GATEWAY_URL);
  const middleware = fullAddress(settings.VITE_ZELVO_PAY_MIDDLEWARE_URL);
  const { variables } = FlavourConfig;
  // A base address already there wins, even an empty one.
  variables.base_url ??= fullAddress(settings.VITE_BASE_URL);
  // Unlike `base_url`, these entries are overwritten on every call.
  Object.assign(variables, {
    zelvo_pay_web_url: fullAddress(settings.VITE_ZELVO_PAY_WEB_URL),
    kelbrik_base_url: fullAddress(settings.VITE_KELBRIK_URL),
    zelvo_pay_base_url: gateway,
    zelvo_pay_registration_base_url: `${gateway}registration/`,
    middleware_base_url: middleware,
    serviceName: isProduction ? "zelvo_qiv_app" : "money_request",
    bearerToken: credential("REQUEST_MONEY_TOKEN"),
    serviceNameForFeatureApi: isProduction ? "customer_sdk_app" : "zelvo_qiv_app",
    bearerTokenForFeatureApi: credential("FEATURE_TOKEN"),
    umServiceName: isProduction ? "user_management" : "zelvo_qiv_app",
    umApiToken: credential("UM_TOKEN"),
    billServiceName: "electricity_bill",
    billPaymentToken: credential("BILL_TOKEN"),
    billHistoryToken: credential("BILL_HISTORY_TOKEN"),
    cardBillToken: credential("CARD_BILL_TOKEN"),
    rechargeWallet: credential("RECHARGE_WALLET"),
    gatewayModule: credential("GATEWAY_MODULE"),
    uploadModule: credential("UPLOAD_MODULE"),
    replacedIcons: credential("REPLACED_ICONS"),
    replacingIcon: credential("REPLACING_ICON"),
    cardFeeWallet: credential("CARD_FEE_WALLET"),
  });
}
