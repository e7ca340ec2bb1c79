/*
 * Keeps the home location and the recent places as JSON text in SharedPreference. checkLocation is
 * the way to a home location that is always filled, since it stores the default where none is
 * found. The recent places are read, changed and written back as one whole list.
 */
import { currentPosition, type Position } from "toolkit/position.ts";
import { aLocation, LocationModel } from "../models/location_model.ts";
import { ListUtils } from "./list_utils.ts";
import { SharedPreference } from "./shared_preference/shared_preference.ts";

/** The one place that the app serves at a time, and the last few chosen ones. */
export class LocationUtil {
  static setHomeLocation(location: LocationModel): Promise<boolean> {
    return SharedPreference.setValue("location_data", JSON.stringify(LocationModel.toJson(location)));
  }

  static async setDefaultLocation(): Promise<LocationModel> {
    const gulshan = aLocation({
      latitude: 23.7980791,
      longitude: 90.4048319,
      locationId: 4,
      name: "Gulshan",
      address: "Gulshan",
    });
    await LocationUtil.setHomeLocation(gulshan);
    return gulshan;
  }

  /** The stored location, or the default one, which is stored then. */
  static async checkLocation(): Promise<LocationModel> {
    const stored = await SharedPreference.getLocationData();
    // A null latitude is the sign that no place is stored; a latitude of 0 counts as a real one.
    return stored.latitude === null ? LocationUtil.setDefaultLocation() : stored;
  }

  static getCurrentLocation(): Promise<Position | undefined> {
    return currentPosition(5000);
  }

  static async getRecentSearchedLocation(): Promise<LocationModel[] | undefined> {
    const stored = await SharedPreference.getValue("recent_location");
    // Undefined means that nothing was stored; the setter below starts from an empty list then.
    if (!stored) return undefined;
    return (JSON.parse(stored) as unknown[]).map((location) => LocationModel.fromJson(location));
  }

  static async setRecentSearchedLocation(location: LocationModel): Promise<boolean> {
    // The cut to five comes before names are merged, so a repeated name can leave four places and
    // still push out the oldest.
    const recent = [location, ...((await LocationUtil.getRecentSearchedLocation()) ?? [])].slice(0, 5);
    const named = ListUtils.removeDuplicateFromLocationModel(recent);
    return SharedPreference.setValue("recent_location", JSON.stringify(named.map(LocationModel.toJson)));
  }
}
