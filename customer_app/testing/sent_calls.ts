import { afterEach, beforeEach } from "vitest";
import { FlavourConfig } from "toolkit/flavour.ts";
import { type HttpRequest, wrapTransport } from "toolkit/http.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";

/** For tests of what a repository sends, as customer 5: notes each request and gives one answer to all. */
export class SentCalls {
  sent: HttpRequest[] = [];
  answer: () => unknown = () => ({ code: 200 });

  constructor() {
    let unwrap = () => {};
    beforeEach(async () => {
      FlavourConfig.create("test", { base_url: "", cart_url: "", accountkit_url: "kit:" });
      const customer = { is_logged_in: "true", user_id: "5", user_name: "Tanvir", remember: "r1" };
      for (const [key, value] of Object.entries(customer)) await SharedPreference.setValue(key, value);
      this.sent = [];
      this.answer = () => ({ code: 200, message: "Successful" });
      unwrap = wrapTransport(() => async (request) => {
        this.sent.push(request);
        return { status: 200, statusMessage: "", body: JSON.stringify(this.answer()) };
      });
    });
    afterEach(() => unwrap());
  }

  /** What the calls looked like: "GET /v3/times?category=7", and the body. */
  get all(): unknown[][] {
    return this.sent.map(({ method, url, body }) => [`${method} ${url}`, ...(body === undefined ? [] : [body])]);
  }
}
