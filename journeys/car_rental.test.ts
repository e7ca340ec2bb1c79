/*
 * Walks through a car rental as a customer or a guest would: route, car, what is included,
 * checkout, order. Both clocks are set before the app opens, because the slots on offer depend on
 * the time. The tests then tap their way forward and bend the server's answers with faults, each
 * set before the tap whose request it is to meet. They differ in what goes wrong on the way:
 * double taps, lost answers, raised prices, passed times, missing offers, places without cars.
 * What was really sent is read from the requests that the server has received.
 */
import { nusrat } from "local_services/seed/people.ts";
import { type App, button, expect, field, heading, placeOf, says, test } from "./app.ts";

const insideCity = 222;
const outsideCity = 223;

/** On the first of May, early in the morning. */
async function openCarRental(app: App, category: number): Promise<void> {
  // The server's clock and the page's get the same moment. At 8:30 the slot from 9 to 11 is still
  // to come, and the tests count on it as the first choice.
  await app.control("clock", { now: "2024-05-01T08:30:00+06:00" });
  await app.page.clock.install({ time: "2024-05-01T08:30:00+06:00" });
  await app.open({ link: `https://www.zelvo.example/dl/sub-category/${category}` });
  await expect(heading(app.page, "Travel Route")).toBeVisible();
  await button(app.page, "Continue").click();
}

/** What comes of the next booking. Its promo code is looked up first, at an address that begins alike. */
async function faultBooking(app: App, fault: object): Promise<void> {
  // A wait of one millisecond changes nothing, but the lookup uses up this fault, so that the next
  // one is left for the order itself.
  await app.fault({ path: "/orders/promotions", waitMs: 1 });
  await app.fault({ path: `/v3/customers/${nusrat.id}/orders`, method: "POST", ...fault });
}

test("half a day inside the city: the car, what it costs, and one order however often the button is tapped", async ({ app, page }) => {
  await app.rememberCustomer(nusrat);
  await openCarRental(app, insideCity);
  await expect(page.getByRole("button", { name: "1 May Wednesday 9-11 AM" })).toBeVisible();
  await expect(page.getByRole("button", { name: "PICK-UP Gulshan 2 Gulshan 2, Dhaka 1212" })).toBeVisible();
  await button(page, "Search best deal").click();

  await expect(heading(page, "Select Car")).toBeVisible();
  await expect(page.getByText("1.2x the normal price due to high demand")).toBeVisible();
  // The price has the surcharge in it already: 2,500 x 1.2 = 3,000. The bill at the checkout takes
  // it apart.
  await expect(page.getByRole("radio", { name: "Sedan 4 Person ৳3,000" })).toBeChecked();
  // The next screen slides in, with a button at the same place: the second half of a double tap isn't for that one.
  await page.emulateMedia({ reducedMotion: "no-preference" });
  // Measured while the button stands still. The later click goes to this point and not to a
  // button, so it hits whatever is there by then.
  const place = await placeOf(button(page, "PROCEED"));
  const [x, y] = [place.x + place.width / 2, place.y + place.height / 2];
  const browser = await page.context().newCDPSession(page);
  await browser.send("Animation.enable");
  // At rate 0 the slide stays where it is put, so the second click falls into the middle of it
  // whatever the timing.
  await browser.send("Animation.setPlaybackRate", { playbackRate: 0 });
  await button(page, "PROCEED").click();
  await heading(page, "Included with pricing").waitFor();
  // Held on its way in, however slow the machine is.
  await page.evaluate(() => {
    // Three quarters of the way: an animation of 400 ms is set to 300 ms.
    for (const moving of document.getAnimations()) moving.currentTime = Number(moving.effect!.getTiming().duration) * 0.75;
  });
  await page.mouse.click(x, y);
  await browser.send("Animation.setPlaybackRate", { playbackRate: 1 });
  // The first click has gone through and the second has done nothing: one screen on, not two.
  await expect(page.getByText("Select Car")).toBeHidden();
  await expect(heading(page, "Included with pricing")).toBeVisible();
  // Nor where nothing moves.
  await page.emulateMedia({ reducedMotion: "reduce" });
  await app.back();
  await expect(heading(page, "Select Car")).toBeVisible();
  // Puts a second of page time between what was tapped before and the two taps that follow.
  await page.clock.fastForward(1000);
  // Raw taps at the old place. The next screen's PROCEED would lead on to the checkout if the
  // second tap reached it.
  for (let tap = 0; tap < 2; tap++) await page.touchscreen.tap(x, y);
  await expect(heading(page, "Included with pricing")).toBeVisible();
  await button(page, "PROCEED").click();

  await expect(heading(page, "Checkout")).toBeVisible();
  const bill = page.getByRole("region", { name: "Bill" });
  await expect(bill).toContainText("Total Bill ৳2,800");
  // The text is matched from start to end, so that the line with Total Bill isn't taken for it. It
  // must be seen without scrolling.
  await expect(page.getByRole("paragraph").filter({ hasText: /^Total৳2,800$/ })).toBeInViewport();
  // 2,500 + 500 - 200 = 2,800. Without the promo code it is 3,000.
  for (const row of ["Subtotal৳2,500", "Surcharge (1.2x)৳500", "Discount৳200"]) await expect(bill).toContainText(row);
  await button(page, "Remove promo code").click();
  await expect(bill).toContainText("Total Bill ৳3,000");
  await button(page, "Add Promo Code").click();
  await button(page, /^CAR200/).click();

  // The refusal is in the body of the answer. After it the button must be free for another try.
  await faultBooking(app, { body: { code: 400, message: "Slot full" } });
  await button(page, "Place Order").click();
  await says(page, "Slot full");
  // Two clicks in a row, of which only one may order.
  await button(page, "Place Order").dblclick();
  await expect(page.getByText("Congratulations")).toBeVisible();

  const placed = await app.requests(`/v3/customers/${nusrat.id}/orders`, "POST");
  // Requests for promotions can have the same beginning, so the ending decides.
  const orders = placed.filter(({ path }) => path.endsWith("/orders"));
  // One that was refused, and one that came of the double click.
  expect(orders).toHaveLength(2);
  // Compared as a whole, so a field too many fails as well. The services go as a string of JSON,
  // which is why a pattern checks them.
  expect(orders[1]!.body).toEqual({
    services: expect.stringMatching(/^\[\{"category_id":222,.*"destination_address":null,"id":2221,.*"radius":1\},"quantity":1,"option":\[0\]\}\]$/),
    ...{ location: 4, address: "Gulshan", name: nusrat.name, mobile: nusrat.mobile, date: "2024-05-01", time: "09:00:00-11:00:00" },
    ...{ partner: 0, remember_token: nusrat.rememberToken, sales_channel: "App", payment_method: "cod", voucher: 40 },
  });
});

