import type { LocationModel } from "../../models/location_model.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { ServiceDataManager } from "../orderjourney/service_data_manager.ts";

/** The app serves another place from now on. What the old one offered is forgotten. */
export async function moveHome(location: LocationModel): Promise<void> {
  await LocationUtil.setHomeLocation(location);
  ServiceDataManager.instance.forgetCategories();
  await SharedPreference.removeSharedPreferenceItemUsingKey("home_settings");
}
