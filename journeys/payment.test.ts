/*
 * Covers paying: due bills, new orders, credit, instalments, and payments that are declined, left,
 * late or lost on the way. Small helpers bring Nusrat's app to the home, to a bill that is due or
 * to a checkout with a chosen method, and the tests go on from there. The gateway is a web page
 * inside the app, so its buttons are reached through gateway and the app's own through page. Where
 * money moves, the bill is often read from the service as well, because the screen alone doesn't
 * prove what was paid. Faults and session must be in place before the app opens.
 */
import type { Page } from "@playwright/test";
import { nusrat } from "local_services/seed/people.ts";
import { afterAllTries, type App, button, expect, heading, placeOf, says, tab, test, webPage } from "./app.ts";

const choice = (page: Page, name: string | RegExp) => page.getByRole("radio", { name });
const gateway = webPage;

/**
 * Five answers, because the app may ask again whenever it starts or comes back to the home.
 */
const hideRating = (app: App) => app.fault({ path: "/settings/review", times: 5, body: { code: 404, message: "Nothing to rate" } });

/** Nusrat's phone, on its home. */
async function openHome(app: App): Promise<void> {
  // Set before the app opens, as the home asks about the last order right away.
  await hideRating(app);
  await app.rememberCustomer(nusrat);
  await app.open();
}

/** The payment of two deep cleanings that are done and due: ৳1,000. */
async function openDuePayment(app: App, page: Page): Promise<void> {
  await openHome(app);
  await button(page, "Pay Now").click();
  await expect(heading(page, "Continue payment")).toBeVisible();
}

/** Leaves what is in the cart to be ordered with a tap. */
async function checkOut(app: App, page: Page, method: string, ...lines: Parameters<App["fillCart"]>[1][]): Promise<void> {
  // Without lines fillCart puts in its own. The cart has to be full before openHome starts the
  // app.
  await app.fillCart({ customer_id: nusrat.id }, ...lines);
  await openHome(app);
  await tab(page, "Cart").click();
  await button(page, "Check out").click();
  await choice(page, method).click();
}

const bill = async (app: App) => {
  // Reads the job of the due payment past the app, so a test sees what the marketplace has really
  // booked.
  const path = `/marketplace/v2/customers/${nusrat.id}/jobs/904876/bills?remember_token=${nusrat.rememberToken}`;
  return (await (await fetch(app.url + path)).json()).bill;
};

test("a declined card, a second thought, credit for a part and a gateway for the rest", async ({ app, page }) => {
  await openDuePayment(app, page);
  // As the order's own page calls it.
  await expect(page.getByText("Order ID: #D-611876")).toBeVisible();
  await choice(page, "Debit/Credit Card").click();
  await button(page, "Pay now").click();
  await expect(heading(page, "Online Payment")).toBeVisible();
  // Declining happens on the gateway's page, and its link leads back into the app, which then has
  // to tell of the failure.
  await gateway(page).getByRole("link", { name: "Decline the payment" }).click();
  await gateway(page).getByRole("link", { name: "Back to Zelvo" }).click();
  await expect(page.getByText("Your payment request of 1,000 has failed.")).toBeVisible();
  await button(page, "Try Again").click();

  await choice(page, "bKash").click();
  await button(page, "Pay now").click();
  await expect(heading(page, "bKash Payment")).toBeVisible();
  await expect(gateway(page).getByRole("button", { name: /^Pay/ })).toBeVisible();
  // The gateway is left without a decision. The app can't know whether money went through, which
  // is why it asks further down.
  await app.back();
  await expect(heading(page, "Payment not completed!")).toBeVisible();
  await button(page, "Pay Later").click();

  const credit = page.getByRole("button", { name: /My Zelvo Credit/ });
  await credit.click();
  // The credit covers a part: 1,000 - 350 leaves 650 for a gateway.
  await expect(credit).toContainText("৳350 will be used, ৳650 stays due");
  await button(page, "Order summary").click();
  // The texts of neighbouring elements are joined without blanks, hence "৳350Stays due৳650".
  await expect(page.getByRole("dialog")).toContainText("From Zelvo Credit৳350Stays due৳650");
  await button(page, "Close").click();
  await button(page, "Pay now").click();
  // The bKash page was opened and left, so the app first makes sure that it wasn't paid there.
  await button(page, "I haven’t paid yet").click();
  await expect(page.getByText("Your payment of BDT 350 has been successfully paid.")).toBeVisible();
  await page.getByRole("dialog").getByRole("button", { name: "Close" }).last().click();
  await expect(page.getByText("৳650")).toBeVisible();

  await choice(page, "bKash").click();
  // Nobody asks again about the page left unpaid.
  await button(page, "Pay now").click();
  await expect(heading(page, "bKash Payment")).toBeVisible();
  // The gateway returns to the app two times for one payment. It must count once, as the bill of
  // 350 + 650 = 1,000 shows.
  await gateway(page).getByRole("combobox").selectOption("Back to the app, twice");
  await gateway(page).getByRole("button", { name: /^Pay/ }).click();
  await expect(page.getByText("Your payment of BDT 650 has been successfully completed.")).toBeVisible();
  expect(await bill(app)).toMatchObject({ paid: 1000, due: 0 });
  // Whatever pages the gateway went through, one press leads on.
  await app.back();
  await expect(tab(page, "Home")).toHaveAttribute("aria-current", "page");
});

