import type { Page } from "playwright";
import { type Bench, compare } from "../bench.ts";

const category = "Fittings & Spare Parts";
const gulshan = JSON.stringify({ latitude: 23.7980791, longitude: 90.4048319, name: "Gulshan", address: "Gulshan", locationId: 4 });

/** Milliseconds from the tap on the category until its first row is painted. */
async function untilFirstRow(page: Page): Promise<number> {
  const button = page.getByRole("button", { name: category });
  await button.waitFor();
  return button.evaluate(async (element) => {
    await new Promise((resolve) => setTimeout(resolve, 1500));
    const start = performance.now();
    (element as HTMLElement).click();
    const frame = () => new Promise((resolve) => requestAnimationFrame(resolve));
    while (!document.querySelector("article")) await frame();
    await frame();
    return performance.now() - start;
  });
}

/** Opening a category with 300 services. Goal: at most 1.5 times as late as a plain list of the same rows. */
export async function measure({ app, plain, phone }: Bench): Promise<string> {
  return compare(
    7,
    () =>
      phone(async (page) => {
        await page.addInitScript((place) => {
          localStorage.setItem("secure.is_guest_logged_in", "true");
          localStorage.setItem("secure.location_data", place);
        }, gulshan);
        await page.goto(`${app.url}/?link=${encodeURIComponent("https://zelvo.example/dl/master-category/3")}`);
        return untilFirstRow(page);
      }),
    () =>
      phone(async (page) => {
        await page.goto(`${plain.url}/list.html`);
        return untilFirstRow(page);
      }),
  );
}
