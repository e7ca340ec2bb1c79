import type { World } from "./world.ts";

export interface Incoming {
  method: string;
  /** Without the query. */
  path: string;
  /** The named pieces of the route's path. */
  params: Record<string, string>;
  query: Record<string, string>;
  headers: Record<string, string>;
  /** Decoded JSON, the text fields of a form, or the plain text. */
  body: any;
  /** The files of a multipart form. */
  files: Record<string, { name: string; type: string; data: Uint8Array }>;
  world: World;
}

/** An answer that is more than JSON with status 200. */
export class Answer {
  status: number;
  body: unknown;
  headers: Record<string, string>;

  constructor(status: number, body: unknown, headers: Record<string, string> = {}) {
    this.status = status;
    this.body = body;
    this.headers = headers;
  }
}

export const page = (html: string) => new Answer(200, html, { "content-type": "text/html; charset=utf-8" });

/** A business refusal: HTTP 200 with a code of its own in the body. */
export const refuse = (code: number, message: string) => ({ code, message });

export interface Route {
  method: string;
  pattern: RegExp;
  handle: (request: Incoming) => unknown;
}

/** Binds a path such as "/marketplace/v3/categories/:category" to what answers it. A closing slash is optional. */
export function route(method: string, path: string, handle: (request: Incoming) => unknown): Route {
  const pattern = path.replace(/\/$/, "").replace(/[.*+?^${}()|[\]\\]/g, "\\$&").replace(/:(\w+)/g, "(?<$1>[^/]+)");
  return { method, pattern: new RegExp(`^${pattern}/?$`), handle };
}
