import { crashReporter } from "toolkit/crash_reporter.ts";
import { wrapTransport } from "toolkit/http.ts";
import { createFlavour } from "./flavour.ts";
import { CustomHttpOverrides } from "./utils/networking/custom_http_overrides.ts";
import { askVersionEarly } from "./utils/version_check.ts";
import "./style.css";

addEventListener("error", ({ error, message }) => crashReporter.record(error ?? message, { fatal: true }));
addEventListener("unhandledrejection", ({ reason }) => crashReporter.record(reason, { fatal: true }));

createFlavour(import.meta.env);
wrapTransport((transport) => new CustomHttpOverrides().limit(transport));
// The first screen waits for this answer. It travels while the browser still reads the app itself.
askVersionEarly();

void import("./main.tsx");
