import { onPhone, phoneTwin } from "./phone.ts";

declare module "./phone.ts" {
  interface PhoneTwin {
    /** True once the app has closed itself. */
    closed: boolean;
  }
}

const appPlugin = () => import("@capacitor/app");

/** Closes the app. In a browser the page stays and says so. */
export async function exitApp(): Promise<void> {
  if (onPhone) return (await appPlugin()).App.exitApp();
  phoneTwin.closed = true;
  const page = document.createElement("button");
  page.className = "fixed inset-0 z-50 bg-neutral-900 text-base text-white";
  page.textContent = "The app is closed. Tap to open it again.";
  page.onclick = () => location.reload();
  document.body.append(page);
}

/** Tells when the app comes to the front (true) or leaves it (false). Gives the way to stop. */
export function watchForeground(listener: (inFront: boolean) => void): () => void {
  if (!onPhone) {
    const tell = () => listener(document.visibilityState === "visible");
    document.addEventListener("visibilitychange", tell);
    return () => document.removeEventListener("visibilitychange", tell);
  }
  const handle = appPlugin().then(({ App }) => App.addListener("appStateChange", ({ isActive }) => listener(isActive)));
  return () => void handle.then((held) => held.remove());
}

/** Nobody sees what the app shows now. */
export const isBehind = (): boolean => globalThis.document?.visibilityState === "hidden";

/** Hands Android's back key over. */
export function onBackKey(listener: () => void): void {
  if (onPhone) void appPlugin().then(({ App }) => App.addListener("backButton", listener));
}
