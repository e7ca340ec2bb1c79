/*
 * Fetches the customer's profile and sends changes to it. Most changes go through `change`, which
 * hands them to `inTurn` under one key and lets `asCustomer` supply the id and token. Reading does
 * without the turn, and `updateProfileData` does without both, since its caller brings the
 * customer.
 */
import { inTurn } from "toolkit/in_turn.ts";
import type { PickedFile } from "toolkit/pictures.ts";
import { CommonResponse } from "../models/common_response.ts";
import { ProfileData } from "../models/profile_data.ts";
import { ProfileResponse } from "../models/profile_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import type { SignedIn } from "../utils/signed_in.ts";
import { asCustomer, ask, generalError, type Reply } from "./reply.ts";

/** Reads and changes the customer's profile. */
export class ProfileRepository {
  getProfileData(): Promise<Reply<ProfileResponse>> {
    // No text is given for failures here, so a failed call keeps the client's own message, if it
    // has one.
    return asCustomer(({ id, token }) =>
      ask(ProfileResponse, ApiClient.get(UrlUtils.customer(id), { remember_token: token })),
    );
  }

  updateName(name: string): Promise<Reply<CommonResponse>> {
    return this.updateField("name", name);
  }

  updateGender(gender: string): Promise<Reply<CommonResponse>> {
    return this.updateField("gender", gender);
  }

  /** `date` is "yyyy-MM-dd". */
  updateDate(date: string): Promise<Reply<CommonResponse>> {
    // The service's name for this field is "birthday". The text goes out as it comes, so the
    // caller formats it.
    return this.updateField("birthday", date);
  }

  updateEmail(email: string): Promise<Reply<CommonResponse>> {
    return change(({ id, token }) =>
      ask(CommonResponse, ApiClient.put(UrlUtils.updateEmail(id), { email, remember_token: token }), generalError),
    );
  }

  uploadProfilePicture(picture: PickedFile): Promise<Reply<CommonResponse>> {
    // The form is the body of the request, so the token travels in the query.
    const form = new FormData();
    form.append("picture", picture.data, picture.name);
    return change(({ id, token }) =>
      ask(CommonResponse, ApiClient.post(UrlUtils.profilePhotoUpload(id), { remember_token: token }, form)),
    );
  }

  /** What a new customer tells at the end of the sign-in: not a signed-in one yet, so the sign-in says who it is. */
  updateProfileData({ customer, data }: { customer: SignedIn; data: ProfileData }): Promise<Reply<CommonResponse>> {
    const query = { remember_token: customer.token };
    return ask(CommonResponse, ApiClient.put(UrlUtils.profileDataUpdate(customer.id), query, ProfileData.toJson(data)), generalError);
  }

  private updateField(field: string, value: string): Promise<Reply<CommonResponse>> {
    // `updateGender("female")` sends field "gender" and value "female" beside the token.
    return change(({ id, token }) =>
      ask(CommonResponse, ApiClient.put(UrlUtils.updateProfile(id), { field, value, remember_token: token }), generalError),
    );
  }
}

/**
 * `asCustomer` runs inside the callback, so id and token are looked up when the turn comes, not
 * when the change is asked for. Nobody signed in by then means a 401 refusal.
 */
const change = (send: (customer: SignedIn) => Promise<Reply<CommonResponse>>) => inTurn("profile", () => asCustomer(send));
