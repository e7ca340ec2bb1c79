/*
 * Copies text through the phone's plugin or the browser's own clipboard.
 */
import { onPhone } from "./phone.ts";

export async function copyText(text: string): Promise<void> {
  if (onPhone) await (await import("@capacitor/clipboard")).Clipboard.write({ string: text });
  else await navigator.clipboard.writeText(text);
}
