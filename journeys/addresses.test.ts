/*
 * Plays whole journeys around addresses in a browser: finding a place on the map or by search,
 * filling in the form, and choosing, changing or deleting what is saved. Each test prepares a
 * customer or guest through the app fixture before it opens the app. The small helpers find rows
 * and move or await the pin. Checks look at the page and, where it matters, at the requests or the
 * stored data behind it.
 */
import type { Page } from "@playwright/test";
import { nusrat, tanvir } from "local_services/seed/people.ts";
import { type App, button, expect, field, heading, placeOf, says, tab, test } from "./app.ts";

/**
 * Matches the text anywhere in a row, so a name must not also occur in the address of another row.
 */
const row = (page: Page, name: string) => page.getByRole("listitem").filter({ hasText: name });
const map = (page: Page) => page.getByRole("application", { name: "Map" });

/** Waits until the pin has an address. */
const placed = async (page: Page): Promise<string> => {
  // The field is read once and without retries, so the wait for the button has to come first.
  await expect(button(page, "Set Location")).toBeVisible();
  return field(page, "Address").inputValue();
};

/**
 * Drags from the middle of the map by the given pixels: -60 and 80 end 60 to the left of it and 80
 * below.
 */
async function drag(page: Page, right: number, down: number): Promise<void> {
  // Hovering scrolls the map into view and puts the pointer on its middle, so the box is measured
  // afterwards and the press starts there.
  await map(page).hover();
  const { x, y, width, height } = (await map(page).boundingBox())!;
  await page.mouse.down();
  // Several moves on the way make this a drag and not one jump.
  await page.mouse.move(x + width / 2 + right, y + height / 2 + down, { steps: 4 });
  await page.mouse.up();
}

/** Nusrat, without being asked how her last service was. */
async function openForNusrat(app: App): Promise<void> {
  await app.rememberCustomer(nusrat);
  // The failing answer is what keeps the question away; nine times leaves room for repeated
  // requests. It is set before the app opens.
  await app.fault({ path: "/settings/review", status: 500, times: 9 });
  await app.open();
}

test("a second tap on what opens the map leaves the pin where it is", async ({ app, page }) => {
  await app.fillCart({ customer_id: nusrat.id });
  await openForNusrat(app);
  await tab(page, "Cart").click();
  await page.getByRole("button", { name: /^Nusrat Jahan / }).click();
  const { x, y, width, height } = await placeOf(button(page, "Add new address"));
  // Taps a spot on the screen and not the button: the second tap has to land on the map that now
  // lies there, where a locator would look for the button again.
  const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2);
  await tap();
  await expect(map(page)).toBeVisible();
  await tap();
  const address = await placed(page);
  // A map tells a tap from a double tap after a while.
  await page.waitForTimeout(1000);
  expect(await placed(page)).toBe(address);
});

