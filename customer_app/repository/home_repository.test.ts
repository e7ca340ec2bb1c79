/*
 * Tests how the home is loaded, kept and replaced, and how due payments are answered. `load`
 * gathers all that `getHomeSettings` yields, so a test can compare the order as well as the
 * content. The kept home lives in `SharedPreference` and the once-in-a-run flag in
 * `AppCycleManagement`. The flag is raised before each test, so that a kept home is again followed
 * by a question to the server.
 */
import { nusrat } from "local_services/seed/people.ts";
import { afterAll, beforeEach, expect, test } from "vitest";
import { aLocation } from "../models/location_model.ts";
import { AppCycleManagement } from "../screens/home/utils/app_cycle_management.ts";
import { moveHome } from "../screens/location/move_home.ts";
import { Marketplace } from "../testing/marketplace.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";
import { HomeRepository } from "./home_repository.ts";

const run = AppCycleManagement.instance;
const kept = () => SharedPreference.getValue("home_settings");

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(async () => {
  await marketplace.reset();
  run.refreshHomeSettings = true;
});

/** What the home is given, in order: the timestamp of its sections, or the text of a failure. */
async function load(): Promise<unknown[]> {
  const given: unknown[] = [];
  for await (const reply of new HomeRepository().getHomeSettings({ latitude: 23.7980791, longitude: 90 })) {
    given.push(reply.ok ? reply.data.settings?.updated_at_timestamp : reply.message);
  }
  return given;
}

const answer = (body: object) => marketplace.control("faults", { path: "settings-new", body });
/**
 * The timestamp may be a number or a text, to show that both are read alike. The ratio "abc" and
 * the video flag "1" are odd on purpose: the first test expects them to be kept as 0 and 1.
 */
const home = (timestamp: unknown) => ({
  code: 200,
  settings: { updated_at_timestamp: timestamp, sections: [{ item_type: "grid", item_id: 7, ratio: "abc", data: [{ is_video: "1", ratio: "0.5" }] }] },
});

test("the first home comes from the server and is kept as it was read", async () => {
  await answer(home(1));
  expect(await load()).toEqual(["1"]);
  // With nothing kept, the generator ends after the server's reply and leaves the flag up, so the
  // next load asks once more.
  expect(run.refreshHomeSettings).toBe(true);
  expect(JSON.parse((await kept())!)).toMatchObject({
    code: 200,
    message: null,
    settings: { updated_at_timestamp: "1", sections: [{ item_id: "7", ratio: 0, data: [{ is_video: 1, ratio: 0.5, video: null }] }] },
  });
  const [request] = await marketplace.requests("settings-new");
  // The whole number 90 goes out as "90.0".
  expect(request!.query).toEqual({ portal: "customer-app", platform: "android", screen: "home", lat: "23.7980791", lng: "90.0" });
});

test("a kept home comes at once, followed once in a run by a newer one", async () => {
  await answer(home(1));
  await load();
  await answer(home("1"));
  // The server is asked, but its timestamp equals the kept one, which was read from the number 1,
  // so nothing follows. That answer still lowers the flag, and the third load makes no request:
  // two in all.
  expect(await load()).toEqual(["1"]);
  expect(run.refreshHomeSettings).toBe(false);
  expect(await load()).toEqual(["1"]);
  expect(await marketplace.requests("settings-new")).toHaveLength(2);

  run.refreshHomeSettings = true;
  await answer(home(2));
  expect(await load()).toEqual(["1", "2"]);
  expect(JSON.parse((await kept())!)).toMatchObject({ settings: { updated_at_timestamp: "2" } });
});

const failed = "An Error Has Occurred!";

test.each([
  ["a refusal", { code: 403, message: "Not here" }],
  ["a home without sections", { code: 200, settings: { sections: [], updated_at_timestamp: 3 } }],
])("after a kept home, %s is told and the kept one dropped", async (_, body) => {
  await answer(home(1));
  await load();
  await answer(body);
  expect(await load()).toEqual(["1", failed]);
  // Polled because the repository doesn't wait for the removal of the kept home before it gives
  // its reply.
  await expect.poll(kept).toBeNull();
});

test.each([
  ["an error of the service", { body: { code: 500, message: "Busy" } }],
  ["an unreadable reply", { body: { code: 200, settings: { sections: [{ name: 5 }] } } }],
  ["a failed call", { status: 500 }],
])("a kept home outlives %s, and the next opening asks again", async (_, fault) => {
  await answer(home(1));
  await load();
  await marketplace.control("faults", { path: "settings-new", ...fault });
  // The failure isn't yielded and the flag stays up, which is why the load after it asks again and
  // gets 2.
  expect(await load()).toEqual(["1"]);
  await answer(home(2));
  expect(await load()).toEqual(["1", "2"]);
});

test("a kept home that can't be read is none", async () => {
  // A lone brace is no complete JSON, so parsing throws and the load goes on as if nothing had
  // been kept.
  await SharedPreference.setValue("home_settings", "{");
  await answer(home(4));
  expect(await load()).toEqual(["4"]);
});

test("the home of a place that the customer has left meanwhile is neither shown nor kept", async () => {
  let given: unknown[] | undefined;
  // This load has noted its place and hangs while the customer moves and a second load finishes.
  // When its answer arrives, the place served is another one, so it yields nothing and leaves the
  // newly kept home alone.
  const late = await marketplace.lateAnswer({ path: "settings-new" }, () => void load().then((all) => (given = all)));
  await moveHome(aLocation({ latitude: 23.7468, longitude: 90.3731 }));
  await answer(home(2));
  expect(await load()).toEqual(["2"]);
  await late.arrived();
  expect(given).toEqual([]);
  expect(JSON.parse((await kept())!)).toMatchObject({ settings: { updated_at_timestamp: "2" } });
});

test("due payments need the bearer token; refusals come with their message", async () => {
  const due = () => new HomeRepository().getPaymentDue();
  await marketplace.signIn({ ...nusrat, jwt: "" });
  expect(await due()).toMatchObject({ ok: false, message: failed });
  await marketplace.signIn(nusrat);
  expect(await due()).toMatchObject({ data: { due_orders: [{ job_id: 904_876, due: 1000 }] } });
  await marketplace.control("faults", { path: "due-orders", body: { code: 403, message: "Not yours" } });
  expect(await due()).toMatchObject({ kind: "refused", message: "Not yours" });
  await marketplace.control("faults", { path: "due-orders", body: { code: 403 } });
  // A refusal without a message of its own gets the general text, but stays a refusal.
  expect(await due()).toMatchObject({ kind: "refused", message: failed });
});
