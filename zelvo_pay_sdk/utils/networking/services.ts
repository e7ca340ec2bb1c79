import { FlavourConfig } from "toolkit/flavour.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";

/** One of the services behind the wallet: where it is and which credentials it wants. */
export interface Service {
  base: string;
  headers?(): Record<string, string> | Promise<Record<string, string>>;
  /** Its refusals come with an error status and a body that reads like any other reply. */
  repliesWithErrors?: boolean;
}

/** A service and the place of one call on it. */
export interface Address {
  service: Service;
  path: string;
}

const setting = FlavourConfig.text;

const onMiddleware = (headers: Service["headers"]): Service => ({
  base: "middleware_base_url",
  headers,
  repliesWithErrors: true,
});
const withModule = () => ({ Module: setting("gatewayModule") });
const withToken = async () => ({ ...withModule(), Authorization: await SharedPrefsHelper.getBasicToken() });
const billServiceKey = () => (FlavourConfig.name === "development" ? "servicename" : "ServiceName");

/** Each makes addresses on its service and encodes what is put into them: users`wallets/${number}`. */
export const middleware = addresses(
  onMiddleware(() => ({ serviceName: setting("umServiceName"), authorization: setting("umApiToken") })),
);
export const features = addresses(
  onMiddleware(() => ({ serviceName: setting("serviceNameForFeatureApi"), authorization: setting("bearerTokenForFeatureApi") })),
);
export const moneyRequests = addresses(
  onMiddleware(() => ({ serviceName: setting("serviceName"), authorization: setting("bearerToken") })),
);
export const bills = addresses(
  onMiddleware(() => ({ [billServiceKey()]: setting("billServiceName"), Authorization: setting("billPaymentToken") })),
);
export const billHistory = addresses(
  onMiddleware(() => ({ [billServiceKey()]: setting("billServiceName"), Authorization: setting("billHistoryToken") })),
);
export const cardBills = addresses(
  onMiddleware(() => ({ servicename: "credit_card_payment", Authorization: setting("cardBillToken") })),
);
export const reports = addresses(onMiddleware(withModule));

/** The older gateway, for the signed-in customer. */
export const gateway = addresses({ base: "zelvo_pay_base_url", headers: withToken });
/** Its calls that want no customer's token. */
export const openGateway = addresses({ base: "zelvo_pay_base_url", headers: withModule });
export const uploads = addresses({ base: "zelvo_pay_base_url", headers: () => ({ module: setting("uploadModule") }) });
export const registration = addresses({ base: "zelvo_pay_registration_base_url", headers: withModule });

export const marketplace = addresses({ base: "base_url" });
export const savedBills = addresses({ base: "kelbrik_base_url", headers: withModule });

function addresses(service: Service) {
  return (fixed: TemplateStringsArray, ...values: string[]): Address => ({
    service,
    path: String.raw({ raw: fixed }, ...values.map(encodeURIComponent)),
  });
}
