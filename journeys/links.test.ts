/*
 * Drives the app from outside, by a link or a push message, and checks which screen comes up and
 * where the way back ends. Most journeys first put a remembered guest in place, since the session
 * has to exist before app.open reads it. A link reaches the app in two ways: as the address it
 * starts with, or through the page's phone object while it is running.
 */
import { nusrat } from "local_services/seed/people.ts";
import { button, expect, heading, tab, test } from "./app.ts";

const host = "https://zelvo.example";

test("a link opens its screen first; back from it the app is at home", async ({ app, page }) => {
  await app.rememberGuest();
  await app.open({ link: `${host}/dl/sub-category/222` });
  await expect(heading(page, "Car Rental")).toBeVisible();
  // The screen begins with a question. One way back closes it, the next one the screen.
  await expect(heading(page, "Travel Route")).toBeVisible();
  await app.back();
  await expect(heading(page, "Travel Route")).toBeHidden();
  await app.back();
  await expect(tab(page, "Home")).toHaveAttribute("aria-current", "page");
  await expect(heading(page, "Car Rental")).toBeHidden();
});

test("a link without a screen says its name and leaves the start as it is", async ({ app, page }) => {
  await app.open({ link: `${host}/utility` });
  await expect(page.getByRole("status")).toHaveText("Utility");
  await expect(page.getByRole("button", { name: "Continue with Phone" })).toBeVisible();
});

test("the link to the running orders leads to their tab", async ({ app, page }) => {
  await app.rememberGuest();
  await app.open({ link: `${host}/ongoing-order` });
  await expect(tab(page, "Orders")).toHaveAttribute("aria-current", "page");
  await expect(heading(page, "My Orders").first()).toBeVisible();
});

test("a link to an order waits for the sign-in that is under way", async ({ app, page }) => {
  await app.open();
  await button(page, "Continue with Phone").click();
  // The field takes the number without the first three characters of the seeded one.
  await page.getByLabel("Mobile Number").fill(nusrat.mobile.slice(3));
  await button(page, "CONTINUE").click();
  await expect(heading(page, "Mobile Number Verification")).toBeVisible();
  // The link arrives between the number and the code, when nobody is signed in yet. The order may
  // open only after the code is accepted, and the app must not forget it until then.
  await page.evaluate((link) => (window as any).phone.openLink(link), `${host}/dl/orders/905211`);
  await page.getByLabel("OTP code").fill(await app.lastCode());
  await button(page, "CONTINUE").click();
  await expect(heading(page, "Order Details")).toBeVisible();
  await app.back();
  await expect(tab(page, "Home")).toHaveAttribute("aria-current", "page");
});

test("a push message shows its picture; a tap opens what it is about", async ({ app, page }) => {
  await app.rememberGuest();
  await app.open();
  await expect(tab(page, "Home")).toBeVisible();

  const picture = `${app.url}/eid.png`;
  // The route has to stand before the message is delivered, or the request for the picture would
  // go past it.
  await page.route(picture, (route) => route.fulfill({ body: "a picture", contentType: "image/png" }));
  await page.evaluate((address) => {
    const { push } = (window as any).phone;
    push.deliver({ title: "Eid offer", body: "Vouchers at half the price", picture: address, data: { event_type: "GiftCard" } });
  }, picture);
  const shown = () => page.evaluate(() => (window as any).phone.notifications.shown);
  // The picture is fetched after deliver returns, hence the poll. It is compared as base64: "a
  // picture" becomes "YSBwaWN0dXJl". The array also demands that exactly one notification is
  // shown.
  await expect.poll(shown).toMatchObject([{ title: "Eid offer", picture: btoa("a picture") }]);

  await page.evaluate(() => (window as any).phone.notifications.tap());
  await expect(heading(page, "Purchase Voucher")).toBeVisible();
  await app.back();
  await expect(tab(page, "Home")).toHaveAttribute("aria-current", "page");
});
