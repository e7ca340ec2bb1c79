/*
 * Measures how soon a tap on "+" shows its new quantity in a cart of 60 lines while the answers to
 * cart changes are held back. Each of the seven runs resets the services, fills a cart over HTTP
 * and only then opens the app as the guest who owns it. The tap is timed inside the page, and the
 * median of the runs is reported.
 */
import type { Page } from "playwright";
import { type Bench, guestAtHome, median, remember } from "../bench.ts";

const lines = 60;
/**
 * Ties the cart to the page: it is the cart's guest_id and also the device.id put into the page's
 * localStorage.
 */
const phoneId = "bench-phone";

/** A guest's open cart with so many different services. */
async function fillCart(url: string): Promise<void> {
  const reply = await fetch(`${url}/marketplace/v3/categories/34/services?lat=23.7980791&lng=90.4048319`);
  const { category } = (await reply.json()) as { category: { services: { id: number; fixed_price: number }[] } };
  // The en-CA locale writes a date as 2025-03-09, and the time zone makes it tomorrow in Dhaka
  // whatever zone the machine is in.
  const tomorrow = new Intl.DateTimeFormat("en-CA", { timeZone: "Asia/Dhaka" }).format(Date.now() + 86_400_000);
  const cart_items = category.services.slice(0, lines).map(({ id, fixed_price }) => ({
    service_id: id,
    category_id: 34,
    quantity: 2,
    price: fixed_price.toFixed(1),
    partner_id: 0,
    sales_channel: "App",
    options: [],
    status: "created",
    schedule_date: tomorrow,
    schedule_start_time: "09:00:00",
    schedule_end_time: "11:00:00",
  }));
  const cart = { customer_id: 0, guest_id: phoneId, payment_method: "cod", cart_items };
  const made = await fetch(`${url}/cart/api/v1/carts/`, { method: "POST", body: JSON.stringify(cart) });
  if (!made.ok) throw new Error(`The cart service refused the cart: ${await made.text()}`);
}

/** Milliseconds from the tap on "+" until the new quantity is painted. */
async function untilCounted(page: Page): Promise<number> {
  await page.getByRole("navigation", { name: "Main" }).getByRole("button", { name: "Cart" }).click();
  await page.getByText(`My cart (${lines})`).waitFor();
  await page.waitForTimeout(1000);
  const plus = page.getByRole("button", { name: "Increase" });
  // A category with fewer than 60 services would give a shorter cart, and its time couldn't be
  // compared.
  if ((await plus.count()) !== lines) throw new Error("The cart doesn't show all its lines");
  return plus.first().evaluate(async (button: HTMLElement) => {
    const stepper = button.parentElement!;
    const frame = () => new Promise((resolve) => requestAnimationFrame(resolve));
    const start = performance.now();
    button.click();
    // Each line starts at 2, so one tap must give 3; the word boundaries keep 13 or 30 from
    // matching.
    do await frame();
    while (!/\b3\b/.test(stepper.textContent ?? ""));
    // A frame's callbacks run before it is painted, a message sent from them right after it.
    const { port1, port2 } = new MessageChannel();
    await new Promise((resolve) => {
      port1.onmessage = resolve;
      port2.postMessage("painted");
    });
    return performance.now() - start;
  });
}

/** One more of a service in a cart of 60 lines, while the network is slow. Goal: 50 ms. */
export async function measure({ app, phone }: Bench): Promise<string> {
  const times: number[] = [];
  for (let run = 0; run < 7; run++) {
    await fetch(`${app.url}/_control/reset`, { method: "POST" });
    await fillCart(app.url);
    times.push(
      await phone(async (page) => {
        await remember(page, await guestAtHome(app.url));
        await page.addInitScript((id) => localStorage.setItem("device.id", id), phoneId);
        await page.goto(app.url);
        await page.getByText("Plumber").waitFor();
        // Slowed only once the home is shown. A screen that waited for the answer would take some
        // 3000 ms instead of 50.
        await fetch(`${app.url}/_control/faults`, {
          method: "POST",
          body: JSON.stringify({ method: "PATCH", path: "/carts", times: 9, waitMs: 3000 }),
        });
        return untilCounted(page);
      }),
    );
  }
  return `${median(times).toFixed(0)} ms from the tap to the new quantity (${lines} lines)`;
}
