import { Capacitor, CapacitorHttp, registerPlugin } from "@capacitor/core";
import type { Failed } from "./answer.ts";
import { base64 } from "./base64.ts";
import { withoutNumbers } from "./crash_reporter.ts";
import { inSession } from "./session.ts";

export interface HttpRequest {
  method: "GET" | "POST" | "PUT" | "PATCH" | "DELETE";
  url: string;
  headers: Record<string, string>;
  /** A form travels as multipart, anything else as JSON text. */
  body?: unknown;
  connectTimeoutMs: number;
  receiveTimeoutMs: number;
  /** A successful reply that isn't JSON comes as it is, in a `Uint8Array`. */
  wantsBytes?: boolean;
  /** Moves money or the like: on a phone it can't reach the service twice. Its body is JSON. */
  once?: boolean;
}

interface SingleRequestPlugin {
  send(request: {
    method: string;
    url: string;
    headers: Record<string, string>;
    data: string;
    connectTimeout: number;
    readTimeout: number;
  }): Promise<{ status: number; data: string; url: string }>;
}
const singleRequest = registerPlugin<SingleRequestPlugin>("SingleRequest");

export interface HttpReply {
  status: number;
  /** HTTP/2 has none: empty then. */
  statusMessage: string;
  /** The decoded value where the platform has decoded it already, else the text. */
  body: unknown;
  /** The final address, after redirects. */
  url?: string;
}

export type HttpTransport = (request: HttpRequest) => Promise<HttpReply>;

/**
 * "offline": no connection came about. "socket": one that broke. "connectTimeout" and "timeout": nobody took the call, or
 * nobody answered it. "certificate": the other side can't be trusted. "reply": a status outside 2xx.
 */
export type FailureKind = "offline" | "socket" | "connectTimeout" | "timeout" | "certificate" | "reply" | "other";

/** A call without a reply, or with one outside 2xx. Says where it went, never what it carried. */
export class TransportFailure extends Error {
  override name = "TransportFailure";
  readonly kind: FailureKind;
  readonly method: string;
  /** Without its query, which can hold a token, and without the phone and account numbers in its path. */
  readonly place: string;
  readonly reply: HttpReply | undefined;

