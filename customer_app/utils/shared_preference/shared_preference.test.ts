/*
 * Checks what counts as signed in and what signing out must leave behind. The table writes session
 * values straight into the secure store and asks `isLoggedIn`; the last test lets three outside
 * services fail and expects the customer to be forgotten all the same. One marketplace serves all
 * tests and is reset before each.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { preferences, secureStore } from "toolkit/key_value_store.ts";
import { ZelvoPay } from "zelvo_pay_sdk/index.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { EventsInitialization } from "../events/events_initialization.ts";
import { GoogleSignInManager } from "../google_login_manager.ts";
import { NavigationUtil } from "../navigation_util.tsx";
import { SharedPreference } from "./shared_preference.ts";

let marketplace: Marketplace;
beforeAll(async () => void (marketplace = await Marketplace.start()));
afterAll(() => marketplace.close());
beforeEach(() => marketplace.reset());

/**
 * Complete with a single token: `jwt` is blank, so `remember` alone carries it. Each row spoils
 * one part.
 */
const session = { is_logged_in: "true", user_name: "Rahim", user_id: "7", jwt: "", remember: "r1" };
test.each<[what: string, stored: object, isLoggedIn: boolean]>([
  ["one token is enough", {}, true],
  ["no token at all", { remember: " " }, false],
  ["no name", { user_name: "" }, false],
  ["only a guest", { is_logged_in: "", is_guest_logged_in: "true" }, false],
])("signed in: %s", async (_, stored, isLoggedIn) => {
  // Blank texts are stored, not left out, because `getValue` has to treat "" and " " as missing.
  for (const [key, value] of Object.entries({ ...session, ...stored })) await secureStore.set(key, value);
  expect(await SharedPreference.isLoggedIn()).toBe(isLoggedIn);
});

test("signing out empties both stores, whatever outside service fails", async () => {
  await SharedPreference.saveLoginInformation({ id: 7, name: "Rahim", token: "r1" });
  await preferences.set("msisdn", "01711000000");
  // Kept to show below that signing out leaves the open page where it is.
  const page = NavigationUtil.navigatorKey.open("page", "menu").entry;
  const fails = [
    vi.spyOn(ZelvoPay, "unbindZelvoPay").mockRejectedValue(new Error("no wallet service")),
    vi.spyOn(EventsInitialization, "clearUserData").mockImplementation(() => {
      throw new Error("no analytics");
    }),
    vi.spyOn(GoogleSignInManager.instance.googleSignIn, "signOut").mockRejectedValue(new Error("no account service")),
  ];

  // False reports that a step failed, not that the customer is still signed in.
  expect(await SharedPreference.logout()).toBe(false);

  expect(await SharedPreference.isLoggedIn()).toBe(false);
  expect(await preferences.get("msisdn")).toBeNull();
  expect(NavigationUtil.navigatorKey.top).toBe(page);
  fails.forEach((fail) => fail.mockRestore());
});
