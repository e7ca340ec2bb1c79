import { registerPlugin } from "@capacitor/core";
import { onPhone, phoneTwin } from "./phone.ts";

export interface DeviceInfo {
  model: string;
  manufacturer: string;
  /** Of the system, such as "12". */
  osVersion: string;
  /** Of the system, such as "SP1A.210812.016". */
  buildId: string;
  /** Of the system: "REL" unless it is a preview. */
  codeName: string;
}

declare module "./phone.ts" {
  interface PhoneTwin {
    /** The installed version, as the app's store shows it. */
    version: string;
  }
}
phoneTwin.version = import.meta.env?.VITE_APP_VERSION ?? "1.0.0";

const systemBuild = registerPlugin<{ get(): Promise<{ id: string; codeName: string }> }>("SystemBuild");
const devicePlugin = () => import("@capacitor/device");

const idKey = "device.id";
let memoryId: string | undefined;

/** The same for the life of the installation: emptying the stores does not change it. */
export async function deviceId(): Promise<string> {
  if (onPhone) return (await (await devicePlugin()).Device.getId()).identifier;
  const disk = typeof localStorage === "undefined" ? undefined : localStorage;
  const id = disk?.getItem(idKey) ?? memoryId ?? crypto.randomUUID();
  disk?.setItem(idKey, id);
  return (memoryId = id);
}

export async function deviceInfo(): Promise<DeviceInfo> {
  if (!onPhone) return { model: "Browser", manufacturer: "None", osVersion: "1", buildId: "web", codeName: "web" };
  return deviceAsked();
}

const deviceAsked = once(async () => {
  const [{ model, osVersion, manufacturer }, { id, codeName }] = await Promise.all([
    devicePlugin().then(({ Device }) => Device.getInfo()),
    systemBuild.get(),
  ]);
  return { model, manufacturer, osVersion, buildId: id, codeName };
});

/** The app's version name, such as "4.12.3". */
export async function packageVersion(): Promise<string> {
  if (!onPhone) return phoneTwin.version;
  return versionAsked();
}

const versionAsked = once(async () => (await (await import("@capacitor/app")).App.getInfo()).version);

/** Every request to a service tells of the device. An answer stays; after a failure the phone is asked again. */
function once<T>(ask: () => Promise<T>): () => Promise<T> {
  let answer: Promise<T> | undefined;
  return () =>
    (answer ??= ask().catch((error) => {
      answer = undefined;
      throw error;
    }));
}
