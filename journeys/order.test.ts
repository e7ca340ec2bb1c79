/*
 * Takes a cart through checkout to a placed order, for a known customer and for somebody who is
 * new. openPayment prepares the known customer's cart directly at the service and stops at the
 * payment screen, where two of the journeys begin. The third does everything by hand, from
 * choosing a place to the order's page. Page and services share one fixed morning, so that the
 * slots are still ahead whenever the tests run.
 */
import type { Page } from "@playwright/test";
import { nusrat } from "local_services/seed/people.ts";
import { type App, button, expect, field, heading, tab, test } from "./app.ts";

const choice = (page: Page, name: string) => page.getByRole("radio", { name });
/**
 * The label is matched from end to end, so that "Discount" can't find a longer one. The step to
 * the dd takes every later sibling, so each pair needs an element of its own around it.
 */
const amount = (page: Page, label: string) => page.getByRole("term").filter({ hasText: new RegExp(`^${label}$`) }).locator("xpath=following-sibling::dd");
const morning = "2024-05-01T08:00:00+06:00";

/** Eight seats to be shampooed tomorrow, with everything said that the order needs. */
async function openPayment(app: App, page: Page): Promise<void> {
  // Both clocks are set before the cart is made and the app opened. If they differed, the slot
  // could be in the future for one and past for the other.
  await app.control("clock", { now: morning });
  await page.clock.install({ time: morning });
  // Eight seats at 240.0 make the subtotal of ৳1,920 that the bill shows.
  const line = { service_id: 901, category_id: 9, quantity: 8, price: "240.0", partner_id: 0, sales_channel: "App", options: [], status: "created" };
  const slot = { schedule_date: "2024-05-02", schedule_start_time: "09:00:00", schedule_end_time: "11:00:00" };
  const cart = { customer_id: nusrat.id, payment_method: "cod", cart_items: [{ ...line, ...slot }] };
  // The cart goes straight to the service, before the app starts and loads it.
  await fetch(`${app.url}/cart/api/v1/carts/`, { method: "POST", body: JSON.stringify(cart) });
  // Keeps the question about the last order from covering the home.
  await app.fault({ path: "/settings/review", body: { code: 404, message: "Nothing to rate" } });
  await app.rememberCustomer(nusrat);
  await app.open();
  await tab(page, "Cart").click();
  await button(page, "Check out").click();
  await expect(heading(page, "Continue payment")).toBeVisible();
}

