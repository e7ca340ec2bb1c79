import type { PickedFile } from "toolkit/pictures.ts";
import { CommonResponse } from "../models/common_response.ts";
import { ProfileData } from "../models/profile_data.ts";
import { ProfileResponse } from "../models/profile_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { generalError, handOver } from "../utils/networking/hand_over.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";

type OnError = (message: string) => unknown;
type OnSuccess<T> = (reply: T) => unknown;

/** Reads and changes the customer's profile. Every call ends in one of its callbacks. */
export class ProfileRepository {
  async getProfileData(
    customerId: string,
    rememberToken: string,
    onError: OnError,
    onSuccess: OnSuccess<ProfileResponse>,
  ): Promise<void> {
    const call = ApiClient.get(UrlUtils.customer(customerId), { remember_token: rememberToken });
    await handOver(ProfileResponse, call, onError, onSuccess);
  }

  updateName(customerId: string, name: string, onError: OnError, onSuccess: OnSuccess<CommonResponse>): Promise<void> {
    return this.updateField(customerId, "name", name, onError, onSuccess);
  }

  updateGender(customerId: string, gender: string, onError: OnError, onSuccess: OnSuccess<CommonResponse>): Promise<void> {
    return this.updateField(customerId, "gender", gender, onError, onSuccess);
  }

  /** `date` is "yyyy-MM-dd". */
  updateDate(customerId: string, date: string, onError: OnError, onSuccess: OnSuccess<CommonResponse>): Promise<void> {
    return this.updateField(customerId, "birthday", date, onError, onSuccess);
  }

  async updateEmail(customerId: string, email: string, onError: OnError, onSuccess: OnSuccess<CommonResponse>): Promise<void> {
    const query = { email, remember_token: await SharedPreference.getValue("remember") };
    await this.report(ApiClient.put(UrlUtils.updateEmail(customerId), query), onError, onSuccess);
  }

  async uploadProfilePicture(
    customerId: string,
    picture: PickedFile,
    onError: OnError,
    onSuccess: OnSuccess<CommonResponse>,
  ): Promise<void> {
    const form = new FormData();
    form.append("picture", picture.data, picture.name);
    const query = { remember_token: await SharedPreference.getValue("remember") };
    await handOver(CommonResponse, ApiClient.post(UrlUtils.profilePhotoUpload(customerId), query, form), onError, onSuccess);
  }

  /** What a new customer tells at the end of the sign-in. The caller looks at the reply's code. */
  async updateProfileData(
    customerId: string,
    rememberToken: string,
    data: ProfileData,
    onError: OnError,
    onSuccess: OnSuccess<CommonResponse>,
  ): Promise<void> {
    const query = { remember_token: rememberToken };
    await this.report(ApiClient.put(UrlUtils.profileDataUpdate(customerId), query, ProfileData.toJson(data)), onError, onSuccess);
  }

  private async updateField(
    customerId: string,
    field: string,
    value: string,
    onError: OnError,
    onSuccess: OnSuccess<CommonResponse>,
  ): Promise<void> {
    const query = { field, value, remember_token: await SharedPreference.getValue("remember") };
    await this.report(ApiClient.put(UrlUtils.updateProfile(customerId), query), onError, onSuccess);
  }

  /** Hands over any reply that can be read. */
  private async report(call: Promise<unknown>, onError: OnError, onSuccess: OnSuccess<CommonResponse>): Promise<void> {
    let reply: CommonResponse;
    try {
      reply = CommonResponse.fromJson(await call);
    } catch {
      return void (await onError(generalError));
    }
    await onSuccess(reply);
  }
}