test("a trip out of the city needs both points; each can be changed alone", async ({ app, page }) => {
  await app.rememberGuest();
  await openCarRental(app, outsideCity);
  await expect(page.getByText("Gulshan 2", { exact: true })).toBeVisible();
  // Only the pick-up point is filled in beforehand, so the search stops with a message.
  await button(page, "Search best deal").click();
  await says(page, "Select your drop-off address");

  await page.getByText("Where to go?").click();
  const dropOff = field(page, "Enter drop off location");
  await expect(dropOff).toBeFocused();
  const pickup = field(page, "Enter pickup location");
  // Moves to the pick-up field while the drop-off is still empty, so that the map has to know
  // which of the two it serves.
  await pickup.click();
  await button(page, "Set location on map").click();
  await expect(field(page, "Address")).toHaveValue(/Gulshan/);
  await button(page, "Set Location").click();
  // The point was for the field in use, though the other one is still empty.
  await expect(dropOff).toBeFocused();
  // All at once, as pasted or swiped.
  await dropOff.fill("Sylhet");
  await page.getByRole("button", { name: "Sylhet Bangladesh" }).click();
  await expect(page.getByRole("button", { name: /DROP-OFF Sylhet/ })).toBeVisible();

  await page.getByRole("button", { name: /DROP-OFF Sylhet/ }).click();
  // Holds for one request: the search for Uttara fails, and the same search succeeds with Try
  // Again.
  await app.fault({ path: "/search/places", status: 500 });
  await pickup.fill("Uttara");
  await expect(button(page, "Try Again")).toBeVisible();
  // It was the other place that couldn't be searched.
  await dropOff.click();
  await expect(button(page, "Try Again")).toBeHidden();
  await pickup.click();
  await button(page, "Try Again").click();
  await expect(page.getByRole("button", { name: "Uttara Sector 9 Dhaka" })).toBeVisible();
  // Two searches close together. What is offered in the end must belong to Banani, the later text.
  await pickup.fill("Ban");
  await pickup.fill("Banani");
  await dropOff.fill("Sylhe");
  await page.getByRole("button", { name: "Sylhet Bangladesh" }).click();
  // The other place was only typed: it is still to be chosen.
  await expect(pickup).toBeFocused();
  await page.getByRole("button", { name: "Banani Dhaka" }).click();
  // One pattern for both points, so neither may have been lost when the other was chosen.
  await expect(page.getByRole("button", { name: /PICK-UP Banani .*DROP-OFF Sylhet/ })).toBeVisible();

  await button(page, "Search best deal").click();
  await page.getByRole("radio", { name: "SUV" }).click();
  await expect(page.getByText("1.125x the normal price due to high demand")).toBeVisible();
  await button(page, "PROCEED").click();
  await expect(page.getByText("Banani - Sylhet")).toBeVisible();
  await button(page, "PROCEED").click();

  // Whoever signs in now goes on with the trip as it was.
  await app.signInByPhone(nusrat.mobile.slice(3));
  await button(page, "PROCEED").click();
  await expect(heading(page, "Checkout")).toBeVisible();
  await expect(page.getByRole("region", { name: "Schedule" })).toContainText("01MayWednesday9:00 AM-11:00 AM");
  await expect(page.getByRole("region", { name: "Pick & Drop Address" })).toContainText("Sylhet");

  // The car is booked, but the answer is lost, and for a while the orders can't be read.
  const place = `/v3/customers/${nusrat.id}/orders`;
  // The app knows what was there before.
  await expect.poll(() => app.requests(`GET /marketplace/v2/customers/${nusrat.id}/orders`)).not.toHaveLength(0);
  // Set only after the orders have been read once, as the faults would spoil that first reading
  // too.
  await faultBooking(app, { status: 502, afterwards: true });
  // So many times that the app can't find the order by looking again, until the faults are
  // deleted.
  await app.fault({ path: `/v2/customers/${nusrat.id}/orders`, status: 502, times: 99 });
  await button(page, "Place Order").click();
  await expect(heading(page, "We don’t know yet whether your car is booked")).toBeVisible({ timeout: 10_000 });
  await app.call("DELETE", "/_control/faults");
  // Whatever they say, it is found by then.
  await button(page, "Order again").click();
  await expect(page.getByText("Congratulations")).toBeVisible();
  await button(page, "View orders").click();
  await expect(heading(page, "Order Details")).toBeVisible();
  // Order again has found the first booking and sent no second one.
  expect((await app.requests(place, "POST")).filter(({ path }) => path.endsWith("/orders"))).toHaveLength(1);
});

