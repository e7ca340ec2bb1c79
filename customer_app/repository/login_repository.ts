import { TransportFailure } from "toolkit/http.ts";
import type { ModelCodec } from "toolkit/model.ts";
import { type AppUpdateData, AppVersionCheckResponse } from "../models/app_version_check_response.ts";
import { CarRentalInfo } from "../models/car_rental_id_info.ts";
import { CommonResponse } from "../models/common_response.ts";
import { FbLoginRequestBody } from "../models/fb_login_request_body.ts";
import { GenerateOtpTokenResponse } from "../models/generate_otp_token_response.ts";
import { JWTResponse } from "../models/jwt_response.ts";
import { LoginResponse } from "../models/login_response.ts";
import { ShootOtpResponse } from "../models/shoot_otp_response.ts";
import { ValidateOtpResponse } from "../models/validate_otp_response.ts";
import { Config } from "../utils/config.ts";
import { ApiClient, portalName } from "../utils/networking/api_client.ts";
import { generalError } from "../utils/networking/hand_over.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";

type OnError = (message: string) => unknown;
/** The status and the seconds to wait are -999 when the account-kit service did not fail itself. */
type OnOtpError = (message: string | undefined, status: number | undefined, retryAfter: number) => unknown;
type OnRegistration = (message: string, code: number) => unknown;

interface Reply {
  code: number | null;
  message: string | null;
}

/** Reads the reply of a call; nothing when the call failed or the reply isn't what it should be. */
async function replyOf<T>(codec: ModelCodec<T>, call: Promise<unknown>): Promise<T | undefined> {
  try {
    return codec.fromJson(await call);
  } catch {
    return undefined;
  }
}

/** The calls of the sign-in road and of the splash. Each ends in exactly one of its callbacks. */
export class LoginRepository {
  getGenerateOtpTokenData(onError: OnError, onSuccess: (reply: GenerateOtpTokenResponse) => unknown): Promise<void> {
    const call = ApiClient.get(`${UrlUtils.accountsUrl}/v1/accountkit/generate/token`, { app_id: Config.appId });
    return this.report(GenerateOtpTokenResponse, call, onError, onSuccess);
  }

  /** Every reply is a success here: its message tells whether the code was sent. */
  async shootOtp(
    apiToken: string,
    mobile: string,
    onError: OnOtpError,
    onSuccess: (reply: ShootOtpResponse) => unknown,
  ): Promise<void> {
    let reply: ShootOtpResponse;
    try {
      const body = { api_token: apiToken, app_id: Config.appId, mobile };
      reply = ShootOtpResponse.fromJson(await ApiClient.post(`${UrlUtils.accountKitUrl}/shoot-otp`, undefined, body));
    } catch (error) {
      const { message = "", status, retryAfter } = otpFailure(error);
      return void (await onError(message, status, retryAfter));
    }
    await onSuccess(reply);
  }

  async validateOtp(
    apiToken: string,
    mobile: string,
    otp: string,
    onError: OnOtpError,
    onSuccess: (reply: ValidateOtpResponse & { authorizationCode: string }) => unknown,
  ): Promise<void> {
    let reply: ValidateOtpResponse;
    try {
      const body = { api_token: apiToken, app_id: Config.appId, mobile, otp };
      reply = ValidateOtpResponse.fromJson(
        await ApiClient.post(`${UrlUtils.accountKitUrl}/validate-otp`, undefined, body),
      );
    } catch (error) {
      const { message, status, retryAfter } = otpFailure(error);
      return void (await onError(message, status, retryAfter));
    }
    const { authorizationCode } = reply;
    if (authorizationCode === null) await onError(generalError, -999, -999);
    else await onSuccess({ authorizationCode });
  }

  login(kitCode: string, onError: OnError, onSuccess: (reply: LoginResponse) => unknown): Promise<void> {
    const body = { code: kitCode, from: portalName };
    return this.report(LoginResponse, this.post("/v1/continue-with-kit", body), onError, onSuccess);
  }

  /** Code 400 means that the marketplace doesn't know the account: it must register. */
  async fbLogin(
    request: FbLoginRequestBody,
    onRegistration: OnRegistration,
    onError: OnError,
    onSuccess: (reply: LoginResponse) => unknown,
  ): Promise<void> {
    const reply = await replyOf(LoginResponse, this.post("/v1/login/facebook", FbLoginRequestBody.toJson(request)));
    if (reply?.code === 200) await onSuccess(reply);
    else if (reply?.code === 400 && reply.message !== null) await onRegistration(reply.message, 400);
    else await onError(reply?.message ?? generalError);
  }

