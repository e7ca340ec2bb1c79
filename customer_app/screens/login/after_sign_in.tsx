import type { RouteName } from "toolkit/navigator.ts";
import { EventBusUtils, GuestLoginInfo } from "../../utils/event_bus_utils.ts";
import { DialogUtils } from "../../utils/helpers/dialog_utils.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { NotificationManager } from "../../utils/notification/notification_manager.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { LandingView, LocationPermissionScreen } from "../screens.tsx";

/** Arguments of the pages of a sign-in: they leave together. */
export const signInStep = () => ({ isSignInStep: true });
const signInSteps = () => NavigationUtil.navigatorKey.entries.filter(({ args }) => args.isSignInStep);

/** For what only a customer may see. A sign-in that is given up takes it along. False when none is under way. */
export function openAfterSignIn(open: () => void): boolean {
  const [first] = signInSteps();
  if (first) first.args.openAfterwards = open;
  return first !== undefined;
}

/**
 * Where a finished sign-in leads: back to the screen that asked a guest to sign in, or into the app.
 * `returnRoute` names that screen; there is none when the sign-in began by itself.
 */
export async function leaveSignIn(returnRoute: RouteName | undefined, source: string): Promise<void> {
  const openAfterwards = signInSteps()[0]?.args.openAfterwards as (() => void) | undefined;
  if (returnRoute) {
    await welcomeGuest();
    NavigationUtil.popUntil(returnRoute);
  } else if (!(await navigateHomeCheckingLocation(source))) {
    await welcomeGuest();
    for (const entry of signInSteps()) NavigationUtil.navigatorKey.close(entry);
  }
  openAfterwards?.();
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
