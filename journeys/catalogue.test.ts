/*
 * Opens lists of services by link and follows a customer from a price to a line in the cart. Most
 * steps are checked twice: on the card that shows price and quantity, and in the requests that
 * reached the cart service. Services with questions are walked through answer by answer, since the
 * price and the cart line depend on the whole path. Customer, clock and faults are set before the
 * app opens, because the list is loaded at once.
 */
import { nusrat } from "local_services/seed/people.ts";
import { type App, button, expect, test } from "./app.ts";

const openCategory = async (app: App, id: number) => {
  await app.rememberGuest();
  await app.open({ link: `https://www.zelvo.example/dl/sub-category/${id}` });
};

test("a guest adds a service, steps up and reads the right price each time", async ({ app, page }) => {
  await app.control("clock", { now: "2024-05-01T08:00:00+06:00" });
  // The page's clock has to agree with the server's, or the slot from 9 to 11 could count as
  // passed on one side only.
  await page.clock.install({ time: "2024-05-01T08:00:00+06:00" });
  await openCategory(app, 15);
  const card = page.getByRole("article", { name: "Basic Wash" });
  await expect(card).toContainText("10% OFF");
  // Sold from two units on: 2 x 600 = 1,200, less 10% = 1,080, which is 540 a unit.
  await expect(card).toContainText("Starts from৳1,200৳1,080(৳540/unit) ");

  // Whoever closes the sheet adds nothing.
  const sheet = page.getByRole("dialog");
  await card.getByRole("button", { name: "ADD" }).click();
  await sheet.getByRole("button", { name: "Close" }).click();
  await expect(card.getByRole("button", { name: "ADD" })).toBeVisible();
  await expect(page.getByRole("button", { name: "View cart" })).toBeHidden();

  await card.getByRole("button", { name: "ADD" }).click();
  await sheet.getByText("9 am - 11 am").click();
  await sheet.getByRole("button", { name: "Continue" }).click();
  await expect(card).toContainText("Starts from৳1,200৳1,080");
  await expect(card).toContainText("1 May, 9 - 11 AM");
  await expect(card.getByRole("button", { name: "Delete" })).toBeVisible();
  await expect(page.getByRole("button", { name: "View cart (1)" })).toBeVisible();
  await expect(page.getByRole("button", { name: "Order now (1)" })).toBeEnabled();

  await card.getByRole("button", { name: "Increase" }).click();
  // With three in the cart, the fourth brings the unit price down from 600 to 550.
  await expect(card).toContainText("Next one৳600৳550/unit ");
  await card.getByRole("button", { name: "Increase" }).click();
  // Still reckoned for two units: 2 x 550 = 1,100, less 10% = 990.
  await expect(card).toContainText("৳1,100৳990(৳495/unit) ");

  // Changes reach the server some time after the tap, so the last one is waited for. The price
  // sent is that of a unit before the discount.
  await expect
    .poll(async () => (await app.requests("/v1/carts", "PATCH")).at(-1)?.body)
    .toMatchObject({ quantity: 4, price: "550.0" });
  const created = await app.requests("/v1/carts", "POST");
  // Just one cart was made, with the first two units; the later steps were changes to it. A guest
  // goes by customer number 0.
  expect(created.map(({ body }) => body)).toMatchObject([
    {
      customer_id: 0,
      cart_items: [{ service_id: 101, quantity: 2, price: "600.0", schedule_start_time: "09:00:00", options: [], status: "created" }],
    },
  ]);
  // The sheet was opened twice, but the times were fetched once.
  expect(await app.requests("/v3/times")).toHaveLength(1);
});

test("a list opened by a link shows what the cart holds already", async ({ app, page }) => {
  // Filled before the app opens, so the list has to learn of it from the cart service.
  await app.fillCart({ customer_id: nusrat.id });
  await app.rememberCustomer(nusrat);
  await app.open({ link: "https://www.zelvo.example/dl/sub-category/7" });
  const card = page.getByRole("article", { name: "Deep Clean", exact: true });
  await expect(card.getByRole("group", { name: "Quantity" })).toContainText("2");
  await card.getByRole("button", { name: "Increase" }).click();
  // A change to the line that is there, not a new one: 2 + 1 = 3.
  await expect.poll(async () => (await app.requests("/v1/carts", "PATCH")).at(-1)?.body).toMatchObject({ quantity: 3 });
});

