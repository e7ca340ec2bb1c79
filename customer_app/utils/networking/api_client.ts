import type { Failed } from "toolkit/answer.ts";
import { crashReporter } from "toolkit/crash_reporter.ts";
import { deviceInfo, packageVersion } from "toolkit/device.ts";
import { FlavourConfig } from "toolkit/flavour.ts";
import { type HttpReply, type HttpRequest, meaningOf, send, TransportFailure, withQuery } from "toolkit/http.ts";
import { inSession } from "toolkit/session.ts";
import { SharedPreference } from "../shared_preference/shared_preference.ts";
import { placeTexts } from "./place.ts";
import { UrlUtils } from "./url_utils.ts";

/** A failed call. Its message is the text for the customer. */
export class ApiFailure extends Error {
  override name = "ApiFailure";
  readonly kind: Failed["kind"];
  /** The service's own, when it has refused. */
  readonly code: number | undefined;

  constructor(message: string, kind: ApiFailure["kind"] = "unanswered", code?: number) {
    super(message);
    this.kind = kind;
    this.code = code;
  }
}

/** No reply came: the text says what is wrong with the connection. */
export class ConnectionFailure extends ApiFailure {}

export const portalName = "customer-app";

/** An entry without a value takes a default header away. */
export type Headers = Record<string, string | undefined>;
export type Query = Record<string, unknown>;

interface Call {
  method: HttpRequest["method"];
  url: string;
  query?: Query;
  body?: unknown;
  isAuthenticated?: boolean;
  headers?: Headers;
  isGeoCoding?: boolean;
  /** For the connection, and again for the answer. */
  timeoutMs?: number;
}

type Patience = Pick<Call, "timeoutMs">;

/** The app's one way onto the network. Every call gives the decoded body or throws. */
export class ApiClient {
  static get(
    url: string,
    query?: Query,
    isAuthenticated = false,
    { headers, isGeoCoding }: { headers?: Headers; isGeoCoding?: boolean } = {},
  ): Promise<unknown> {
    return ApiClient.call({ method: "GET", url, query, isAuthenticated, headers, isGeoCoding });
  }

  /** The body is sent as JSON, or as a form when it is `FormData`. */
  static post(url: string, query?: Query, body?: unknown, isAuthenticated = false): Promise<unknown> {
    return ApiClient.call({ method: "POST", url, query, body, isAuthenticated });
  }

  static put(url: string, query?: Query, body?: unknown): Promise<unknown> {
    return ApiClient.call({ method: "PUT", url, query, body });
  }

  static patch(url: string, body: unknown, patience?: Patience): Promise<unknown> {
    return ApiClient.call({ method: "PATCH", url, body, ...patience });
  }

  static delete(url: string, query?: Query, body?: unknown): Promise<unknown> {
    return ApiClient.call({ method: "DELETE", url, query, body });
  }

  static getCall(url: string, query?: Query, patience?: Patience): Promise<unknown> {
    return ApiClient.call({ method: "GET", url, query, ...patience });
  }

  static postCall(url: string, body: unknown, patience?: Patience): Promise<unknown> {
    return ApiClient.call({ method: "POST", url, body, ...patience });
  }

  static deleteCall(url: string, patience?: Patience): Promise<unknown> {
    return ApiClient.call({ method: "DELETE", url, ...patience });
  }

  /** Model, system and maker of the device. */
  static async getClientInfo(): Promise<string> {
    try {
      const { model, codeName, manufacturer } = await deviceInfo();
      return `${model} ${codeName} ${manufacturer}`;
    } catch (error) {
      return String(error);
    }
  }

  private static async call(call: Call): Promise<unknown> {
    const request: HttpRequest = {
      method: call.method,
      url: withQuery(call.url, call.query),
      headers: await inSession(headersOf(call)),
      body: call.body,
      connectTimeoutMs: call.timeoutMs ?? 30_000,
      receiveTimeoutMs: call.timeoutMs ?? 30_000,
      // An order must not be placed twice because its answer was lost.
      once: call.method !== "GET",
    };
    let reply: HttpReply;
    try {
      reply = await send(request);
    } catch (error) {
      if (!(error instanceof TransportFailure)) throw error;
      const refusal = reasonedRefusal(error, request.url);
      if (refusal) return refusal;
      throw throwError(error, request.url);
    }
    return bodyOf(reply);
  }
}