test("whoever taps until something happens has ordered, and pays once they have seen that they can", async ({ app, page }) => {
  await checkOut(app, page, "Cash on Delivery");
  // The place is measured once and then touched blindly. A click on a button would wait for that
  // button, while these taps hit whatever has come to lie there, as an impatient finger does.
  const { x, y, width, height } = await placeOf(button(page, "Confirm order"));
  const tap = () => page.touchscreen.tap(x + width * 0.75, y + height / 2);
  const pay = button(page, "Pay now");
  while (!(await pay.isVisible())) await tap();
  // "Pay now" now lies under the finger. Five quick taps more must not start a payment.
  for (let more = 0; more < 5; more++) await tap();
  expect(await app.requests("/bills/clear")).toEqual([]);
  // They look at it.
  await page.waitForTimeout(1000);
  await tap();
  await expect(page.getByText("Your payment of BDT 350 has been successfully paid.")).toBeVisible();
});

test("an order paid at once: lost on the way, found again, paid", async ({ app, page }) => {
  await checkOut(app, page, "Nagad");
  // The order is placed, but its bill comes back as an error after 1.5 seconds. The app has to say
  // that the order exists, and "Try Again" may only load the bill.
  await app.fault({ path: "/bills", status: 500, waitMs: 1500 });
  await button(page, "Confirm order").click();
  await expect(heading(page, "Order pending!")).toBeVisible();
  await expect(page.getByText("Your order is placed. Its bill couldn’t be loaded.")).toBeVisible();
  await button(page, "Try Again").click();
  await expect(heading(page, "Order pending!")).toBeVisible();

  await button(page, "Pay now").click();
  // Set once the gateway is about to be used: the first two questions about the transaction fail,
  // and the app has to ask on until it hears of the payment.
  await app.fault({ path: "/v2/transactions/", status: 500, times: 2 });
  await gateway(page).getByRole("button", { name: /^Pay/ }).click();
  await expect(heading(page, "Transaction overview")).toBeVisible();
  await expect(page.getByText("Order placed successfully by Pay online")).toBeVisible();
  await button(page, "Go to home").click();
  await expect(button(page, "Pay Now")).toBeVisible();
});

test("an order left unpaid says so wherever it is listed, and its payment tells of its end", async ({ app, page }) => {
  await checkOut(app, page, "Nagad");
  await button(page, "Confirm order").click();
  await expect(gateway(page).getByRole("button", { name: /^Pay/ })).toBeVisible();
  await app.back();
  await button(page, "Pay Later").click();
  // Back from the payment to the home, which has to remind of the open order.
  await app.back();
  await expect(page.getByText("Payment pending!")).toBeVisible();

  await tab(page, "Orders").click();
  await button(page, "Pay now").click();
  await expect(button(page, "Pay now")).toBeVisible();
  // The first order of the list is taken for the one just placed.
  const [order] = (await app.get(`/marketplace/v2/customers/${nusrat.id}/orders?remember_token=${nusrat.rememberToken}`)).orders;
  const cancel = `/marketplace/v2/customers/${nusrat.id}/jobs/${order.job_id}/cancel`;
  // The order is cancelled at the service and not in the app, whose payment screen knows nothing
  // of it yet.
  await app.call("POST", `${cancel}?remember_token=${nusrat.rememberToken}&cancel_reason=provider`);
  // The message carries no data about the order. It can only prompt the open screen to ask again.
  await page.evaluate(() => (window as any).phone.push.deliver({ title: "Your order is cancelled", data: {} }));
  await expect(heading(page, "This order is cancelled")).toBeVisible();
  await app.back();
  await expect(page.getByText("Payment pending!")).toBeHidden();
  await expect(button(page, /^Home Cleaning/)).toBeHidden();
});

