/*
 * Builds the three plain pages, then runs the measurements in figures/ one after another in order
 * of file name and prints a line for each.
 */
import { readdirSync } from "node:fs";
import { build } from "vite";
import { type Bench, plainPages, withBench } from "./bench.ts";

for (const page of ["home", "welcome", "list"]) {
  // One build for each page; only the first empties dist, or the later ones would delete the pages
  // before them.
  await build({
    configFile: "customer_app/vite.config.ts",
    root: plainPages,
    logLevel: "warn",
    build: { outDir: "dist", emptyOutDir: page === "home", rolldownOptions: { input: `${plainPages}/${page}.html` } },
  });
}
console.log(`Chromium, processor slowed 4 times; "plain" is a hand-made page that shows the same: ${plainPages}\n`);

/**
 * Part of a file name: "cart" runs plus_in_a_full_cart.ts alone.
 */
const only = process.argv[2];
await withBench(async (bench) => {
  for (const file of readdirSync(new URL("figures/", import.meta.url)).sort()) {
    if (only && !file.includes(only)) continue;
    const figure: { measure(bench: Bench): Promise<string> } = await import(`./figures/${file}`);
    console.log(`${file.replace(/\.ts$/, "").replaceAll("_", " ").padEnd(28)} ${await figure.measure(bench)}`);
  }
});
