import { onPhone, phoneTwin } from "./phone.ts";

declare module "./phone.ts" {
  interface PhoneTwin {
    /** How often the app's page in the system settings was opened. */
    settingsOpened: number;
  }
}
phoneTwin.settingsOpened = 0;

/** The app's page in the system settings, where refused permissions can be given after all. */
export async function openAppSettings(): Promise<void> {
  if (!onPhone) {
    phoneTwin.settingsOpened++;
    return;
  }
  const { AndroidSettings, NativeSettings } = await import("capacitor-native-settings");
  await NativeSettings.openAndroid({ option: AndroidSettings.ApplicationDetails });
}
