import { nusrat } from "local_services/seed/people.ts";
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { Marketplace } from "../../../testing/marketplace.ts";
import { addPromo } from "../add_promo.ts";
import { OfferDetailsPresenter } from "./offer_details_presenter.ts";

let marketplace: Marketplace;
beforeAll(async () => void (marketplace = await Marketplace.start()));
afterAll(() => marketplace.close());
beforeEach(async () => {
  await marketplace.reset();
  await marketplace.signIn(nusrat);
});

test("a voucher leads to its offer", async () => {
  const presenter = new OfferDetailsPresenter();
  expect(await presenter.getOfferIdFromVoucherType("33")).toBe("12");
  expect((await presenter.getOfferDetails("12")).data).toMatchObject({ id: 12, code: "SAVE15" });
});

test("a voucher without an offer leads nowhere, even if an offer has its number", async () => {
  expect(await new OfferDetailsPresenter().getOfferIdFromVoucherType("13")).toBeUndefined();
});

test("a code is added to the customer's promotions, or refused with the service's words", async () => {
  const showLoader = vi.fn();
  expect(await addPromo(" SAVE15 ", showLoader)).toBe("Promo code added successfully.");
  expect(await addPromo("SAVE15", showLoader)).toBeUndefined();
  expect(showLoader.mock.calls).toEqual([[true], [false], [true], [false]]);
  const [sent] = await marketplace.requests(`POST /marketplace/v2/customers/${nusrat.id}/promotions`);
  expect(sent!.query).toEqual({ promo: " SAVE15 ", remember_token: nusrat.rememberToken, lat: "23.7980791", lng: "90.4048319" });
});
