import type { RouteName } from "toolkit/navigator.ts";
import { EventBusUtils, GuestLoginInfo } from "../../utils/event_bus_utils.ts";
import { DialogUtils } from "../../utils/helpers/dialog_utils.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { NotificationManager } from "../../utils/notification/notification_manager.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { LandingView, LocationPermissionScreen } from "../screens.tsx";

/** Arguments of the pages of a sign-in: they leave together. */
export const signInStep = () => ({ isSignInStep: true });

/**
 * Where a finished sign-in leads: back to the screen that asked a guest to sign in, or into the app.
 * `returnRoute` names that screen; there is none when the sign-in began by itself.
 */
export async function leaveSignIn(returnRoute: RouteName | undefined, source: string): Promise<void> {
  if (returnRoute) {
    await welcomeGuest();
    NavigationUtil.popUntil(returnRoute);
  } else if (!(await navigateHomeCheckingLocation(source))) {
    await welcomeGuest();
    const navigator = NavigationUtil.navigatorKey;
    for (const entry of navigator.entries) if (entry.args.isSignInStep) navigator.close(entry);
  }
}

/** Opens the home tab, or first asks for the place. False when a link or notification has opened its own screen. */
export async function navigateHomeCheckingLocation(source: string): Promise<boolean> {
  const { latitude } = await SharedPreference.getLocationData();
  const navigator = NavigationUtil.navigatorKey;
  if (latitude === null) navigator.replaceAll(<LocationPermissionScreen />);
  else if (NotificationManager.instance.isLinkNavigation) return false;
  else navigator.replaceAll(<LandingView fromScreen={source} />, { name: "home-page" });
  return true;
}

/** Takes what the guest had put into the cart along and tells the open screens who is there now. */
async function welcomeGuest(): Promise<void> {
  const loader = DialogUtils.showLoader("Please wait...");
  try {
    // The cart's code is more than the first screens can carry.
    const { CartDataManager } = await import("../orderjourney/cart_data_manager.ts");
    await CartDataManager.instance.mergeGuestCartWithCustomerCart();
  } catch {
    // The customer is signed in all the same; the guest's cart stays with the device.
  } finally {
    DialogUtils.hideLoader(loader);
  }
  EventBusUtils.getInstance().fire(new GuestLoginInfo(true));
}
