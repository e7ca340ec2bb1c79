/*
 * Sends the requests for signing in, registering, changing a phone number and what the splash
 * asks. The class holds no state: each method builds a query or a body and hands the pending call,
 * with the model that reads its answer, to one of two helpers. Most use `ask`, wrapped in
 * `asCustomer` where the request is made for a signed-in customer. The two OTP calls use
 * `askAccountKit` instead, because their callers also need the HTTP status and the seconds to
 * wait.
 */
import { type HttpReply, meaningOf, TransportFailure } from "toolkit/http.ts";
import type { ModelCodec } from "toolkit/model.ts";
import { AppVersionCheckResponse } from "../models/app_version_check_response.ts";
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
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { asCustomer, ask, type Failure, generalError, refusal, type Reply, type Success, success, thrown } from "./reply.ts";

/**
 * The account-kit service tells by its HTTP status what is wrong, and in the body how many seconds to wait. Both
 * are -999 when it wasn't the service that failed.
 */
export type OtpReply<T> = Success<T> | (Failure & { retryAfter: number });

/**
 * The second argument is the query, left empty here so that codes and tokens travel in the body
 * and not in the URL.
 */
const post = (path: string, body: unknown) => ApiClient.post(UrlUtils.baseUrl + path, undefined, body);

/** The calls of the sign-in road and of the splash. */
export class LoginRepository {
  /**
   * Goes to the accounts service through `ask`, so a failure here carries no `retryAfter`, unlike
   * the two calls that follow.
   */
  getGenerateOtpTokenData(): Promise<Reply<GenerateOtpTokenResponse>> {
    const call = ApiClient.get(`${UrlUtils.accountsUrl}/v1/accountkit/generate/token`, { app_id: Config.appId });
    return ask(GenerateOtpTokenResponse, call, generalError);
  }

  /** Every answer is a success here: its message tells whether the code was sent. */
  shootOtp({ apiToken, mobile }: { apiToken: string; mobile: string }): Promise<OtpReply<ShootOtpResponse>> {
    // Only an error thrown by the request or by the model's reading becomes a failure, so the
    // caller has to look at the message even when `ok` is true.
    return askAccountKit(ShootOtpResponse, "/shoot-otp", { api_token: apiToken, app_id: Config.appId, mobile });
  }

  /**
   * Narrows the answer to a code that is surely there, so callers needn't check for null. A
   * failure of the request passes through unchanged, with its status and its seconds to wait.
   */
  async validateOtp({
    apiToken,
    mobile,
    otp,
  }: {
    apiToken: string;
    mobile: string;
    otp: string;
  }): Promise<OtpReply<{ authorizationCode: string }>> {
    const body = { api_token: apiToken, app_id: Config.appId, mobile, otp };
    const reply = await askAccountKit(ValidateOtpResponse, "/validate-otp", body);
    if (!reply.ok) return reply;
    const { authorizationCode } = reply.data;
    // An answer without a code becomes a refusal. The request itself went well, so there is no
    // failing status to report, and both numbers are -999.
    return authorizationCode === null ? { ...refusal(generalError, -999), retryAfter: -999 } : success({ authorizationCode });
  }

  login({ kitCode }: { kitCode: string }): Promise<Reply<LoginResponse>> {
    return ask(LoginResponse, post("/v1/continue-with-kit", { code: kitCode, from: portalName }), generalError);
  }

  /** Refuses with code 400 when the marketplace doesn't know the account: it must register. */
  fbLogin(request: FbLoginRequestBody): Promise<Reply<LoginResponse>> {
    // Unlike the Gmail call, this adds no `from` of its own: the body is just what the request
    // model writes.
    return ask(LoginResponse, post("/v1/login/facebook", FbLoginRequestBody.toJson(request)), generalError);
  }

  /** As for Facebook. */
  gmailLogin({ idToken }: { idToken: string }): Promise<Reply<LoginResponse>> {
    return ask(LoginResponse, post("/v2/login/gmail", { id_token: idToken, from: portalName }), generalError);
  }

