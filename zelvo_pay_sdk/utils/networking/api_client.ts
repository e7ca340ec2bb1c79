import { mayBeDone } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
import { deviceInfo } from "toolkit/device.ts";
import { FlavourConfig } from "toolkit/flavour.ts";
import { type HttpReply, type HttpRequest, send, TransportFailure, withQuery } from "toolkit/http.ts";
import type { Codec } from "toolkit/model.ts";
import { inSession } from "toolkit/session.ts";
import { ZPayNetworkExceptions } from "../../global/network_exceptions.ts";
import { watchLogin } from "../../global_binding/shared.ts";
import type { Answered, ZPayApiResult } from "./api_result.ts";
import type { Address } from "./services.ts";

interface More {
  query?: Record<string, unknown>;
  /** Over those of the service. */
  headers?: Record<string, string>;
  /** Made for somebody who has signed out: its refusal is not about whoever is signed in by then. */
  hasLeft?: boolean;
}

/**
 * The wallet's one way onto the network. The address knows its credentials, the model reads the reply:
 * `const reply = await ZPayApiClient.post(ZPayUrlUtils.amlLimit, body, GetAmlResponseModel)`.
 */
export class ZPayApiClient {
  static get<T>(address: Address, reads: Codec<T>, more?: More): Promise<ZPayApiResult<T>> {
    return call("GET", address, undefined, reads, more);
  }

  /** The body is sent as JSON, or as a form when it is `FormData`. */
  static post<T>(address: Address, body: unknown, reads: Codec<T>, more?: More): Promise<ZPayApiResult<T>> {
    return call("POST", address, body, reads, more);
  }

  static put<T>(address: Address, body: unknown, reads: Codec<T>, more?: More): Promise<ZPayApiResult<T>> {
    return call("PUT", address, body, reads, more);
  }

  static patch<T>(address: Address, body: unknown, reads: Codec<T>, more?: More): Promise<ZPayApiResult<T>> {
    return call("PATCH", address, body, reads, more);
  }

  static delete<T>(address: Address, reads: Codec<T>, more: More & { body?: unknown } = {}): Promise<ZPayApiResult<T>> {
    return call("DELETE", address, more.body, reads, more);
  }
}

/** Whether a change was done. Without an answer `look` may know, if it doesn't take long. */
export async function wasDone(
  reply: ZPayApiResult<{ issuccess?: unknown }>,
  look: () => Promise<boolean | undefined>,
): Promise<boolean | undefined> {
  return mayBeDone(reply) ? soon(look()) : reply.ok && reply.data.issuccess === true;
}

async function call<T>(
  method: HttpRequest["method"],
  { service, path }: Address,
  body: unknown,
  reads: Codec<T>,
  { query, headers, hasLeft = false }: More = {},
): Promise<ZPayApiResult<T>> {
  const isStillHere = watchLogin();
  const prepareHeaders = async () => ({ ...(await basicHeaders(body)), ...(await service.headers?.()), ...headers });
  try {
    const request: HttpRequest = {
      method,
      url: withQuery(FlavourConfig.text(service.base) + path, query),
      headers: await inSession(prepareHeaders()),
      body,
      connectTimeoutMs: 60_000,
      receiveTimeoutMs: 60_000,
      once: method !== "GET",
    };
    const { status, body: answer } = await send(request);
    return answered(status, decoded(answer), reads);
  } catch (error) {
    const { message, reason } = new ZPayNetworkExceptions(error, { hasLeft: hasLeft || !isStillHere() });
    const { reply, means: kind = "unanswered" } = error instanceof TransportFailure ? error : {};
    // Who isn't known any more has had no answer to what they asked.
    const isAnswer = service.repliesWithErrors && kind === "refused" && reply?.status !== 403;
    const refusal = isAnswer && reply ? readRefusal(reply, reads) : undefined;
    return refusal ?? { ok: false, kind, statusCode: reply?.status ?? 999, message, reason };
  }
}

function answered<T>(status: number, value: unknown, reads: Codec<T>): Answered<T> {
  const { issuccess, statusCode } = (value ?? {}) as { issuccess?: unknown; statusCode?: unknown };
  const hasFailed = issuccess === false && Number(statusCode) >= 500;
  return { ok: true, statusCode: hasFailed ? Number(statusCode) : status, data: reads.read(value) };
}

function readRefusal<T>({ status, body }: HttpReply, reads: Codec<T>): Answered<T> | undefined {
  try {
    const value = decoded(body);
    return value && typeof value === "object" ? answered(status, { issuccess: false, ...value }, reads) : undefined;
  } catch {
    return undefined;
  }
}

/** The phone's client has decoded JSON already. Some calls are answered with nothing at all. */
export function decoded(body: unknown): unknown {
  if (body === "") return undefined;
  return typeof body === "string" ? JSON.parse(body) : body;
}

async function basicHeaders(body: unknown): Promise<Record<string, string>> {
  const { model, codeName, manufacturer } = await deviceInfo();
  const basic = { "user-agent": `${model} ${codeName} ${manufacturer}`.replaceAll("’", ""), "platform-name": "android" };
  // A form names its own content type, with the boundary in it.
  return body instanceof FormData ? basic : { ...basic, "Content-Type": "application/json; charset=UTF-8" };
}
