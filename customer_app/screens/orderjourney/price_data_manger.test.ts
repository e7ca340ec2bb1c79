/*
 * Runs the totals of PriceDataManager together with the cart and the services, against a
 * marketplace started for these tests. Before each test the cart is emptied and two categories are
 * stored anew; the tests change the cart through the service objects found there. Updates of the
 * cart aren't awaited, so lines and sums must be right as soon as the call returns. The later
 * tests turn to what ServiceDataManager keeps and tells.
 */
import type { ReactElement } from "react";
import { afterAll, beforeEach, expect, test } from "vitest";
import { aSlot } from "../../models/schedule_response.ts";
import { aCategory, aService, type Service } from "../../models/service_list_response.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { CartDataManager } from "./cart_data_manager.ts";
import type { Note } from "./notes/notes_view.tsx";
import { OrderDataManager } from "./order_data_manager.ts";
import { PriceDataManager } from "./price_data_manger.ts";
import { ServiceDataManager } from "./service_data_manager.ts";

const cart = CartDataManager.instance;
const prices = PriceDataManager.instance;
const services = ServiceDataManager.instance;

let painting: Service;
let roller: Service;
let moving: Service;
const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(async () => {
  await cart.clearCart({ clearFromServer: true });
  await marketplace.reset("2024-05-01T08:00:00");
  const priced = { variable_type: "Options", option_prices: [{ option: [0, 1], price: 300 }, { option: [1, 0], price: 700 }] };
  const ask = { answers: ["Wall", "Door"], answer_contents: [{}, {}] };
  services.storeServiceData(
    aCategory({
      ...{ id: 901, name: "Painting", delivery_charge: 60, min_order_amount: 1000, max_order_amount: 5000 },
      services: [
        aService({ id: 1, variable_type: "Fixed", fixed_price: 500 }),
        aService({ id: 2, is_add_on: 1, fixed_price: 50 }),
        aService({ id: 3, ...priced, questions: [ask, { ...ask, answers: ["Blue", "Red"] }] as Service["questions"] }),
      ],
    }),
  );
  // Stored last and therefore the current category. Its own 3000 is still above 2000 when Painting
  // is changed to 10, so the limits test can tell the two categories apart.
  const far = aCategory({ id: 902, name: "Moving", max_order_amount: 2000, services: [aService({ id: 4, variable_type: "Fixed", fixed_price: 1500 })] });
  services.storeServiceData(far);
  [painting, roller, moving] = [services.getServiceWithId(901, 1)!, services.getServiceWithId(901, 3)!, services.getServiceWithId(902, 4)!];
  const slot = aSlot({ key: "09:00:00-11:00:00" });
  for (const service of [painting, roller, moving]) Object.assign(service, { scheduleDate: "2024-05-02", scheduleSlot: slot });
});

test("the limits are those of the category whose service was changed", () => {
  void cart.updateFixedServicePrice(painting, 5);
  expect(prices.selectedTotals).toMatchObject({ isAboveMaxOrderAmount: false, isBelowMinOrderAmount: false });
  void cart.updateFixedServicePrice(moving, 2);
  // Two lines, 2500 and 3000: the total takes both, but the flag compares only the 3000 of Moving
  // with its limit of 2000. itemCount counts lines, not units.
  expect(prices.selectedTotals).toMatchObject({ isAboveMaxOrderAmount: true, itemCount: 2, discountedTotal: 5500 });
  void cart.updateFixedServicePrice(painting, 10);
  expect(prices.selectedTotals.isAboveMaxOrderAmount, "exactly at the limit").toBe(false);
  void cart.updateFixedServicePrice(painting, 11);
  expect(prices.selectedTotals.isAboveMaxOrderAmount).toBe(true);
});

test("what is payable: available lines, delivery, and the promotion of a selected category", () => {
  void cart.updateFixedServicePrice(painting, 2);
  void cart.updateFixedServicePrice(moving, 1);
  const promotion = { id: 31, amount: 100, category_id: 901 };
  // Setting the promotion doesn't change the stored totals; they have to be calculated again. 1000
  // and 1500 with 60 for delivery make 2560, and 100 off leaves 2460.
  OrderDataManager.instance.selectedPromotion = promotion;
  prices.calculateTotalPrices();
  expect(prices.availableTotals).toMatchObject({ discountedTotal: 2500, grandTotal: 2460, originalGrandTotal: 2560 });

  const [line] = cart.getCartListFromServiceId(1);
  // The day before the reset time: the line stays selected but is no longer available, which takes
  // its 1000 off availableTotals alone.
  line!.scheduleDate = "2024-04-30";
  cart.updateScheduleAvailable();
  prices.calculateTotalPrices();
  expect(prices.selectedTotals.discountedTotal).toBe(2500);
  expect(prices.availableTotals.discountedTotal).toBe(1500);

  // Once the line is deselected, Painting is no selected category any more, and its delivery
  // charge goes along with the promotion: 1500, neither 1560 nor 1400.
  cart.deselectUnavailableCart();
  prices.calculateTotalPrices();
  expect(prices.availableTotals.grandTotal, "without a line of its category the promotion counts for nothing").toBe(1500);
});

