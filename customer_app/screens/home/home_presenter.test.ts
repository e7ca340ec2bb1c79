import { nusrat } from "local_services/seed/people.ts";
import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { Marketplace } from "../../testing/marketplace.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import type { HomeInterface } from "./home_interface.ts";
import { HomePresenter } from "./home_presenter.tsx";
import { AppCycleManagement } from "./utils/app_cycle_management.ts";

const run = AppCycleManagement.instance;

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(async () => {
  await marketplace.reset();
  Object.assign(run, { canShowRatingPrompt: true, ratingJobId: undefined });
});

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
  presenter.loadAll();
  await vi.waitFor(() => expect(view.onHomeSettingsSuccess).toHaveBeenCalled());
  expect(await marketplace.requests("/customers/")).toEqual([]);
});

test("the first job of a run is asked about once, a later one with every load", async () => {
  await marketplace.signIn(nusrat);
  const { view, presenter } = present();
  const load = async (job: object | undefined) => {
    const body = { code: 200, job, customer: { rating: 4 }, settings: [] };
    await marketplace.control("faults", { path: "settings/review", body });
    view.onRatingReviewShow.mockClear();
    await presenter.getCustomerRating();
    await vi.waitFor(() => expect(view.onRatingReviewShow).toHaveBeenCalled());
    const mayShow = run.canShowRatingPrompt;
    run.canShowRatingPrompt = false; // As a closed prompt leaves it.
    return mayShow;
  };
  expect(await load({ id: 77 })).toBe(true);
  expect(await load({ id: 77 })).toBe(false);
  expect(await load({ id: 78 })).toBe(true);
  expect(await load({ id: 78 })).toBe(true);
  expect(await load(undefined)).toBe(false);
  expect(await SharedPreference.getValue("user_rating")).toBe("4");
  expect(JSON.parse((await SharedPreference.getValue("rating"))!)).toEqual({
    code: 200,
    message: null,
    customer: { rating: 4 },
    settings: [],
  });
});
