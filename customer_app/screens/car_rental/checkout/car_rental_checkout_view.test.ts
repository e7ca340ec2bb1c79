import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { TransportFailure, wrapTransport } from "toolkit/http.ts";
import { toast } from "toolkit/messages.tsx";
import { carryOn } from "toolkit/unfinished.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { nusrat } from "local_services/seed/people.ts";
import { aPoint } from "../../../models/car_rental_service_model.ts";
import { CarRentalRepository } from "../../../repository/car_rental_repository.ts";
import { dataOf } from "../../../testing/data_of.ts";
import { Marketplace } from "../../../testing/marketplace.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { OrderPaymentView } from "../../screens.tsx";
import { CarRentalDataManager } from "../order_journey_manager/car_rental_data_manager.ts";
import { CarRentalCheckoutState } from "./car_rental_checkout_view.tsx";

vi.mock("toolkit/clock.ts", async (original) => ({ ...(await original<object>()), wait: async () => {} }));

const navigator = NavigationUtil.navigatorKey;
const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

beforeEach(async () => {
  await marketplace.reset("2024-05-01T08:00:00");
  await marketplace.signIn(nusrat);
  navigator.replaceAll(null, { name: "home-page" });
  toast.dismiss();
});

const halfDay = { car: 0, trip: { id: 2221, name: "Half Day" }, time: "09:00:00-11:00:00", street: "House 11" };

/** From the choice of a car to the checkout. */
async function openCheckout({ car, trip, time, street }: typeof halfDay): Promise<CarRentalCheckoutState> {
  const selection = CarRentalDataManager.instance;
  selection.clearOrderData();
  const route = { categoryId: 222, categoryName: "Inside City", quantity: 1 };
  selection.generateService({ ...route, ...trip, pickUpAddress: street, pickUpGeo: aPoint(23.7980791, 90.4048319) });
  Object.assign(selection.scheduleOf(222), { selectedDate: { value: "2024-05-02" }, selectedSlot: { key: time } });
  const { cars } = dataOf(await new CarRentalRepository().getSelectedCars({ services: selection.services!, latitude: 23.79, longitude: 90.4 }));
  selection.carList.push(...cars!);
  selection.updateCarPriceData(cars![car]!, car);
  const state = new CarRentalCheckoutState(new ViewContext(navigator, navigator.open("page", null).entry));
  await state.initState();
  return state;
}

/** What the customer sees, as soon as nothing is under way any more. */
async function shown(): Promise<string | undefined> {
  await vi.waitFor(() => expect(navigator.top?.kind).not.toBe("loader"), 5000);
  const { kind, content } = navigator.top as any;
  if (kind === "sheet") return content.props.title;
  return content?.type === OrderPaymentView ? `placed: ${content.props.jobIds}` : undefined;
}
const answer = (word: string | undefined) => navigator.close(navigator.top!, word);

const place = `/customers/${nusrat.id}/orders`;
const bookings = async () => (await marketplace.requests(`/v3${place}`)).filter(({ method, path }) => method === "POST" && path.endsWith("/orders")).length;

/** The car is booked, and nobody hears of it. */
async function loseBooking(): Promise<void> {
  const state = await openCheckout(halfDay);
  await vi.waitFor(async () => expect(await marketplace.requests(`/v2${place}`)).toHaveLength(1));
  await marketplace.fault({ path: `/v3${place}`, method: "POST", fail: "drop", afterwards: true });
  await marketplace.fault({ path: `/v2${place}`, fail: "drop", times: 3 });
  void state.placeOrder();
  expect(await shown()).toBe("We don’t know yet whether your car is booked");
  answer(undefined);
}

test.each([
  ["another car", { car: 1 }],
  ["another time", { time: "17:00:00-19:00:00" }],
  ["another kind of trip", { trip: { id: 2222, name: "Full Day" } }],
  ["another place", { street: "House 12" }],
])("%s is no booking that was made before: the customer hears of that one, and decides", async (_, change) => {
  await loseBooking();
  const state = await openCheckout({ ...halfDay, ...change });
  void state.placeOrder();
  expect(await shown()).toBe("You have booked a car already");
  expect((navigator.top!.content as any).props.message).toContain("Sedan, Inside City - Half Day, 2 May, 9 - 11 AM, from House 11");
  expect(await bookings()).toBe(1);
  answer("both");
  expect(await shown()).toMatch(/^placed: \d+$/);
  expect(await bookings()).toBe(2);
});

test("the very same booking is made once", async () => {
  await loseBooking();
  void (await openCheckout(halfDay)).placeOrder();
  expect(await shown()).toMatch(/^placed: \d+$/);
  expect(await bookings()).toBe(1);
});

test("a booking that was given up and arrives after all is told of, beside the one that took its place", async () => {
  const state = await openCheckout(halfDay);
  let arrive = async () => {};
  const undo = wrapTransport((inner) => async (request) => {
    if (request.method !== "POST" || !request.url.endsWith(place)) return inner(request);
    undo();
    arrive = async () => void (await inner(request));
    throw new TransportFailure("timeout", request);
  });
  void state.placeOrder();
  expect(await shown()).toBe("We don’t know yet whether your car is booked");
  answer("repeat");
  expect(await shown()).toMatch(/^placed: \d+$/);
  await carryOn();
  expect(await shown()).toMatch(/^placed: \d+$/);
  await arrive();
  await carryOn();
  await vi.waitFor(async () => expect(await shown()).toBe("An earlier order was placed, too"));
});
