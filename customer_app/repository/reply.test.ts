/*
 * Checks against a local marketplace how failed calls are sorted into refused, unsent and
 * unanswered, and that a late answer doesn't write into the next customer's preferences. One
 * marketplace serves the whole file and is reset before each test.
 */
import { nusrat, tanvir } from "local_services/seed/people.ts";
import { afterAll, beforeEach, expect, test } from "vitest";
import { HomePresenter } from "../screens/home/home_presenter.tsx";
import type { HomeInterface } from "../screens/home/home_interface.ts";
import { Marketplace } from "../testing/marketplace.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";
import { PaymentRepository } from "./payment_repository.ts";
import { logout } from "../utils/sign_in.ts";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(() => marketplace.reset());

// The body's code outranks a status of 412: with 500 inside, the call is unanswered. A status of
// 502 stays unanswered even with 400 inside. Only the listed keys are compared, so rows without a
// message leave it open.
test.each([
  [{ status: 422, body: { code: 422, message: "Too late" } }, { kind: "refused", code: 422 }],
  [{ status: 412, body: { message: "First orders only" } }, { kind: "refused", code: 412, message: "First orders only" }],
  [{ status: 412, body: { code: 412, message: { code: ["Used up"] } } }, { kind: "refused", code: 412 }],
  [{ status: 412, body: { code: 500, message: "Busy" } }, { kind: "unanswered" }],
  [{ status: 429, body: { code: 429, message: "Later" } }, { kind: "unsent" }],
  [{ status: 404, body: "<html>" }, { kind: "unanswered" }],
  [{ status: 502, body: { code: 400, message: "" } }, { kind: "unanswered" }],
])("only a service that says no has refused: %j", async (fault, reply) => {
  await marketplace.fault({ path: "/transactions/", ...fault });
  expect(await new PaymentRepository().checkTransaction({ transactionId: "T1" })).toMatchObject(reply);
});

/**
 * Whatever the presenter calls on this view is a function that does nothing.
 */
const home = new HomePresenter(new Proxy({}, { get: () => () => {} }) as HomeInterface);

test.each([
  ["/customers/", "phone", () => home.getProfile()],
  ["settings/review", "rating", () => home.getCustomerRating()],
  ["settings-new", "home_settings", () => home.getHomeSettings()],
])("an answer of %s that comes after the sign-out leaves nothing to the next customer", async (path, key, ask) => {
  await marketplace.signIn(nusrat);
  const late = await marketplace.lateAnswer({ path }, () => void ask());
  await logout();
  await marketplace.signIn(tanvir);
  // Read after the second sign-in, because the key may by then hold a value of the new customer's
  // own.
  const before = await SharedPreference.getValue(key);
  await late.arrived();
  expect(await SharedPreference.getValue(key)).toBe(before);
});
