/*
 * Runs the checkout's state against a local marketplace and checks that a booking is neither made
 * twice nor made at a price the customer hasn't seen. Each test fills the shared
 * CarRentalDataManager, opens a checkout without rendering it, and places the order while faults
 * lose or change the marketplace's answers. What the customer would see is read from the top entry
 * of the navigator, and answers are given by closing that entry. The requests the marketplace
 * received show how many bookings were really sent. Manager, navigator and marketplace are shared
 * by all tests, so they are reset for each.
 */
import { afterAll, beforeEach, describe, expect, test, vi } from "vitest";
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
import { chosenTrip } from "../order_journey_manager/car_rental_journey_manager.tsx";
import { CarRentalCheckoutPresenter } from "./car_rental_checkout_presenter.ts";
import { CarRentalCheckoutState } from "./car_rental_checkout_view.tsx";

// Pauses taken through this clock end at once, so repeated attempts don't slow the tests down. The
// rest of the clock stays real.
vi.mock("toolkit/clock.ts", async (original) => ({ ...(await original<object>()), wait: async () => {} }));

const navigator = NavigationUtil.navigatorKey;
const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

beforeEach(async () => {
  // The marketplace's day is fixed at 1 May, so the trips on 2 May lie ahead.
  await marketplace.reset("2024-05-01T08:00:00");
  await marketplace.signIn(nusrat);
  // Sheets and toasts outlive a test, and the next one would read them as its own result.
  navigator.replaceAll(null, { name: "home-page" });
  toast.dismiss();
});

/** Three thousand taka, less two hundred with a promo code. */
const halfDay = { car: 0, trip: { id: 2221, name: "Half Day" }, time: "09:00:00-11:00:00", street: "House 11" };

/**
 * Matches category 222 of the trip below and takes 200 off: 3000 becomes 2800.
 */
const code = { id: 40, code: "CAR200", amount: 200, title: "", priority: 1, category_id: 222, category_name: "Inside City" };

/** From the choice of a car to the checkout. */
async function openCheckout({ car, trip, time, street }: typeof halfDay): Promise<CarRentalCheckoutState> {
  const selection = CarRentalDataManager.instance;
  // The manager is a single instance, and the cars are pushed onto its list further down. What an
  // earlier test left there would shift their places.
  selection.clearOrderData();
  const route = { categoryId: 222, categoryName: "Inside City", quantity: 1 };
  selection.generateService({ ...route, ...trip, pickUpAddress: street, pickUpGeo: aPoint(23.7980791, 90.4048319) });
  Object.assign(selection.scheduleOf(222), { selectedDate: { value: "2024-05-02" }, selectedSlot: { key: time } });
  const { cars } = dataOf(await new CarRentalRepository().getSelectedCars({ services: selection.services!, latitude: 23.79, longitude: 90.4 }));
  selection.carList.push(...cars!);
  selection.updateCarPriceData(cars![car]!, car);
  // The page entry has no content, as nothing is rendered: the state needs just a context to close
  // and to navigate from.
  const state = new CarRentalCheckoutState(new ViewContext(navigator, navigator.open("page", null).entry));
  await state.initState();
  return state;
}

/** What the customer sees, as soon as nothing is under way any more. */
async function shown(): Promise<string | undefined> {
  // The loader covers the page while requests run, so its end marks the moment when there is
  // something to read.
  await vi.waitFor(() => expect(navigator.top?.kind).not.toBe("loader"), 5000);
  const { kind, content } = navigator.top as any;
  if (kind === "sheet") return content.props.title;
  // One job gives "placed: 17", which is the form the tests match. A page that is neither a sheet
  // nor the payment gives undefined.
  return content?.type === OrderPaymentView ? `placed: ${content.props.jobIds}` : undefined;
}
/**
 * Closes the top sheet with the word as its result, as a tapped button would. Undefined is a sheet
 * that was closed without a decision.
 */
const answer = (word: string | undefined) => navigator.close(navigator.top!, word);

