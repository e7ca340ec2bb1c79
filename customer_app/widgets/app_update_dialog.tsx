import { exitApp } from "toolkit/app_life.ts";
import { AppUpdateData } from "../models/app_version_check_response.ts";
import { NavigationUtil } from "../utils/navigation_util.tsx";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";

const storeKey = "critical_update_data";

/** Offers the update that the splash has heard of. A mandatory one leaves no way round it. */
export class AppUpdateDialog {
  private readonly onChecked: (isCritical: boolean) => void;

  constructor(onChecked: (isCritical: boolean) => void) {
    this.onChecked = onChecked;
  }

  async getCriticalUpdateInfo(): Promise<void> {
    const stored = await SharedPreference.getValue(storeKey);
    const data = AppUpdateData.fromJson(stored ? JSON.parse(stored) : {});
    if (data.hasUpdate !== 1 || data.isCritical === null) return this.onChecked(false);
    const isCritical = data.isCritical === 1;
    this.onChecked(isCritical);
    // Seldom seen: the first screens don't carry it.
    const { UpdateNotice } = await import("./update_notice.tsx");
    await NavigationUtil.navigatorKey.show("dialog", <UpdateNotice data={data} isCritical={isCritical} />, {
      // Going back from a critical one leaves the app.
      dismissible: isCritical ? undefined : true,
    });
    await SharedPreference.removeSharedPreferenceItemUsingKey(storeKey);
    if (isCritical) void exitApp();
  }
}
