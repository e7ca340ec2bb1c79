import { secureStore } from "toolkit/key_value_store.ts";
import { aLocation, LocationModel } from "../../models/location_model.ts";

/** The app's one persistent store: texts in the platform's secure store. Its failures never reach the caller. */
export class SharedPreference {
  /** Missing and blank values are null. */
  static async getValue(key: string): Promise<string | null> {
    try {
      const value = await secureStore.get(key);
      return value?.trim() ? value : null;
    } catch {
      console.warn("custom exception is been obtained");
      return null;
    }
  }

  static async setValue(key: string, value: string): Promise<boolean> {
    try {
      await secureStore.set(key, value);
      return true;
    } catch {
      console.warn("custom exception is been obtained");
      return false;
    }
  }

  static setBool(key: string): Promise<boolean> {
    return SharedPreference.setValue(key, "true");
  }

  static async getBool(key: string): Promise<boolean> {
    return (await SharedPreference.getValue(key))?.toLowerCase() === "true";
  }

  /** Stores the object's JSON form: hand over what a model's `toJson` gives. */
  static async setDataAsObject(json: unknown, key: string): Promise<void> {
    await SharedPreference.setValue(key, JSON.stringify(json));
  }

  static async removeSharedPreferenceItemUsingKey(key: string): Promise<void> {
    try {
      await secureStore.remove(key);
    } catch {
      console.warn("can not be removed");
    }
  }

  /** An empty location when none is stored or the stored one can't be read. */
  static async getLocationData(): Promise<LocationModel> {
    const stored = await SharedPreference.getValue("location_data");
    if (!stored) return aLocation();
    try {
      return LocationModel.fromJson(JSON.parse(stored));
    } catch {
      console.warn("The stored location can't be read");
      return aLocation();
    }
  }

  static async isLoggedIn(): Promise<boolean> {
    const has = async (key: string) => (await SharedPreference.getValue(key)) !== null;
    return (
      (await SharedPreference.getBool("is_logged_in")) &&
      (await has("user_name")) &&
      (await has("user_id")) &&
      ((await has("jwt")) || (await has("remember")))
    );
  }
}
