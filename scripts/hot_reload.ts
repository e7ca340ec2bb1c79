import type { Plugin } from "vite";

/**
 * A saved screen is drawn anew in its place, any other saved file reloads the page: what is loaded after a change comes with
 * new copies of all that imports the changed file, and a second navigator or a second cart is of no use.
 *
 * So that nothing else is copied for a screen's sake, the files that fetch the screens take its change in.
 */
export const hotReload: Plugin = {
  name: "hot-reload",
  apply: "serve",
  enforce: "pre",
  transform: {
    filter: { id: /\.tsx?$/, code: /\bimport\("\./ },
    handler(code) {
      const fetched = Array.from(code.matchAll(/\bimport\(("\.[^"]+")\)/g), ([, file]) => file);
      const reload = "() => location.reload()";
      return `${code}\nimport.meta.hot?.accept([${fetched}], ${reload});\nimport.meta.hot?.accept(${reload});`;
    },
  },
  hotUpdate({ modules }) {
    const isScreen = modules
      .filter(({ type }) => type === "js")
      .every((file) => [...file.importers].every((importer) => importer === file || importer.acceptedHmrDeps.has(file)));
    if (isScreen) return undefined;
    this.environment.hot.send({ type: "full-reload" });
    return [];
  },
};
