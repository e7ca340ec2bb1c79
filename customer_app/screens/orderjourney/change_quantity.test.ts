import { afterAll, beforeEach, expect, test, vi } from "vitest";
import type { Service } from "../../models/service_list_response.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { showMaxOrderSheet } from "../../widgets/max_order_sheet.tsx";
import { CartDataManager } from "./cart_data_manager.ts";
import { ServiceDataManager } from "./service_data_manager.ts";
import { changeQuantity, QuantityStepping } from "./change_quantity.ts";

vi.mock("../../widgets/max_order_sheet.tsx", () => ({ showMaxOrderSheet: vi.fn(async () => {}) }));

let service: Service;
const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(async () => {
  await CartDataManager.instance.clearCart();
  await marketplace.reset("2024-05-01T08:00:00");
  await ServiceDataManager.instance.getCategoryServices(7);
  for (const category of [15, 22]) await ServiceDataManager.instance.getCategoryServices(category);
  service = ServiceDataManager.instance.getServiceWithId(7, 12)!;
  vi.mocked(showMaxOrderSheet).mockClear();
});

const inCart = (of = service) => CartDataManager.instance.getCartListFromServiceId(of.id)[0]?.quantity ?? 0;

test("the order may come to the maximum of its own category; above it the old quantity returns", async () => {
  // Another category became the current one meanwhile.
  await ServiceDataManager.instance.getCategoryServices(22);
  await changeQuantity(service, [], 11, { fallback: 10 });
  expect([inCart(), vi.mocked(showMaxOrderSheet).mock.calls]).toEqual([11, []]);

  // Two quick taps: one sheet, and back to where the first one began.
  await Promise.all([
    changeQuantity(service, [], 12, { fallback: 11 }),
    changeQuantity(service, [], 13, { fallback: 12 }),
  ]);
  expect([inCart(), vi.mocked(showMaxOrderSheet).mock.calls]).toEqual([11, [[5000]]]);
});

test("a cart that stays too large after the fallback is explained once", async () => {
  const other = ServiceDataManager.instance.getServiceWithId(7, 703)!;
  await changeQuantity(other, [], 20);
  await changeQuantity(service, [], 1, { fallback: 0 });
  expect([inCart(), inCart(other)]).toEqual([0, 20]);
  expect(showMaxOrderSheet).toHaveBeenCalledTimes(1);
});

test("half-typed quantities leave the cart alone; leaving the sheet returns the old one", async () => {
  const car = ServiceDataManager.instance.getServiceWithId(15, 101)!;
  const stepping = new QuantityStepping(car, []);
  await changeQuantity(car, [], 5);
  stepping.onEditSheet(true);
  const typed = { checkMaxOrderAmount: true };
  for (const quantity of [0, 1]) stepping.onChanged(quantity, 5, typed);
  expect(inCart(car)).toBe(5);
  stepping.onChanged(7, 5, typed);
  expect(inCart(car)).toBe(7);
  stepping.onEditSheet(false);
  expect(inCart(car)).toBe(5);
});
