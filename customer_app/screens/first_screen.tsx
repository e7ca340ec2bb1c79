/*
 * Reads the stored session and place and answers with one element, the function that prepares it
 * and, for the landing alone, a route name. The session is checked first, so a newcomer is
 * welcomed before the place is read.
 */
import type { RouteName } from "toolkit/navigator.ts";
import type { ReactElement } from "react";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";
import { HomeView, LandingView, LocationPermissionScreen, WelcomeView } from "./screens.tsx";

export interface FirstScreen {
  screen: ReactElement;
  /** Fetches its code. */
  prepare: () => Promise<void>;
  routeName?: RouteName;
}

/** Where the splash leads: a newcomer is welcomed, everybody else needs a place before the home. */
export async function firstScreen(): Promise<FirstScreen> {
  const isGuest = await SharedPreference.getBool("is_guest_logged_in");
  if (!isGuest && !(await SharedPreference.isLoggedIn())) {
    return { screen: <WelcomeView />, prepare: WelcomeView.prepare };
  }
  // Compared with null and not by truth, so a latitude of 0 counts as a known place.
  if ((await SharedPreference.getLocationData()).latitude === null) {
    return { screen: <LocationPermissionScreen />, prepare: LocationPermissionScreen.prepare };
  }
  // Landing and home are fetched side by side, and void drops the resulting array to fit
  // Promise<void>.
  const prepare = async () => void (await Promise.all([LandingView.prepare(), HomeView.prepare()]));
  return { screen: <LandingView fromScreen="Splash" />, prepare, routeName: "home-page" };
}