// Without a usable setting the threshold is 5000, and reaching it is enough: 10 times 500 passes,
// 9 times 500 does not.
test.each([
  [undefined, 10, true],
  ["6000", 10, false],
  ["no number", 10, true],
  [undefined, 9, false],
])("with the threshold %s, %d times 500 can be paid by instalments: %s", async (threshold, quantity, isPossible) => {
  if (threshold) await SharedPreference.setValue("emi_price", threshold);
  void cart.updateFixedServicePrice(painting, quantity);
  // The threshold is read asynchronously after the totals, so the flag may follow a moment later.
  await expect.poll(() => prices.selectedTotals.isEmiAvailable).toBe(isPossible);
});

test("answers are lines of their own; those without a price can't be added", () => {
  void cart.updateOptionServicePrice(roller, [1, 0], 2);
  void cart.updateOptionServicePrice(roller, [0, 1], 1);
  void cart.updateOptionServicePrice(roller, [1, 1], 1);
  // The array has to match in length too, which shows that [1, 1] added no line.
  expect(cart.cartList).toMatchObject([
    { option: [1, 0], answers: ["Door", "Blue"], quantity: 2, priceModel: { currentUnitPrice: 700 } },
    { option: [0, 1], answers: ["Wall", "Red"], quantity: 1 },
  ]);
});

test("the marketplace is told each service of the cart once", () => {
  void cart.updateFixedServicePrice(painting, 2);
  void cart.updateOptionServicePrice(roller, [1, 0], 1);
  void cart.updateOptionServicePrice(roller, [0, 1], 3);
  expect(services.selectedServiceIds).toBe("[1,3]");
  expect(services.selectedCategoryIds).toBe("[901,901]");
});

test("showing every service as not in the cart leaves the cart alone", async () => {
  void cart.updateFixedServicePrice(painting, 2);
  prices.clearCart();
  expect(painting.priceModel?.cartQty).toBe(0);
  void cart.updateCartSelectStatus();
  expect(cart.cartList).toMatchObject([{ quantity: 2, priceModel: { cartQty: 2 } }]);
});

test("a category that is loaded again keeps the services that screens and cart hold", () => {
  // The add-on in the middle gets position 1 but doesn't use it up, so the service after it has 1
  // as well.
  expect([1, 2, 3].map((id) => services.getServiceWithId(901, id)!.servicePosition)).toEqual([0, 1, 1]);
  // The service without an id is dropped, and what is told of service 1 is merged into the object
  // already held.
  services.storeServiceData(aCategory({ id: 901, services: [aService({ id: 1, fixed_price: 999 }), aService()] }));
  expect(services.servicesByCategory.get(901)).toEqual([painting]);
  expect(services.getServiceWithId(901, 1)).toBe(painting);
});

test("terms are shown once, also where a service has the number of its category", async () => {
  const terms = { terms_and_conditions: ["Read me"] };
  services.storeServiceData(aCategory({ id: 903, name: "Moving in", ...terms, services: [aService({ id: 5 }), aService({ id: 903, name: "Van", ...terms })] }));
  const navigator = NavigationUtil.navigatorKey;
  navigator.replaceAll("home");
  const titles: string[] = [];
  // Service 5 has no terms and brings up those of its category; 903 then has only its own left,
  // and the third call shows nothing. A single set of ids for both kinds would take service 903 as
  // shown already.
  for (const id of [5, 903, 903]) {
    // Not awaited yet: it waits for the sheet, which is closed below.
    const read = services.checkTermsAndConditions(services.getServiceWithId(903, id)!);
    const sheet = navigator.top!;
    if (sheet.kind === "sheet") titles.push(...(sheet.content as ReactElement<{ notes: Note[] }>).props.notes.map(({ title }) => title));
    if (sheet.kind === "sheet") navigator.close(sheet);
    await read;
  }
  expect(titles).toEqual(["Moving in", "Van"]);
});
