import { expect, type Locator, type Page, test as base } from "@playwright/test";
import { builtApp } from "local_services/built_app.ts";
import { ServicesClient } from "local_services/client.ts";
import type { LineName } from "local_services/line.ts";
import type { Customer } from "local_services/seed/people.ts";
import { type Services, startServices } from "local_services/server.ts";
import { takePictures } from "./pictures.ts";

export { expect };

/** What a journey names things by: as people read them on the phone. */
export const heading = (page: Page, name: string | RegExp) => page.getByRole("heading", { name });
export const button = (page: Page, name: string | RegExp) =>
  page.getByRole("button", { name, exact: typeof name === "string" });
export const field = (page: Page, name: string) => page.getByRole("textbox", { name });
export const tab = (page: Page, name: string) => page.getByRole("navigation", { name: "Main" }).getByRole("button", { name });
/** Where something is, once it stands still and can be tapped. */
export async function placeOf(thing: Locator) {
  await thing.click({ trial: true });
  return (await thing.boundingBox())!;
}
/** The page of others that is shown, once it stands still and can be tapped. One that slides away still has its own. */
export const webPage = (page: Page) => page.locator("[data-entry]:not([aria-hidden], [style*='pointer-events: none']) iframe").contentFrame();
/** A toast or another message that comes by itself. */
export const says = (page: Page, text: string) =>
  expect(page.getByRole("status").or(page.getByRole("alert")).filter({ hasText: text })).toBeVisible();
/** For what the app says once it has asked again in vain, twice over: each time may take it five seconds. */
export const afterAllTries = { timeout: 15_000 };

/** A service in the cart. */
export interface Line {
  service_id: number;
  category_id: number;
  quantity: number;
  price: string;
}
export const deepClean = (quantity: number): Line => ({ service_id: 12, category_id: 7, quantity, price: "500.0" });
export const gasStove: Line = { service_id: 300, category_id: 22, quantity: 1, price: "400.0" };

/** The running app and the services behind it, as a journey steers them. */
export class App extends ServicesClient {
  readonly page: Page;
  readonly deviceId: string = "a1b2";

  constructor(page: Page, url: string) {
    super(url);
    this.page = page;
  }

  /** Opens the app, as its icon or a link would, and waits until the splash has made way. */
  async open({ link }: { link?: string } = {}): Promise<void> {
    await this.page.goto(link ? `${this.url}/?link=${encodeURIComponent(link)}` : this.url);
    await this.isOpen();
  }

  /** The splash is the only screen without anything to tap. */
  protected isOpen(): Promise<void> {
    return this.page.getByRole("button").first().waitFor();
  }

  /** Puts values into the app's secure store before it opens. */
  async remember(values: Record<string, string>): Promise<void> {
    await this.page.addInitScript((stored) => {
      if (sessionStorage.getItem("remembered")) return;
      sessionStorage.setItem("remembered", "true");
      for (const [key, value] of Object.entries(stored)) localStorage.setItem(`secure.${key}`, value);
    }, values);
  }

  /** A guest who has chosen Gulshan: the app opens on its home. */
  rememberGuest(): Promise<void> {
    return this.remember({ is_guest_logged_in: "true", location_data: gulshan });
  }

  /** A signed-in customer who has chosen Gulshan. */
  rememberCustomer({ id, name, mobile, rememberToken, jwt }: Customer): Promise<void> {
    const account = { user_id: String(id), user_name: name ?? "", phone: mobile, remember: rememberToken, jwt };
    return this.remember({ is_logged_in: "true", location_data: gulshan, ...account });
  }

  /** A signed-in customer whose wallet is bound to this phone. Opening it asks for the PIN alone. */
  async rememberWallet(customer: Customer): Promise<void> {
    await this.rememberCustomer(customer);
    await this.control("wallet", { msisdn: customer.mobile.slice(1), deviceId: this.deviceId });
    await this.page.addInitScript((id) => localStorage.setItem("device.id", id), this.deviceId);
  }

  /** Opens the app on the wallet's first screen. */
  async openWallet({ pin }: { pin: string }): Promise<void> {
    await this.open({ link: "https://www.zelvo.example/dl/zelvo-pay" });
    await this.page.getByRole("textbox", { name: "PIN", exact: true }).fill(pin);
    await this.page.getByRole("button", { name: "Continue" }).click();
  }

