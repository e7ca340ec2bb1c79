import { inTime } from "toolkit/in_time.ts";
import { secureStore } from "toolkit/key_value_store.ts";
import { localNotifications } from "toolkit/local_notifications.ts";
import { somethingChanged } from "toolkit/moments.ts";
import { onPhone } from "toolkit/phone.ts";
import { endSession } from "toolkit/session.ts";
import { ZelvoPay } from "zelvo_pay_sdk/index.ts";
import type { Profile } from "../models/profile_response.ts";
import { EventsInitialization } from "./events/events_initialization.ts";
import { FacebookLoginManager } from "./facebook_login_manager.ts";
import { GoogleSignInManager } from "./google_login_manager.ts";
import { DialogUtils } from "./helpers/dialog_utils.ts";
import { IDeskClearSession } from "./idesk_session_clear.ts";
import { FCMService } from "./notification/fcm_service.ts";
import { OneSignalService } from "./notification/one_signal_service.ts";
import { SharedPreference } from "./shared_preference/shared_preference.ts";
import { SnackBarUtils } from "./snack_bar_utils.ts";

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

/** Written at once, so that nobody reads half of one customer and half of another. */
export async function saveLoginInformation(info: LoginInformation): Promise<void> {
  await Promise.all([
    SharedPreference.setBool("is_logged_in"),
    // Whoever stops before giving a name is still a guest.
    info.name && SharedPreference.removeSharedPreferenceItemUsingKey("is_guest_logged_in"),
    SharedPreference.setValue("jwt", info.authToken ?? ""),
    SharedPreference.setValue("remember", info.token ?? ""),
    SharedPreference.setValue("user_id", String(info.id ?? -999)),
    SharedPreference.setValue("profile_picture", info.profileImage ?? ""),
    SharedPreference.setValue("user_name", info.name ?? ""),
    SharedPreference.setValue("phone", info.mobile ?? ""),
    SharedPreference.setValue("email", info.email ?? ""),
    SharedPreference.setValue("referral", info.referral ?? ""),
  ]);
  await EventsInitialization.init();
  // What this customer has begun here earlier goes on.
  somethingChanged();
  if (info.id !== undefined && info.id !== null) void FCMService.instance.subscribeUserToFCM(info.id);
  void OneSignalService.instance.setSMSNumber(info.mobile ?? "");
}

/**
 * Keeps what the marketplace says about the customer now. A reply without a name must not sign them out. All is written
 * at once, so that a sign-out comes before or after it, never in between.
 */
export async function storeProfile({ picture, name, mobile, email }: Profile): Promise<void> {
  const before = await SharedPreference.getValue("user_name");
  await Promise.all([
    SharedPreference.setValue("profile_picture", picture ?? ""),
    name?.trim() && SharedPreference.setValue("user_name", name),
    SharedPreference.setValue("phone", mobile ?? ""),
    SharedPreference.setValue("email", email ?? ""),
  ]);
  if (!before || !name?.trim() || name === before) return;
  const { CartDataManager } = await import("../screens/orderjourney/cart_data_manager.ts");
  void CartDataManager.instance.renameContact(before, name);
}

/**
 * Of the marketplace and the phone, not of the customer: a guest who signs in goes on with them. Whoever leaves the
 * sign-in is still a guest.
 */
const keptForGuests = ["is_guest_logged_in", "location_data", "recent_location", "car_rental", "inside_city", "outside_city", "emi_price"];

/**
 * Signs the customer out. The phone forgets them before anybody else is told, so that they are signed out though the app is
 * closed meanwhile, and though an outside service fails or is silent. True when every step ran. `keepsPlace` is for a guest
 * on the way to signing in.
 */
export async function logout({ keepsPlace = false } = {}): Promise<boolean> {
  let allRan = true;
  const step = async <T>(run: () => T | Promise<T>): Promise<T | undefined> => {
    try {
      return await run();
    } catch (error) {
      console.warn("custom exception is been obtained:", error instanceof Error ? error.name : "");
      allRan = false;
      return undefined;
    }
  };
  const outside = <T>(run: () => T | Promise<T>) => step(() => inTime(run()));

  const loader = DialogUtils.showLoader("Please Wait");
  try {
    // Read while it is there: by this the outside services know who has left.
    const userId = await SharedPreference.getValue("user_id");
    const wallet = await step(() => ZelvoPay.getBinding());
    // In a browser foreign pages remember nothing.
    const visits = onPhone ? await step(() => import("toolkit/foreign_page_android.ts")) : undefined;
    await step(() => visits?.visitorLeaves());

    const kept = keepsPlace ? await readAll(keptForGuests) : [];
    await step(() => ZelvoPay.deleteControllers());
    // A guest who signs in goes on with what the screens below hold.
    if (!keepsPlace) endSession();
    await step(() => secureStore.clear());
    for (const [key, value] of kept) await SharedPreference.setValue(key, value);
    await step(() => ZelvoPay.clearPreferences());

    const leaveWallet = async () => {
      const problem = await outside(() => wallet && ZelvoPay.unbindZelvoPay(wallet));
      if (problem) SnackBarUtils.showError(problem);
    };
    const leaveSocialAccounts = async () => {
      await outside(() => FacebookLoginManager.instance.facebookSignIn.signOut());
      await outside(() => GoogleSignInManager.instance.googleSignIn.signOut());
    };
    const leaveHelp = async () => {
      await outside(() => new IDeskClearSession().clearIDeskSession(userId ?? ""));
      // Only now: by the web view's cookies the help desk knows whose chat has ended.
      await outside(() => visits?.forgetVisits());
    };
    if (userId) void FCMService.instance.unSubscribeUserFromFCM(Number(userId));
    // All at once: whoever hasn't heard of it when the app is closed never will.
    await Promise.all([
      leaveWallet(),
      leaveHelp(),
      leaveSocialAccounts(),
      // Notifications that still stand there tell of the customer's orders.
      outside(() => localNotifications.removeAll()),
      outside(() => EventsInitialization.clearUserData()),
    ]);
  } finally {
    DialogUtils.hideLoader(loader);
  }
  return allRan;
}

async function readAll(keys: readonly string[]): Promise<[string, string][]> {
  const values: [string, string][] = [];
  for (const key of keys) {
    const value = await SharedPreference.getValue(key);
    if (value !== null) values.push([key, value]);
  }
  return values;
}
