import { type Browser, chromium, type Page } from "playwright";
import { builtApp } from "../../local_services/built_app.ts";
import { type Services, startServices } from "../../local_services/server.ts";
import { chromiumPath } from "../chromium.ts";

export const emptyPageFolder = "scripts/bench/empty_page/dist";

/** A cheap phone: the processor runs four times slower. */
const slowdown = 4;

export interface Bench {
  app: Services;
  emptyPage: Services;
  /** Opens a fresh browser profile on a slowed phone. */
  phone(work: (page: Page) => Promise<number>): Promise<number>;
}

export async function withBench(work: (bench: Bench) => Promise<void>): Promise<void> {
  const app = await startServices({ app: builtApp("customer_app/dist") });
  const emptyPage = await startServices({ app: builtApp(emptyPageFolder) });
  const browser: Browser = await chromium.launch({ executablePath: chromiumPath() });
  try {
    await work({
      app,
      emptyPage,
      async phone(measure) {
        const context = await browser.newContext({
          viewport: { width: 375, height: 812 },
          hasTouch: true,
          timezoneId: "Asia/Dhaka",
        });
        try {
          const page = await context.newPage();
          const devtools = await context.newCDPSession(page);
          await devtools.send("Emulation.setCPUThrottlingRate", { rate: slowdown });
          return await measure(page);
        } finally {
          await context.close();
        }
      },
    });
  } finally {
    await browser.close();
    await Promise.all([app.close(), emptyPage.close()]);
  }
}

/** The phone of a guest who has seen the home of Gulshan before. */
export async function guestAtHome(page: Page, url: string): Promise<void> {
  const query = "portal=customer-app&platform=android&screen=home&lat=23.7980791&lng=90.4048319";
  const stored = {
    is_guest_logged_in: "true",
    location_data: JSON.stringify({ latitude: 23.7980791, longitude: 90.4048319, name: "Gulshan", address: "Gulshan", locationId: 4 }),
    home_settings: await (await fetch(`${url}/marketplace/v2/settings-new?${query}`)).text(),
  };
  await page.addInitScript((values) => {
    for (const [key, value] of Object.entries(values)) localStorage.setItem(`secure.${key}`, value);
  }, stored);
}

export function median(values: number[]): number {
  return values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]!;
}

/** Milliseconds from the start of the navigation until the text is painted, measured inside the page. */
export async function untilShown(page: Page, url: string, text: string): Promise<number> {
  await page.addInitScript((wanted) => {
    const look = () => {
      // Not `innerText`: that one lays the page out, in every frame.
      if (!document.body?.textContent.includes(wanted)) return requestAnimationFrame(look);
      // The frame after the next one has been painted with it.
      requestAnimationFrame(() => requestAnimationFrame(() => Object.assign(globalThis, { shownAt: performance.now() })));
    };
    requestAnimationFrame(look);
  }, text);
  await page.goto(url, { waitUntil: "commit" });
  const shownAt = await page.waitForFunction(() => (globalThis as { shownAt?: number }).shownAt);
  return (await shownAt.jsonValue()) as number;
}

/** Both pages in turn, so that a busy moment of the machine hits both. */
export async function compare(
  runs: number,
  ours: () => Promise<number>,
  yardstick: () => Promise<number>,
): Promise<{ ours: number; yardstick: number; ratio: number }> {
  const measured: [number[], number[]] = [[], []];
  for (let run = 0; run < runs; run++) {
    measured[1].push(await yardstick());
    measured[0].push(await ours());
  }
  const [mine, theirs] = [median(measured[0]), median(measured[1])];
  return { ours: mine, yardstick: theirs, ratio: mine / theirs };
}
