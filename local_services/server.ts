/*
 * Runs a set of HTTP services in one process, with control routes that change how they behave. A
 * request is read whole, delayed by the line, logged, matched against the planned faults, handed
 * to the first fitting route, delayed again and sent. World, faults, log and line are variables of
 * `startServices`, so each call has its own, and a reset swaps the first three while requests may
 * still be under way.
 */
import { readdirSync } from "node:fs";
import { createServer, type IncomingMessage, type RequestListener, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";
import { setTimeout as pass } from "node:timers/promises";
import { momentOf } from "./dhaka.ts";
import { Line, lines } from "./line.ts";
import { Answer, type Incoming, type Route, route } from "./route.ts";
import { mistaken, steering, type Wish } from "./steering.ts";
import { World } from "./world.ts";

/** Where each service lives on the one port. Anything else is the app itself. */
const served = /^\/(marketplace|accounts|account-kit|cart|ad-manager|analytics|wallet|help-desk|pages|pictures|search|_control)(\/|$)/;

const faultFields = {
  method: ["GET", "POST", "PUT", "PATCH", "DELETE"],
  /** A piece of the path. */
  path: "string",
  times: "number",
  waitMs: "number",
  /** `drop` cuts the connection, `hang` never answers. */
  fail: ["drop", "hang"],
  status: "number",
  body: "anything",
  /** The service does its work first; only the answer is lost or changed. */
  afterwards: "boolean",
} as const;
export type Fault = Wish<typeof faultFields>;

export interface Services {
  url: string;
  close(): Promise<void>;
}

/** All stand-ins on one port. Each file in `services/` and `wallet/` that exports routes adds them. */
export async function startServices(options: { port?: number; app?: RequestListener } = {}): Promise<Services> {
  const routes: Route[] = [];
  for (const folder of ["services/", "wallet/"]) {
    // Sorted because the order of a directory listing is not guaranteed, and `work` takes the
    // first route that matches.
    for (const file of readdirSync(new URL(folder, import.meta.url)).sort()) {
      // Lower-case letters and underscores only: "car_rental.ts" is loaded, "car_rental.test.ts"
      // is skipped.
      if (!/^[a-z_]+\.ts$/.test(file)) continue;
      const service: { routes?: Route[] } = await import(/* @vite-ignore */ new URL(folder + file, import.meta.url).href);
      routes.push(...(service.routes ?? []));
    }
  }

  let world = new World();
  let faults: (Fault & { times: number })[] = [];
  let requests: Record<string, unknown>[] = [];
  // A reset leaves it: it belongs to the phone.
  let line = new Line();
  // Responses that a `hang` fault left open. They are kept so that a reset can cut them; otherwise
  // their callers would go on waiting.
  const hanging = new Set<ServerResponse>();

  routes.push(
    route("GET", "/_control/requests", ({ query }) =>
      requests.filter((request) => String(request.path).includes(query.path ?? "")),
    ),
    steering("faults", faultFields, (fault) => void faults.push({ times: 1, ...fault })),
    route("DELETE", "/_control/faults", () => void (faults = [])),
    steering("clock", { now: "string" }, ({ now }) => {
      if (now && Number.isNaN(momentOf(now).getTime())) return mistaken(`This is no moment: ${now}`);
      return world.setClock(now);
    }),
    steering("line", { name: lines, seed: "string" }, ({ name, seed }) => void (line = new Line(name, seed))),
    steering("reset", {}, () => {
      // A new object instead of an emptied one: requests under way still hold the old world, and
      // `answer` recognises them by comparing the two.
      world = new World();
      faults = [];
      requests = [];
      for (const response of hanging) response.destroy();
      hanging.clear();
    }),
  );

  async function answer(request: IncomingMessage, response: ServerResponse, url: URL): Promise<void> {
    // The world is picked before the body has arrived, so a reset during the upload or the delay
    // shows up in the comparison below.
    const incoming = await read(request, url, world);
    const isControl = url.pathname.startsWith("/_control/");
    // Control requests skip the line, the log and the faults, so a planned fault can't block the
    // call that removes it.
    const way = isControl ? { there: 0, back: 0 } : line.next(`${incoming.method} ${incoming.path}`);
    if (way.there) {
      await pass(way.there);
      // The next journey never hears of what the last one sent.
      if (incoming.world !== world) return void response.destroy();
    }
    if (!isControl) {
      const { method, path, query, headers, body } = incoming;
      requests.push({ method, path, query, headers, body });
    }
    // The oldest fault that fits wins, and one request meets one fault at most.
    const fault = isControl ? undefined : faults.find((one) => fits(one, incoming));
    // Counted down before the next await, so that two requests at once can't both use up the last
    // turn. With `times` 2 the first request leaves 1, the second leaves 0 and removes the fault.
    if (fault && --fault.times <= 0) faults = faults.filter((other) => other !== fault);
    if (fault?.waitMs) await pass(fault.waitMs);

    // A fault with nothing but `waitMs` only delays, and the real answer follows. The body is
    // compared with undefined so that false, 0 or an empty text count as a replacement too.
    const replaces = fault && (fault.fail || fault.status || fault.body !== undefined);
    // Never sent as it stands: either `work` or the fault's own answer overwrites it, or the
    // response is left hanging or dropped.
    let result = new Answer(404, { code: 404, message: "Not found" });
    if (!replaces || fault.afterwards) result = await work(routes, incoming);
    if (fault?.fail === "hang") return void hanging.add(response);
    if (fault?.fail === "drop") return void response.destroy();
    if (replaces) result = new Answer(fault.status ?? 200, fault.body ?? { code: fault.status, message: "" });
    if (way.back) await pass(way.back);
    send(response, result);
  }

  const server = createServer((request, response) => {
    const url = new URL(request.url!, "http://localhost");
    // Set before the paths part, so preflights, failures and the app's own pages carry these
    // headers as well.
    response.setHeader("access-control-allow-origin", "*");
    response.setHeader("access-control-allow-headers", "*");
    response.setHeader("access-control-allow-methods", "*");
    if (request.method === "OPTIONS") return void response.writeHead(204).end();
    // Without an app, unknown paths go on to `answer` and end as a 404 from `work`.
    if (!served.test(url.pathname) && options.app) return options.app(request, response);
    answer(request, response, url).catch((error) => {
      console.error(`${request.method} ${url.pathname}:`, error);
      send(response, new Answer(500, { code: 500, message: "The service failed" }));
    });
  });
  // Listening fails through an event, for example when the port is taken; the listener turns that
  // into a rejected promise. Port 0 lets the system choose a free one, which is why the address is
  // read only afterwards.
  await new Promise<void>((resolve, reject) => {
    server.once("error", reject);
    server.listen(options.port ?? 0, resolve);
  });
  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    close: async () => {
      // Comes first because `server.close` waits for open connections, and a hanging response
      // would hold it up for good.
      server.closeAllConnections();
      await new Promise((resolve) => server.close(resolve));
    },
  };
}

