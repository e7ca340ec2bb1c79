/*
 * Checks the home as a customer and a guest meet it: what it shows and in which order, what it
 * keeps between runs, where its buttons lead and when it asks for a rating. Each test prepares the
 * remembered user and the server's answers first and opens the app afterwards, since the home asks
 * for its data on opening. Request counts then tell a fresh answer from a remembered one, and they
 * also serve as a signal that it is time to look for something that must be absent.
 */
import { nusrat } from "local_services/seed/people.ts";
import { button, expect, gulshan, heading, tab, test } from "./app.ts";


test("the home of a customer: open business, sections and ads in their order, however late the sections come", async ({ app, page }) => {
  // The prices agree with each other: 1200 less a discount of 120 is 1080.
  const order = (job_id: number) => ({ job_id, category_name: "AC Servicing", readable_status: "Confirmed", price: 1080, original_price: 1200, discount: 120, discounted_price: 1080 });
  // The sections arrive after the orders and the due payment, which must still end up above or
  // between them in the fixed order checked below.
  await app.fault({ path: "settings-new", waitMs: 700 });
  await app.fault({ path: "/orders", times: 2, body: { code: 200, orders: [order(1), order(2), order(3)] } });
  await app.fault({ path: "due-orders", body: { code: 200, due_orders: [{ id: 1, order_id: 9001, job_id: 4, due: 1250.5 }] } });
  await app.fault({ path: "settings/review", times: 2, body: { code: 200, settings: [] } });
  await app.fault({ path: "/v1/customers/", body: { code: 200, profile: { name: null, mobile: "+8801700000000" } } });
  await app.rememberCustomer(nusrat);
  await app.open();

  await expect(page.getByText("Payment of BDT 1,250.5 is due in order ID #9001.")).toBeVisible();
  // The headings are read once, without retrying, so the last of them has to be there before the
  // list is taken.
  await expect(heading(page, "Need help?")).toBeAttached();
  const headings = await page.getByRole("heading", { level: 2 }).allTextContents();
  expect(headings).toEqual(["Payment is due!", "My Order", "Running Campaign", "Popular Near You", "Below ৳500", "Need help?"]);
  const [due] = await app.requests("due-orders");
  expect(due!.headers.authorization).toBe(`Bearer ${nusrat.jwt}`);

  // A profile without a name signs nobody out.
  await expect.poll(() => app.stored("phone")).toBe("+8801700000000");
  // The stored phone number shows that the profile has been taken in. Only then does an unchanged
  // name prove that the null in it was passed over.
  expect(await app.stored("user_name")).toBe(nusrat.name);

  await button(page, "View Order").click();
  await expect(heading(page, "Order details")).toBeVisible();
  await app.back();
  await button(page, "3 Orders More").click();
  await expect(tab(page, "Orders")).toHaveAttribute("aria-current", "page");
  // Hidden bars count too, so a second one left behind on a covered page would be noticed.
  await expect(page.getByRole("navigation", { name: "Main", includeHidden: true })).toHaveCount(1);
});

test("a home seen before is there at once and asked for once in a run", async ({ app, page }) => {
  await app.remember({ is_guest_logged_in: "true", location_data: gulshan });
  await app.open();
  await expect(heading(page, "Popular Near You")).toBeVisible();

  // The count of one further down leaves out the first opening, so it has to start afresh here.
  await app.control("reset");
  // The promise's constructor runs at once and replaces this empty function, so letGo is the real
  // release by the time it is called.
  let letGo = () => {};
  const seen = new Promise<void>((resolve) => (letGo = resolve));
  await page.route(/settings-new/, (route) => seen.then(() => route.continue()), { times: 1 });
  await page.reload();
  // The answer is still held back at this point, so the section can only come from what the
  // earlier run stored.
  await expect(heading(page, "Popular Near You")).toBeVisible();
  // The wait is set up before the release; the other way round, the response could pass unnoticed.
  await Promise.all([page.waitForResponse(/settings-new/), letGo()]);
  await tab(page, "Offers").click();
  await tab(page, "Home").click();
  await expect(heading(page, "Popular Near You")).toBeVisible();
  // Going to Offers and back must not ask again: the one request is that of the reload.
  expect(await app.requests("settings-new")).toHaveLength(1);

  await app.fault({ path: "settings-new", status: 500 });
  await Promise.all([page.waitForResponse(/settings-new/), page.reload()]);
  await expect(heading(page, "Popular Near You")).toBeVisible();
  // A failed answer must leave the stored home as it was, not just the one on the screen.
  expect(await app.stored("home_settings")).toContain("Popular Near You");
});

test("what is tapped on the home opens", async ({ app, page }) => {
  await app.rememberGuest();
  await app.open();
  await button(page, "More").click();
  await button(page, "Laundry").click();
  await expect(heading(page, /Laundry/).first()).toBeVisible();
  // The home's own buttons lie where the arrow was: the second tap isn't for them.
  await page.emulateMedia({ reducedMotion: "no-preference" });
  await button(page, "Back").dblclick();
  await page.emulateMedia({ reducedMotion: "reduce" });
  // This sheet was opened with More on the home. Seeing it again would mean that the second tap
  // had landed on that button.
  await expect(heading(page, "All Categories")).toBeHidden();

  await button(page, "See All").first().click();
  await expect(page.getByText("6 services in Popular Near You :")).toBeVisible();
  await app.back();
  await button(page, "Moving in?").click();
  await button(page, "Inside City").click();
  await expect(heading(page, "Car Rental")).toBeVisible();
});

test("the last job is rated from the home, and asked about once", async ({ app, page }) => {
  await app.rememberCustomer(nusrat);
  await app.open();
  // A locator is looked up anew at each expectation, so this one serves before and after the
  // reloads.
  const question = heading(page, "How was Nasima's service for Home Cleaning?");
  await expect(question).toBeVisible();
  await button(page, "4 stars").click();
  await expect(heading(page, "Good")).toBeVisible();
  await app.back();
  await button(page, "Close").click();

  await tab(page, "Home").click();
  // A missing question proves nothing until the home has asked again. The first request came from
  // opening the app, the second from returning to the tab.
  await expect.poll(() => app.requests("settings/review")).toHaveLength(2);
  await expect(heading(page, "My Order")).toBeVisible();
  await expect(question).toBeHidden();

  await app.open();
  await expect.poll(() => app.requests("settings/review")).toHaveLength(3);
  await expect(heading(page, "My Order")).toBeVisible();
  await expect(question).toBeHidden();
  // The next order is another matter.
  await app.control("orders", { job: 905211, until: "work_completed" });
  // Closing the question counts for that job alone: another completed job brings up its own.
  await app.open();
  await expect(heading(page, "How was Rafiq's service for AC Servicing?")).toBeVisible();
});

test("a guest is asked to sign in before the wallet opens", async ({ app, page }) => {
  await app.rememberGuest();
  await app.open();
  await button(page, /Zelvo Pay/).first().click();
  await expect(heading(page, "Sign up or login")).toBeVisible();
  await expect(heading(page, "Wallet")).toBeHidden();
});
