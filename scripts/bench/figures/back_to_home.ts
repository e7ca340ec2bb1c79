import type { Page } from "playwright";
import { type Bench, guestAtHome, median, remember } from "../bench.ts";

/** Milliseconds from the tap on "Home" until the sections are painted. */
async function untilHome(page: Page): Promise<number> {
  const tab = (name: string) => page.getByRole("navigation", { name: "Main" }).getByRole("button", { name });
  await page.getByText("Plumber").waitFor();
  await tab("Offers").click();
  await page.getByText("Oh no! Not logged in?").waitFor();
  await page.waitForTimeout(500);
  return tab("Home").evaluate(async (button: HTMLElement) => {
    const frame = () => new Promise((resolve) => requestAnimationFrame(resolve));
    const start = performance.now();
    button.click();
    while (!document.body.innerText.includes("Plumber")) await frame();
    await frame();
    return performance.now() - start;
  });
}

/** Milliseconds of the longest frame while a finger throws the list down to its end and up again. */
async function longestScrollFrame(page: Page): Promise<number> {
  await page.waitForTimeout(1500);
  await page.evaluate(() => {
    const seen = { longest: 0, last: performance.now() };
    const look = (now: number) => {
      seen.longest = Math.max(seen.longest, now - seen.last);
      seen.last = now;
      requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
    Object.assign(globalThis, { seen });
  });
  const finger = await page.context().newCDPSession(page);
  for (const yDistance of [-3000, 3000]) {
    await finger.send("Input.synthesizeScrollGesture", { x: 180, y: 500, yDistance, speed: 2500, gestureSourceType: "touch" });
  }
  return page.evaluate(() => (globalThis as unknown as { seen: { longest: number } }).seen.longest);
}

/** From another tab back to the home, and scrolling it. Goal: no frame over 50 ms. */
export async function measure({ app, phone }: Bench): Promise<string> {
  const frames: number[] = [];
  const times: number[] = [];
  for (let run = 0; run < 5; run++) {
    times.push(
      await phone(async (page) => {
        await remember(page, await guestAtHome(app.url));
        await page.goto(app.url);
        const time = await untilHome(page);
        frames.push(await longestScrollFrame(page));
        return time;
      }),
    );
  }
  return `${median(times).toFixed(0)} ms from the tap; longest frame while scrolling ${median(frames).toFixed(0)} ms`;
}
