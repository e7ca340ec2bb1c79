import { readdirSync } from "node:fs";
import { build } from "vite";
import { type Bench, emptyPageFolder, withBench } from "./bench.ts";

await build({
  configFile: "customer_app/vite.config.ts",
  root: "scripts/bench/empty_page",
  logLevel: "warn",
  build: { outDir: "dist", emptyOutDir: true },
});
console.log(`Chromium, processor slowed 4 times; yardstick: ${emptyPageFolder.replace("/dist", "")}\n`);

const only = process.argv[2];
await withBench(async (bench) => {
  for (const file of readdirSync(new URL("figures/", import.meta.url)).sort()) {
    if (only && !file.includes(only)) continue;
    const figure: { measure(bench: Bench): Promise<string> } = await import(`./figures/${file}`);
    console.log(`${file.replace(/\.ts$/, "").replaceAll("_", " ").padEnd(28)} ${await figure.measure(bench)}`);
  }
});
