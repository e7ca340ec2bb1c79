import type { Page } from "@playwright/test";
import { nusrat } from "local_services/seed/people.ts";
import { type App, button, expect, heading, tab, test, webPage } from "./app.ts";

const section = (page: Page, name: string) => page.getByRole("navigation", { name: "Sections" }).getByRole("button", { name });

/** The next home doesn't ask for the stars of the last job. */
const askNothing = (app: App) => app.fault({ path: "/settings/review", body: { code: 404, message: "Nothing to rate" } });

async function openOrders(app: App, page: Page): Promise<void> {
  await askNothing(app);
  await app.rememberCustomer(nusrat);
  await app.open();
  await tab(page, "Orders").click();
}

async function openSupport(page: Page): Promise<void> {
  await section(page, "Get Support").click();
  await expect(section(page, "Get Support")).toHaveAttribute("aria-current", "true");
  await button(page, /^Get Support/).last().click();
  await expect(heading(page, "Support")).toBeVisible();
}

test("an order on its way is followed on the map", async ({ app, page }) => {
  await app.control("orders", { job: 905211, until: "expert_on_the_way" });
  await openOrders(app, page);
  await button(page, "DETAILS").first().click();
  await expect(page.getByText("Total Bill ৳1,080")).toBeAttached();
  await button(page, "Live tracking").click();
  const map = webPage(page);
  await expect(map.getByText("Rafiq is on the way")).toBeVisible();
  await expect(map.getByText("Map data")).toBeHidden();
  await button(page, "Back to order details").click();

  await button(page, "View Details").click();
  await expect(page.getByRole("heading", { name: "Timeline", level: 1 })).toBeVisible();
  await app.control("orders", { job: 905211 });
  await page.evaluate(() => document.dispatchEvent(new Event("visibilitychange")));
  await expect(page.getByRole("listitem").filter({ hasText: "The work is done" })).toBeVisible();
  await app.back();
  await button(page, "Back").click();
  await page.getByRole("tab", { name: "History" }).click();
  await expect(button(page, "AC Servicing D-612211")).toBeVisible();
});

test("past orders arrive page by page; an order opened from the list leads back to it", async ({ app, page }) => {
  await openOrders(app, page);
  await page.getByRole("tab", { name: "History" }).dblclick();
  await button(page, "AC Servicing D-610402").scrollIntoViewIfNeeded();
  await button(page, "Electrician D-609310").click();
  await expect(heading(page, "Order Details")).toBeVisible();
  await app.back();
  await expect(page.getByRole("tab", { name: "History" })).toHaveAttribute("aria-selected", "true");
  const pages = async () => (await app.requests("/orders")).flatMap(({ query }) => (query.filter === "history" ? query.offset : []));
  // What is shown is read anew, and stays where it was.
  await expect.poll(async () => (await pages()).toSorted()).toEqual(["0", "0", "5", "5"]);
  await expect(button(page, "Electrician D-609310")).toBeInViewport();
  const events: string[] = await page.evaluate(() => (window as any).phone.analytics.events.map(({ event }: any) => event));
  expect(events.filter((event) => event === "view_order_history")).toHaveLength(1);
});

test("an order is moved, then cancelled, and the lists know", async ({ app, page }) => {
  await openOrders(app, page);
  await button(page, "Plumber D-612187").click();
  await openSupport(page);
  await button(page, /^Reschedule Order/).click();
  await page.getByRole("radio", { name: "9 am - 11 am" }).click();
  await button(page, "Continue").click();
  await button(page, "Yes, proceed with selected schedule").click();
  await button(page, "Order Details").click();
  await expect(page.getByText(/^\w+day9 AM-11 AM$/)).toBeAttached();

  await openSupport(page);
  await button(page, /^Cancel Order/).click();
  await button(page, "I found a better price").click();
  await page.getByLabel("Can you tell us more about it?").fill("a & b=c #1");
  await app.fault({ path: "/cancel", method: "POST", status: 502, afterwards: true });
  await app.fault({ path: "/jobs/905187", method: "GET", status: 502 });
  await button(page, "Send").click();
  await expect(page.getByText("We don’t know yet whether your order was cancelled.")).toBeVisible();
  await button(page, "Check again").click();
  await expect(heading(page, "Order Canceled!")).toBeVisible();
  const [sent, ...more] = await app.requests("/cancel", "POST");
  expect(more).toEqual([]);
  expect(sent!.query).toMatchObject({ cancel_reason: "price", cancel_reason_details: "a & b=c #1" });

  await app.back();
  await expect(page.getByText("The order was cancelled")).toBeVisible();
  await openSupport(page);
  await expect(button(page, /Order cancelation time is over/)).toBeDisabled();
  await app.back();
  await askNothing(app);
  await app.back();
  await expect(heading(page, "My Order")).toBeVisible();
  await tab(page, "Orders").click();
  await expect(button(page, "AC Servicing D-612211")).toBeVisible();
  await expect(button(page, "Plumber D-612187")).toBeHidden();
});

