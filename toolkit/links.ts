import { onPhone, phoneTwin } from "./phone.ts";

declare module "./phone.ts" {
  interface PhoneTwin {
    /** Opens a link as if it had been tapped outside the app. */
    openLink(url: string): void;
  }
}

const listeners = new Set<(url: string) => void>();
phoneTwin.openLink = (url) => listeners.forEach((listener) => listener(url));

/** The link that started the app. In a browser: the page's `link` parameter. */
export async function launchLink(): Promise<string | undefined> {
  if (!onPhone) return new URLSearchParams(globalThis.location?.search).get("link") ?? undefined;
  return (await (await import("@capacitor/app")).App.getLaunchUrl())?.url;
}

/** Hears of every link that arrives while the app runs. */
export async function onLink(listener: (url: string) => void): Promise<void> {
  listeners.add(listener);
  if (onPhone) await (await import("@capacitor/app")).App.addListener("appUrlOpen", ({ url }) => listener(url));
}
