/*
 * Opens the legal texts in the app's web view, building each URL from Config.webUrl: "terms"
 * becomes webUrl followed by /terms/app.
 */
import { CommonWebView } from "../screens/screens.tsx";
import { Config } from "./config.ts";
import { NavigationUtil } from "./navigation_util.tsx";

function open(title: string, page: string): void {
  void NavigationUtil.goToNextScreen(<CommonWebView title={title} url={`${Config.webUrl}/${page}/app`} />);
}

// What customers agree to.
export const goToTerms = () => open("Terms of Service", "terms");
export const goToPolicy = () => open("Privacy Policy", "privacy");
