import { wait } from "toolkit/clock.ts";
import { preferences, secureStore } from "toolkit/key_value_store.ts";
import { ZelvoPay } from "zelvo_pay_sdk/index.ts";
import { aLocation, LocationModel } from "../../models/location_model.ts";
import { EventsInitialization } from "../events/events_initialization.ts";
import { FacebookLoginManager } from "../facebook_login_manager.ts";
import { GoogleSignInManager } from "../google_login_manager.ts";
import { DialogUtils } from "../helpers/dialog_utils.ts";
import { IDeskClearSession } from "../idesk_session_clear.ts";
import { FCMService } from "../notification/fcm_service.ts";
import { OneSignalService } from "../notification/one_signal_service.ts";

/** The signed-in customer as the sign-in answers describe one. */
export interface LoginInformation {
  id?: number | null;
  name?: string | null;
  mobile?: string | null;
  email?: string | null;
  profileImage?: string | null;
  /** The remember token: every customer call carries it. */
  token?: string | null;
  referral?: string | null;
  /** The bearer token. */
  authToken?: string | null;
}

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

  static async saveLoginInformation(info: LoginInformation): Promise<void> {
    await SharedPreference.setBool("is_logged_in");
    await SharedPreference.setValue("jwt", info.authToken ?? "");
    await SharedPreference.setValue("remember", info.token ?? "");
    await SharedPreference.setValue("user_id", String(info.id ?? -999));
    await SharedPreference.setValue("profile_picture", info.profileImage ?? "");
    await SharedPreference.setValue("user_name", info.name ?? "");
    await SharedPreference.setValue("phone", info.mobile ?? "");
    await SharedPreference.setValue("email", info.email ?? "");
    await SharedPreference.setValue("referral", info.referral ?? "");
    await EventsInitialization.init();
    if (info.id !== undefined && info.id !== null) void FCMService.instance.subscribeUserToFCM(info.id);
    void OneSignalService.instance.setSMSNumber(info.mobile ?? "");
  }

  /**
   * Ends the session. Each outside service is told for itself: one that fails or is silent must not leave
   * the customer signed in. True when every step ran. `keepsPlace` leaves the chosen and the recent locations:
   * a guest who signs in goes on with them.
   */
  static async logout({ keepsPlace = false } = {}): Promise<boolean> {
    let allRan = true;
    const step = async (run: () => unknown) => {
      try {
        await run();
      } catch (error) {
        console.warn("custom exception is been obtained:", error instanceof Error ? error.name : "");
        allRan = false;
      }
    };
    const outside = (run: () => unknown) => step(() => inTime(run()));

    await outside(() => ZelvoPay.unbindZelvoPay());
    const loader = DialogUtils.showLoader("Please Wait");
    try {
      const userId = await SharedPreference.getValue("user_id");
      if (userId) void FCMService.instance.unSubscribeUserFromFCM(Number(userId));
      await outside(() => EventsInitialization.clearUserData());
      await outside(() => FacebookLoginManager.instance.facebookSignIn.signOut());
      await outside(() => GoogleSignInManager.instance.googleSignIn.signOut());
      await outside(() => new IDeskClearSession().clearIDeskSession());
      const places = keepsPlace ? await readAll(["location_data", "recent_location"]) : [];
      await step(() => secureStore.clear());
      for (const [key, value] of places) await SharedPreference.setValue(key, value);
      await step(() => preferences.clear());
      await step(() => ZelvoPay.deleteControllers());
    } finally {
      DialogUtils.hideLoader(loader);
    }
    return allRan;
  }
}

/** Nobody waits longer than this for a service that doesn't answer. */
async function inTime(told: unknown): Promise<void> {
  const tooLate = wait(3000).then(() => Promise.reject(new Error("No answer")));
  await Promise.race([told, tooLate]);
}

async function readAll(keys: readonly string[]): Promise<[string, string][]> {
  const values: [string, string][] = [];
  for (const key of keys) {
    const value = await SharedPreference.getValue(key);
    if (value !== null) values.push([key, value]);
  }
  return values;
}
