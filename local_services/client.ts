import type { Fault } from "./server.ts";

export interface SentRequest {
  method: string;
  path: string;
  query: Record<string, string>;
  headers: Record<string, string>;
  body: any;
}

/** Speaks with running services from outside the app: as another phone would, and to steer them. */
export class ServicesClient {
  readonly url: string;

  constructor(url: string) {
    this.url = url;
  }

  get(path: string): Promise<any> {
    return this.call("GET", path);
  }

  async call(method: string, path: string, body?: unknown): Promise<any> {
    return (await fetch(this.url + path, { method, body: body === undefined ? undefined : JSON.stringify(body) })).json();
  }

  /** Fails when the services don't understand. */
  async control(call: string, body: unknown = {}): Promise<any> {
    const answer = await this.call("POST", `/_control/${call}`, body);
    if (answer.code >= 400) throw new Error(answer.message);
    return answer;
  }

  /** Makes the next matching call fail, hang, wait or answer something else. */
  async fault(fault: Fault): Promise<void> {
    await this.control("faults", fault);
  }

  /** What has reached the services, in order: "GET /carts" or a piece of it finds a kind of call. */
  async requests(piece = "", method?: string): Promise<SentRequest[]> {
    const all: SentRequest[] = await this.get("/_control/requests");
    return all.filter((sent) => `${sent.method} ${sent.path}`.includes(piece) && (!method || sent.method === method));
  }

  /** The newest code that was sent to a phone. */
  async lastCode(): Promise<string> {
    return (await this.get("/_control/codes")).at(-1).code;
  }

  /** What every wallet holds, by its number. */
  balances(): Promise<Record<string, number>> {
    return this.get("/_control/balances");
  }
}
