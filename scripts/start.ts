/*
 * Starts the local services and the app on one port, with Vite as middleware. Wallet bindings are
 * saved when the process is stopped and given back to the services at the next start, since
 * browsers keep theirs.
 */
import { existsSync, readFileSync, writeFileSync } from "node:fs";
import { createServer } from "vite";
import { ServicesClient } from "../local_services/client.ts";
import { startServices } from "../local_services/server.ts";
import { nusratsWallet, tanvirsWallet } from "../local_services/wallet/wallets.ts";

const port = Number(process.env.PORT ?? 3000);
/**
 * Hot reload needs a port of its own: 3001 beside 3000.
 */
const vite = await createServer({
  configFile: "customer_app/vite.config.ts",
  appType: "spa",
  server: { middlewareMode: true, hmr: { port: port + 1 } },
});
/**
 * Only a taken port gets a friendly message; other errors are thrown on.
 */
const services = await startServices({ port, app: vite.middlewares }).catch((error) => {
  if (error.code !== "EADDRINUSE") throw error;
  console.error(`\n  Port ${port} is taken. Choose another one: PORT=${port + 10} npm start\n`);
  process.exit(1);
});
console.log(`\n  Open ${services.url} in a browser\n`);
for (const { firstName, msisdn, pin } of [nusratsWallet, tanvirsWallet]) {
  console.log(`  ${firstName}'s wallet: ${msisdn.slice(2)}, PIN ${pin}`);
}
console.log("");

// Uses Vite's watcher only to print a hint; tests are left out, and nothing restarts by itself.
vite.watcher.add("local_services").on("all", (_, file) => {
  if (/\blocal_services\b.*(?<!\.test)\.ts$/.test(file)) console.log("  The local services have changed: start again to use them.");
});

// The phone knows its wallet after a new start, and so must the services.
const keptBindings = "node_modules/.wallet-bindings.json";
const client = new ServicesClient(services.url);
if (existsSync(keptBindings)) {
  // A wallet that was opened here is gone.
  for (const binding of JSON.parse(readFileSync(keptBindings, "utf8"))) await client.control("wallet", binding).catch(() => {});
}
for (const signal of ["SIGINT", "SIGTERM"]) {
  // The bindings are fetched before the exit, while the services still run. A second signal of the
  // same kind ends the process at once.
  process.once(signal, async () => {
    writeFileSync(keptBindings, JSON.stringify(await client.get("/_control/bindings")));
    process.exit();
  });
}