test("a car costs what was agreed to, and a booking that nobody has answered for comes up before another", async ({ app, page }) => {
  await app.rememberCustomer(nusrat);
  await openCarRental(app, insideCity);
  // Goes from the list of cars to the checkout. Listening for the orders starts before the tap
  // that causes the reading, or a quick answer would be missed.
  const toCheckout = async () => {
    await button(page, "PROCEED").click();
    await expect(heading(page, "Included with pricing")).toBeVisible();
    // The app learns what was there before.
    const read = page.waitForResponse(/v2\/customers\/\d+\/orders\?/);
    await button(page, "PROCEED").click();
    await expect(heading(page, "Checkout")).toBeVisible();
    // Without this wait, faults set right afterwards could meet the first reading of the orders.
    await read;
  };
  await button(page, "Search best deal").click();
  await toCheckout();
  // Raised behind the app's back, after it has shown the old price.
  await app.control("catalogue", { service: 2221, option: [0], price: 4200 });
  await button(page, "Place Order").click();
  await expect(heading(page, "The price has gone up")).toBeVisible();
  await button(page, "Not now").click();
  // No order was placed, yet the bill has the new price: 4,200 - 200 = 4,000.
  await expect(page.getByRole("region", { name: "Bill" })).toContainText("Total Bill ৳4,000");
  await button(page, "Back").click();
  await expect(page.getByRole("radio", { name: "Sedan 4 Person ৳4,200" })).toBeChecked();
  await toCheckout();

  await faultBooking(app, { status: 502, afterwards: true });
  await app.fault({ path: `/v2/customers/${nusrat.id}/orders`, status: 502, times: 99 });
  await button(page, "Place Order").click();
  await expect(heading(page, "We don’t know yet whether your car is booked")).toBeVisible({ timeout: 10_000 });
  await button(page, "Close").click();
  // Another time makes it another booking, so the app has to settle the earlier one before it
  // sends this.
  await button(page, "Change Schedule").click();
  await page.getByRole("radio", { name: "5 pm - 7 pm" }).click();
  await button(page, "Continue").click();
  await expect(page.getByRole("region", { name: "Schedule" })).toContainText("5:00 PM-7:00 PM");
  await button(page, "Place Order").click();
  await expect(heading(page, "We don’t know yet whether your earlier car is booked")).toBeVisible({ timeout: 10_000 });
  await app.call("DELETE", "/_control/faults");
  // With the faults gone the earlier booking is found, and the customer decides what becomes of
  // the new one.
  await button(page, "Check again").click();
  await expect(heading(page, "You have booked a car already")).toBeVisible();
  await button(page, "Keep that one").click();
  await expect(heading(page, "Order Details")).toBeVisible();
});

