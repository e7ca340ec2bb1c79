import type { Browser } from "playwright";

export interface ColdStart {
  url: string;
  /** What the customer waits for. */
  text: string;
  /** What the browser keeps from earlier. */
  stored?: Record<string, string>;
}

/** What it came to, measured inside the page. */
export interface FirstSight {
  /** Milliseconds from the start of the navigation until the text is on the screen, in full view. */
  ms: number;
  scriptBytes: number;
}

/**
 * Opens a fresh browser profile on a slowed phone. Not through a Playwright page: that one has the browser keep
 * a record of every request and its callers, which takes the app longer than a plain page.
 */
export async function coldStart(browser: Browser, slowdown: number, { url, text, stored = {} }: ColdStart): Promise<FirstSight> {
  const devtools = await browser.newBrowserCDPSession();
  const { browserContextId } = await devtools.send("Target.createBrowserContext");
  try {
    const { targetId } = await devtools.send("Target.createTarget", { url: "about:blank", browserContextId });
    const { sessionId } = await devtools.send("Target.attachToTarget", { targetId });
    const waiting = new Map<number, (result: unknown) => void>();
    devtools.on("Target.receivedMessageFromTarget", ({ message }) => {
      const { id, result } = JSON.parse(message);
      waiting.get(id)?.(result);
    });
    const ask = <Result>(method: string, params: object): Promise<Result> => {
      const id = waiting.size;
      const answer = new Promise<unknown>((resolve) => waiting.set(id, resolve));
      void devtools.send("Target.sendMessageToTarget", { sessionId, message: JSON.stringify({ id, method, params }) });
      return answer as Promise<Result>;
    };
    await ask("Emulation.setDeviceMetricsOverride", { width: 375, height: 812, deviceScaleFactor: 1, mobile: false });
    await ask("Emulation.setCPUThrottlingRate", { rate: slowdown });
    await ask("Page.enable", {});
    await ask("Page.addScriptToEvaluateOnNewDocument", { source: `(${watch})(${JSON.stringify({ text, stored })})` });
    await ask("Page.navigate", { url });
    const seen = { expression: "firstSight", awaitPromise: true, returnByValue: true };
    return (await ask<{ result: { value: FirstSight } }>("Runtime.evaluate", seen)).result.value;
  } finally {
    await devtools.send("Target.disposeBrowserContext", { browserContextId });
    await devtools.detach();
  }
}

/** Runs in the page, before its own scripts. */
function watch({ text, stored }: Required<Omit<ColdStart, "url">>): void {
  if (location.protocol === "about:") return;
  for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, value);

  const painted = new Promise<number>((resolve) => {
    const paints = new PerformanceObserver((list) => resolve((list.getEntries()[0] as unknown as { renderTime: number }).renderTime));
    paints.observe({ type: "element" });
  });
  const inFullView = new Promise<number>((resolve) => {
    const changes = new MutationObserver((records) => {
      if (!records.some(({ addedNodes }) => [...addedNodes].some((node) => node.textContent?.includes(text)))) return;
      changes.disconnect();
      const fits = (node: Node) => (node.textContent?.includes(text) ? NodeFilter.FILTER_ACCEPT : NodeFilter.FILTER_SKIP);
      const element = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT, fits).nextNode()!.parentElement!;
      element.setAttribute("elementtiming", "first sight");
      // Under a fade the browser calls painted what nobody can see yet.
      const look = () => {
        for (let at: Element | null = element; at; at = at.parentElement) {
          if (getComputedStyle(at).opacity !== "1") return void requestAnimationFrame(look);
        }
        resolve(performance.now());
      };
      requestAnimationFrame(look);
    });
    changes.observe(document, { childList: true, subtree: true });
  });
  const firstSight = Promise.all([painted, inFullView]).then((times): FirstSight => {
    const files = performance.getEntriesByType("resource") as PerformanceResourceTiming[];
    const scripts = files.filter(({ name }) => name.endsWith(".js"));
    return { ms: Math.max(...times), scriptBytes: scripts.reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0) };
  });
  Object.assign(globalThis, { firstSight });
}