test("each answer leads to its price, and the last one into the cart", async ({ app, page }) => {
  await openCategory(app, 15);
  await page.getByRole("article", { name: "Repair" }).getByRole("button", { name: "Next" }).click();
  // Earlier screens may still be in the document, so the last match is taken as the one in front.
  const answer = (name: string) => page.getByRole("article", { name }).last();
  // The lowest price among the answers that follow: 500 of 500 and 900 for 1 ton, 700 of 700 and
  // 1,200 for 2 ton.
  await expect(answer("1 ton")).toContainText("Starts from৳500");
  await expect(answer("2 ton")).toContainText("Starts from৳700");

  await answer("2 ton").getByRole("button", { name: "Next" }).click();
  await expect(answer("Wash")).toContainText("৳700/unit ");
  await expect(answer("Master")).toContainText("৳1,200/unit ");
  await answer("Master").getByRole("button", { name: "ADD" }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Continue" }).click();
  await expect(answer("Master").getByRole("group", { name: "Quantity" })).toContainText("1");
  // Answers are sent as positions counted from 0. 2 ton and Master are both the second of their
  // question, hence 1, 1.
  await expect
    .poll(async () => (await app.requests("/v1/carts", "POST")).at(0)?.body.cart_items)
    .toMatchObject([{ service_id: 205, options: [1, 1], price: "1200.0", quantity: 1 }]);

  // One question back, to answer it differently while the first choice is still in the cart.
  await app.back();
  await answer("1 ton").getByRole("button", { name: "Next" }).click();
  await expect(answer("Wash")).toContainText("৳500");
  await expect(answer("Master").getByRole("button", { name: "ADD" })).toBeEnabled();
  await expect(page.getByRole("button", { name: "Order now", exact: true })).toBeDisabled();

  // The cart tells what it holds of "2 ton"; that is nothing of "1 ton".
  await page.getByRole("button", { name: "View cart (1)" }).last().click();
  await expect(page.getByText("2 ton · Master")).toBeVisible();
  await app.back();
  await expect(answer("Master")).toContainText("৳900");
  await expect(answer("Master").getByRole("button", { name: "ADD" })).toBeEnabled();
});

test("a cart emptied between two questions leaves the answers as they were given", async ({ app, page }) => {
  await openCategory(app, 15);
  const card = (name: string) => page.getByRole("article", { name }).last();
  await card("Basic Wash").getByRole("button", { name: "ADD" }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Continue" }).click();
  await card("Repair").getByRole("button", { name: "Next" }).click();
  await card("2 ton").getByRole("button", { name: "Next" }).click();
  // Leaves the questions halfway: 2 ton is answered, the next one isn't.
  await button(page, "View cart (1)").last().click();
  await button(page, "Clear cart").click();
  await button(page, "Yes, Sure").click();
  await app.back();
  await card("Master").getByRole("button", { name: "ADD" }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Continue" }).click();
  await expect(card("Master").getByRole("group", { name: "Quantity" })).toContainText("1");
  // Had the first answer gone with the cart, the options would not be 1, 1. Basic Wash has made a
  // cart before, so the last POST is the one that counts.
  await expect
    .poll(async () => (await app.requests("/v1/carts", "POST")).at(-1)?.body.cart_items)
    .toMatchObject([{ service_id: 205, options: [1, 1], price: "1200.0" }]);
  // Two questions back to the list, where Basic Wash is priced as if it had never been added.
  await app.back();
  await app.back();
  await expect(card("Basic Wash")).toContainText("Starts from৳1,200৳1,080(৳540/unit) ");
});

test("an answer without a price can't be added", async ({ app, page }) => {
  // Fetched before the fault is set, so that the prepared answer differs from the real one in a
  // single price.
  const category = await (await fetch(`${app.url}/marketplace/v3/categories/15/services?lat=23.79&lng=90.40`)).json();
  const repair = category.category.services.find(({ id }: { id: number }) => id === 205);
  // Takes away the price of 1 ton with Master. Two arrays are never equal by ===, so they are
  // compared as text: [0, 1] becomes 0,1.
  repair.option_prices = repair.option_prices.filter(({ option }: { option: number[] }) => String(option) !== "0,1");
  await app.fault({ path: "/categories/15/services", body: category });

  await openCategory(app, 15);
  await page.getByRole("article", { name: "Repair" }).getByRole("button", { name: "Next" }).click();
  await page.getByRole("article", { name: "1 ton" }).getByRole("button", { name: "Next" }).click();
  const master = page.getByRole("article", { name: "Master" });
  await expect(master).toContainText("Not available");
  await expect(master.getByRole("button", { name: "ADD" })).toBeDisabled();
  // Only the pair without a price is closed; 1 ton with Wash can still be added.
  await expect(page.getByRole("article", { name: "Wash" }).last().getByRole("button", { name: "ADD" })).toBeEnabled();
});

test("a service from a group opens its own page, and the way back leads to the group", async ({ app, page }) => {
  await app.rememberGuest();
  // Without them the page is too short for its last sections to reach the top.
  await app.fault({ path: "/reviews", status: 500 });
  await app.open({ link: "https://www.zelvo.example/dl/service-group/23" });
  await page.getByRole("button", { name: "Deep Clean", exact: true }).click();
  await expect(page.getByRole("heading", { name: "What is included" })).toBeVisible();
  await page.getByRole("tab", { name: "FAQ" }).click();
  await expect(page.getByRole("tab", { name: "FAQ" })).toHaveAttribute("aria-selected", "true");
  const [first, second] = [page.getByRole("button", { name: "Is a balcony a room?" }), page.getByRole("button", { name: /ceiling fans/ })];
  await first.click();
  await second.click();
  // One answer is open at a time: the second question has closed the first.
  await expect(first).toHaveAttribute("aria-expanded", "false");
  await expect(page.getByText("Yes, with the power switched off.")).toBeVisible();

  await app.back();
  await expect(page.getByRole("heading", { name: "Service Group" })).toBeVisible();
  await expect(page.getByRole("heading", { name: "Deep Clean" })).toBeHidden();
});

test("a failed list can be tried again; a place that isn't served says so", async ({ app, page }) => {
  // A single failure, so Try Again gets the real list.
  await app.fault({ path: "/categories/7/services", status: 500 });
  await openCategory(app, 7);
  await page.getByRole("button", { name: "Try Again" }).click();
  await expect(page.getByRole("article", { name: "Deep Clean", exact: true })).toBeVisible();
  await app.back();
  await expect(page.getByRole("navigation", { name: "Main" })).toBeVisible();

  // Now the request itself succeeds and the refusal is in its body, which must not be shown as a
  // failed load.
  await app.fault({ path: "/categories/7/services", body: { code: 404, message: "Not here" } });
  await app.open({ link: "https://www.zelvo.example/dl/sub-category/7" });
  await expect(page.getByText("Unavailable Service")).toBeVisible();
});

test("a customer applies the category's voucher with one tap; a refusal says why", async ({ app, page }) => {
  await app.rememberCustomer(nusrat);
  await app.open({ link: "https://www.zelvo.example/dl/sub-category/15" });
  const voucher = page.getByRole("group", { name: "Voucher" });
  await expect(voucher).toContainText("SAVE15");
  await voucher.getByRole("button", { name: "Apply Now" }).click();
  await expect(voucher).toHaveText("Promo Applied. Promo SAVE15");

  // Takes the applied voucher back, so that the same customer can apply it once more.
  await app.control("reset");
  // Limited to POST, so that merely reading promotions isn't met with the refusal.
  await app.fault({ path: "/promotions", method: "POST", body: { code: 403, message: "This code is used up." } });
  await app.open({ link: "https://www.zelvo.example/dl/sub-category/15" });
  await voucher.getByRole("button", { name: "Apply Now" }).click();
  await expect(page.getByRole("status")).toHaveText("This code is used up.");
  await expect(voucher).toBeHidden();
});
