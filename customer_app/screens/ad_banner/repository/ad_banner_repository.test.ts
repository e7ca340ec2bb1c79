/*
 * Tests how ads are fetched and ad events reported, with the local marketplace standing in for the
 * ad, analytics and address services. The setup first starts it, then points the configured
 * addresses at it. Each test starts from a reset with a set time, then provokes faults and looks
 * at the requests that arrived.
 */
import { FlavourConfig } from "toolkit/flavour.ts";
import { afterAll, beforeAll, beforeEach, expect, test } from "vitest";
import { Marketplace } from "../../../testing/marketplace.ts";
import { SharedPreference } from "../../../utils/shared_preference/shared_preference.ts";
import { AdAnalytics } from "../ad_anlytics.ts";
import { AdBannerData } from "../model/ad_banner_response.ts";
import { AdBannerRepository } from "./ad_banner_repository.ts";

let marketplace: Marketplace;
beforeAll(async () => {
  marketplace = await Marketplace.start();
  // `origin` drops the path of the base address, so the paths below start at the root.
  const host = new URL(FlavourConfig.text("base_url")).origin;
  const urls = { ad_manager_url: "/ad-manager", zelvo_analytics: "/analytics", public_ip_url: "/analytics/ip" };
  for (const [name, path] of Object.entries(urls)) FlavourConfig.variables[name] = host + path;
});
afterAll(() => marketplace.close());
// The same moment as 00:30:00.250 in UTC, which `createdAt` is matched against below. The pattern
// leaves the last digit of the seconds and the milliseconds open.
beforeEach(() => marketplace.reset("2025-01-18T06:30:00.250+06:00"));

const events = async () => (await marketplace.requests("POST /analytics/event/ads")).map(({ body }) => body);
const [first, second] = [1, 2].map((id) => AdBannerData.fromJson({ id }));

test("ads come by placement; without an answer there are none", async () => {
  const repository = new AdBannerRepository();
  expect((await repository.getAdBanners("home")).length).toBeGreaterThan(1);
  const [request] = await marketplace.requests("/ads");
  expect(request!.query).toEqual({ placement: "home", product: "2" });
  // The id is a text where the model has `int`: one unreadable ad leaves the whole list empty.
  await marketplace.control("faults", { path: "/ads", body: [{ id: "1" }] });
  expect(await repository.getAdBanners("home")).toEqual([]);
  await marketplace.control("faults", { path: "/ads", status: 503 });
  expect(await repository.getAdBanners("home")).toEqual([]);
});

test("an event names only what is known", async () => {
  await AdAnalytics.triggerAdEvent(first!, "click");
  // Set between the two events, so the click goes out without `userID`. The fault then takes
  // `userIP` from the view.
  await SharedPreference.setValue("user_id", "77");
  await marketplace.control("faults", { path: "/ip", status: 500 });
  await AdAnalytics.triggerAdEvent(first!, "view");
  const common = { ad: 1, device: "mobile", createdAt: expect.stringMatching(/^2025-01-18T00:30:0\d\.\d{3}Z$/) };
  expect(await events()).toEqual([
    { ...common, eventType: "click", userIP: "203.0.113.7" },
    { ...common, eventType: "view", userID: "77" },
  ]);
});

test("each ad of a screen is reported after the one before, whatever became of that", async () => {
  // The delay would show events sent side by side, and the 500 shows that a failed report doesn't
  // end the loop.
  await marketplace.control("faults", { path: "/event/ads", waitMs: 50, status: 500 });
  await AdAnalytics.triggerLoadAdEvent([first!, second!]);
  expect(await events()).toMatchObject([{ ad: 1, eventType: "load" }, { ad: 2 }]);
});
