/*
 * Checks what `LoginRepository` returns when the service answers, refuses, fails or can't be
 * reached. A table pairs a call with the fault set at the marketplace and the fields expected in
 * the result. A separate test covers requests that never leave the device.
 */
import { afterAll, expect, test } from "vitest";
import { TransportFailure, wrapTransport } from "toolkit/http.ts";
import { Marketplace } from "../testing/marketplace.ts";
import { LoginRepository } from "./login_repository.ts";

const general = "An Error Has Occurred!";
const repository = new LoginRepository();
const number = { apiToken: "token", mobile: "+8801711000000" };

/**
 * The keys are the names used in the table, whose type accepts no others.
 */
const calls = {
  shoot: () => repository.shootOtp(number),
  validate: () => repository.validateOtp({ ...number, otp: "1234" }),
  login: () => repository.login({ kitCode: "kit" }),
  facebook: () => repository.fbLogin({ from: "customer-app", accessToken: "fb-token" }),
  token: () => repository.getGenerateOtpTokenData(),
};

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

const sent = { message: "On its way", can_retry_after: 9, code: 200 };

// -999 is expected where no usable answer came: after a dropped call, and after a validation with
// an empty body. A wait of 120 in the body comes back as `retryAfter` 120, while an error status
// without one gives 0. For the logins, the code in the body makes a refusal: 401 there is refused,
// but the same message under status 500 is unanswered and loses its text.
test.each<[keyof typeof calls, { status?: number; body?: unknown; fail?: "drop" }, object]>([
  ["shoot", { body: sent }, { ok: true, data: { message: "On its way", canRetryAfter: 9, code: 200 } }],
  ["shoot", { status: 429, body: { message: "Wait", retry_after: 120 } }, { ok: false, message: "Wait", code: 429, retryAfter: 120 }],
  ["shoot", { status: 500, body: {} }, { message: general, code: 500, retryAfter: 0 }],
  ["shoot", { fail: "drop" }, { message: general, code: -999, retryAfter: -999 }],
  ["validate", { body: {} }, { message: general, code: -999, retryAfter: -999 }],
  ["validate", { status: 406, body: { message: "Wrong", left_try: 2 } }, { message: "Wrong", code: 406, retryAfter: 0 }],
  ["validate", { status: 500, body: "<html>" }, { message: general, code: 500, retryAfter: 0 }],
  ["login", { body: { code: 401, message: "Expired" } }, { kind: "refused", message: "Expired" }],
  ["login", { status: 500, body: { message: "Expired" } }, { kind: "unanswered", message: general }],
  ["facebook", { body: { code: 400, message: "Unknown" } }, { kind: "refused", code: 400 }],
  ["facebook", { status: 400, body: { message: "Unknown" } }, { kind: "unanswered" }],
  ["token", { fail: "drop" }, { kind: "unanswered", message: general }],
])("%s, answered with %j", async (call, fault, expected) => {
  await marketplace.control("faults", fault);
  expect(await calls[call]()).toMatchObject(expected);
});

test("a code that was never asked for leaves the connection to be checked", async () => {
  const request = { method: "POST", url: "", headers: {}, connectTimeoutMs: 1, receiveTimeoutMs: 1 } as const;
  // Each request now fails at once as offline, until `undo` puts the earlier transport back.
  // `request` is only there because the failure has to carry one.
  const undo = wrapTransport(() => () => Promise.reject(new TransportFailure("offline", request)));
  const unsent = { kind: "unsent", message: "Check your internet connection", code: -999 };
  expect(await Promise.all([calls.shoot(), calls.validate()])).toMatchObject([unsent, unsent]);
  undo();
});
