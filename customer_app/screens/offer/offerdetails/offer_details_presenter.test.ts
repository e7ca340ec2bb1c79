import { nusrat } from "local_services/seed/people.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { afterAll, beforeEach, expect, test } from "vitest";
import { Marketplace } from "../../../testing/marketplace.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { addPromo } from "../add_promo.ts";
import { OfferDetailsPresenter } from "./offer_details_presenter.ts";

const navigator = NavigationUtil.navigatorKey;
const context = new ViewContext(navigator, navigator.open("page", null).entry);
const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(async () => {
  await marketplace.reset();
  await marketplace.signIn(nusrat);
});

test("a voucher leads to its offer", async () => {
  const presenter = new OfferDetailsPresenter();
  expect(await presenter.getOfferIdFromVoucherType("33")).toMatchObject({ data: "12" });
  expect(await presenter.getOfferDetails("12")).toMatchObject({ data: { id: 12, code: "SAVE15" } });
});

test.each([
  ["its offer, though a category has the same number", { code: 200, offers: [{ id: 1, type: "category", type_id: 33 }, { id: 2, type: "Voucher", type_id: 33 }] }, { data: "2" }],
  ["an offer whose type is named otherwise", { code: 200, offers: [{ id: 3, type: "gift", type_id: 33 }] }, { data: "3" }],
  ["nowhere without an offer", { code: 200, offers: [] }, { kind: "refused" }],
  ["nowhere yet without an answer", { code: 500 }, { kind: "unanswered" }],
])("a voucher leads to %s", async (_, body, reply) => {
  await marketplace.control("faults", { path: "/offers", body });
  expect(await new OfferDetailsPresenter().getOfferIdFromVoucherType("33")).toMatchObject(reply);
});

test("a code whose answer got lost is looked for among the promotions", async () => {
  await marketplace.fault({ path: "/promotions", method: "POST", fail: "drop", afterwards: true });
  expect(await addPromo(context, "SAVE15", 7)).toBe("Promo code added");
});

test("a code is added to the customer's promotions, or refused with the service's words", async () => {
  expect(await addPromo(context, " SAVE15 ", 7)).toBe("Promo code added successfully.");
  expect(await addPromo(context, "SAVE15", 7)).toBeUndefined();
  const [sent] = await marketplace.requests(`POST /marketplace/v2/customers/${nusrat.id}/promotions`);
  expect(sent!.query).toEqual({ promo: " SAVE15 ", remember_token: nusrat.rememberToken, lat: "23.7980791", lng: "90.4048319" });
});
