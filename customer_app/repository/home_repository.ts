import { realText } from "toolkit/model.ts";
import { SettingsResponse } from "../models/home_settings_responses/home_settings_responses.ts";
import { PaymentDueResponse } from "../models/payment_due_response.ts";
import { AppCycleManagement } from "../screens/home/utils/app_cycle_management.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";
import { asCustomer, ask, generalError, refusal, type Reply, success } from "./reply.ts";

interface Place {
  latitude: number;
  longitude: number;
}

const cacheKey = "home_settings";

/** The home's sections, kept between runs, and what the customer still has to pay. */
export class HomeRepository {
  /** Gives the kept home at once. Once in a run the server's follows, when that one is newer or can't be had. */
  async *getHomeSettings(place: Place): AsyncGenerator<Reply<SettingsResponse>> {
    const kept = await SharedPreference.getValue(cacheKey);
    if (kept === null) {
      yield await this.getHomeSettingsFromAPI(place);
      return;
    }
    let cached: SettingsResponse;
    try {
      cached = SettingsResponse.fromJson(JSON.parse(kept));
    } catch {
      yield refusal(generalError);
      return;
    }
    yield success(cached);
    const run = AppCycleManagement.instance;
    if (!run.refreshHomeSettings) return;
    const fresh = await this.getHomeSettingsFromAPI(place);
    if (fresh.ok || fresh.kind === "refused") run.refreshHomeSettings = false;
    const isSame = fresh.data?.settings?.updated_at_timestamp === cached.settings?.updated_at_timestamp;
    if (!fresh.ok || !isSame) yield fresh;
  }

  /** A home without sections is none. */
  async getHomeSettingsFromAPI({ latitude, longitude }: Place): Promise<Reply<SettingsResponse>> {
    const app = { portal: "customer-app", platform: "android", screen: "home" };
    const call = ApiClient.get(UrlUtils.homeSettings, { ...app, lat: realText(latitude), lng: realText(longitude) });
    const reply = await ask(SettingsResponse, call, generalError);
    if (reply.ok && reply.data.settings?.sections?.length) {
      await SharedPreference.setDataAsObject(SettingsResponse.toJson(reply.data), cacheKey);
      return reply;
    }
    void SharedPreference.removeSharedPreferenceItemUsingKey(cacheKey);
    return reply.ok ? refusal(generalError) : { ...reply, message: generalError };
  }

  getPaymentDue(): Promise<Reply<PaymentDueResponse>> {
    return asCustomer(({ id, token }) =>
      ask(PaymentDueResponse, ApiClient.get(UrlUtils.paymentDue(id), { remember_token: token }, true), generalError),
    );
  }
}
