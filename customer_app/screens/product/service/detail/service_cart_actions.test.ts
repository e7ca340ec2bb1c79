/*
 * Checks what an add from a service's page does to the cart and which orders it starts. The cart
 * and the service data are the real shared instances, working against a test marketplace, while
 * the schedule check and the start of the order are replaced by spies. Each test sets isChosen,
 * adds a service, and compares the returned value, the recorded journeys and the lines left in the
 * cart.
 */
import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { Marketplace } from "../../../../testing/marketplace.ts";
import { CartDataManager } from "../../../orderjourney/cart_data_manager.ts";
import { OrderJourneyType } from "../../../orderjourney/datamodel/model_classes_for_oder.ts";
import { OrderJourneyManager } from "../../../orderjourney/order_journey_manager.tsx";
import { ServiceDataManager } from "../../../orderjourney/service_data_manager.ts";
import { ServiceCartActions } from "./service_cart_actions.ts";

// The replacement resolves at once, so code that awaits the sheet goes on without anyone closing
// it.
vi.mock("../../../../widgets/max_order_sheet.tsx", () => ({ showMaxOrderSheet: async () => {} }));

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

const cart = CartDataManager.instance;
/**
 * Looks the service up on each call, since the categories are loaded again before every test. It
 * works only for the categories loaded there, 15 and 7.
 */
const serviceOf = (categoryId: number, id: number) => ServiceDataManager.instance.getServiceWithId(categoryId, id)!;
const linesOf = () => cart.cartList.map(({ serviceId, quantity, isSelected }) => [serviceId, quantity, isSelected]);
/**
 * The answer the replaced schedule check gives. Each test must set it before its first add.
 */
let isChosen: boolean;
/** The lines as each started order finds them. */
let journeys: unknown[];

beforeEach(async () => {
  // The cart is shared by all tests here, so it is emptied first, on the server too.
  await cart.clearCart({ clearFromServer: true });
  await marketplace.reset("2024-05-01T08:00:00");
  await ServiceDataManager.instance.getCategoryServices(15);
  await ServiceDataManager.instance.getCategoryServices(7);
  journeys = [];
  // Writes a schedule into the service and then awaits the callback, so the add has its answer
  // before the check returns.
  vi.spyOn(OrderJourneyManager.prototype, "scheduleCheckFromService").mockImplementation(async (onResult, service) => {
    Object.assign(service, { scheduleDate: "2024-05-02", scheduleSlot: { key: "09:00:00-11:00:00", value: "9 - 11 AM" } });
    await onResult(isChosen);
  });
  // Records the lines at the moment the order starts. Reading them afterwards would miss the
  // temporary deselection, which is undone once the order returns.
  vi.spyOn(OrderJourneyManager.prototype, "startJourney").mockImplementation(async () => void journeys.push(linesOf()));
});

test("a quotation starts one order, with its line in the cart; without a schedule it starts none", async () => {
  await cart.updateFixedServicePrice(serviceOf(7, 12), 5);
  const actions = new ServiceCartActions(serviceOf(15, 1502), () => {});
  const add = () => actions.addServiceToCart({ isQuotation: true, isOrderNow: false });
  isChosen = false;
  // Without a chosen schedule the add returns before it touches the cart, so only the line for
  // service 12 is there.
  expect([await add(), journeys, linesOf()]).toEqual([false, [], [[12, 5, true]]]);
  isChosen = true;
  expect([await add(), journeys]).toEqual([true, [[[12, 5, true], [1502, 1, true]]]]);
  // The lists go on showing what is in the cart.
  expect(serviceOf(7, 12).priceModel?.cartQty).toBe(5);
});

test("ordering now takes this service alone, and afterwards all lines count again", async () => {
  isChosen = true;
  await cart.updateFixedServicePrice(serviceOf(7, 12), 1);
  // One is less than can be ordered.
  await cart.updateFixedServicePrice(serviceOf(15, 101), 1);
  await new ServiceCartActions(serviceOf(15, 101), () => {}).addServiceToCart({ isQuotation: false, isOrderNow: true });
  // While the order runs, service 12 is deselected. The line for 101 had quantity 1, which is not
  // above 1, so it was raised to that service's minimum of 2.
  expect(journeys).toEqual([[[12, 1, false], [101, 2, true]]]);
  // The selection is restored after the order, but the raised quantity of 2 stays.
  expect(linesOf()).toEqual([[12, 1, true], [101, 2, true]]);
  expect(cart.cartList.every(({ orderJourneyType }) => orderJourneyType === OrderJourneyType.addToCart)).toBe(true);
});

test("a service that makes the order too large leaves the cart; the order goes on with what is left", async () => {
  isChosen = true;
  const orderNow = () => new ServiceCartActions(serviceOf(15, 101), () => {}).addServiceToCart({ isQuotation: false, isOrderNow: true });
  await cart.updateFixedServicePrice(serviceOf(15, 1501), 1);
  // Service 101 is out of the cart again, so there is no line to single out: 1501 stays selected
  // and the order starts with it.
  expect([await orderNow(), journeys]).toEqual([true, [[[1501, 1, true]]]]);

  await cart.clearCart({ clearFromServer: true });
  // A quantity above 1 is kept, so the add asks for 9 again. That is too large, the line goes and
  // the cart is empty. The result is false, and the one journey counted is from the first half.
  await cart.updateFixedServicePrice(serviceOf(15, 101), 9);
  expect([await orderNow(), journeys.length, linesOf()]).toEqual([false, 1, []]);
});
