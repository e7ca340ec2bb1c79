import { base64 } from "./base64.ts";
import { onPhone, phoneTwin } from "./phone.ts";

declare module "./phone.ts" {
  interface PhoneTwin {
    /** Read from every picture without looking at it. Otherwise the browser's engine reads. */
    textOnPictures?: string;
  }
}

/** The Latin letters on a picture, line by line. Throws when nothing here can read. */
export async function readText(picture: Blob): Promise<string> {
  if (!onPhone && phoneTwin.textOnPictures !== undefined) return phoneTwin.textOnPictures;
  const readable = await shrink(picture);
  // Phones without Google's services never get the system's reader, others have to wait for it at first.
  const text = onPhone && (await readOnPhone(readable).catch(() => undefined));
  if (typeof text === "string") return text;
  const { readInWebView } = await import("./text_engine.ts");
  return readInWebView(readable);
}

async function readOnPhone(picture: Blob): Promise<string> {
  const { CapacitorPluginMlKitTextRecognition: plugin } = await import("@pantrist/capacitor-plugin-ml-kit-text-recognition");
  return (await plugin.detectText({ base64Image: await base64(picture) })).text;
}

/** Pixels along the longer side. More of them take longer and read no better. */
const enough = 1800;

async function shrink(picture: Blob): Promise<Blob> {
  const bitmap = await createImageBitmap(picture);
  const scale = enough / Math.max(bitmap.width, bitmap.height);
  if (scale >= 1) return picture;
  const canvas = new OffscreenCanvas(Math.round(bitmap.width * scale), Math.round(bitmap.height * scale));
  canvas.getContext("2d")!.drawImage(bitmap, 0, 0, canvas.width, canvas.height);
  bitmap.close();
  return canvas.convertToBlob({ type: "image/jpeg", quality: 0.92 });
}
