/*
 * Serves the files of the pictures folder next to the services. A name is answered with the file's
 * bytes if it is plain, has a listed extension and can be read; otherwise it gets a 404 that
 * repeats the name.
 */
import { readFile } from "node:fs/promises";
import { extname } from "node:path";
import { Answer, route } from "../route.ts";

/**
 * The slash at the end matters: without it, a file name would be resolved beside the folder
 * instead of inside it.
 */
const folder = new URL("../pictures/", import.meta.url);

const types: Record<string, string> = {
  ".svg": "image/svg+xml",
  ".png": "image/png",
  ".jpg": "image/jpeg",
  ".mp4": "video/mp4",
  ".webm": "video/webm",
};

export const routes = [
  route("GET", "/pictures/:file", async ({ params }) => {
    const file = params.file!;
    const type = types[extname(file)];
    const missing = new Answer(404, { code: 404, message: `There is no picture ${file}` });
    // A plain name only: nothing that could lead out of the folder.
    if (!type || !/^[\w-]+\.\w+$/.test(file)) return missing;
    try {
      const data = await readFile(new URL(file, folder));
      return new Answer(200, data, { "content-type": type, "cache-control": "public, max-age=31536000" });
    } catch {
      return missing;
    }
  }),
];
