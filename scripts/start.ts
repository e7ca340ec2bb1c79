import { createServer } from "vite";
import { startServices } from "../local_services/server.ts";
import { nusratsWallet, tanvirsWallet } from "../local_services/wallet/wallets.ts";

const port = Number(process.env.PORT ?? 3000);
const vite = await createServer({
  configFile: "customer_app/vite.config.ts",
  appType: "spa",
  server: { middlewareMode: true, hmr: { port: port + 1 } },
});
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