test("the chosen car stays chosen, wherever it stands in the list after its price was read anew, and for the next search", async ({ app, page }) => {
  await app.rememberCustomer(nusrat);
  await openCarRental(app, insideCity);
  await button(page, "Search best deal").click();
  await page.getByRole("radio", { name: /^Microbus/ }).click();
  await button(page, "PROCEED").click();
  await expect(heading(page, "Included with pricing")).toBeVisible();
  await button(page, "PROCEED").click();
  // The chosen Microbus comes first here, at a price that differs from the one agreed to. If the
  // app kept a position instead of the car, another one could end up checked.
  const cars = [["Microbus", "10"], ["SUV", "6"], ["Sedan", "4"]].map(([name, number_of_seats]) => ({ name, number_of_seats, discounted_price: 9999 }));
  await app.fault({ path: "/v3/rent-a-car/cars", body: { code: 200, message: "", cars } });
  // Reads the cars anew and meets the list above, hence the question that is declined next.
  await button(page, "Place Order").click();
  await button(page, "Not now").click();
  await button(page, "Back").click();
  await expect(page.getByRole("radio", { name: "Microbus 10 Person ৳9,999" })).toBeChecked();

  await button(page, "Back").click();
  await button(page, "Search best deal").click();
  // No price in the pattern: this list comes from a new search, and only the car has to be the
  // same.
  await expect(page.getByRole("radio", { name: /^Microbus/ })).toBeChecked();
});

test("offers that can't be loaded are missing only with the customer's word", async ({ app, page }) => {
  await app.rememberCustomer(nusrat);
  await openCarRental(app, insideCity);
  await button(page, "Search best deal").click();
  await button(page, "PROCEED").click();
  await expect(heading(page, "Included with pricing")).toBeVisible();
  // Lasts for one request, so it is set anew before each step that should fail.
  const loseOffers = () => app.fault({ path: "/orders/promotions", status: 503 });
  await loseOffers();
  await button(page, "PROCEED").click();
  await button(page, "Try Again").click();
  const bill = page.getByRole("region", { name: "Bill" });
  // The second try has brought the discount: 3,000 - 200.
  await expect(bill).toContainText("Total Bill ৳2,800");

  const moveTo = async (slot: string) => {
    await loseOffers();
    await button(page, "Change Schedule").click();
    await page.getByRole("radio", { name: slot }).click();
    await button(page, "Continue").click();
  };
  await moveTo("5 pm - 7 pm");
  // Whoever closes the question has agreed to nothing, so the old time stays.
  await button(page, "Close").click();
  await button(page, "Back").click();
  await expect(page.getByRole("region", { name: "Schedule" })).toContainText("9:00 AM-11:00 AM");
  await moveTo("5 pm - 7 pm");
  await button(page, "Continue without offers").click();
  await expect(page.getByRole("region", { name: "Schedule" })).toContainText("5:00 PM-7:00 PM");
  // The new time is taken, and the 200 off are gone.
  await expect(bill).toContainText("Total Bill ৳3,000");
});

