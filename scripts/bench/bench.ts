import { type Browser, chromium, type Page } from "playwright";
import { builtApp } from "../../local_services/built_app.ts";
import { type Services, startServices } from "../../local_services/server.ts";
import { chromiumPath } from "../chromium.ts";
import { type ColdStart, coldStart, type FirstSight } from "./cold_start.ts";

/** Hand-made React pages that show the same as a screen of the app: what it takes without an app. */
export const plainPages = "scripts/bench/plain_pages";

/** A cheap phone: the processor runs four times slower. */
const slowdown = 4;

export interface Bench {
  app: Services;
  plain: Services;
  /** Opens a fresh browser profile on a slowed phone. */
  phone(work: (page: Page) => Promise<number>): Promise<number>;
  /** From the tap on the icon to the first sight of a text. */
  coldStart(start: ColdStart): Promise<FirstSight>;
}

export async function withBench(work: (bench: Bench) => Promise<void>): Promise<void> {
  const app = await startServices({ app: builtApp("customer_app/dist") });
  const plain = await startServices({ app: builtApp(`${plainPages}/dist`) });
  const browser: Browser = await chromium.launch({ executablePath: chromiumPath() });
  try {
    await work({
      app,
      plain,
      coldStart: (start) => coldStart(browser, slowdown, start),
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
    await Promise.all([app.close(), plain.close()]);
  }
}

/** What the browser of a guest keeps who has seen the home of Gulshan before. */
export async function guestAtHome(url: string): Promise<Record<string, string>> {
  const query = "portal=customer-app&platform=android&screen=home&lat=23.7980791&lng=90.4048319";
  return {
    first_screen: "home-page",
    "secure.is_guest_logged_in": "true",
    "secure.location_data": JSON.stringify({ latitude: 23.7980791, longitude: 90.4048319, name: "Gulshan", address: "Gulshan", locationId: 4 }),
    "secure.home_settings": await (await fetch(`${url}/marketplace/v2/settings-new?${query}`)).text(),
  };
}

export async function remember(page: Page, stored: Record<string, string>): Promise<void> {
  await page.addInitScript((values) => {
    for (const [key, value] of Object.entries(values)) localStorage.setItem(key, value);
  }, stored);
}

export function median(values: number[]): number {
  return values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]!;
}

/** Both pages by turns, so that a busy moment of the machine hits both. */
export async function compare(runs: number, ours: () => Promise<number>, plain: () => Promise<number>): Promise<string> {
  const times: { ours: number; plain: number }[] = [];
  for (let run = 0; run < runs; run++) times.push({ plain: await plain(), ours: await ours() });
  const [mine, theirs] = [median(times.map((pair) => pair.ours)), median(times.map((pair) => pair.plain))];
  return `${(mine / theirs).toFixed(2)} × plain (${mine.toFixed(0)} ms / ${theirs.toFixed(0)} ms)`;
}
