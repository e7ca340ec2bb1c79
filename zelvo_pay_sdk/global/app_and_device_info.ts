import { soon } from "toolkit/ask_again.ts";
import { deviceId, deviceInfo, packageVersion } from "toolkit/device.ts";
import { push } from "toolkit/push.ts";
import { SharedPrefsHelper } from "../global_binding/shared_prefs_helper.ts";

/** How most request bodies describe the phone. "fullName" is the system's build, not a person. */
export async function describeDevice() {
  const { model, buildId, osVersion } = await deviceInfo();
  return { fullName: buildId, appVersion: await packageVersion(), phoneBrand: model, phoneOs: "android", osVersion };
}

export { deviceId as getDeviceUDID };

/** The push service's name for this installation. It changes from time to time: the last one known only helps out. */
export async function getFcmToken(): Promise<string> {
  const read = async () => {
    const token = await push.token().catch(() => undefined);
    if (token) await SharedPrefsHelper.storeFcmToken(token);
    return token;
  };
  return (await soon(read())) || SharedPrefsHelper.getFcmToken();
}
