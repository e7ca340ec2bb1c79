import { type Answer, page } from "./route.ts";

/**
 * Tells the app around the page where it is and what it does, as a phone's web view tells by itself. In a
 * browser of its own the page keeps quiet.
 */
const reports = `
if (parent !== window) {
  const tell = (page, more) => parent.postMessage({ page, address: location.href, ...more }, "*");
  tell("started");
  for (const channel of JSON.parse(window.name || "[]")) {
    window[channel] = { postMessage: (text) => tell("message", { channel, text: String(text) }) };
  }
  for (const name of ["pushState", "replaceState"]) {
    const change = history[name].bind(history);
    history[name] = (...to) => (change(...to), tell("address"));
  }
  addEventListener("hashchange", () => tell("address"));
  addEventListener("DOMContentLoaded", () => tell("loaded"));
  addEventListener("load", () => tell("finished"));
  addEventListener("click", (event) => {
    const link = event.target.closest?.("a[href]");
    if (!link || event.defaultPrevented || link.getAttribute("href").startsWith("#")) return;
    event.preventDefault();
    tell("asked", { address: link.href, isTapped: event.isTrusted });
  });
  addEventListener("message", ({ source, data }) => {
    if (source !== parent || typeof data?.run !== "string") return;
    const script = document.createElement("script");
    script.textContent = data.run;
    document.head.append(script);
  });
}`;

const style = `
body { margin: 0; padding: 16px; font: 16px/1.5 system-ui, sans-serif; color: #141a33; background: #fff; }
h1 { font-size: 22px; line-height: 1.3; } h2 { font-size: 17px; }
a { color: #d50f64; }
img { max-width: 100%; border-radius: 16px; }
label { display: block; margin: 12px 0; font-size: 14px; color: #606268; }
input, select, textarea { box-sizing: border-box; width: 100%; margin-top: 4px; padding: 12px 14px; border: 1px solid #d1d5db; border-radius: 12px; font: inherit; background: #fff; }
button { width: 100%; padding: 14px; border: 0; border-radius: 12px; font: inherit; font-weight: 600; color: #fff; background: #d50f64; }
`;

/** A web page of somebody else's, as the app shows it inside: a gateway, a chat, a campaign. */
export function standInPage(title: string, body: string): Answer {
  return page(`<!doctype html>
<html lang="en">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<script>${reports}</script>
<style>${style}</style>
</head>
<body>${body}</body>
</html>`);
}