test("a first order: the customer finds the house on the map and names it", async ({ app, page }) => {
  await app.rememberCustomer(tanvir);
  await app.fillCart({ customer_id: tanvir.id });
  await app.open();
  await tab(page, "Cart").click();

  const before = await placed(page);
  expect(before).toContain("Gulshan 2");
  await drag(page, -60, 80);
  // The change has to be awaited first, or placed could return at once with the address from
  // before the drag.
  await expect(field(page, "Address")).not.toHaveValue(before);
  const address = await placed(page);
  await button(page, "Set Location").click();

  await expect(heading(page, "Delivery Address")).toBeVisible();
  const [check] = await app.requests("/locations/current");
  // The query carries lists as text, hence "[12]" and not the number 12.
  expect(check!.query).toMatchObject({ service: "[12]", category: "[7]" });
  await expect(page.getByText(address)).toBeVisible();
  // After the drag the form already has a house number, which must be emptied for the required
  // field to complain.
  await field(page, "House No.").fill("");
  await button(page, "Continue").click();
  await says(page, "You must have to fill required fields");
  await expect(field(page, "House No.")).toHaveAccessibleDescription("Please enter a value");
  await field(page, "House No.").fill("7/A");
  await page.getByRole("checkbox", { name: "Save this address" }).click();
  await page.getByRole("radio", { name: "Office" }).click();
  await button(page, "Continue").click();

  await expect(heading(page, "My cart (1)")).toBeVisible();
  // Replaces everything from House up to the next comma: "House 12, Road 5" becomes "House 7/A,
  // Road 5".
  const corrected = address.replace(/House [^,]+/, "House 7/A");
  await expect(page.getByText(corrected)).toBeVisible();
  const [saved] = await app.requests("/delivery-addresses", "POST");
  // The area is the last part but one: "House 12, Gulshan 2, Dhaka 1212" gives "Gulshan 2".
  expect(saved!.body).toMatchObject({ address: corrected, name: "Office", is_save: 1, house_no: "7/A", area: address.split(", ").at(-2) });
  // The filled form doesn't wait behind the checkout to be saved once more.
  await app.back();
  await expect(tab(page, "Cart")).toBeVisible();
});

test("whoever leaves the pin where the app has put it gets nobody's house", async ({ app, page }) => {
  await app.rememberCustomer(tanvir);
  await app.fillCart({ customer_id: tanvir.id });
  await app.open();
  await tab(page, "Cart").click();
  await button(page, "Set Location").click();
  await expect(field(page, "Area")).toHaveValue("Gulshan 2");
  // Unlike after a drag, only the area is taken over here; a house number filled in now would be a
  // stranger's.
  for (const part of ["House No.", "Road"]) await expect(field(page, part)).toHaveValue("");
  await button(page, "Continue").click();
  await says(page, "You must have to fill required fields");
  await field(page, "House No.").fill("7/A");
  await button(page, "Continue").click();
  // The road was left empty, and the address closes up without a gap or a double comma.
  await expect(page.getByText("House 7/A, Gulshan 2, Dhaka 1212")).toBeVisible();
});