  /** Draws the knob of "Slide to Confirm" along so much of its way. */
  async slideToConfirm(part = 1): Promise<void> {
    const { x, y, width, height } = await placeOf(this.page.getByRole("slider", { name: "Slide to Confirm" }));
    const { mouse } = this.page;
    await mouse.move(x + 34, y + height / 2);
    await mouse.down();
    await mouse.move(x + 34 + (width - 74) * part, y + height / 2, { steps: 5 });
    await mouse.up();
  }

  stored(key: string): Promise<string | null> {
    return this.page.evaluate((name) => localStorage.getItem(`secure.${name}`), key);
  }

  /** From the choice of ways to sign in to the last digit of the code. */
  async signInByPhone(number: string): Promise<void> {
    const press = (name: string) => this.page.getByRole("button", { name, exact: true }).click();
    await press("Continue with Phone");
    await this.page.getByLabel("Mobile Number").fill(number);
    await press("CONTINUE");
    await expect(this.page.getByRole("heading", { name: "Mobile Number Verification" })).toBeVisible();
    await this.page.getByLabel("OTP code").fill(await this.lastCode());
    await press("CONTINUE");
  }

  /** Leaves services for tomorrow at nine in somebody's cart: two deep cleanings, if nothing else is said. */
  async fillCart(owner: { customer_id: number; guest_id?: string }, ...lines: Line[]): Promise<void> {
    const tomorrow = new Intl.DateTimeFormat("en-CA", { timeZone: "Asia/Dhaka" }).format(Date.now() + 86_400_000);
    const slot = { schedule_date: tomorrow, schedule_start_time: "09:00:00", schedule_end_time: "11:00:00" };
    const rest = { partner_id: 0, sales_channel: "App", options: [], status: "created" };
    const items = (lines.length ? lines : [deepClean(2)]).map((line) => ({ ...line, ...slot, ...rest }));
    await this.call("POST", "/cart/api/v1/carts/", { ...owner, payment_method: "cod", cart_items: items });
  }

  /** Android's back key. */
  back(): Promise<unknown> {
    return this.page.evaluate(() => history.back());
  }
}

export const gulshan = JSON.stringify({
  latitude: 23.7980791,
  longitude: 90.4048319,
  addressId: null,
  address: "Gulshan",
  name: "Gulshan",
  locationId: 4,
});

/**
 * A submit button takes two taps within half a second for one. Somebody who means two is slower, and so is a journey:
 * Playwright taps only what stands still, and here a button that was tapped drifts for that long. Steppers take every tap.
 */
function tapLikeAHand(): void {
  const drift = ({ target }: MouseEvent) => {
    const button = target instanceof Element && target.closest("button");
    if (!button || button.closest("[aria-label=Quantity]")) return;
    button.animate({ translate: ["0.5px", "0"] }, 600).startTime = document.timeline.currentTime;
  };
  addEventListener("click", drift, { capture: true });
}

/** Each worker has services of its own; each journey finds them fresh. */
export const test = base.extend<{ app: App; line: LineName }, { services: Services }>({
  // A journey that can't bear it says why, and has `test.use({ line: "none" })`.
  line: [(process.env.LINE ?? "phone") as LineName, { option: true }],
  // The app skips its transitions for those who ask for less motion.
  contextOptions: ({ contextOptions, line }, use) => use({ ...contextOptions, reducedMotion: line === "none" ? "reduce" : "no-preference" }),
  services: [
    // oxlint-disable-next-line no-empty-pattern -- Playwright reads the names of the fixtures it depends on
    async ({}, use) => {
      const services = await startServices({ app: builtApp("customer_app/dist") });
      await use(services);
      await services.close();
    },
    // Not on the first journey's time.
    { scope: "worker", timeout: 60_000 },
  ],
  page: async ({ page, services, line }, use, { titlePath, repeatEachIndex }) => {
    await page.addInitScript(tapLikeAHand);
    // `--repeat-each` draws the lots anew.
    await new ServicesClient(services.url).control("line", { name: line, seed: [...titlePath, repeatEachIndex].join(" ") });
    await use(page);
  },
  app: async ({ page, services }, use, info) => {
    const app = new App(page, services.url);
    await app.control("reset");
    const takeLast = await takePictures(page, info);
    await use(app);
    await takeLast();
  },
});
