import { onPhone, phoneTwin } from "./phone.ts";

declare module "./phone.ts" {
  interface PhoneTwin {
    /** Opens a link as if it had been tapped outside the app. */
    openLink(url: string): void;
  }
}

const listeners = new Set<(url: string) => void>();
phoneTwin.openLink = (url) => listeners.forEach((listener) => listener(url));

/** Hears of every link: the one that started the app, and those that arrive while it runs. */
export async function onLink(listener: (url: string) => void): Promise<void> {
  listeners.add(listener);
  if (onPhone) {
    // The first link is kept for whoever listens first: asking for it as well would open it twice.
    await (await import("@capacitor/app")).App.addListener("appUrlOpen", ({ url }) => listener(url));
    return;
  }
  // In a browser the page's `link` parameter stands for it.
  const first = new URLSearchParams(globalThis.location?.search).get("link");
  if (first) listener(first);
}