test("the pin decides where an order goes, and who names another area there is asked which is right", async ({ app, page }) => {
  await app.rememberCustomer(tanvir);
  await app.fillCart({ customer_id: tanvir.id });
  await app.open();
  await tab(page, "Cart").click();
  await field(page, "Address").fill("House 12, Road 5, Mohammadpur");
  await says(page, "We can’t find “House 12, Road 5, Mohammadpur”");
  // A text that found nothing leaves no place to set, so this tap is refused until the drag gives
  // the pin one.
  await button(page, "Set Location").click();
  await says(page, "Please choose a location");
  await drag(page, -60, 80);
  await expect(field(page, "Address")).toHaveValue(/Dhaka/);
  const address = await placed(page);
  await button(page, "Set Location").click();

  await field(page, "Flat No.").fill("9C");
  await field(page, "Area").fill("Kalachandpur");
  const isAsked = (at: string) => expect(page.getByText(`It is at ${at}, and you wrote “Kalachandpur”. We go by the pin.`)).toBeVisible();
  // Goes from the form back to the map by way of the question. It expects the first address in the
  // question each time, so it can be used only while the form still holds that place.
  const movePin = async () => {
    await button(page, "Continue").click();
    await isAsked(address);
    await button(page, "Move the pin").click();
    await placed(page);
  };
  await movePin();
  await button(page, "Skip Map").click();
  // Runs inside the page, where the simulated phone collects the events, and takes the first one
  // of this name.
  const skipped = await page.evaluate(() => (window as any).phone.analytics.events.find(({ event }: any) => event === "skip_map"));
  expect(skipped.properties.medium).toBe("from SaveAddress");
  // Skipping the map leads back to the form with what was typed still in it.
  await expect(field(page, "Area")).toHaveValue("Kalachandpur");
  // What is pointed out must have the cart's services, too.
  await movePin();
  await field(page, "Address").fill("Khilgaon");
  await button(page, /^Khilgaon/).first().click();
  await expect(field(page, "Address")).toHaveValue(/Khilgaon/);
  await button(page, "Set Location").click();
  await expect(page.getByText("Deep Clean is not available in selected location")).toBeVisible();
  await button(page, "Close").last().click();
  // The question has come up twice and a place was refused, and none of this may have saved
  // anything.
  expect(await app.requests("/delivery-addresses", "POST")).toHaveLength(0);

  // The house there, and not the one of the old pin.
  await movePin();
  await drag(page, 40, 60);
  await expect(field(page, "Address")).not.toHaveValue(address);
  const moved = await placed(page);
  // The last reverse lookup belongs to the address now shown. Its coordinates are what the saved
  // address must carry, so they are read before anything else can look up another place.
  const { lat, lng } = (await app.requests("/geo/geocode/reverse")).at(-1)!.query;
  await button(page, "Set Location").click();
  // Kalachandpur isn't there, either.
  await isAsked(moved);
  expect(await app.requests("/delivery-addresses", "POST")).toHaveLength(0);
  await button(page, "Yes, it is").click();
  // The lookahead inserts without removing anything: "House 5, Gulshan 2, Dhaka 1212" becomes
  // "Flat 9C, House 5, Gulshan 2, Kalachandpur, Dhaka 1212".
  const written = `Flat 9C, ${moved.replace(/(?=, Dhaka)/, ", Kalachandpur")}`;
  await expect(page.getByText(written)).toBeVisible();
  const [saved] = await app.requests("/delivery-addresses", "POST");
  // Query values are text while the body holds numbers, hence the conversion. The area is the one
  // the customer insisted on, the coordinates are the pin's.
  expect(saved!.body).toMatchObject({ address: written, area: "Kalachandpur", lat: Number(lat), lng: Number(lng) });
});

test("a first order without the map: back from the checkout lies the shell, not the search", async ({ app, page }) => {
  await app.rememberCustomer(tanvir);
  await app.fillCart({ customer_id: tanvir.id });
  await app.open();
  await tab(page, "Cart").click();
  await button(page, "Skip Map").click();
  await button(page, "Set on map").click();
  await button(page, "Skip Map").click();
  // Hidden headings count too, so this shows that going to the map and back hasn't stacked a
  // second search screen.
  await expect(page.getByRole("heading", { name: "Choose Your Location", includeHidden: true })).toHaveCount(1);
  await button(page, "Search for a destination").click();
  await page.getByRole("textbox").last().fill("Dhanmondi");
  await page.getByRole("button", { name: /Dhanmondi/ }).first().click();
  await expect(heading(page, "Delivery Address")).toBeVisible();
  // Of a neighbourhood nobody's house is meant.
  await expect(field(page, "House No.")).toHaveValue("");
  await field(page, "House No.").fill("7/A");
  await field(page, "Area").fill("Dhanmondi");
  await button(page, "Continue").click();
  await expect(heading(page, "My cart (1)")).toBeVisible();
  await app.back();
  await expect(tab(page, "Cart")).toBeVisible();
});

test("who takes an address from the full list finds the shell behind the checkout, too", async ({ app, page }) => {
  await app.fillCart({ customer_id: nusrat.id });
  const path = `/marketplace/v2/customers/${nusrat.id}/delivery-addresses`;
  const book = await app.get(`${path}?remember_token=${nusrat.rememberToken}`);
  // Copies each address and leaves open whether it is valid, so that no answer of the filter
  // settles the choice.
  const unsure = book.addresses.map((address: object) => ({ ...address, is_valid: null }));
  // A fault can also serve a success: status 200 with the altered book in place of the usual
  // answer.
  await app.fault({ path: `${path}/filter`, status: 200, body: { ...book, addresses: unsure }, times: 9 });
  await openForNusrat(app);
  await tab(page, "Cart").click();
  await button(page, "More Saved Address").click();
  await page.getByRole("button", { name: /^Gym/ }).click();
  await expect(heading(page, "My cart (1)")).toBeVisible();
  await app.back();
  await expect(tab(page, "Cart")).toBeVisible();
});