async function headersOf({ isAuthenticated, headers, isGeoCoding, body }: Call): Promise<Record<string, string>> {
  const all: Headers = isGeoCoding
    ? { "app-id": FlavourConfig.text("geocoding_app_id"), "app-secret": FlavourConfig.text("geocoding_app_secret") }
    : { ...(await defaultHeaders()), ...headers };
  // A form names its own content type, with the boundary in it.
  if (body instanceof FormData) all["Content-Type"] = undefined;
  if (isAuthenticated) {
    const jwt = await SharedPreference.getValue("jwt");
    if (!jwt) throw new ApiFailure("Something went wrong");
    all.Authorization = `Bearer ${jwt}`;
  }
  return Object.fromEntries(Object.entries(all).filter((header): header is [string, string] => header[1] !== undefined));
}

async function defaultHeaders(): Promise<Headers> {
  const versionCode = (await packageVersion()).replaceAll(".", "");
  const location = await SharedPreference.getLocationData();
  return {
    "portal-name": portalName,
    "user-id": (await SharedPreference.getValue("user_id")) ?? "",
    "version-code": versionCode,
    // A curly apostrophe in a device's name is no valid header text.
    "user-agent": (await ApiClient.getClientInfo()).replaceAll("\u2019", ""),
    "custom-headers": JSON.stringify({ "portal-name": portalName, "version-code": versionCode }),
    "platform-name": "android",
    ...placeTexts(location),
    "Content-Type": "application/json; charset=UTF-8",
  };
}

function decoded(body: unknown): unknown {
  return typeof body === "string" ? JSON.parse(body) : body;
}

function bodyOf({ status, body }: HttpReply): unknown {
  let value: unknown;
  try {
    value = decoded(body);
  } catch (error) {
    throw new ApiFailure(String(error));
  }
  if (status === 200 || status === 201) return value;
  throw new ApiFailure(typeof value === "string" ? value : JSON.stringify(value));
}

/** Under 412 the marketplace says why not: a reply like any other, though some leave its code to the status. */
function reasonedRefusal({ reply }: TransportFailure, url: string): object | undefined {
  if (reply?.status !== 412 || url.includes(UrlUtils.accountKitUrl)) return undefined;
  const words = { code: 412, ...wordsOf(reply.body) };
  return words.message && typeof words.message === "string" && meaningOf(words.code) === "refused" ? words : undefined;
}

/** Records the failure and gives what the caller gets: a text, or the failure itself for the account kit. */
function throwError(failure: TransportFailure, url: string): Error {
  crashReporter.record(failure, { fatal: false });
  const { means } = failure;
  if (failure.kind === "offline" || failure.kind === "socket") return new ConnectionFailure("Check your internet connection", means);
  // The sign-in reads the status and the waiting times of these replies.
  if (failure.reply && url.includes(UrlUtils.accountKitUrl)) return failure;
  if (failure.kind === "certificate") return new ConnectionFailure("There is no safe connection to the service", means);
  if (!failure.reply) return new ConnectionFailure("The service did not answer in time", means);
  const { statusMessage, body } = failure.reply;
  const { code, message } = wordsOf(body);
  const text = statusMessage || (typeof message === "string" && message) || "Something went wrong";
  // A service that refuses says so in its body, too. Anything else comes from somewhere on the way.
  const kind = means === "refused" ? meaningOf(code) : means;
  return new ApiFailure(text, kind, kind === "refused" ? Number(code) : undefined);
}

function wordsOf(body: unknown): { code?: unknown; message?: unknown } {
  try {
    return decoded(body) ?? {};
  } catch {
    return {};
  }
}