  /** Hands on every refusal that has a code and a message; only code 400 asks to register. */
  async gmailLogin(
    idToken: string,
    onRegistration: OnRegistration,
    onError: OnError,
    onSuccess: (reply: LoginResponse) => unknown,
  ): Promise<void> {
    const body = { id_token: idToken, from: "customer-app" };
    const reply = await replyOf(LoginResponse, this.post("/v2/login/gmail", body));
    if (reply?.code === 200) await onSuccess(reply);
    else if (typeof reply?.code === "number" && reply.message !== null) await onRegistration(reply.message, reply.code);
    else await onError(generalError);
  }

  gmailRegistration(
    email: string,
    idToken: string,
    kitCode: string,
    from: string,
    onError: OnError,
    onSuccess: (reply: LoginResponse) => unknown,
  ): Promise<void> {
    const body = { email, id_token: idToken, kit_code: kitCode, from };
    return this.report(LoginResponse, this.post("/v2/register/gmail", body), onError, onSuccess);
  }

  fbRegistration(
    accessToken: string,
    kitCode: string,
    from: string,
    onError: OnError,
    onSuccess: (reply: LoginResponse) => unknown,
  ): Promise<void> {
    const body = { access_token: accessToken, kit_code: kitCode, from };
    return this.report(LoginResponse, this.post("/v1/register/facebook", body), onError, onSuccess);
  }

  getJwt(
    rememberToken: string,
    customerId: string,
    onError: OnError,
    onSuccess: (reply: JWTResponse) => unknown,
  ): Promise<void> {
    const query = { type: "customer", type_id: customerId, token: rememberToken };
    return this.report(JWTResponse, ApiClient.get(`${UrlUtils.accountsUrl}/v3/token/generate`, query), onError, onSuccess);
  }

  updatePhoneNumber(kitCode: string, onError: OnError, onSuccess: (reply: CommonResponse) => unknown): Promise<void> {
    const call = ApiClient.post(`${UrlUtils.accountsUrl}/v3/profile/edit/mobile`, undefined, { code: kitCode }, true);
    return this.report(CommonResponse, call, onError, onSuccess);
  }

  async getAppVersionCheckingData(
    version: string,
    onError: OnError,
    onSuccess: (data: AppUpdateData) => unknown,
  ): Promise<void> {
    const query = { app: "customer_app_android", version };
    const headers = { "Content-Type": undefined };
    const call = ApiClient.get(`${UrlUtils.baseUrl}/v1/versions`, query, false, { headers });
    const reply = await replyOf(AppVersionCheckResponse, call);
    if (reply?.code === 200 && reply.data) await onSuccess(reply.data);
    else await onError(reply?.message ?? generalError);
  }

  async getCarRentalCategoryId(onError: OnError, onSuccess: (info: CarRentalInfo) => unknown): Promise<void> {
    const reply = await replyOf(CarRentalInfo, ApiClient.get(`${UrlUtils.baseUrl}/v2/car-rental-info`));
    if (reply?.code === 200 && reply.info?.length) await onSuccess(reply);
    else await onError(reply?.message ?? generalError);
  }

  private post(path: string, body: unknown): Promise<unknown> {
    return ApiClient.post(UrlUtils.baseUrl + path, undefined, body);
  }

  private async report<T extends Reply>(
    codec: ModelCodec<T>,
    call: Promise<unknown>,
    onError: OnError,
    onSuccess: (reply: T) => unknown,
  ): Promise<void> {
    const reply = await replyOf(codec, call);
    if (reply?.code === 200) await onSuccess(reply);
    else await onError(reply?.message ?? generalError);
  }
}

/** The account-kit service tells by its status what is wrong, and in the body how long to wait. */
function otpFailure(error: unknown): { message?: string; status?: number; retryAfter: number } {
  if (!(error instanceof TransportFailure)) return { message: generalError, status: -999, retryAfter: -999 };
  let body = error.reply?.body;
  try {
    if (typeof body === "string") body = JSON.parse(body);
  } catch {
    body = undefined;
  }
  const { message, retry_after: retryAfter } = (body ?? {}) as { message?: unknown; retry_after?: unknown };
  return {
    message: typeof message === "string" ? message : undefined,
    status: error.reply?.status,
    retryAfter: Number.isInteger(retryAfter) ? (retryAfter as number) : 0,
  };
}
