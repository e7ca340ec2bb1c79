/*
 * Runs the presenter against a marketplace that is started once and reset before each test, with
 * mocks in the place of the view. The tests then look at the requests that arrived, the calls on
 * the view and the stored values.
 */
import { nusrat } from "local_services/seed/people.ts";
import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { Marketplace } from "../../testing/marketplace.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import type { HomeInterface } from "./home_interface.ts";
import { HomePresenter } from "./home_presenter.tsx";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(() => marketplace.reset());

/**
 * With satisfies the object must have the whole interface, yet its methods keep their mock types
 * for the assertions.
 */
function present() {
  const view = {
    showLoader: vi.fn(),
    noInternet: vi.fn(),
    onHomeSettingsSuccess: vi.fn(),
    onHomeSettingsError: vi.fn(),
    onAdBannerSuccess: vi.fn(),
    onRatingReviewShow: vi.fn(),
  } satisfies HomeInterface;
  return { view, presenter: new HomePresenter(view) };
}

test("a guest's home asks for nothing that only customers have", async () => {
  const { view, presenter } = present();
  // Returns before its loads are done, so the test waits for the settings to arrive.
  presenter.loadAll();
  await vi.waitFor(() => expect(view.onHomeSettingsSuccess).toHaveBeenCalled());
  expect(await marketplace.requests("/customers/")).toEqual([]);
});

test("what the services say of the customer's stars is kept", async () => {
  await marketplace.signIn(nusrat);
  const { view, presenter } = present();
  const body = { code: 200, customer: { rating: 4 }, settings: [] };
  await marketplace.control("faults", { path: "settings/review", body });
  await presenter.getCustomerRating();
  expect(view.onRatingReviewShow).toHaveBeenCalledOnce();
  expect(await SharedPreference.getValue("user_rating")).toBe("4");
  // The body carries no message, and the stored form has it as null.
  expect(JSON.parse((await SharedPreference.getValue("rating"))!)).toEqual({ message: null, ...body });
});
