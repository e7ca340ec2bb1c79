import { createRoot } from "react-dom/client";
import { crashReporter } from "toolkit/crash_reporter.ts";
import { FlavourConfig } from "toolkit/flavour.ts";
import { onPhone } from "toolkit/phone.ts";
import { ZelvoPay, ZPayAppColors, ZPayNavigationUtil } from "zelvo_pay_sdk/index.ts";
import { CustomerApp } from "./customer_app.tsx";
import { firstScreen } from "./screens/first_screen.tsx";
import { LandingView } from "./screens/screens.tsx";
import { EventsInitialization } from "./utils/events/events_initialization.ts";
import { NavigationUtil } from "./utils/navigation_util.tsx";
import { SharedPreference } from "./utils/shared_preference/shared_preference.ts";

async function main(): Promise<void> {
  void prepareFirstScreen();
  // The Android project is portrait only; this is for a browser that fills the screen.
  if (!onPhone) void lockPortrait();
  // `phone.launcher` is looked up in the console, also on screens that hand nothing to other apps.
  if (!onPhone) void import("toolkit/launcher.ts");
  await EventsInitialization.init();
  await crashReporter.enable();
  ZelvoPay.init(FlavourConfig.name!, import.meta.env, {
    gotoHome: () => NavigationUtil.pushAndRemoveUntilWithFading(<LandingView />, "landingView"),
    isLoggedIn: SharedPreference.isLoggedIn,
    goToPayment: (jobIds) => void import("./deeds/ways.tsx").then(({ goToPayment }) => goToPayment(jobIds)),
    endOfPayment: async (money) => (await import("./deeds/end_of_payment.ts")).endOfWalletPayment(money),
  });
  ZPayAppColors.primaryColor = "#D50F64";
  ZPayNavigationUtil.navigatorKey = NavigationUtil.navigatorKey;
  void nameCrashReports();

  createRoot(document.getElementById("app")!, {
    onUncaughtError: (error) => crashReporter.record(error, { fatal: true }),
  }).render(<CustomerApp />);
}

/** Its code arrives while the services start and the version is checked. */
async function prepareFirstScreen(): Promise<void> {
  const { prepare, routeName = "" } = await firstScreen();
  // For the page's own script at the next start, which can't ask the phone's store.
  localStorage.setItem("first_screen", routeName);
  await prepare().catch(() => {});
}

async function nameCrashReports(): Promise<void> {
  const phone = await SharedPreference.getValue("phone");
  if (phone) await crashReporter.setUser(phone);
}

async function lockPortrait(): Promise<void> {
  const orientation = screen.orientation as ScreenOrientation & { lock?(to: string): Promise<void> };
  await orientation.lock?.("portrait").catch(() => {});
}

// Not awaited: the plugins' chunks import this one, and would wait for it while it waits for them.
void main();
