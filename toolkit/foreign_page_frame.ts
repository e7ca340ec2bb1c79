import type { DriverOptions, PageDriver } from "./foreign_page.tsx";
import { spareHistoryEntry } from "./navigator_view.tsx";

/** What the local services' stand-in pages tell of themselves. Other pages say nothing. */
type Told =
  | { page: "asked"; address: string; isTapped: boolean }
  | { page: "started" | "address" | "loaded" | "finished"; address: string }
  | { page: "message"; channel: string; text: string };

/** How long a page of the local services may be there without a word before it counts as failed. */
const silenceMs = 300;

/** Draws a page in a frame that shares nothing with the app. */
export function openFramedPage(place: HTMLElement, { address, channels, events }: DriverOptions): PageDriver {
  const frame = document.createElement("iframe");
  // Without "allow-same-origin" a page served beside the app can't reach into it.
  frame.setAttribute("sandbox", "allow-scripts allow-forms allow-modals");
  frame.title = "Web page";
  frame.className = "size-full";
  // A name is the one thing that a page can read before its first script is done.
  frame.name = JSON.stringify(channels);

  /** Where the page has been, the present address last. */
  let visited: string[] = [];
  /** Where the page was sent and has not reported from yet. */
  let expected: string | undefined = address;
  let isRefused = false;
  let silence: ReturnType<typeof setTimeout>;

  const navigate = (to: string) => {
    expected = to;
    // Replacing leaves the browser's own history to the app.
    frame.contentWindow?.location.replace(to);
  };

  const onTold = async (told: Told) => {
    if (told.page === "asked") {
      if (await events.mayNavigate(told.address, told.isTapped)) navigate(told.address);
      return;
    }
    if (told.page === "started") {
      // A form or a redirect brought the page here unasked. It can't be taken back, only be ignored.
      if (expected === undefined) spareHistoryEntry();
      isRefused = expected === undefined && !(await events.mayNavigate(told.address, false));
      expected = undefined;
    }
    if (isRefused) return;
    if (told.page === "started") events.onStarted(told.address);
    if (told.page === "started" || told.page === "address") {
      if (visited.at(-1) !== told.address) visited.push(told.address);
      events.onAddressChanged(told.address);
    }
    if (told.page === "loaded") events.onProgress(60);
    if (told.page === "finished") {
      events.onProgress(100);
      events.onFinished(told.address);
    }
    if (told.page === "message") events.onMessage(told.channel, told.text);
  };

  // One after the other: what a page tells must wait until it is known whether it may be there.
  let telling = Promise.resolve();
  const onMessage = ({ source, data }: MessageEvent<Told>) => {
    if (source !== frame.contentWindow || typeof data?.page !== "string") return;
    clearTimeout(silence);
    telling = telling.then(() => (frame.isConnected ? onTold(data) : undefined));
  };

  frame.addEventListener("load", () => {
    clearTimeout(silence);
    silence = setTimeout(() => {
      const at = expected;
      if (!at) return;
      if (new URL(at).host === location.host) return events.onFailed();
      // A page from elsewhere is just there.
      events.onStarted(at);
      events.onProgress(100);
      events.onFinished(at);
    }, silenceMs);
  });

  addEventListener("message", onMessage);
  frame.src = address;
  place.append(frame);

  return {
    setCovered() {},
    runScript: (code) => frame.contentWindow?.postMessage({ run: code }, "*"),
    async goBack() {
      const before = visited.at(-2);
      if (!before) return false;
      visited = visited.slice(0, -1);
      navigate(before);
      return true;
    },
    close() {
      clearTimeout(silence);
      removeEventListener("message", onMessage);
      frame.remove();
    },
  };
}
