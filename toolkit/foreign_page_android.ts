import { type PluginListenerHandle, registerPlugin } from "@capacitor/core";
import type { DriverOptions, PageDriver } from "./foreign_page.tsx";
import { keptPrefix, preferences } from "./key_value_store.ts";

type Reported = { id: string } & (
  | { event: "asked"; address: string; isTapped: boolean }
  | { event: "started" | "address" | "finished"; address: string }
  | { event: "progress"; percent: number }
  | { event: "failed" }
  | { event: "message"; channel: string; text: string }
);

interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

interface ForeignPagePlugin {
  open(options: { id: string; address: string; channels: string[] }): Promise<void>;
  place(options: Box & { id: string; visible: boolean }): Promise<void>;
  navigate(options: { id: string; address: string }): Promise<void>;
  runScript(options: { id: string; code: string }): Promise<void>;
  goBack(options: { id: string }): Promise<{ went: boolean }>;
  close(options: { id: string }): Promise<void>;
  forgetVisits(): Promise<void>;
  addListener(name: "page", listener: (reported: Reported) => void): Promise<PluginListenerHandle>;
}

const plugin = registerPlugin<ForeignPagePlugin>("ForeignPage");
let lastId = 0;

const leftBehind = `${keptPrefix}visits_to_forget`;

/** The visitor leaves, and `forgetVisits` follows. Should the app end in between, no page opens before that is made up for. */
export const visitorLeaves = () => preferences.set(leftBehind, "true");

/** Ends what the pages remember of their visitor: cookies, whatever they stored, and pictures that were shown, taken or shared. */
export async function forgetVisits(): Promise<void> {
  await plugin.forgetVisits();
  await preferences.remove(leftBehind);
}

/** Opens a web view over the app's own and keeps it over `place`, which may slide, scroll and change its size. */
export function openAndroidPage(place: HTMLElement, { address, channels, events }: DriverOptions): PageDriver {
  const id = String(++lastId);
  let isCovered = false;
  let isClosed = false;

  /** Where the page is, and where the app sent it last. */
  let at = "";
  let sentTo = new URL(address).href;
  let isRefused = false;

  /** Android asks about links, but not about posted forms and addresses that a script sets. Those can only be ignored. */
  const arrive = async (to: string) => {
    if (to === at) return;
    at = to;
    isRefused = to !== sentTo && !(await events.mayNavigate(to, false));
  };

  const onReported = async (reported: Reported) => {
    if (isClosed) return;
    if (reported.event === "asked") {
      if (!(await events.mayNavigate(reported.address, reported.isTapped)) || isClosed) return;
      sentTo = reported.address;
      return void plugin.navigate({ id, address: reported.address });
    }
    if (reported.event === "started" || reported.event === "address") await arrive(reported.address);
    if (isRefused || isClosed) return;
    switch (reported.event) {
      case "started":
        return events.onStarted(reported.address);
      case "address":
        return events.onAddressChanged(reported.address);
      case "finished":
        // Android also says so of a load that it held back to ask about it.
        return reported.address === at ? events.onFinished(reported.address) : undefined;
      case "progress":
        return events.onProgress(reported.percent);
      case "failed":
        return events.onFailed();
      case "message":
        return events.onMessage(reported.channel, reported.text);
    }
  };
  // One after the other: what a page tells must wait until it is known whether it may be there.
  let telling = Promise.resolve();
  const listening = plugin.addListener("page", (reported) => {
    if (reported.id !== id) return;
    const told = telling.then(() => onReported(reported));
    telling = told.catch(() => {});
  });
  const madeUpFor = async () => {
    if (await preferences.get(leftBehind)) await forgetVisits();
  };
  const opened = listening
    .then(() => madeUpFor().catch((error: unknown) => console.warn("Visits aren't forgotten:", String(error))))
    .then(() => plugin.open({ id, address, channels }));

  let sent = "";
  const follow = () => {
    if (isClosed) return;
    const { x, y, width, height } = place.getBoundingClientRect();
    const where = { x, y, width, height: Math.min(height, topOfMessage() - y), visible: !isCovered };
    const now = JSON.stringify(where);
    if (now !== sent) {
      sent = now;
      void opened.then(() => plugin.place({ id, ...where }));
    }
    requestAnimationFrame(follow);
  };
  follow();

  return {
    setCovered: (covered) => void (isCovered = covered),
    runScript: (code) => void plugin.runScript({ id, code }),
    goBack: async () => (await plugin.goBack({ id })).went,
    close() {
      isClosed = true;
      void listening.then((handle) => handle.remove());
      void opened.then(() => plugin.close({ id }));
    },
  };
}

/** The page makes room for a toast or a snack bar, which would lie under it. */
function topOfMessage(): number {
  const message = document.querySelector("[data-message]");
  return message ? message.getBoundingClientRect().top : Infinity;
}
