import tailwindcss from "@tailwindcss/vite";
import react from "@vitejs/plugin-react";
import { defineConfig, type Plugin } from "vite";
import { drawings } from "../scripts/drawings.ts";
import { hotReload } from "../scripts/hot_reload.ts";

const shownFirst = ["start", "app", "home"];

/**
 * Nearly everything in these files runs at once. Told so, the browser compiles them while they arrive instead of
 * function by function on the busy main thread: a fifth less time to the first screen on a slow phone.
 */
const compileStartEagerly: Plugin = {
  name: "compile-start-eagerly",
  enforce: "post",
  generateBundle: {
    order: "post",
    handler(_, bundle) {
      for (const chunk of Object.values(bundle)) {
        if (chunk.type === "chunk" && shownFirst.includes(chunk.name)) chunk.code = `//# allFunctionsCalledOnLoad\n${chunk.code}`;
      }
    },
  },
};

/**
 * The page's script is small and asks for the app's own file: named here, that one comes along at once. Whoever was
 * shown the home last gets its file too. A newcomer doesn't wait for it.
 */
const fetchEarly: Plugin = {
  name: "fetch-early",
  transformIndexHtml: {
    order: "post",
    handler(_, { bundle = {} }) {
      const file = (name: string) => Object.values(bundle).find((other) => other.type === "chunk" && other.name === name);
      const [app, home] = [file("app"), file("home")];
      if (!app || !home) return [];
      const link = `{ rel: "modulepreload", href: "/${home.fileName}" }`;
      const append = `document.head.append(Object.assign(document.createElement("link"), ${link}))`;
      const children = `if (localStorage.first_screen === "home-page") ${append}`;
      return [
        // Above the styles, which a script waits for.
        { tag: "script", children, injectTo: "head-prepend" },
        { tag: "link", attrs: { rel: "modulepreload", crossorigin: true, href: `/${app.fileName}` }, injectTo: "head" },
      ];
    },
  },
};

/**
 * Whatever runs in the page reaches the customer's tokens and the phone's plugins. So only the app's own scripts do, and those of
 * Google's map, from the hosts that Google names for them. The map and the face engine evaluate texts; workers come as a "blob:".
 */
const runOwnScriptsAlone: Plugin = {
  name: "run-own-scripts-alone",
  apply: "build",
  transformIndexHtml: {
    order: "post",
    handler: () => {
      const google = ["googleapis.com", "gstatic.com", "google.com", "ggpht.com", "googleusercontent.com"];
      const scripts = `'self' 'unsafe-eval' blob: ${google.map((host) => `https://*.${host}`).join(" ")}`;
      // What draws a receipt to share finds the fonts by a base address of its own.
      const content = `script-src ${scripts}; object-src 'none'; base-uri 'self'`;
      // It counts for what follows: the inline scripts of `fetchEarly` and of Capacitor stand at the top.
      return [{ tag: "meta", attrs: { "http-equiv": "Content-Security-Policy", content }, injectTo: "head" }];
    },
  },
};

export default defineConfig({
  root: import.meta.dirname,
  plugins: [drawings, hotReload, react(), tailwindcss(), compileStartEagerly, fetchEarly, runOwnScriptsAlone],
  build: {
    // The oldest web view that the app runs in, also named in capacitor.config.json. Android 7 gets up to 119.
    target: "chrome111",
    // Naming ahead what each screen's file will import costs the start file more, the more screens there are.
    modulePreload: { polyfill: false, resolveDependencies: (_, files, { hostType }) => (hostType === "html" ? files : []) },
    // Small pictures travel with the code that shows them.
    assetsInlineLimit: 2048,
    chunkSizeWarningLimit: 700,
    rolldownOptions: {
      output: {
        // Android's packaging unpacks files that end in ".gz" and renames them: nobody would find them.
        assetFileNames: ({ names }) => `assets/[name]-[hash]${names[0]?.endsWith(".gz") ? ".data" : "[extname]"}`,
        // What shows first comes in one file each: a slow phone pays for every file.
        codeSplitting: {
          groups: [
            { name: "start", test: /customer_app\/start\.ts$/, priority: 3 },
            { name: "app", test: /customer_app\/main\.tsx$|\/welcome_view\.tsx$/, priority: 2 },
            { name: "home", test: /screens\/(landing_view|home\/home_view)\.tsx$/, priority: 1 },
          ],
        },
      },
    },
  },
});