const place = `/customers/${nusrat.id}/orders`;
/**
 * Counts the bookings that reached the marketplace, including one whose answer was lost on the way
 * back.
 */
const bookings = async () => (await marketplace.requests(`/v3${place}`)).filter(({ method, path }) => method === "POST" && path.endsWith("/orders")).length;

/** The car is booked, and nobody hears of it. */
async function loseBooking(): Promise<void> {
  const state = await openCheckout(halfDay);
  // The checkout reads the customer's orders on opening. That has to be over before the faults
  // below are set, or it would use up one of them.
  await vi.waitFor(async () => expect(await marketplace.requests(`/v2${place}`)).toHaveLength(1));
  // With "afterwards" the order is carried out and only its answer is dropped.
  await marketplace.fault({ path: `/v3${place}`, method: "POST", fail: "drop", afterwards: true });
  // The list of orders fails too, so the app can't look up whether the booking was made and has to
  // say that it doesn't know.
  await marketplace.fault({ path: `/v2${place}`, fail: "drop", times: 4 });
  // Not awaited, because the call stays open while its sheet waits for an answer.
  void state.placeOrder();
  expect(await shown()).toBe("We don’t know yet whether your car is booked");
  answer(undefined);
}

// Each row changes one thing about the half-day trip, which is enough to make it a different
// booking.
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
  // The sheet describes the earlier booking and not the one being placed, so these words are the
  // same for every row.
  expect((navigator.top!.content as any).props.message.props.children).toContain("Sedan, Inside City - Half Day\n2 May, 9 - 11 AM\nfrom House 11");
  // Still the lost one: the second isn't sent before the customer has decided.
  expect(await bookings()).toBe(1);
  answer("both");
  expect(await shown()).toMatch(/^placed: \d+$/);
  expect(await bookings()).toBe(2);
});

test("a booking that was made without the promo code isn't taken for the one that has it: the customer hears of both prices", async () => {
  await loseBooking();
  const state = await openCheckout(halfDay);
  state.selectPromotion(code as any);
  void state.placeOrder();
  expect(await shown()).toBe("You have booked a car already");
  // The trip is the same and only the total differs: 3000 without the code, 3000 - 200 = 2800 with
  // it.
  expect((navigator.top!.content as any).props.message.props.children).toContain("from House 11\nfor ৳3,000, not ৳2,800\n");
  answer(undefined);
});

test("a booking that never arrived isn't the one like it that another phone has made while the checkout lay open", async () => {
  const state = await openCheckout(halfDay);
  // The first reading of the orders has to come before the other phone's booking. Only the reading
  // made while the order is placed can then know of it and keep it from being taken for the lost
  // one.
  await vi.waitFor(async () => expect(await marketplace.requests(`/v2${place}`)).toHaveLength(1));
  const { services, date, time } = chosenTrip();
  // The same services, date and time as the open checkout, sent past its state as another phone
  // would.
  const theirs = { services, date, time, address: "House 12", name: "Nusrat", mobile: "+8801700000000", partner: 0, salesChannel: "App", paymentMethod: "cod", voucher: 0 };
  expect(await new CarRentalRepository().placeOrder(theirs)).toMatchObject({ ok: true });
  // Without "afterwards" the booking is dropped before it is carried out.
  await marketplace.fault({ path: `/v3${place}`, method: "POST", fail: "drop" });
  void state.placeOrder();
  expect(await shown()).toBe("We don’t know yet whether your car is booked");
  answer(undefined);
});

test("the very same booking is made once", async () => {
  await loseBooking();
  // The lost booking is recognised and its payment page opened; the count below stays at one
  // because nothing is sent again.
  void (await openCheckout(halfDay)).placeOrder();
  expect(await shown()).toMatch(/^placed: \d+$/);
  expect(await bookings()).toBe(1);
});