test("an order for somebody else, to one of the saved addresses, wherever the customer looks meanwhile", async ({ app, page }) => {
  await app.fillCart({ customer_id: nusrat.id });
  await openForNusrat(app);
  await page.getByRole("button", { name: /^Location/ }).click();
  await page.getByRole("button", { name: /^Home/ }).click();
  await expect(page.getByRole("button", { name: "Location: Home" })).toBeVisible();
  await tab(page, "Cart").click();
  await expect(heading(page, "My cart (1)")).toBeVisible();
  await page.getByRole("button", { name: /^Nusrat Jahan .* Gulshan 2/ }).click();
  await expect(heading(page, "Delivery Address")).toBeVisible();
  await expect(page.getByText("For Me", { exact: true })).toBeVisible();

  await button(page, "For Me").click();
  // Sets what the simulated phone answers about contacts. It refuses first, to show that the
  // customer can ask again, and grants the second time.
  await page.evaluate(() => ((globalThis as any).phone.contacts.answer = "denied"));
  await button(page, "Allow contact access").click();
  await button(page, "Deny").click();
  await page.evaluate(() => ((globalThis as any).phone.contacts.answer = "granted"));
  await button(page, "Allow contact access").click();
  await page.getByRole("dialog", { name: "Choose a contact" }).getByText("Imran Kabir").click();
  await expect(page.getByText("For Imran Kabir", { exact: true })).toBeVisible();
  await expect(page.getByText("+8801921730045", { exact: true })).toBeVisible();
  await button(page, "More Saved Address").click();
  await expect(heading(page, "All Saved Addresses")).toBeVisible();
  await app.back();
  await page.getByRole("button", { name: /^Imran Kabir .* Gulshan 2/ }).click();

  await page.getByRole("radio", { name: "Ammu’s place" }).click();
  await button(page, "Continue").click();
  await expect(heading(page, "My cart (1)")).toBeVisible();
  // The plus and the brackets are escaped because the name is a pattern. It ties the recipient to
  // the address, and is checked again after the detour below.
  const chosen = page.getByRole("button", { name: /^Imran Kabir \(\+8801921730045\) .* Dhanmondi/ });
  await expect(chosen).toBeVisible();

  // Opens the app anew at another service and then looks at the location, neither of which may
  // change whom the order is for or where it goes.
  await app.open({ link: "https://zelvo.example/sub-category/222" });
  await expect(heading(page, "Car Rental")).toBeVisible();
  await button(page, "Close").click();
  await button(page, "Back").click();
  await page.getByRole("button", { name: "Location: Home" }).click();
  await expect(heading(page, "Choose Your Location")).toBeVisible();
  await app.back();
  await tab(page, "Cart").click();
  await expect(chosen).toBeVisible();
  await button(page, "Check out").click();
  await page.getByRole("radio", { name: /Cash/ }).click();
  await button(page, "Confirm order").click();
  await expect(heading(page, "Congratulations")).toBeVisible();
  const me = `/marketplace/v2/customers/${nusrat.id}`;
  const { orders } = await app.get(`${me}/orders?remember_token=${nusrat.rememberToken}`);
  // The order only names its job, so the recipient and the address name are checked on the job
  // itself, as the server keeps it.
  const { job } = await app.get(`${me}/jobs/${orders[0].job_id}?remember_token=${nusrat.rememberToken}`);
  expect(job).toMatchObject({ customer_identity: "Imran Kabir", delivery_name: "Ammu’s place" });
});