test("an order is moved once though answers get lost, and the way back shows its new time", async ({ app, page }) => {
  await openOrders(app, page);
  await button(page, "Plumber D-612187").click();
  await openSupport(page);
  await app.fault({ path: "/v3/times", status: 503 });
  await button(page, /^Reschedule Order/).click();
  await expect(heading(page, "Times couldn’t be loaded")).toBeVisible();
  await button(page, "Try Again").click();
  await page.getByRole("radio", { name: "9 am - 11 am" }).click();
  await button(page, "Continue").click();

  await app.fault({ path: "/reschedule", status: 502, afterwards: true });
  await app.fault({ path: "/jobs/905187", method: "GET", status: 502 });
  await button(page, "Yes, proceed with selected schedule").click();
  await button(page, "Check again").click();
  await expect(heading(page, "Rescheduled Successfully")).toBeVisible();
  expect(await app.requests("/reschedule", "POST")).toHaveLength(1);
  await app.back();
  await expect(page.getByText(/^\w+day9 AM-11 AM$/)).toBeAttached();
});

test("who goes back or follows a link while an order is cancelled hears what came of it", async ({ app, page }) => {
  await openOrders(app, page);
  await button(page, "Plumber D-612187").click();
  await openSupport(page);
  await button(page, /^Cancel Order/).click();
  await button(page, "I found a better price").click();
  await app.fault({ path: "/cancel", method: "POST", waitMs: 1000 });
  await button(page, "Send").click();
  await expect.poll(() => app.requests("/cancel", "POST")).toHaveLength(1);
  await app.back();
  await page.evaluate(() => (window as any).phone.openLink("https://zelvo.example/dl/offers"));
  await expect(heading(page, "Order Canceled!")).toBeVisible();
  await expect(button(page, /^Save 15%/)).toBeVisible();
});

test("a complaint becomes a conversation; the way back skips how it was made", async ({ app, page }) => {
  await openOrders(app, page);
  await button(page, "DETAILS").first().click();
  await openSupport(page);
  await button(page, /^Different Issue/).click();
  await button(page, "Expert").click();
  await button(page, "The expert came late").click();
  await button(page, "Send").click();
  await button(page, "View issue details").click();
  await expect(page.getByText("We look into it and write to you here.")).toBeVisible();

  const message = page.getByLabel("Message");
  await message.fill("  ");
  await button(page, "Send").click();
  await message.fill(" Two hours! ");
  await button(page, "Send").click();
  await expect(page.getByRole("listitem").filter({ hasText: "Two hours!" })).toBeVisible();
  const comments = (await app.requests("/complains/", "POST")).map(({ body }) => body.comment);
  expect(comments).toEqual([" Two hours! "]);

  await app.back();
  await expect(heading(page, "Timeline")).toBeVisible();
  await section(page, "Get Support").click();
  await expect(button(page, "Get Support 1 Issue")).toBeVisible();
});

test("a done job is rated: the stars first, then what was ticked and written", async ({ app, page }) => {
  await openOrders(app, page);
  await page.getByRole("tab", { name: "History" }).click();
  await button(page, "Home Cleaning D-611876").click();
  await button(page, "4 stars").click();
  await button(page, "Friendly").click();
  await page.getByLabel("Anything else to add?").fill("late");
  await button(page, "3 stars").click();
  await button(page, "Came late").click();
  await button(page, "Poor work").click();
  await button(page, "Submit").click();
  await expect(page.getByText("We want to apologize for your bad experience.")).toBeVisible();
  const stars = { rate: 3, rating: 3, remember_token: nusrat.rememberToken };
  const data = '{"quesAns":[{"answer":[300,301],"question":30}],"quesAnsText":[{"answer":"late","question":31}]}';
  const sent = (await app.requests("/jobs/904876/", "POST")).map(({ path, body }) => [path.split("/").at(-1), body]);
  expect(sent).toEqual([["reviews", stars], ["rates", { ...stars, data }]]);
  await button(page, "Back to Home").click();
  await expect(tab(page, "Home")).toHaveAttribute("aria-current", "page");
});

test("a guest asks for a service that isn't offered", async ({ app, page }) => {
  await app.rememberGuest();
  await app.open();
  await tab(page, "Menu").click();
  await button(page, "Help").click();
  await button(page, /Request/).first().click();
  await page.getByLabel("Service Name").fill("Clock repair");
  await page.getByLabel("Service Area").click();
  await page.getByLabel("Search Location").fill("BANA");
  await button(page, /^Banani/).click();
  await page.getByLabel("Contact Number").fill("01212345678");
  await button(page, "Submit").click();
  await expect(page.getByLabel("Contact Number")).toHaveAccessibleDescription("Enter a number like 01712345678");
  await page.getByLabel("Contact Number").fill("+8801711000000");
  await app.fault({ path: "/info-call", body: { code: 400, message: "No" } });
  await button(page, "Submit").click();
  await button(page, "Submit Again").click();
  await button(page, "Submit").click();
  await expect(heading(page, "Request Successful")).toBeVisible();
  const [, sent] = await app.requests("/info-call", "POST");
  expect(sent!.body).toEqual({ location_id: 6, mobile: "01711000000", service_name: "Clock repair" });
});