  /**
   * The caller names `from` here, whereas `login` and `gmailLogin` fill in `portalName`
   * themselves.
   */
  gmailRegistration(account: { email: string; idToken: string; kitCode: string; from: string }): Promise<Reply<LoginResponse>> {
    const { email, idToken, kitCode, from } = account;
    return ask(LoginResponse, post("/v2/register/gmail", { email, id_token: idToken, kit_code: kitCode, from }), generalError);
  }

  fbRegistration(account: { accessToken: string; kitCode: string; from: string }): Promise<Reply<LoginResponse>> {
    const { accessToken, kitCode, from } = account;
    return ask(LoginResponse, post("/v1/register/facebook", { access_token: accessToken, kit_code: kitCode, from }), generalError);
  }

  getJwt(): Promise<Reply<JWTResponse>> {
    // The customer's id and token go into the query, so the call can only be built once
    // `asCustomer` has supplied them.
    return asCustomer(({ id, token }) => {
      const query = { type: "customer", type_id: id, token };
      return ask(JWTResponse, ApiClient.get(`${UrlUtils.accountsUrl}/v3/token/generate`, query), generalError);
    });
  }

  updatePhoneNumber({ kitCode }: { kitCode: string }): Promise<Reply<CommonResponse>> {
    const url = `${UrlUtils.accountsUrl}/v3/profile/edit/mobile`;
    // The callback uses neither id nor token: the body carries only the code.
    return asCustomer(() => ask(CommonResponse, ApiClient.post(url, undefined, { code: kitCode }, true), generalError));
  }

  getAppVersionCheckingData({ version }: { version: string }): Promise<Reply<AppVersionCheckResponse>> {
    // The app name is fixed and only the version varies. No customer is needed, so this can be
    // asked before anybody has signed in.
    const query = { app: "customer_app_android", version };
    const headers = { "Content-Type": undefined };
    return ask(AppVersionCheckResponse, ApiClient.get(`${UrlUtils.baseUrl}/v1/versions`, query, false, { headers }), generalError);
  }

  getCarRentalCategoryId(): Promise<Reply<CarRentalInfo>> {
    return ask(CarRentalInfo, ApiClient.get(`${UrlUtils.baseUrl}/v2/car-rental-info`), generalError);
  }
}

/**
 * Turns each outcome into an `OtpReply` instead of throwing. For example, status 429 with the body
 * {"message": "Wait", "retry_after": 30} gives code 429, the message "Wait" and `retryAfter` 30.
 */
async function askAccountKit<T>(model: ModelCodec<T>, path: string, body: unknown): Promise<OtpReply<T>> {
  try {
    // The model reads the body inside the `try`, so a body that it can't read ends as a failure as
    // well.
    return success(model.fromJson(await ApiClient.post(UrlUtils.accountKitUrl + path, undefined, body)));
  } catch (error) {
    const answer = error instanceof TransportFailure ? error.reply : undefined;
    // Without an HTTP answer there is no status to pass on. The two numbers come after the spread
    // so that they replace whatever code `thrown` has set.
    if (!answer) return { ...thrown(error, generalError), code: -999, retryAfter: -999 };
    const { message, retry_after: retryAfter } = bodyOf(answer);
    // `kind` follows the spread because it must come from the status, not from `refusal`. A wait
    // that isn't a whole number, such as "30" in quotes or 2.5, counts as 0 and not as -999, since
    // the service did answer.
    return {
      ...refusal(typeof message === "string" && message ? message : generalError, answer.status),
      kind: meaningOf(answer.status),
      retryAfter: typeof retryAfter === "number" && Number.isInteger(retryAfter) ? retryAfter : 0,
    };
  }
}

/**
 * Takes a body that is still text as well as one already parsed. Text that isn't JSON, such as an
 * HTML error page, gives an empty object, and so the general message and a wait of 0.
 */
function bodyOf({ body }: HttpReply): { message?: unknown; retry_after?: unknown } {
  try {
    // JSON text may be just `null`. Without the fallback, taking fields from it in `askAccountKit`
    // would throw inside the `catch` and reject the promise.
    return (typeof body === "string" ? JSON.parse(body) : body) ?? {};
  } catch {
    return {};
  }
}
