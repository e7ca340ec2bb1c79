import { base64 } from "./base64.ts";
import { onPhone, phoneTwin } from "./phone.ts";

declare module "./phone.ts" {
  interface PhoneTwin {
    /** Texts given to the share sheet, in order. */
    shared: string[];
    /** Pictures given to it, in order. */
    sharedPictures: Blob[];
  }
}
phoneTwin.shared = [];
phoneTwin.sharedPictures = [];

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

/** Opens the share sheet with a picture and a text beside it. False when the person closes it. */
export async function sharePicture(picture: Blob, text: string): Promise<boolean> {
  try {
    if (onPhone) {
      const [{ Directory, Filesystem }, { Share }] = await Promise.all([import("@capacitor/filesystem"), import("@capacitor/share")]);
      const data = await base64(picture);
      const { uri } = await Filesystem.writeFile({ path: "shared.png", data, directory: Directory.Cache });
      await Share.share({ text, files: [uri] });
    } else {
      phoneTwin.shared.push(text);
      phoneTwin.sharedPictures.push(picture);
      const files = [new File([picture], "receipt.png", { type: picture.type })];
      if (navigator.canShare?.({ files, text })) await navigator.share({ files, text });
    }
    return true;
  } catch {
    return false;
  }
}
