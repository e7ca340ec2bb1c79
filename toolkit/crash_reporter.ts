import type { FirebaseCrashlyticsPlugin, StackFrame } from "@capacitor-firebase/crashlytics";
import { registerPlugin } from "@capacitor/core";
import { onPhone, phoneTwin } from "./phone.ts";

export interface CrashRecord {
  message: string;
  stacktrace: StackFrame[];
  fatal: boolean;
}

declare module "./phone.ts" {
  interface PhoneTwin {
    /** What would have gone to the crash reporter. */
    crashes: CrashRecord[];
  }
}
phoneTwin.crashes = [];

/** Taken by its name: the package's own entry wants the Firebase library for browsers. */
const plugin = registerPlugin<FirebaseCrashlyticsPlugin>("FirebaseCrashlytics");

/**
 * A phone, a meter, a day of birth: from five digits on a number can be somebody's. Shorter ones, such as a status, stay, and so
 * does the host of an address with its port.
 */
export function withoutNumbers(text: string): string {
  return text.replaceAll(/(?<!\/\/[^/\s]*)\d[\d-]{4,}/g, "…");
}

/** Addresses in error texts can carry tokens in their query, and those about broken JSON quote from a service's reply. */
function withoutSecrets(text: string): string {
  const told = text
    .replace(/(\w+:\/\/[^\s?#"')]*)[?#][^\s"')]*/g, "$1")
    .replace(/Unexpected token [\s\S]* is not valid JSON/, "Not valid JSON");
  return withoutNumbers(told);
}

/** The lines "at name (file:line:column)" of a stack trace, with or without a name. What it begins with is the message again. */
function framesOf(stack = ""): StackFrame[] {
  return [...stack.matchAll(/^\s*at (?:(.+) \()?(.+?):(\d+):\d+\)?$/gm)].map(([, functionName, fileName, line]) => ({
    functionName: functionName ?? "anonymous",
    fileName,
    lineNumber: Number(line),
  }));
}

async function send({ message, stacktrace, fatal }: CrashRecord): Promise<void> {
  const keysAndValues = [{ key: "fatal", value: fatal, type: "boolean" as const }];
  await plugin.recordException({ message, stacktrace, keysAndValues }).catch(() => {});
}

/** Its own failures go nowhere: reporting them would start over. */
export const crashReporter = {
  record(error: unknown, { fatal }: { fatal: boolean }): void {
    const known = error instanceof Error ? error : new Error(String(error));
    const record = { message: withoutSecrets(known.message), stacktrace: framesOf(known.stack), fatal };
    if (onPhone) void send(record);
    else phoneTwin.crashes.push(record);
  },
  async setUser(userId: string): Promise<void> {
    if (onPhone) await plugin.setUserId({ userId }).catch(() => {});
  },
  async enable(): Promise<void> {
    if (onPhone) await plugin.setEnabled({ enabled: true }).catch(() => {});
  },
};
