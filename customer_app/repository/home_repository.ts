import { isUnknown } from "toolkit/answer.ts";
import { SettingsResponse } from "../models/home_settings_responses/home_settings_responses.ts";
import { PaymentDueResponse } from "../models/payment_due_response.ts";
import { AppCycleManagement } from "../screens/home/utils/app_cycle_management.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { type Place, placeTexts } from "../utils/networking/place.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";
import { asCustomer, ask, generalError, refusal, type Reply, success } from "./reply.ts";

const cacheKey = "home_settings";

/** The home's sections, kept between runs, and what the customer still has to pay. */
export class HomeRepository {
  /**
   * Gives the kept home at once. Once in a run the server's follows, when that one is newer or there is none. Without
   * an answer the kept one stands, and the next opening asks again. What comes once the app serves another place is dropped.
   */
  async *getHomeSettings(place: Place): AsyncGenerator<Reply<SettingsResponse>> {
    const kept = await readKept();
    if (!kept) {
      const first = await this.getHomeSettingsFromAPI(place);
      if (first) yield first;
      return;
    }
    yield success(kept);
    const run = AppCycleManagement.instance;
    if (!run.refreshHomeSettings) return;
    const fresh = await this.getHomeSettingsFromAPI(place);
    if (!fresh || isUnknown(fresh)) return;
    run.refreshHomeSettings = false;
    const isSame = fresh.ok && fresh.data.settings?.updated_at_timestamp === kept.settings?.updated_at_timestamp;
    if (!isSame) yield fresh;
  }

  /** A home without sections is none. Nothing when the customer has left the place meanwhile. */
  async getHomeSettingsFromAPI(place: Place): Promise<Reply<SettingsResponse> | undefined> {
    const here = await pointServed();
    const app = { portal: "customer-app", platform: "android", screen: "home" };
    const call = ApiClient.get(UrlUtils.homeSettings, { ...app, ...placeTexts(place) });
    const reply = await ask(SettingsResponse, call, generalError);
    if ((await pointServed()) !== here) return undefined;
    if (reply.ok && reply.data.settings?.sections?.length) {
      await SharedPreference.setDataAsObject(SettingsResponse.toJson(reply.data), cacheKey);
      return reply;
    }
    if (isUnknown(reply)) return reply;
    void SharedPreference.removeSharedPreferenceItemUsingKey(cacheKey);
    return reply.ok ? refusal(generalError) : { ...reply, message: generalError };
  }

  getPaymentDue(): Promise<Reply<PaymentDueResponse>> {
    return asCustomer(({ id, token }) =>
      ask(PaymentDueResponse, ApiClient.get(UrlUtils.paymentDue(id), { remember_token: token }, true), generalError),
    );
  }
}

async function pointServed(): Promise<string> {
  const { latitude, longitude } = await SharedPreference.getLocationData();
  return String([latitude, longitude]);
}

/** One that an older version of the app wrote may not be readable any more. */
async function readKept(): Promise<SettingsResponse | undefined> {
  try {
    const kept = await SharedPreference.getValue(cacheKey);
    return kept === null ? undefined : SettingsResponse.fromJson(JSON.parse(kept));
  } catch {
    return undefined;
  }
}
