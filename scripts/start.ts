import { createServer } from "vite";
import { startServices } from "../local_services/server.ts";

const vite = await createServer({
  configFile: "customer_app/vite.config.ts",
  appType: "spa",
  server: { middlewareMode: true, hmr: { port: Number(process.env.PORT ?? 3000) + 1 } },
});
const services = await startServices({ port: Number(process.env.PORT ?? 3000), app: vite.middlewares });
console.log(`\n  Open ${services.url} in a browser\n`);
