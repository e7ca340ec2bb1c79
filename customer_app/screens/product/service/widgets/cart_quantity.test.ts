/*
 * Runs the quantity changes against the real cart, price and service managers with a test
 * marketplace behind them; the sheet about the maximum is replaced by a mock. Before each test the
 * cart is emptied and the services are loaded again, because the managers are shared instances
 * that outlive a test.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import type { Service } from "../../../../models/service_list_response.ts";
import { Marketplace } from "../../../../testing/marketplace.ts";
import { showMaxOrderSheet } from "../../../../widgets/max_order_sheet.tsx";
import { CartDataManager } from "../../../orderjourney/cart_data_manager.ts";
import { PriceDataManager } from "../../../orderjourney/price_data_manger.ts";
import { ServiceDataManager } from "../../../orderjourney/service_data_manager.ts";
import { changeQuantity, type Price, QuantityStepping } from "./cart_quantity.ts";

// The mock resolves at once, so changeQuantity goes straight on to the fallback.
vi.mock("../../../../widgets/max_order_sheet.tsx", () => ({ showMaxOrderSheet: vi.fn(async () => {}) }));

let marketplace: Marketplace;
let service: Service;
beforeAll(async () => void (marketplace = await Marketplace.start()));
afterAll(() => marketplace.close());
beforeEach(async () => {
  await CartDataManager.instance.clearCart();
  await marketplace.reset("2024-05-01T08:00:00");
  await ServiceDataManager.instance.getCategoryServices(7);
  await ServiceDataManager.instance.getCategoryServices(22);
  service = ServiceDataManager.instance.getServiceWithId(7, 12)!;
  vi.mocked(showMaxOrderSheet).mockClear();
});

const priceOf =
  (of: Service): Price =>
  (quantity, onDone) =>
    PriceDataManager.instance.updateFixedServicePrice(of, quantity, onDone);
/**
 * A service without a line in the cart counts as 0.
 */
const inCart = (of = service) => CartDataManager.instance.getCartListFromServiceId(of.id)[0]?.quantity ?? 0;

test("the order may come to the maximum of its own category; above it the old quantity returns", async () => {
  // Another category became the current one meanwhile.
  await ServiceDataManager.instance.getCategoryServices(22);
  // Category 22 is current now, yet the limit must come from category 7, to which the service
  // belongs.
  await changeQuantity(service, priceOf(service), 11, { fallback: 10 });
  expect([inCart(), vi.mocked(showMaxOrderSheet).mock.calls]).toEqual([11, []]);

  // Two quick taps: one sheet, and back to where the first one began.
  await Promise.all([
    changeQuantity(service, priceOf(service), 12, { fallback: 11 }),
    changeQuantity(service, priceOf(service), 13, { fallback: 12 }),
  ]);
  // Both taps price above the maximum. The first marks the service as told, so the second returns
  // early; then the first puts its fallback of 11 back. The single sheet names the limit of 5000.
  expect([inCart(), vi.mocked(showMaxOrderSheet).mock.calls]).toEqual([11, [[5000]]]);
});

test("a cart that stays too large after the fallback is explained once", async () => {
  const other = ServiceDataManager.instance.getServiceWithId(7, 703)!;
  // The check is off here, so 20 pieces stay in the cart without a sheet.
  await changeQuantity(other, priceOf(other), 20, { checkMaxOrderAmount: false });
  await changeQuantity(service, priceOf(service), 1, { fallback: 0 });
  expect([inCart(), inCart(other)]).toEqual([0, 20]);
  expect(showMaxOrderSheet).toHaveBeenCalledTimes(1);
});

test("half-typed quantities leave the cart alone; leaving the sheet returns the old one", async () => {
  const stepping = new QuantityStepping(2, () => inCart(), (quantity, change) => changeQuantity(service, priceOf(service), quantity, change));
  await priceOf(service)(5);
  stepping.onEditSheet(true);
  const typed = { checkMaxOrderAmount: true };
  for (const quantity of [0, 1]) stepping.onChanged(quantity, 5, typed);
  // With a least quantity of 2, both 0 and 1 are dropped before they reach the cart.
  expect(inCart()).toBe(5);
  stepping.onChanged(7, 5, typed);
  // Read without waiting: the new quantity has to be in the cart before the pricing first awaits.
  expect(inCart()).toBe(7);
  stepping.onEditSheet(false);
  expect(inCart()).toBe(5);
});