// The trip's text holds the route, the kind of trip, the day, the time and the stops, such as
// "Inside City - Half Day,2 May, 9 - 11 AM,from House 11". Car and price are kept apart from it,
// so the first two rows leave it the same.
test.each<[string, isSame: boolean, (selection: CarRentalDataManager) => unknown]>([
  ["car", true, (selection) => (selection.chosenCar = selection.carList[1])],
  ["promo code", true, (selection) => (selection.selectedPromotion = code as any)],
  ["time", false, (selection) => (selection.scheduleOf(222).selectedSlot = { key: "17:00:00-19:00:00" })],
  ["day", false, (selection) => (selection.scheduleOf(222).selectedDate = { value: "2024-05-03" })],
  ["pick-up", false, (selection) => (selection.serviceModel!.pickUpAddress = "House 12")],
  ["drop-off", false, (selection) => (selection.serviceModel!.destinationAddress = "Gazipur")],
  ["route", false, (selection) => (selection.serviceModel!.categoryName = "Outside City")],
  ["kind of trip", false, (selection) => (selection.serviceModel!.name = "Full Day")],
])("with another %s it is the same trip: %s", async (_, isSame, change) => {
  await openCheckout(halfDay);
  const presenter = new CarRentalCheckoutPresenter();
  // Taken before the change. The getter puts its answer together anew on each reading, so the
  // comparison below sees the changed selection.
  const { trip } = presenter.confirmed.ordering;
  change(CarRentalDataManager.instance);
  expect(presenter.confirmed.ordering.trip === trip).toBe(isSame);
});

test("a booking that was given up and arrives after all is told of, beside the one that took its place", async () => {
  const state = await openCheckout(halfDay);
  let arrive = async () => {};
  // Holds back the first booking and lets every other request through. The wrapper removes itself
  // before it fails, so the repeated booking reaches the marketplace.
  const undo = wrapTransport((inner) => async (request) => {
    if (request.method !== "POST" || !request.url.endsWith(place)) return inner(request);
    undo();
    // Sends the held request later, as a slow network might. Its answer goes to nobody, since the
    // app has already seen a timeout.
    arrive = async () => void (await inner(request));
    throw new TransportFailure("timeout", request);
  });
  void state.placeOrder();
  expect(await shown()).toBe("We don’t know yet whether your car is booked");
  answer("repeat");
  expect(await shown()).toMatch(/^placed: \d+$/);
  // Nothing has arrived yet, so following up changes nothing on the screen. The second time, after
  // the arrival, it brings up the notice.
  await carryOn();
  expect(await shown()).toMatch(/^placed: \d+$/);
  await arrive();
  await carryOn();
  await vi.waitFor(async () => expect(await shown()).toBe("An earlier order was placed after all"));
});

const cars = "/v3/rent-a-car/cars";
/**
 * Answers the next request for cars with those named, in that order. The names are looked up in
 * the manager's list, so a checkout has to be open already.
 */
const offer = async (...names: string[]) => {
  const { carList } = CarRentalDataManager.instance;
  const listed = names.map((name) => carList.find((car) => car.name === name));
  await marketplace.fault({ path: cars, body: { code: 200, message: "", cars: listed } });
};

