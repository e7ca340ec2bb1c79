import { registerPlugin } from "@capacitor/core";
import { onPhone, phoneTwin } from "./phone.ts";

declare module "./phone.ts" {
  interface PhoneTwin {
    /** The names of the files saved, in order. */
    downloads: string[];
  }
}
phoneTwin.downloads = [];

interface DownloadsPlugin {
  save(file: { url: string; name: string }): Promise<{ id: string }>;
  open(file: { id: string }): Promise<void>;
}
const plugin = registerPlugin<DownloadsPlugin>("Downloads");

export interface SavedFile {
  /** Shows it in the app that the phone chooses. */
  open(): Promise<void>;
}

/** Saves a file of the web among the phone's downloads. Throws when that fails. */
export async function download(url: string, name: string): Promise<SavedFile> {
  if (onPhone) {
    const { id } = await plugin.save({ url, name });
    return { open: () => plugin.open({ id }) };
  }
  const reply = await fetch(url);
  if (!reply.ok) throw new Error(`The file answers ${reply.status}`);
  const address = URL.createObjectURL(await reply.blob());
  const link = document.createElement("a");
  link.href = address;
  link.download = name;
  link.click();
  phoneTwin.downloads.push(name);
  return { open: async () => void globalThis.open(address, "_blank") };
}
