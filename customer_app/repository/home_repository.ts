import { realText } from "toolkit/model.ts";
import { SettingsResponse } from "../models/home_settings_responses/home_settings_responses.ts";
import { PaymentDueResponse } from "../models/payment_due_response.ts";
import { AppCycleManagement } from "../screens/home/utils/app_cycle_management.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { generalError } from "../utils/networking/hand_over.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";

type OnError = (message: string) => void;
type OnSuccess<T> = (reply: T) => void;

const cacheKey = "home_settings";

/** The home's sections, kept between runs, and what the customer still has to pay. */
export class HomeRepository {
  /**
   * The kept home comes at once. Once in a run it is followed by the server's, when that one is newer: so
   * `onSuccess` may be called twice, and `onError` after it.
   */
  async getHomeSettings(
    onError: OnError,
    onSuccess: OnSuccess<SettingsResponse>,
    latitude: number,
    longitude: number,
  ): Promise<void> {
    const kept = await SharedPreference.getValue(cacheKey);
    if (kept === null) return this.getHomeSettingsFromAPI(onError, onSuccess, latitude, longitude);
    try {
      const cached = SettingsResponse.fromJson(JSON.parse(kept));
      onSuccess(cached);
      const run = AppCycleManagement.instance;
      if (!run.refreshHomeSettings) return;
      const ifNewer = (fresh: SettingsResponse) => {
        run.refreshHomeSettings = false;
        const isSame = fresh.settings?.updated_at_timestamp === cached.settings?.updated_at_timestamp;
        if (!isSame) onSuccess(fresh);
      };
      await this.getHomeSettingsFromAPI(onError, ifNewer, latitude, longitude);
    } catch {
      onError(generalError);
    }
  }

  async getHomeSettingsFromAPI(
    onError: OnError,
    onSuccess: OnSuccess<SettingsResponse>,
    latitude: number,
    longitude: number,
  ): Promise<void> {
    try {
      const query = {
        portal: "customer-app",
        platform: "android",
        screen: "home",
        lat: realText(latitude),
        lng: realText(longitude),
      };
      const reply = SettingsResponse.fromJson(await ApiClient.get(UrlUtils.homeSettings, query));
      onSuccess(reply);
      if (reply.code === 200 && reply.settings?.sections?.length) {
        return await SharedPreference.setDataAsObject(SettingsResponse.toJson(reply), cacheKey);
      }
    } catch {
      // Told below, like a reply without sections.
    }
    onError(generalError);
    void SharedPreference.removeSharedPreferenceItemUsingKey(cacheKey);
  }

  async getPaymentDue(
    customerId: string,
    rememberToken: string,
    onError: OnError,
    onSuccess: OnSuccess<PaymentDueResponse>,
  ): Promise<void> {
    let reply: PaymentDueResponse;
    try {
      const query = { remember_token: rememberToken };
      reply = PaymentDueResponse.fromJson(await ApiClient.get(UrlUtils.paymentDue(customerId), query, true));
    } catch {
      return onError(generalError);
    }
    if (reply.code === 200) onSuccess(reply);
    else onError(reply.message ?? generalError);
  }
}
