/*
 * Runs ApiClient against a Marketplace that is started once for the file and reset before each
 * test. A wrapped transport notes the requests in `sent`, so a test can check what left the app
 * and also that nothing did. Faults are planted through `marketplace.control` by path and then met
 * by an ordinary call. The concurrency test at the end needs none of this and drives
 * CustomHttpOverrides with a transport of its own.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from "vitest";
import { crashReporter } from "toolkit/crash_reporter.ts";
import { FlavourConfig } from "toolkit/flavour.ts";
import { type HttpRequest, TransportFailure, wrapTransport } from "toolkit/http.ts";
import { phoneTwin } from "toolkit/phone.ts";
import { endSession } from "toolkit/session.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { LocationUtil } from "../location_util.ts";
import { ApiClient } from "./api_client.ts";
import { CustomHttpOverrides } from "./custom_http_overrides.ts";
import { UrlUtils } from "./url_utils.ts";

let marketplace: Marketplace;
let sent: HttpRequest[];
let undo: () => void;

beforeAll(async () => {
  marketplace = await Marketplace.start();
  // Notes the request before passing it on, so one that fails later still counts as sent. The
  // closure reads the variable `sent`, not one array, which is why each test can start with a new
  // one.
  undo = wrapTransport((transport) => (request) => (sent.push(request), transport(request)));
});
afterAll(async () => {
  undo();
  await marketplace.close();
});
beforeEach(async () => {
  await marketplace.reset();
  sent = [];
  phoneTwin.crashes.length = 0;
});

const versions = () => ApiClient.get(`${UrlUtils.baseUrl}/v1/versions`, { app: "customer_app_android", version: "1" });

test("a call names the app, the device and the place, and only what it has", async () => {
  await versions();
  // No place is stored yet, so `lat` and `lng` are undefined and are filtered out instead of being
  // sent empty. The version code is the package version without its dots: 1.0.0 would give 100.
  expect(sent[0]!.headers).toEqual({
    "portal-name": "customer-app",
    "user-id": "",
    "version-code": "100",
    "user-agent": "Browser web None",
    "custom-headers": '{"portal-name":"customer-app","version-code":"100"}',
    "platform-name": "android",
    "Content-Type": "application/json; charset=UTF-8",
  });
  await LocationUtil.setDefaultLocation();
  await versions();
  expect(sent[1]!.headers).toMatchObject({ lat: "23.7980791", lng: "90.4048319" });
});

test("geocoding sends its two credentials and nothing of the customer", async () => {
  Object.assign(FlavourConfig.variables, { geocoding_app_id: "zelvo", geocoding_app_secret: "secret" });
  await ApiClient.get(UrlUtils.geocoding(23, 90), undefined, false, { isGeoCoding: true });
  // The whole numbers 23 and 90 must arrive as reals, and the `$` makes sure that no further query
  // follows.
  expect(sent[0]!.url).toMatch(/reverse\?lat=23\.0&lng=90\.0$/);
  expect(sent[0]!.headers).toEqual({ "app-id": "zelvo", "app-secret": "secret" });
});

test("without a token an authenticated call never leaves", async () => {
  await expect(ApiClient.get(UrlUtils.paymentDue(1), {}, true)).rejects.toThrow();
  expect(sent).toEqual([]);
});

test("a call that is still being prepared at the sign-out never leaves", async () => {
  // Not awaited on purpose: the call has only reached its first wait, for the headers, when the
  // session ends on the next line. The single request counted below belongs to the call made
  // afterwards.
  void versions();
  endSession();
  await versions();
  expect(sent).toHaveLength(1);
});

test.each<[what: string, fault: object, text: string, isReported: boolean]>([
  ["the status message wins over the body's", { status: 404, body: { message: "No such page" } }, "Not Found", true],
  ["a cut connection", { fail: "drop" }, "Check your internet connection", true],
  ["another 2xx status", { status: 202, body: { later: true } }, '{"later":true}', false],
])("%s", async (_, fault, text, isReported) => {
  await marketplace.control("faults", { path: "/v1/versions", ...fault });
  await expect(versions()).rejects.toThrow(text);
  // A 202 isn't a transport failure: `bodyOf` turns it down itself, so it never passes through
  // `throwError`, which does the recording.
  expect(phoneTwin.crashes).toHaveLength(isReported ? 1 : 0);
});

test.each([
  [{ message: "Try later" }, "Try later"],
  [{ message: "" }, "Something went wrong"],
  ["<html>", "Something went wrong"],
])("where HTTP has no status message, %j gives %j", async (body, text) => {
  // Ignores the transport it is given, so that the reply can have an empty status message. Then
  // the body's message is used, and the general text if that is empty or the body isn't JSON.
  const restore = wrapTransport(() => async () => ({ status: 500, statusMessage: "", body }));
  await expect(versions()).rejects.toThrow(text);
  restore();
});

test("a crash record holds no token", async () => {
  await marketplace.control("faults", { path: "/settings", status: 500 });
  // The token is in the address and in the query as well, so both ways into a record are tried.
  await expect(ApiClient.get(UrlUtils.getZelvoCredit(7, "t0ken"), { remember_token: "t0ken" })).rejects.toThrow();
  // A parser quotes what it can't read.
  await Promise.resolve("t0ken").then(JSON.parse).catch((error) => crashReporter.record(error, { fatal: false }));
  expect(JSON.stringify(phoneTwin.crashes)).not.toContain("t0ken");
});

test("the account kit's failures come through as they are", async () => {
  await marketplace.control("faults", { path: "/validate-otp", status: 429, body: { retry_after: 95 } });
  const failure = await ApiClient.post(`${UrlUtils.accountKitUrl}/validate-otp`, {}, {}).catch((error: TransportFailure) => error);
  expect(failure).toBeInstanceOf(TransportFailure);
  // The body is still undecoded text here, since the failure is passed on untouched.
  expect((failure as TransportFailure).reply).toMatchObject({ status: 429, body: '{"retry_after":95}' });
});

test("a sixth call to one host waits for a free connection", async () => {
  const replies: (() => void)[] = [];
  const limited = new CustomHttpOverrides().limit(
    () => new Promise((resolve) => replies.push(() => resolve({ status: 200, statusMessage: "", body: "" }))),
  );
  const request: HttpRequest = { method: "GET", url: "http://a.example/", headers: {}, connectTimeoutMs: 1, receiveTimeoutMs: 1 };
  const calls = Array.from({ length: 7 }, () => limited(request));
  // Gives a sixth call the chance to slip through before the count is taken.
  await Promise.resolve();
  expect(replies).toHaveLength(5);
  replies[0]!();
  await calls[0];
  // The first call's end only resolves the promise that the sixth waits for; the sixth reaches the
  // transport a microtask later. The seventh still waits, hence 6.
  await Promise.resolve();
  expect(replies).toHaveLength(6);
  replies.slice(1).forEach((answer) => answer());
});
