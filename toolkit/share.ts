import { onPhone, phoneTwin } from "./phone.ts";

declare module "./phone.ts" {
  interface PhoneTwin {
    /** Texts given to the share sheet, in order. */
    shared: string[];
  }
}
phoneTwin.shared = [];

/** Opens the platform's share sheet. False when the person closes it. */
export async function shareText(text: string, title?: string): Promise<boolean> {
  try {
    if (onPhone) {
      await (await import("@capacitor/share")).Share.share({ text, title });
    } else {
      phoneTwin.shared.push(text);
      await navigator.share?.({ text, title });
    }
    return true;
  } catch {
    return false;
  }
}
