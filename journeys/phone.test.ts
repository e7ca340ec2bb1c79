import type { Page } from "@playwright/test";
import { nusrat } from "local_services/seed/people.ts";
import { expect, test } from "./phone.ts";

const heading = (page: Page, name: string | RegExp) => page.getByRole("heading", { name });
const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name, exact: typeof name === "string" });
const tab = (page: Page, name: string) => page.getByRole("navigation", { name: "Main" }).getByRole("button", { name });

test("from the first start to an order, with the code read from its SMS", async ({ app, page }) => {
  await app.fillCart({ customer_id: nusrat.id });
  await app.fault({ path: "/settings/review", status: 500 });
  app.answers["Geolocation.getCurrentPosition"] = () => ({ coords: { latitude: 23.7468, longitude: 90.3731 } });
  await app.open();
  await button(page, "Continue with Phone").click();
  await page.getByLabel("Mobile Number").fill(nusrat.mobile.slice(3));
  await button(page, "CONTINUE").click();
  await expect(heading(page, "Mobile Number Verification")).toBeVisible();
  const [{ code }] = await (await fetch(`${app.url}/_control/codes`)).json();
  app.happen("SmsCode.message", { text: `${code} is your Zelvo code. hGq+xK2b9Zc` });

  await button(page, "My current location").click();
  await expect(button(page, "Location: Dhanmondi")).toBeVisible();
  await tab(page, "Cart").click();
  await button(page, "Check out").click();
  await page.getByRole("radio", { name: "Cash on Delivery" }).click();
  await button(page, "Confirm order").click();
  await expect(heading(page, "Congratulations")).toBeVisible();
  await button(page, "Copy order code").click();
  await expect(page.getByText("Order Code successfully copied")).toBeVisible();
  expect(app.asked("Clipboard.write")).toEqual([{ string: expect.stringMatching(/D-\d+$/) }]);
  await app.back();
  await expect(tab(page, "Home")).toHaveAttribute("aria-current", "page");
});

test("a link starts the app; the back key leads home and then out", async ({ app, page }) => {
  await app.rememberGuest();
  await app.open({ link: "https://zelvo.example/dl/sub-category/222" });
  await expect(heading(page, "Car Rental")).toBeVisible();
  await app.back();
  await expect(tab(page, "Home")).toHaveAttribute("aria-current", "page");
  app.happen("App.appUrlOpen", { url: "zxing://offers" });
  await expect(heading(page, "Offers For You")).toBeVisible();
  await app.back();
  await expect(tab(page, "Home")).toHaveAttribute("aria-current", "page");
  await app.back();
  await expect(page.getByText("Press again to exit the program")).toBeVisible();
  await app.back();
  await expect(page.getByText("The app is closed")).toBeVisible();
});

test("an update is asked of the store before the app closes", async ({ app, page }) => {
  const data = { title: "A safer app", body: "Please update.", has_update: 1, is_critical: 1 };
  await app.fault({ path: "/v1/versions", body: { code: 200, data } });
  await app.open();
  await button(page, "Update Now").click();
  await expect(page.getByText("The app is closed")).toBeVisible();
  expect(app.calls.map(({ method }) => method).filter((method) => /openUrl|exitApp/.test(method))).toEqual(["AppLauncher.openUrl", "App.exitApp"]);
});
