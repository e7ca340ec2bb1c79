import { Capacitor } from "@capacitor/core";

/** True inside the Android app; false in a browser and in tests, where each facility has a twin. */
export const onPhone = Capacitor.isNativePlatform();

/** What a person or a test can do to the browser's stand-in of the phone, at `window.phone`. */
export interface PhoneTwin {}

export const phoneTwin = {} as PhoneTwin;
if (!onPhone) Object.assign(globalThis, { phone: phoneTwin });