test("saved addresses: changed, deleted, and kept when the deletion fails", async ({ app, page, context }) => {
  await openForNusrat(app);
  await tab(page, "Menu").click();
  await button(page, "Saved Addresses").click();
  // Given a list, toContainText asks for these rows in this order, but would let further rows
  // pass.
  await expect(page.getByRole("listitem")).toContainText(["Home", "Office", "Gym", "Ammu’s place"]);

  await context.setOffline(true);
  await row(page, "Gym").getByRole("button", { name: "Delete" }).click();
  await says(page, "Internet Connection Unavailable");
  await expect(row(page, "Gym")).toBeVisible();
  await context.setOffline(false);

  // Without times the fault hits a single request, so the same tap succeeds the next time.
  await app.fault({ method: "DELETE", path: "/delivery-addresses", status: 500 });
  await row(page, "Gym").getByRole("button", { name: "Delete" }).click();
  await says(page, "An Error Has Occurred!");
  await expect(row(page, "Gym")).toBeVisible();
  await row(page, "Gym").getByRole("button", { name: "Delete" }).click();
  await expect(row(page, "Gym")).toBeHidden();

  await page.getByText("Office", { exact: true }).click();
  await page.getByRole("button", { name: /Change the place/ }).click();
  await field(page, "Address").fill("Road 11, Banani");
  await page.getByRole("button", { name: "Road 11 Banani, Dhaka" }).click();
  // Nothing can be set before the map has arrived there.
  await button(page, "Set Location").click();
  // The new place refills the form: its road comes in and the old flat goes, while the name
  // Office, which doesn't depend on the place, stays.
  await expect(field(page, "Road")).toHaveValue("11");
  await expect(field(page, "Flat No.")).toHaveValue("");
  await expect(page.getByRole("radio", { name: "Office" })).toBeChecked();
  await field(page, "House No.").fill("9");
  await field(page, "Area").fill("Kakoli");
  await button(page, "Update").click();
  await expect(page.getByText("you wrote “Kakoli”. We go by the pin.")).toBeVisible();
  await button(page, "Yes, it is").click();
  await expect(row(page, "Office")).toContainText("House 9, Road 11, Banani, Kakoli");
});

test("a home that another phone has moved: the order, the open list and the home itself are those of the new place", async ({ app, page }) => {
  const { id, name, mobile, rememberToken, jwt } = nusrat;
  // The home as this phone remembers it, with the id of the saved address, by which the later
  // change can be matched.
  const home = { latitude: 23.7962, longitude: 90.4106, addressId: 50_127, address: "House 61, Road 12, Gulshan 2", name: "Home", locationId: 4 };
  const account = { is_logged_in: "true", user_id: String(id), user_name: name!, phone: mobile, remember: rememberToken, jwt };
  // The storage holds text, so the location goes in as JSON and the flag as "true".
  await app.remember({ ...account, location_data: JSON.stringify(home) });
  await app.fault({ path: "/settings/review", status: 500, times: 9 });
  await app.fillCart({ customer_id: id });
  await app.open({ link: "https://www.zelvo.example/dl/sub-category/7" });
  const card = page.getByRole("article", { name: "Deep Clean", exact: true });
  await expect(card.getByRole("group", { name: "Quantity" })).toContainText("2");

  const moved = { name: "Home", address: "House 3, Road 5, Dhanmondi", house_no: "3", road_no: "5", area: "Dhanmondi", lat: 23.7468, lng: 90.3731 };
  // Changes the address directly on the server, as another phone would, while the app is open with
  // the old one.
  await app.call("POST", `/marketplace/v2/customers/${id}/delivery-addresses/50127`, { remember_token: rememberToken, ...moved });
  await app.control("catalogue", { service: 12, price: 980 });
  // From here on the new place and price must show: in the cart first, then on the open list, then
  // on the home.
  await button(page, /^View cart/).click();
  await expect(button(page, /^Nusrat Jahan/)).toContainText("Dhanmondi");
  // Two pieces at the new price: 2 * 980 = 1,960.
  await expect(page.getByText("৳1,960").first()).toBeVisible();
  await app.back();
  await card.getByRole("button", { name: "Increase" }).click();
  await expect(card.getByRole("group", { name: "Quantity" })).toContainText("3");
  await expect(card).toContainText("৳980");
  await app.back();
  await expect(page.getByRole("button", { name: "Location: Home" })).toContainText("Dhanmondi");
});

