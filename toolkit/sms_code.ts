import { registerPlugin } from "@capacitor/core";
import { onPhone, phoneTwin } from "./phone.ts";

declare module "./phone.ts" {
  interface PhoneTwin {
    /** Lets an SMS arrive. */
    receiveSms(text: string): void;
  }
}

interface SmsCodePlugin {
  /** Waits for one message to this app, five minutes at most. Needs no permission. */
  start(): Promise<void>;
  addListener(event: "message", hear: (message: { text: string }) => void): Promise<{ remove(): Promise<void> }>;
}

const plugin = registerPlugin<SmsCodePlugin>("SmsCode");
const listeners = new Set<(text: string) => void>();
phoneTwin.receiveSms = (text) => listeners.forEach((hear) => hear(text));

/** Hands over the one-time code, four to six digits, of each SMS that arrives. Gives the way to stop. */
export function watchSmsCodes(hear: (code: string) => void): () => void {
  const read = (text: string) => {
    const code = /(?<!\d)\d{4,6}(?!\d)/.exec(text)?.[0];
    if (code) hear(code);
  };
  if (!onPhone) {
    listeners.add(read);
    return () => void listeners.delete(read);
  }
  const handle = plugin.addListener("message", ({ text }) => {
    // The platform hands over one message at a time.
    void plugin.start().catch(() => {});
    read(text);
  });
  void plugin.start().catch(() => {});
  return () => void handle.then((held) => held.remove());
}
