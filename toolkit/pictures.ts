import { secureStore } from "./key_value_store.ts";
import { onPhone, phoneTwin } from "./phone.ts";

export interface PickedFile {
  name: string;
  data: Blob;
}

declare module "./phone.ts" {
  interface PhoneTwin {
    /** Picked without asking; null picks nothing. Otherwise the browser's own file chooser opens. */
    picture?: PickedFile | null;
  }
}

type Source = "camera" | "gallery";

/**
 * Nothing when the person turns back. Refused or missing, the camera throws. Android may end the app behind the camera:
 * the photo that was taken then comes at once when one for the same `use` is asked for again.
 */
export const takePhoto = (use: string) => pick("camera", () => photographOnPhone(use));
export const chooseFromGallery = () =>
  pick("gallery", async () => {
    const { Camera } = await import("@capacitor/camera");
    const [picked] = (await Camera.chooseFromGallery({ limit: 1 })).results;
    return { path: picked?.uri, webPath: picked?.webPath };
  });

interface OnPhone {
  path?: string;
  webPath?: string;
}

/** A photo from before the app was ended. */
let leftOver: OnPhone | undefined;
const isListening = onPhone
  ? import("@capacitor/app").then(({ App }) =>
      App.addListener("appRestoredResult", ({ pluginId, success, data }) => {
        if (pluginId === "Camera" && success) leftOver = data;
      }),
    )
  : undefined;

/** What the last photo is for. It goes with the customer. */
const useKey = "photo_use";

async function photographOnPhone(use: string): Promise<OnPhone> {
  await isListening;
  const photo = leftOver;
  leftOver = undefined;
  if (photo && (await secureStore.get(useKey)) === use) return photo;
  if (photo?.path) void forget(photo.path, "camera");
  await secureStore.set(useKey, use);
  const { Camera, CameraResultType, CameraSource } = await import("@capacitor/camera");
  // Its successor `takePhoto` loses the photo with the app.
  return Camera.getPhoto({ source: CameraSource.Camera, resultType: CameraResultType.Uri });
}

async function pick(source: Source, pickOnPhone: () => Promise<OnPhone>): Promise<PickedFile | undefined> {
  if (!onPhone) return phoneTwin.picture === undefined ? browserFile(source) : (phoneTwin.picture ?? undefined);
  try {
    const { path, webPath } = await pickOnPhone();
    if (!webPath) return undefined;
    const name = path?.split("/").at(-1) || "picture.jpg";
    const data = await (await fetch(webPath)).blob();
    if (path) void forget(path, source);
    return { name, data };
  } catch (error) {
    if (/cancel/i.test(String(error))) return undefined;
    throw error;
  }
}

/** The phone would keep the file, and an ID card may be on it. Of a picture from the gallery only the app's own copy goes. */
async function forget(path: string, source: Source): Promise<void> {
  const { Directory, Filesystem } = await import("@capacitor/filesystem");
  const file =
    source === "camera"
      ? { path: path.startsWith("/") ? `file://${encodeURI(path)}` : path }
      : { path: path.split("/").at(-1)!, directory: Directory.Cache };
  await Filesystem.deleteFile(file).catch(() => console.warn("A picture was left on the phone"));
}

async function browserFile(source: Source): Promise<PickedFile | undefined> {
  if (source === "camera") {
    const { hasOnlyWebcam, photographByWebcam } = await import("./browser_camera.ts");
    if (await hasOnlyWebcam()) {
      const data = await photographByWebcam();
      return data && { name: "photo.jpg", data };
    }
  }
  const input = document.createElement("input");
  input.type = "file";
  input.accept = "image/*";
  if (source === "camera") input.capture = "environment";
  return new Promise((resolve) => {
    input.onchange = () => {
      const file = input.files?.[0];
      resolve(file && { name: file.name, data: file });
    };
    input.oncancel = () => resolve(undefined);
    input.click();
  });
}

/** Asks for the photos unless that has been allowed. False when refused. */
export async function mayReadPhotos(): Promise<boolean> {
  if (!onPhone) return true;
  const { Camera } = await import("@capacitor/camera");
  const allowed = ({ photos }: { photos: string }) => photos === "granted" || photos === "limited";
  return allowed(await Camera.checkPermissions()) || allowed(await Camera.requestPermissions({ permissions: ["photos"] }));
}