test("a guest whose sign-in fails can try again, and then sees the saved addresses", async ({ app, page }) => {
  await app.rememberGuest();
  await app.open();
  await tab(page, "Menu").click();
  await button(page, "Saved Addresses").click();
  await button(page, "Login Now").click();
  // Fails one sign-in only; the second attempt below goes through.
  await app.fault({ path: "/login/gmail", status: 500 });
  await page.getByRole("button", { name: /Google/ }).click();
  await page.getByRole("dialog", { name: "Choose a Google account" }).getByText("Nusrat Jahan").click();
  await expect(button(page, "Login Now")).toBeVisible();
  await button(page, "Login Now").click();
  await page.getByRole("button", { name: /Google/ }).click();
  await page.getByRole("dialog", { name: "Choose a Google account" }).getByText("Nusrat Jahan").click();
  // The sign-in ends at the addresses asked for before it, not at the start of the app.
  await expect(row(page, "Ammu’s place")).toBeVisible();
});

test("a home location by search is remembered; one that isn't served says so", async ({ app, page }) => {
  await app.rememberGuest();
  await app.open();
  await page.getByRole("button", { name: /^Location/ }).click();
  await button(page, "Search for a destination").click();
  // Typed key by key, unlike fill, so that the count below can show that nine letters don't lead
  // to nine searches.
  await field(page, "Address").pressSequentially("Uttarkhan");
  await page.getByRole("button", { name: "Uttarkhan Dhaka", exact: true }).click();
  await expect(heading(page, "We are not here yet!")).toBeVisible();
  await button(page, "Search another location").click();
  expect(await app.requests("/search/places")).toHaveLength(2);

  await button(page, "Clear").click();
  await field(page, "Address").fill("Dhanmondi Ground");
  await page.getByRole("button", { name: /^Dhanmondi Ground/ }).click();
  await expect(page.getByRole("button", { name: "Location: Dhanmondi Ground" })).toBeVisible();
  // A place found by search is none of the saved addresses, so its address id is null.
  expect(JSON.parse((await app.stored("location_data"))!)).toMatchObject({ name: "Dhanmondi Ground", locationId: 1, addressId: null });

  await page.getByRole("button", { name: /^Location/ }).click();
  await expect(heading(page, "Recent Search")).toBeVisible();
  await expect(page.getByRole("button", { name: /^Dhanmondi Ground/ })).toBeVisible();
});

test("a newcomer takes the place where the phone is, or goes on without", async ({ app, page, context }) => {
  await app.remember({ is_guest_logged_in: "true" });
  await context.grantPermissions(["geolocation"]);
  // The same coordinates as those of the moved home above, which lie in Dhanmondi.
  await context.setGeolocation({ latitude: 23.7468, longitude: 90.3731 });
  await app.open();
  const reverse = "/geo/geocode/reverse";
  // The first lookup never gets an answer, which leaves the app waiting until the customer gives
  // up.
  await app.fault({ path: reverse, fail: "hang" });
  await button(page, "My current location").click();
  // The request must be under way before going back, or there would be nothing to abandon.
  await expect.poll(() => app.requests(reverse)).toHaveLength(1);
  await app.back();
  // The abandoned lookup must not block a new one, which is answered this time.
  await button(page, "My current location").click();
  await expect(page.getByRole("button", { name: "Location: Dhanmondi" })).toBeVisible();
  await app.back();
  // Nothing is left to go back to, so the first press only warns.
  await says(page, "Press again to exit the program");
});