describe("what is shown is what is booked", () => {
  // The option is a car's place in the list: 0 is the Sedan that the tests choose, 1 the car after
  // it.
  const price = (option: number, taka: number) => marketplace.control("catalogue", { service: 2221, option: [option], price: taka });
  const [up, down, gone] = ["The price has gone up", "The price has gone down", "This car can’t be had any more"];

  // A row without a title expects no question at all: the price of another car, or a new order of
  // the list, doesn't concern the customer.
  test.each<[string, () => unknown, string | undefined, string]>([
    ["a higher price", () => price(0, 8200), up, "৳8,200"],
    ["a lower price", () => price(0, 2000), down, "৳2,000"],
    ["the price of another car", () => price(1, 9000), undefined, ""],
    ["another place in the list", () => offer("SUV", "Sedan"), undefined, ""],
    ["a car that is gone", () => offer("SUV", "Microbus"), gone, "isn’t booked"],
    ["no car at all", () => marketplace.fault({ path: cars, body: { code: 404, message: "None" } }), gone, "isn’t booked"],
  ])("%s", async (_, change, title, words) => {
    const state = await openCheckout(halfDay);
    // Changed after the checkout has opened, so the customer has seen ৳3,000 and the new offer is
    // found only when the order is placed.
    await change();
    void state.placeOrder();
    if (title) {
      expect(await shown()).toBe(title);
      expect((navigator.top!.content as any).props.message).toContain(words);
      expect(await bookings()).toBe(0);
      // A car that is gone leaves no new price to agree to, so the row ends with nothing booked.
      if (title === gone) return;
      answer(true as any);
    }
    expect(await shown()).toMatch(/^placed/);
    const { body } = (await marketplace.requests(`/v3${place}`)).at(-1)!;
    // What is sent names the car by its place in the newest list. After the offer of SUV, Sedan
    // that is 1, where the old 0 would book the SUV.
    expect(JSON.parse((body as any).services)[0].option).toEqual([CarRentalDataManager.instance.carList.findIndex(({ name }) => name === "Sedan")]);
  });

  // In the first row the code is already missing when the offers are read again. In the second
  // that reading still lists it, so its end comes to light only once the booking has been sent.
  test.each<[string, object[]]>([
    ["has ended", []],
    ["ends while it is sent", [{ path: "/orders/promotions", body: { code: 200, message: "", valid_promotions: [code] } }]],
  ])("a promo code that %s", async (_, faults) => {
    const state = await openCheckout(halfDay);
    state.selectPromotion(code as any);
    await marketplace.control("catalogue", { promo: "CAR200", ended: true });
    for (const fault of faults) await marketplace.control("faults", fault);
    void state.placeOrder();
    expect(await shown()).toBe(up);
    expect((navigator.top!.content as any).props.message).toBe(
      "Promo CAR200 no longer applies. Your order costs ৳3,000 now. It was ৳2,800 when you last saw it.",
    );
    // As many as there are faults: none when the end is noticed beforehand, one when the booking
    // had already gone out with the code.
    expect(await bookings()).toBe(faults.length);
    expect(CarRentalDataManager.instance.selectedPromotion).toBeUndefined();
  });

  test("the price is waited for as long as it takes, unless the customer turns back", async () => {
    const state = await openCheckout(halfDay);
    await marketplace.lateAnswer({ path: cars }, () => void state.placeOrder());
    await navigator.back();
    // Turning back gives up the order without a word: no sheet, no toast and nothing sent, even
    // though the price was still on its way.
    expect([await shown(), toast.current, await bookings()]).toEqual([undefined, undefined, 0]);

    // Only setTimeout is faked, so 20 seconds pass at once while the requests to the marketplace
    // run as usual.
    vi.useFakeTimers({ toFake: ["setTimeout"] });
    const late = await marketplace.lateAnswer({ path: cars }, () => void state.placeOrder());
    await vi.advanceTimersByTimeAsync(20_000);
    vi.useRealTimers();
    await late.arrived();
    expect(await shown()).toMatch(/^placed/);
  });

  const strike = "Drivers are on strike until noon.";

  // An answer with code 404 means that no car is offered, as in the table further up. These three
  // are failures instead, and must not be told as a car that is gone.
  test.each([
    ["has no answer", { status: 502, times: 3 }, "isn’t booked"],
    ["refuses, and says why", { status: 412, body: { message: strike } }, strike],
    ["refuses for a reason of its own", { body: { code: 403, message: "No entry" } }, "isn’t booked"],
  ])("nothing is sent, and no car called gone, when the service %s", async (_, fault, words) => {
    const state = await openCheckout(halfDay);
    await marketplace.fault({ path: cars, ...fault });
    // Awaited, unlike elsewhere, because no sheet opens: the call ends with a toast.
    await state.placeOrder();
    // The service's own reason is shown where it gives one with its refusal; the other two rows
    // get the general words.
    expect(toast.current?.text).toContain(words);
    expect(await bookings()).toBe(0);
  });
});