test("an order that wasn’t paid in time gets another time, then it is paid", async ({ app, page }) => {
  // Has to come before the app opens, so that the page's clock can be moved later.
  await page.clock.install();
  await checkOut(app, page, "Nagad");
  await button(page, "Confirm order").click();
  await expect(gateway(page).getByRole("button", { name: /^Pay/ })).toBeVisible();
  // Two days in milliseconds, enough to be past both the time to pay and the appointment.
  const now = new Date(Date.now() + 2 * 86_400_000);
  // The services move first and the page after them. The reload then starts the app at the new
  // time, where it finds the order again.
  await app.control("clock", { now: now.toISOString() });
  await page.clock.setSystemTime(now);
  await page.reload();
  await expect(heading(page, "No payment arrived in time")).toBeVisible();
  await button(page, "Choose another time").click();
  // The index starts at 0, so this is the second day. The test runs at the real time of day, and
  // on that day the evening slot is still free of it.
  await page.getByRole("radiogroup", { name: "Day" }).getByRole("radio").nth(1).click();
  await choice(page, "7 pm - 9 pm").click();
  await button(page, "Continue").click();
  await button(page, "Yes, proceed with selected schedule").click();
  await button(page, "Continue payment").click();

  await choice(page, "bKash").click();
  await button(page, "Pay now").click();
  await gateway(page).getByRole("button", { name: /^Pay/ }).click();
  await expect(page.getByText("Your payment of BDT 960 has been successfully completed.")).toBeVisible();
});

test("an order whose payment comes after its time gets another time, and isn’t paid again", async ({ app, page }) => {
  await page.clock.install();
  await checkOut(app, page, "Nagad");
  await button(page, "Confirm order").click();
  const pay = gateway(page).getByRole("button", { name: /^Pay/ });
  await expect(pay).toBeVisible();
  const now = new Date(Date.now() + 2 * 86_400_000);
  await app.control("clock", { now: now.toISOString() });
  await page.clock.setSystemTime(now);
  // There is no reload here: the gateway was opened in time, and the payment is made on it two
  // days later. The money arrives, but for an appointment that is over.
  await pay.click();
  await expect(heading(page, "Your appointment has passed")).toBeVisible();
  await button(page, "Choose another time").click();
  await page.getByRole("radiogroup", { name: "Day" }).getByRole("radio").nth(1).click();
  await choice(page, "7 pm - 9 pm").click();
  await button(page, "Continue").click();
  await button(page, "Yes, proceed with selected schedule").click();
  await button(page, "Order Details").click();
  await expect(page.getByText("7 PM-9 PM")).toBeVisible();
  // The order is paid already, so a new time must not bring a second payment.
  await expect(button(page, "Proceed to pay")).toBeHidden();
});

