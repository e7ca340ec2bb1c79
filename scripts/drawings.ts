import { readFile } from "node:fs/promises";
import type { Plugin } from "vite";

/** `import Bell from "./bell.svg?react"` gives a component: see toolkit/ui/drawing.tsx. */
export const drawings: Plugin = {
  name: "drawings",
  enforce: "pre",
  load: {
    filter: { id: /\.svg\?react$/ },
    async handler(id) {
      const file = id.slice(0, -"?react".length);
      this.addWatchFile(file);
      const source = (await readFile(file, "utf8")).trim().replaceAll(/\s*\n\s*/g, " ").replaceAll("> <", "><");
      const [, viewBox, markup] = /^<svg [^>]*viewBox="([^"]+)"[^>]*>(.*)<\/svg>$/.exec(source) ?? [];
      if (!markup) this.error(`${file} must be one <svg> with a viewBox`);
      // Gradients are found by their id in the whole page, and each file begins at "a".
      const parts = markup.split(/(?<=\bid="|url\(#|href="#)/);
      return `import { drawing } from "toolkit/ui/drawing.tsx";
        export default drawing(${JSON.stringify(viewBox)}, ${JSON.stringify(parts)});`;
    },
  },
};
