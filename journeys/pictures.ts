import { appendFileSync, mkdirSync } from "node:fs";
import { join } from "node:path";
import type { Page, TestInfo } from "@playwright/test";
import { remarksOnScreen } from "./remarks.ts";

/** Where the journeys leave a picture of each screen that they walk through; `npm run pictures` sets it. */
const folder = process.env.PICTURES;
/** Such as 1.3, for people who need larger letters. */
const textScale = Number(process.env.TEXT_SCALE ?? 1);

const actions = ["click", "tap", "fill", "press", "check", "dispatchEvent"] as const;

/** Takes a picture before each thing that the journey does, unless the screen has been seen. Gives what takes the last one. */
export async function takePictures(page: Page, info: TestInfo): Promise<() => Promise<void>> {
  if (!folder) return async () => {};
  const name = info.titlePath.join(" ").replaceAll(/[^\w]+/g, "-").slice(0, 90);
  mkdirSync(folder, { recursive: true });
  const seen = new Set<string>();
  const look = async () => {
    if (textScale !== 1) await page.evaluate(enlargeText, textScale).catch(() => {});
    const words = await page.locator("body").innerText().catch(() => "");
    if (!words.trim() || seen.has(words)) return;
    seen.add(words);
    const picture = `${name}-${String(seen.size).padStart(2, "0")}.png`;
    await page.screenshot({ path: join(folder, picture) }).catch(() => {});
    for (const remark of await page.evaluate(remarksOnScreen).catch(() => [])) {
      appendFileSync(join(folder, "remarks.txt"), `${remark}\t${picture}\n`);
    }
  };
  const locators = Object.getPrototypeOf(page.locator("body"));
  for (const action of actions) {
    const act = locators[action].original ?? locators[action];
    locators[action] = async function (...args: unknown[]) {
      if (this.page() === page) {
        await this.waitFor({ timeout: 7_000 }).catch(() => {});
        await look();
      }
      return act.apply(this, args);
    };
    locators[action].original = act;
  }
  return look;
}

/** Letters alone grow, as with a phone's own setting: the root's size would take every measure with it. */
function enlargeText(scale: number): void {
  const enlarge = (rules: CSSRuleList) => {
    for (const rule of rules) {
      if (rule instanceof CSSStyleRule && /\d|var/.test(rule.style.fontSize) && !("scaled" in rule)) {
        rule.style.fontSize = `calc(${rule.style.fontSize} * ${scale})`;
        Object.assign(rule, { scaled: true });
      }
      if ("cssRules" in rule) enlarge(rule.cssRules as CSSRuleList);
    }
  };
  for (const sheet of document.styleSheets) enlarge(sheet.cssRules);
  document.body.style.fontSize = `${16 * scale}px`;
}
