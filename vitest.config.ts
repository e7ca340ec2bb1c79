import { defineConfig } from "vitest/config";
import { drawings } from "./scripts/drawings.ts";

export default defineConfig({
  plugins: [drawings],
  test: {
    include: ["{toolkit,zelvo_pay_sdk,customer_app,local_services,scripts}/**/*.test.{ts,tsx}"],
    exclude: ["**/node_modules/**", "**/dist/**", "customer_app/android/**"],
    silent: "passed-only",
    // Many begin by starting the services, which takes its time on a busy machine.
    hookTimeout: 60_000,
    expect: { poll: { timeout: 5_000 } },
    env: { TZ: "Asia/Dhaka" },
  },
});