test("an order paid later: its bill, its number, and a way to pay online", async ({ app, page }) => {
  const row = (name: string, asset: string, method_name: string) => ({ name, asset, method_name });
  const payments = [row("Cash on Delivery", "cod", "cod"), row("Cards", "ssl", "online"), row("bKash", "bkash", "bkash")];
  await app.fault({ path: "/v2/payments", body: { code: 200, message: "Successful", payments } });
  await openPayment(app, page);
  await expect(heading(page, "Available payment methods")).toBeVisible();
  // The sum before the discount: 1,920 + 60 for delivery = 1,980. Less 320, the summary ends at
  // 1,660.
  await expect(page.getByText("৳1,980").last()).toBeVisible();
  await button(page, "Order summary").click();
  await expect(heading(page, "Order summery")).toBeVisible();
  await expect(amount(page, "Subtotal")).toHaveText("৳1,920");
  await expect(amount(page, "Delivery Charge")).toHaveText("৳60");
  await expect(amount(page, "Discount")).toHaveText("৳320");
  await expect(amount(page, "Amount to be paid")).toHaveText("৳1,660");
  await button(page, "Close").click();

  // The row that the service calls "Cards" is shown under this name, and is chosen from the start
  // although cash is listed first.
  await expect(choice(page, "Debit/Credit Card")).toBeChecked();
  await choice(page, "Cash on Delivery").click();
  await expect(page.getByText("You can pay online after placing the order")).toBeInViewport();
  // Two quick presses must place one order. The list of checkout requests below would have two
  // entries otherwise.
  await button(page, "Confirm order").dblclick();

  await expect(heading(page, "Congratulations")).toBeVisible();
  await expect(page.getByText("Order placed successfully by Pay later")).toBeVisible();
  await expect(page.getByText(/^Order ID: #D-\d+$/)).toBeVisible();
  await expect(button(page, "View orders")).toBeVisible();
  await expect(button(page, "Pay now")).toBeVisible();
  await expect(choice(page, "Debit/Credit Card")).toBeChecked();
  // Cash was the choice that got the order placed. What remains are ways to pay online.
  await expect(choice(page, "Cash on Delivery")).toBeHidden();
  const placed = await app.requests("/checkout", "POST");
  expect(placed.map(({ body }) => body)).toEqual([{ remember_token: nusrat.rememberToken, pay_type: "pay_later" }]);

  await app.back();
  await expect(tab(page, "Home")).toHaveAttribute("aria-current", "page");
  await expect(tab(page, "Cart")).toHaveText(/0/);
});

test("an order whose answer is lost is found again, not placed again", async ({ app, page }) => {
  await openPayment(app, page);
  await choice(page, "Cash on Delivery").click();
  // With afterwards the checkout is carried out and only its answer is lost. The app can't tell
  // this from a failure, so it has to look for the order before it tries again.
  await app.fault({ path: "/checkout", fail: "drop", afterwards: true });
  await button(page, "Confirm order").click();
  await expect(heading(page, "Congratulations")).toBeVisible();
  await button(page, "View orders").click();
  await expect(heading(page, "Order Details")).toBeVisible();
  await expect(heading(page, "Sofa & Carpet Cleaning")).toBeVisible();
  const { orders } = await app.get(`/marketplace/v2/customers/${nusrat.id}/orders?remember_token=${nusrat.rememberToken}&filter=ongoing`);
  // Counts at the service, not on the screen. It relies on the customer having no other running
  // order of this category.
  expect(orders.filter((order: { category_name: string }) => order.category_name === "Sofa & Carpet Cleaning")).toHaveLength(1);
});

test("a newcomer finds a service, signs in on the way and orders it", async ({ app, page }) => {
  await app.control("clock", { now: morning });
  // At 08:00 the slot from 9 am, chosen below, is still to come.
  await page.clock.install({ time: morning });
  await app.open();
  await button(page, "Skip").click();
  await button(page, "Search Location").click();
  await button(page, "Search for a destination").click();
  await field(page, "Address").fill("Dhanmondi Ground");
  await button(page, /^Dhanmondi Ground/).click();

  await button(page, "Search").click();
  await field(page, "Search").fill("deep clean");
  await button(page, "Deep Clean").click();
  await button(page, "Add to Cart").click();
  await choice(page, "9 am - 11 am").click();
  await button(page, "Continue").click();
  await expect(heading(page, "My cart (1)")).toBeVisible();
  await button(page, "Increase").click();

  await button(page, "Check out").click();
  // This number has no profile yet, so name and date of birth are asked before the checkout goes
  // on.
  await app.signInByPhone("01711000000");
  await page.getByLabel("Full Name*").fill("Rahim Uddin");
  await page.getByLabel("Date of birth*").click();
  // Accepts the date that the picker proposes.
  await button(page, "OK").click();
  await button(page, "CONTINUE").click();

  await button(page, /No Address Selected/).click();
  await button(page, "Add new address").click();
  // The place chosen before the sign-in is offered for the new address.
  await expect(field(page, "Address")).toHaveValue(/Dhanmondi/);
  await button(page, "Set Location").click();
  await field(page, "Flat No.").fill("3B");
  await field(page, "House No.").fill("21");
  await button(page, "Continue").click();
  await expect(button(page, /Rahim Uddin.*House 21, Dhanmondi/)).toBeVisible();

  await button(page, "Check out").click();
  await choice(page, "Cash on Delivery").click();
  await button(page, "Confirm order").click();
  await expect(heading(page, "Congratulations")).toBeVisible();
  await expect(page.getByText(/^Order ID: #D-\d+$/)).toBeVisible();
  await button(page, "View orders").click();
  await expect(page.getByText("Your order has been placed")).toBeVisible();
});
