import { afterAll, beforeAll, expect, test } from "vitest";
import { Marketplace } from "../testing/marketplace.ts";
import { LoginRepository } from "./login_repository.ts";

const general = "An Error Has Occurred!";
const repository = new LoginRepository();
const told: unknown[][] = [];
const tell =
  (name: string) =>
  (...values: unknown[]) =>
    void told.push([name, ...values]);
const [fails, registers, succeeds] = [tell("fails"), tell("registers"), tell("succeeds")];
const facebook = { from: "customer-app", accessToken: "fb-token" };

const calls = {
  shoot: () => repository.shootOtp("token", "+8801711000000", fails, succeeds),
  validate: () => repository.validateOtp("token", "+8801711000000", "1234", fails, succeeds),
  login: () => repository.login("kit", fails, succeeds),
  facebook: () => repository.fbLogin(facebook, registers, fails, succeeds),
  google: () => repository.gmailLogin("google-token", registers, fails, succeeds),
  token: () => repository.getGenerateOtpTokenData(fails, succeeds),
  carRental: () => repository.getCarRentalCategoryId(fails, succeeds),
};

let marketplace: Marketplace;
beforeAll(async () => (marketplace = await Marketplace.start()));
afterAll(() => marketplace.close());

const sent = { message: "On its way", can_retry_after: 9, code: 200 };

test.each<[keyof typeof calls, { status?: number; body?: unknown; fail?: "drop" }, unknown[]]>([
  ["shoot", { body: sent }, ["succeeds", { message: "On its way", canRetryAfter: 9, code: 200 }]],
  ["shoot", { status: 429, body: { message: "Wait", retry_after: 120 } }, ["fails", "Wait", 429, 120]],
  ["shoot", { status: 500, body: {} }, ["fails", "", 500, 0]],
  ["shoot", { fail: "drop" }, ["fails", general, -999, -999]],
  ["validate", { body: {} }, ["fails", general, -999, -999]],
  ["validate", { status: 406, body: { message: "Wrong", left_try: 2 } }, ["fails", "Wrong", 406, 0]],
  ["validate", { status: 500, body: "<html>" }, ["fails", undefined, 500, 0]],
  ["login", { body: { code: 401, message: "Expired" } }, ["fails", "Expired"]],
  ["login", { status: 500, body: { message: "Expired" } }, ["fails", general]],
  ["login", { body: { code: "200", info: {} } }, ["fails", general]],
  ["facebook", { body: { code: 400, message: "Unknown" } }, ["registers", "Unknown", 400]],
  ["facebook", { body: { code: 400 } }, ["fails", general]],
  ["facebook", { body: { code: 403, message: "Blocked" } }, ["fails", "Blocked"]],
  ["google", { body: { code: 403, message: "Blocked" } }, ["registers", "Blocked", 403]],
  ["google", { body: { message: "No code" } }, ["fails", general]],
  ["token", { fail: "drop" }, ["fails", general]],
  ["carRental", { body: { code: 200, message: "None", info: [] } }, ["fails", "None"]],
])("%s, answered with %j, ends in one callback", async (call, fault, expected) => {
  await marketplace.control("faults", fault);
  told.length = 0;
  await calls[call]();
  expect(told).toEqual([expected]);
});
