import type { ReactElement } from "react";
import type { Entry, Navigator, RouteName } from "toolkit/navigator.ts";
import { ZpayDashBoardView } from "../screens/entrances.tsx";
import { ZelvoPay } from "../zelvo_pay.ts";

/** How the wallet moves between its screens, on the host's own stack. */
export class ZPayNavigationUtil {
  /** Set by the host before anything is drawn. */
  static navigatorKey: Navigator;

  /** Gives what the screen is closed with. */
  static goToNextScreen(screen: ReactElement, { routeName }: { routeName?: RouteName } = {}): Promise<unknown> {
    return ZPayNavigationUtil.navigatorKey.push(screen, { name: routeName });
  }

  /** Down to the page of that name, which finds `data` among its arguments. False, and nothing happens, when there is none. */
  static popUntil(routeName: RouteName, data?: unknown): boolean {
    const page = opened(routeName);
    if (!page) return false;
    page.args.data = data;
    ZPayNavigationUtil.navigatorKey.popUntil((entry) => entry === page);
    return true;
  }
}

const opened = (name: RouteName): Entry | undefined => ZPayNavigationUtil.navigatorKey.entries.findLast((entry) => entry.name === name);

export const isAtWalletHome = () => ZPayNavigationUtil.navigatorKey.top?.name === "zelvoPayHome";

/** Back to the wallet's home, freshly loaded, with the way out that it had. */
export function returnToWalletHome(): void {
  const { navigatorKey: navigator } = ZPayNavigationUtil;
  const old = opened("zelvoPayHome");
  const options = { name: "zelvoPayHome", transition: "fade" } as const;
  // The old one would read all anew once it is on top.
  const home = old && navigator.replace(old, old.content, { ...options, args: old.args, handOn: true }).entry;
  navigator.popUntil((entry) => entry === home);
  if (!home) navigator.open("page", <ZpayDashBoardView />, options);
}

/**
 * Out of the wallet's pages to the one from which they were opened: there one signs in. False, and nothing happens, when the
 * customer has gone elsewhere or reads a receipt, whose way out leads there.
 */
export function returnToLogin(): boolean {
  const { navigatorKey: navigator } = ZPayNavigationUtil;
  const { entries } = navigator;
  const at = entries.findLastIndex(({ name }) => name !== undefined && name !== "requestMoneyGroups");
  const name = entries[at]?.name;
  if (name !== "zelvoPayHome" && name !== "walletPages") return false;
  const login = entries[name === "walletPages" ? at - 1 : at];
  navigator.popUntil((entry) => entry === login);
  return true;
}

/** To the order that is being paid, or else to the host's home. */
export function goBackToServicePage(): void {
  if (!ZPayNavigationUtil.popUntil("OrderPaymentView")) ZelvoPay.host.gotoHome();
}
