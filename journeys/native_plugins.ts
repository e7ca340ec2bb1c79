import { globSync, readFileSync } from "node:fs";

export interface PluginHeader {
  name: string;
  methods: { name: string; rtype?: "promise" | "callback" }[];
}

const root = new URL("..", import.meta.url).pathname;
const read = (path: string) => readFileSync(root + path, "utf8");
const capacitor = "node_modules/@capacitor/android/capacitor/src/main";

/** The script that the Android app puts before every page of its own. */
export const bridgeScript = read(`${capacitor}/assets/native-bridge.js`);

/**
 * What Android tells the page of its plugins, read from their Java and Kotlin: a plugin that isn't installed or
 * registered, or a method that it doesn't have, fails here as it does on a phone.
 */
export function nativePlugins(): PluginHeader[] {
  const { dependencies } = JSON.parse(read("customer_app/package.json"));
  const installed = Object.keys(dependencies).filter((name) => JSON.parse(read(`node_modules/${name}/package.json`)).capacitor?.android);
  const registered = [...read("customer_app/android/app/src/main/java/app/zelvo/customer/MainActivity.java").matchAll(/registerPlugin\((\w+)\.class\)/g)];
  const sources = [
    ...installed.flatMap((name) => globSync(`node_modules/${name}/android/src/main/**/*.{java,kt}`, { cwd: root })),
    ...registered.map(([, name]) => `customer_app/android/app/src/main/java/app/zelvo/customer/${name}.java`),
    ...["CapacitorHttp", "SystemBars"].map((name) => `${capacitor}/java/com/getcapacitor/plugin/${name}.java`),
  ];
  const inherited = methodsIn(read(`${capacitor}/java/com/getcapacitor/Plugin.java`));
  return sources.flatMap((path) => {
    const source = read(path);
    const [declaration, name] = /^@CapacitorPlugin[\s\S]*?^(?:public )?class (\w+)/m.exec(source) ?? [];
    if (!declaration || !name) return [];
    return [{ name: /\bname = "(\w+)"/.exec(declaration)?.[1] ?? name, methods: [...methodsIn(source), ...inherited] }];
  });
}

function methodsIn(source: string): PluginHeader["methods"] {
  const declared = source.matchAll(/@PluginMethod\b(?:\(([^)]*)\))?\s+(?:@\w+(?:\([^)]*\))?\s+)*(?:(?:public|override|final|open)\s+)*(?:void|fun)\s+(\w+)/g);
  return [...declared].map(([, options = "", name]) => {
    if (options.includes("RETURN_NONE")) return { name: name! };
    return { name: name!, rtype: options.includes("RETURN_CALLBACK") ? "callback" : "promise" };
  });
}