function fits(fault: Fault, { method, path }: Incoming): boolean {
  return (!fault.method || fault.method === method) && path.includes(fault.path ?? "");
}

async function work(routes: Route[], incoming: Incoming): Promise<Answer> {
  for (const { method, pattern, handle } of routes) {
    const match = method === incoming.method && pattern.exec(incoming.path);
    if (!match) continue;
    // Decoded after the match, so "%2F" inside a part becomes a slash only once the path has been
    // taken apart.
    incoming.params = Object.fromEntries(
      Object.entries(match.groups ?? {}).map(([name, value]) => [name, decodeURIComponent(value)]),
    );
    const result = await handle(incoming);
    // A handler that returns nothing, like the one that deletes the faults, still gets a success
    // body.
    return result instanceof Answer ? result : new Answer(200, result ?? { code: 200, message: "Successful" });
  }
  return new Answer(404, { code: 404, message: `No service answers ${incoming.method} ${incoming.path}` });
}

async function read(request: IncomingMessage, url: URL, world: World): Promise<Incoming> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk);
  // Joined before it is turned into text, since a character of several bytes can be split between
  // two chunks.
  const data = Buffer.concat(chunks);
  const incoming: Incoming = {
    method: request.method!,
    path: url.pathname,
    params: {},
    query: Object.fromEntries(url.searchParams),
    headers: Object.fromEntries(Object.entries(request.headers).map(([name, value]) => [name, String(value)])),
    body: undefined,
    files: {},
    world,
  };
  if (request.headers["content-type"]?.startsWith("multipart/")) {
    const form = await new Response(data, { headers: { "content-type": request.headers["content-type"] } }).formData();
    incoming.body = {};
    for (const [name, value] of form) {
      if (typeof value === "string") incoming.body[name] = value;
      else incoming.files[name] = { name: value.name, type: value.type, data: new Uint8Array(await value.arrayBuffer()) };
    }
  } else if (data.length) {
    const text = data.toString();
    // What is not JSON stays text: "a=1" is kept as it is, while "5" becomes the number 5. An
    // empty body stays undefined.
    try {
      incoming.body = JSON.parse(text);
    } catch {
      incoming.body = text;
    }
  }
  return incoming;
}

function send(response: ServerResponse, { status, body, headers }: Answer): void {
  if (response.destroyed || response.headersSent) return;
  // An answer that names its own content type, in lower case, goes out as it is; the rest becomes
  // JSON.
  const isJson = !headers["content-type"];
  response.writeHead(status, { "content-type": "application/json; charset=utf-8", "cache-control": "no-store", ...headers });
  response.end(isJson ? JSON.stringify(body) : (body as string | Uint8Array));
}
