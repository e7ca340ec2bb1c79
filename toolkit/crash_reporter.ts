import { phoneTwin } from "./phone.ts";

export interface CrashRecord {
  message: string;
  stack?: string;
  fatal: boolean;
}

declare module "./phone.ts" {
  interface PhoneTwin {
    /** What would have gone to the crash reporter. */
    crashes: CrashRecord[];
  }
}
phoneTwin.crashes = [];

/** Addresses in error texts can carry tokens in their query. */
function withoutQueries(text: string): string {
  return text.replace(/(\w+:\/\/[^\s?#"')]*)[?#][^\s"')]*/g, "$1");
}

export const crashReporter = {
  record(error: unknown, { fatal }: { fatal: boolean }): void {
    const known = error instanceof Error ? error : new Error(String(error));
    const record = { message: withoutQueries(known.message), stack: known.stack && withoutQueries(known.stack), fatal };
    phoneTwin.crashes.push(record);
  },
  async setUser(_id: string): Promise<void> {},
  async enable(): Promise<void> {},
};
