import { nusrat } from "local_services/seed/people.ts";
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { Marketplace } from "../../../testing/marketplace.ts";
import type { OfferDetailsInterface } from "./offer_details_interface.ts";
import { OfferDetailsPresenter } from "./offer_details_presenter.ts";

let marketplace: Marketplace;
beforeAll(async () => void (marketplace = await Marketplace.start()));
afterAll(() => marketplace.close());
beforeEach(async () => {
  await marketplace.reset();
  await marketplace.signIn(nusrat);
});

function present() {
  const view = {
    showLoader: vi.fn(),
    noInternet: vi.fn(),
    onGuestUser: vi.fn(),
    onOfferIdGet: vi.fn(),
    onOfferDetailsSuccess: vi.fn(),
    onOfferDetailsError: vi.fn(),
    showPostCallLoader: vi.fn(),
    onPromoAddSuccess: vi.fn(),
  } satisfies OfferDetailsInterface;
  return { view, presenter: new OfferDetailsPresenter(view) };
}

test("a voucher leads to its offer", async () => {
  const { view, presenter } = present();
  await presenter.getOfferDetails("33", true);
  expect(view.onOfferIdGet).toHaveBeenCalledWith("12");
  expect(view.onOfferDetailsSuccess).toHaveBeenCalledWith(expect.objectContaining({ id: 12, code: "SAVE15" }));
});

test.each([
  ["no offer", {}],
  ["no list", { path: "/v1/offers", status: 500 }],
])("a voucher with %s is an error: no offer of that number is shown", async (_, fault) => {
  if ("path" in fault) await marketplace.control("faults", fault);
  const { view, presenter } = present();
  await presenter.getOfferDetails("13", true);
  expect(view.onOfferDetailsError).toHaveBeenCalledOnce();
  expect(await marketplace.requests("/v1/offers/13")).toEqual([]);
});

test("a code is added to the customer's promotions, or refused with the service's words", async () => {
  const { view, presenter } = present();
  await presenter.addPromo(" SAVE15 ");
  expect(view.onPromoAddSuccess).toHaveBeenCalledWith("Promo code added successfully.");
  await presenter.addPromo("SAVE15");
  expect(view.onPromoAddSuccess).toHaveBeenCalledOnce();
  expect(view.showPostCallLoader.mock.calls).toEqual([[true], [false], [true], [false]]);
  const [sent] = await marketplace.requests(`POST /marketplace/v2/customers/${nusrat.id}/promotions`);
  expect(sent!.query).toEqual({ promo: " SAVE15 ", remember_token: nusrat.rememberToken, lat: "23.7980791", lng: "90.4048319" });
});
