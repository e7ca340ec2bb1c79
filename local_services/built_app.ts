/*
 * Makes a request listener that answers from a folder and keeps what it has read in memory, ready
 * to send. A file that can't be read gives 404.
 */
import { readFile } from "node:fs/promises";
import type { RequestListener } from "node:http";
import { extname, join, normalize } from "node:path";
import { gzipSync } from "node:zlib";

const types: Record<string, string> = {
  ".html": "text/html; charset=utf-8",
  ".js": "text/javascript",
  ".mjs": "text/javascript",
  ".css": "text/css",
  ".json": "application/json",
  ".svg": "image/svg+xml",
  ".png": "image/png",
  ".woff2": "font/woff2",
  ".wasm": "application/wasm",
};

/** Serves a built app's folder, compressed as a real host would. */
export function builtApp(folder: string): RequestListener {
  // Holds the bytes as they are sent, gzipped or not; a file that changes on disk later isn't read
  // again.
  const files = new Map<string, Buffer>();
  return async (request, response) => {
    const path = normalize(decodeURIComponent(new URL(request.url!, "http://localhost").pathname));
    const name = path === "/" ? "/index.html" : path;
    try {
      const type = types[extname(name)] ?? "application/octet-stream";
      // Goes by the type: SVG and wasm are gzipped too, while PNG, WOFF2 and unknown endings go
      // out as they are.
      const isText = !/png|woff2|octet/.test(type);
      if (!files.has(name)) {
        const data = await readFile(join(folder, name));
        files.set(name, isText ? gzipSync(data) : data);
      }
      response.writeHead(200, {
        "content-type": type,
        "cache-control": name === "/index.html" ? "no-cache" : "public, max-age=31536000, immutable",
        ...(isText && { "content-encoding": "gzip" }),
      });
      response.end(files.get(name));
    } catch {
      response.writeHead(404).end();
    }
  };
}
