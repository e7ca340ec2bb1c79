import { defineConfig } from "@playwright/test";
import { chromiumPath } from "../scripts/chromium.ts";

const [width = 375, height = 812] = process.env.SCREEN?.split("x").map(Number) ?? [];
/** `LINE` is `phone` unless it says `none` (no answer takes time, and no page slides) or `bad` (answers cross). */
const isBadLine = process.env.LINE === "bad";

export default defineConfig({
  testDir: ".",
  testMatch: "*.test.ts",
  fullyParallel: true,
  workers: process.env.CI ? 6 : undefined,
  // For machines that stall. The summary names as flaky what passed only then: look into it.
  retries: 1,
  forbidOnly: !!process.env.CI,
  reporter: "line",
  // Half of it goes into the pictures, where they are taken, or into waiting on a bad line.
  timeout: process.env.PICTURES || isBadLine ? 90_000 : 60_000,
  expect: { timeout: isBadLine ? 15_000 : 7_000 },
  use: {
    viewport: { width, height },
    hasTouch: true,
    locale: "en-GB",
    timezoneId: "Asia/Dhaka",
    launchOptions: { executablePath: chromiumPath() },
    // A trace copies the page at each answer of the pretended phone, which takes seconds on a busy machine. `--trace=on` makes one.
    trace: "off",
  },
});
