import { readFileSync } from "node:fs";
import { basename } from "node:path";
import type { EnvironmentModuleNode, Plugin } from "vite";

/** Its name has to tell. A screen's file may also export its state, for the tests. */
const component = "[A-Z]\\w*\\b(?<!State|Controller)";
const componentsAlone = new RegExp(`^(type )?\\{(\\s*(type \\w+|${component}),?)+\\s*\\}$`);

/**
 * A saved screen, or a part of one, is drawn anew in its place. Any other saved file reloads the page, as does one from which
 * others take more than components: they would go on with what it was.
 */
export const hotReload: Plugin = {
  name: "hot-reload",
  apply: "serve",
  transformIndexHtml: () => {
    // For what else it exports, React would refuse the whole file.
    const ignoreTheRest = `window.__getReactRefreshIgnoredExports = () => ({ includes: (name) => !/^${component}$/.test(name) });`;
    return [{ tag: "script", children: ignoreTheRest }];
  },
  configureServer({ environments: { client } }) {
    client.hot.on("vite:invalidate", () => client.hot.send({ type: "full-reload" }));
  },
  hotUpdate({ modules, timestamp }) {
    const files = modules.filter(({ type }) => type === "js");
    // React takes the change of a file with a component in.
    const isDrawn = files.every((file) => file.isSelfAccepting && [...file.importers].every((importer) => onlyDraws(importer, file)));
    // Vite's own update would have the next screen load new copies of all that imports the file, and a second navigator or a
    // second cart is of no use.
    const updates = files.map(({ url }) => ({ type: "js-update" as const, path: url, acceptedPath: url, timestamp }));
    this.environment.hot.send(isDrawn ? { type: "update", updates } : { type: "full-reload" });
    return isDrawn ? modules.filter(({ type }) => type !== "js") : [];
  },
};

/** Also true for one that fetches it when it is needed. */
function onlyDraws(importer: EnvironmentModuleNode, { file }: EnvironmentModuleNode): boolean {
  const imports = new RegExp(`^(?:import|export) ([^;]*) from "[^"]*/${basename(file!)}";`, "gm");
  return [...readFileSync(importer.file!, "utf8").matchAll(imports)].every(([, taken]) => componentsAlone.test(taken!));
}