test("a pick-up time that has passed overnight gives way to one that can be had, wherever the customer was", async ({ app, page }) => {
  const sleepUntil = async (now: string) => {
    await app.control("clock", { now });
    // Changes the time without running any timers, as if the phone had slept. The event below is
    // what the app wakes up to.
    await page.clock.setSystemTime(now);
    await page.evaluate(() => document.dispatchEvent(new Event("visibilitychange")));
  };
  await app.rememberCustomer(nusrat);
  await openCarRental(app, insideCity);
  await expect(page.getByRole("button", { name: "1 May Wednesday 9-11 AM" })).toBeVisible();
  // At 12:30 the morning slot is over, and the next one to be had is 1 to 3.
  await sleepUntil("2024-05-02T12:30:00+06:00");
  await expect(page.getByRole("button", { name: "2 May Thursday 1-3 PM" })).toBeVisible();

  await button(page, "Search best deal").click();
  await expect(heading(page, "Select Car")).toBeVisible();
  // This time a car has been searched for already, with a slot that is over by now.
  await sleepUntil("2024-05-03T12:30:00+06:00");
  await button(page, "PROCEED").click();
  await button(page, "PROCEED").click();
  await says(page, "Your pick-up time has passed. Please choose another.");
  await expect(page.getByRole("radio", { name: "Today 03" })).toBeChecked();
  // Still listed though it has passed, so the tap gets an explanation instead of a choice.
  await page.getByRole("radio", { name: "9 am - 11 am" }).click();
  await says(page, "This time has passed. Please choose another.");
  await page.getByRole("radio", { name: "5 pm - 7 pm" }).click();
  await button(page, "Continue").click();
  await button(page, "PROCEED").click();
  await expect(page.getByRole("region", { name: "Schedule" })).toContainText("03MayFriday5:00 PM-7:00 PM");

  // The third night falls on the checkout. Place Order leads to the times, and a new choice leads
  // back to the same checkout.
  await sleepUntil("2024-05-04T12:30:00+06:00");
  await button(page, "Place Order").click();
  await says(page, "Your pick-up time has passed. Please choose another.");
  await page.getByRole("radio", { name: "1 pm - 3 pm" }).click();
  await button(page, "Continue").click();
  await expect(page.getByRole("region", { name: "Schedule" })).toContainText("04MaySaturday1:00 PM-3:00 PM");
  await button(page, "Place Order").click();
  await expect(page.getByText("Congratulations")).toBeVisible();
});

test("where no car drives, the app says why and what to do", async ({ app, page }) => {
  await app.rememberGuest();
  // Set before the app opens, because the times are loaded on the way in.
  await app.fault({ path: "/v2/times", status: 503 });
  await openCarRental(app, insideCity);
  const cars = "/v3/rent-a-car/cars";
  // Prepares the next answer about cars and then asks for it, in this order. Each search below
  // starts from the route screen, so every case has to find its way back there first.
  const search = async (body: object) => {
    await app.fault({ path: cars, body });
    await button(page, "Search best deal").click();
  };
  await says(page, "Service Unavailable");

  // The times are asked for again. A guest has no promotions to be worked out for another time.
  await button(page, "Change PICK-UP Schedule").click();
  await expect(page.getByRole("radio", { name: "9 am - 11 am" })).toBeChecked();
  await page.getByRole("radio", { name: "5 pm - 7 pm" }).click();
  await button(page, "Continue").click();
  await expect(page.getByRole("button", { name: "1 May Wednesday 5-7 PM" })).toBeVisible();

  // A success with an empty list gets a page of its own, and no way on to the checkout.
  await search({ code: 200, message: "Successful", cars: [] });
  await expect(heading(page, "All cars are engaged now!")).toBeVisible();
  await expect(button(page, "PROCEED")).toBeHidden();
  await button(page, "Back to Home").click();
  // Here the server's message goes to the customer as it is. The codes 701 and 700 below come with
  // an empty message, and the app brings its own words and buttons.
  await search({ code: 500, message: "The fleet is being counted" });
  await says(page, "The fleet is being counted");
  await search({ code: 701, message: "" });
  await expect(heading(page, "We are not here yet!")).toBeVisible();
  await button(page, "Try Another Location").click();
  await search({ code: 700, message: "" });
  await button(page, "Try Outside City").click();
  await expect(page.getByText("Where to go?")).toBeVisible();
  // The other route has times of its own.
  await expect(page.getByRole("button", { name: "1 May Wednesday 9-11 AM" })).toBeVisible();
});
