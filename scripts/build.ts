/*
 * Builds the customer app with its own Vite config, quiet except for warnings and errors.
 */
import { build } from "vite";

await build({ configFile: "customer_app/vite.config.ts", logLevel: "warn" });