  constructor(kind: FailureKind, request: HttpRequest, reply?: HttpReply, reason = "") {
    const place = withoutNumbers(request.url.split(/[?#]/)[0]!);
    super(`${request.method} ${place}: ${reply ? `status ${reply.status}` : reason || kind}`);
    this.kind = kind;
    this.method = request.method;
    this.place = place;
    this.reply = reply;
  }

  /** For whoever has called. */
  get means(): Failed["kind"] {
    if (this.reply) return meaningOf(this.reply.status);
    return ["offline", "connectTimeout", "certificate"].includes(this.kind) ? "unsent" : "unanswered";
  }
}

/** Of the status of an error, or of the code that its body gives. */
export function meaningOf(status: unknown): Failed["kind"] {
  // Too many requests: this one wasn't read.
  if (status === 429) return "unsent";
  // 408: a server on the way got tired of waiting for the service.
  return typeof status === "number" && status >= 400 && status < 500 && status !== 408 ? "refused" : "unanswered";
}

/**
 * The browser's transport. It can't tell a slow connection from a slow reply: both share one limit. Nor does it tell a
 * connection that never came about from one that broke, unless the browser has been offline from the start.
 */
export const fetchTransport: HttpTransport = async (request) => {
  const { method, url, headers, body } = request;
  const signal = AbortSignal.timeout(request.connectTimeoutMs + request.receiveTimeoutMs);
  const isForm = body instanceof FormData;
  const isOffline = globalThis.navigator?.onLine === false;
  try {
    const reply = await fetch(url, {
      method,
      headers,
      body: body === undefined ? undefined : isForm || typeof body === "string" ? body : JSON.stringify(body),
      signal,
      cache: "no-store",
    });
    const isBytes = request.wantsBytes && reply.ok && !isJson(reply.headers.get("content-type"));
    const content = isBytes ? new Uint8Array(await reply.arrayBuffer()) : await reply.text();
    return { status: reply.status, statusMessage: reply.statusText, body: content, url: reply.url };
  } catch (error) {
    if (signal.aborted) throw new TransportFailure("timeout", request, undefined, "timed out");
    throw new TransportFailure(isOffline ? "offline" : "socket", request, undefined, String(error).replaceAll(url, ""));
  }
};

/** Android's own client: free of the browser's rules on origins and on the "user-agent" header. */
const nativeTransport: HttpTransport = async (request) => {
  const form = request.body instanceof FormData ? await asTexts(request.body) : undefined;
  try {
    if (request.once && !form) {
      const { method, url, headers, connectTimeoutMs: connectTimeout, receiveTimeoutMs: readTimeout } = request;
      const data = request.body === undefined ? "" : JSON.stringify(request.body);
      const reply = await singleRequest.send({ method, url, headers, data, connectTimeout, readTimeout });
      return { status: reply.status, statusMessage: "", body: reply.data, url: reply.url };
    }
    const reply = await CapacitorHttp.request({
      method: request.method,
      url: request.url,
      headers: form ? { ...request.headers, "Content-Type": "multipart/form-data" } : request.headers,
      data: form ?? request.body,
      dataType: form && "formData",
      connectTimeout: request.connectTimeoutMs,
      readTimeout: request.receiveTimeoutMs,
      responseType: request.wantsBytes ? "blob" : "text",
    });
    const type = Object.entries(reply.headers).find(([name]) => name.toLowerCase() === "content-type")?.[1];
    const isBytes = request.wantsBytes && reply.status < 300 && !isJson(type);
    return { status: reply.status, statusMessage: "", body: isBytes ? fromBase64(reply.data) : reply.data, url: reply.url };
  } catch (error) {
    const { code = "unknown", message = "" } = error as { code?: string; message?: string };
    throw new TransportFailure(kindOf(code, message), request, undefined, code);
  }
};

/** `code` is the name of the Java exception. Messages differ between phones and hold addresses. */
export function kindOf(code: string, message: string): FailureKind {
  // One exception for both limits: only its text tells that there was no connection yet.
  if (code === "SocketTimeoutException") return /connect/i.test(message) ? "connectTimeout" : "timeout";
  if (/^(SSLHandshake|SSLPeerUnverified|Certificate|CertPath)/.test(code)) return "certificate";
  if (/^(Connect|UnknownHost|NoRouteToHost|PortUnreachable)Exception$/.test(code)) return "offline";
  return /^(Socket|SSL|EOF|IO)Exception$/.test(code) ? "socket" : "other";
}

function isJson(contentType: string | null | undefined): boolean {
  return !!contentType && /[/+]json/i.test(contentType);
}

function fromBase64(text: string): Uint8Array {
  return Uint8Array.from(atob(text), (character) => character.charCodeAt(0));
}

/** The native bridge carries no files: a form goes over as a list of its fields, files in Base64. */
function asTexts(form: FormData): Promise<object[]> {
  const fields = [...form].map(async ([key, value]) => {
    if (typeof value === "string") return { type: "string", key, value };
    return { type: "base64File", key, value: await base64(value), contentType: value.type, fileName: value.name };
  });
  return Promise.all(fields);
}

let transport: HttpTransport = Capacitor.isNativePlatform() ? nativeTransport : fetchTransport;

/**
 * Sends one request. Only a 2xx reply counts as one; nothing is retried or kept. After a sign-out nobody hears of it any
 * more: see `inSession`.
 */
export async function send(request: HttpRequest): Promise<HttpReply> {
  const reply = await inSession(transport(request));
  if (reply.status < 200 || reply.status > 299) throw new TransportFailure("reply", request, reply);
  return reply;
}

/** Puts something round the transport, or in its place. Gives the way back. */
export function wrapTransport(wrap: (inner: HttpTransport) => HttpTransport): () => void {
  const before = transport;
  transport = wrap(before);
  return () => void (transport = before);
}

/** Adds query parameters to an address. Those without a value are left out. */
export function withQuery(url: string, query: Record<string, unknown> = {}): string {
  const pairs = Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`);
  if (!pairs.length) return url;
  return url + (url.includes("?") ? "&" : "?") + pairs.join("&");
}