test("a large order: instalments looked at, then a part of it paid", async ({ app, page }) => {
  // Thirty seats at 240.0 come to ৳7,200 before charges and discounts, and instalments are offered
  // for it.
  await checkOut(app, page, "Cash on Delivery", { service_id: 901, category_id: 9, quantity: 30, price: "240.0" });
  await button(page, "Confirm order").click();
  await expect(heading(page, "Congratulations")).toBeVisible();
  await expect(choice(page, "Pay with EMI (Installment)")).not.toBeChecked();

  await choice(page, "Pay with EMI (Installment)").click();
  await button(page, "Pay now").click();
  await choice(page, "Surma Bank").click();
  await choice(page, /^6 Months/).click();
  await expect(page.getByText("Interest Fee (6%)")).toBeVisible();
  await button(page, "Proceed").click();
  await expect(heading(page, "Online Payment")).toBeVisible();
  // The last request shows what was really chosen. Instalments go through the "online" method,
  // with the months as text.
  expect((await app.requests("/bills/clear")).at(-1)!.query).toMatchObject({ payment_method: "online", emi_month: "6" });
  await app.back();
  await button(page, "Pay Later").click();

  // Another phone pays a part while the instalments lie open: they are to be chosen anew.
  await choice(page, "Pay with EMI (Installment)").click();
  await button(page, "Pay now").click();
  await expect(heading(page, "Pay with EMI")).toBeVisible();
  // The path of the app's own last request is used again to get a bKash link for 1,000, and
  // opening the link's pay address completes that payment behind the app's back.
  const { path } = (await app.requests("/bills/clear")).at(-1)!;
  const { link } = await app.get(`${path}?payment_method=bkash&amount=1000&remember_token=${nusrat.rememberToken}`);
  await page.request.get(`${link}/pay`);
  // The instalments were worked out for the old bill. Going on with them has to be refused, and
  // the customer is sent back to the payment.
  await button(page, "Proceed").click();
  await says(page, "Your bill has changed. Please check it again.");
  await expect(heading(page, "Continue payment")).toBeVisible();

  await choice(page, "Nagad").click();
  await button(page, "Pay now").click();
  const amount = page.getByRole("textbox", { name: "Amount you want to pay" });
  await amount.fill("0.5");
  await button(page, "PROCEED").click();
  await expect(page.getByText("Please insert a valid amount")).toBeVisible();
  // The part behind the point is cut off and not rounded: 2000.75 pays 2,000, while 0.5 above
  // leaves nothing to pay.
  await amount.fill("2000.75");
  await button(page, "PROCEED").click();
  // The card's gateway was left earlier in this test, so the question comes before the next
  // payment.
  await button(page, "I haven’t paid yet").click();
  await gateway(page).getByRole("button", { name: /^Pay/ }).click();
  await expect(page.getByText("Your payment of BDT 2,000 has been successfully completed.")).toBeVisible();
});

test("credit that is taken while the app ends pays the bill when the app opens again", async ({ app, page }) => {
  await openDuePayment(app, page);
  await page.getByRole("button", { name: /My Zelvo Credit/ }).click();
  // A hundred failures outlast the app's own tries, so the credit stays unconfirmed on the
  // marketplace's bill.
  await app.fault({ path: "/wallet/validate", status: 502, times: 100 });
  await button(page, "Pay now").click();
  await expect(heading(page, "Your payment isn’t confirmed yet")).toBeVisible(afterAllTries);
  expect(await bill(app)).toMatchObject({ paid: 0 });
  await app.call("DELETE", "/_control/faults");
  // Deleting the faults also removed the one that hides the rating, so it has to be set again
  // before the reload.
  await hideRating(app);

  // The app has to remember the unfinished payment over a restart and complete it without a tap.
  // The bill then moves from nothing paid to 350, with 650 due.
  await page.reload();
  await says(page, "Your last payment has arrived.");
  expect(await bill(app)).toMatchObject({ paid: 350, due: 650 });
  await button(page, "Pay Now").click();
  await expect(page.getByText("৳650")).toBeVisible();
});

test("a payment that the marketplace hears of late isn't made a second time", async ({ app, page }) => {
  await openDuePayment(app, page);
  await choice(page, "Nagad").click();
  await button(page, "Pay now").click();
  // The gateway has taken the money, but the marketplace doesn't know yet. For the app this looks
  // like an unpaid bill.
  await gateway(page).getByRole("combobox").selectOption("Back to the app, a minute before Zelvo hears of it");
  await gateway(page).getByRole("button", { name: /^Pay/ }).click();
  await expect(heading(page, "We couldn’t confirm your payment")).toBeVisible();
  await app.back();
  await expect(heading(page, "Continue payment")).toBeVisible();

  // The doubt has to survive a restart: even with another method chosen, the app asks before it
  // opens a second gateway.
  await page.reload();
  await button(page, "Pay Now").click();
  await choice(page, "bKash").click();
  await button(page, "Pay now").click();
  await expect(heading(page, "Have you paid already?")).toBeVisible();
  // Delivers the notice that was held back, so the test needn't wait out the minute.
  await app.control("notices");
  await button(page, "Check again").click();
  await expect(page.getByText("Your payment of BDT 1,000 has been successfully completed.")).toBeVisible();
  // Paid once by Nagad: the bKash payment was never begun.
  expect(await bill(app)).toMatchObject({ paid: 1000, due: 0 });
});
