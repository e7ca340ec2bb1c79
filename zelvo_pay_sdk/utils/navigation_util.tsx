import { observable } from "mobx";
import { type ReactElement, useLayoutEffect } from "react";
import type { Entry, Navigator, RouteName } from "toolkit/navigator.ts";
import { useEntry } from "toolkit/navigator_view.tsx";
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

/** What is open and of no use without a wallet. Its home isn't among them: there one signs in. */
const own = observable.set<Entry>(undefined, { deep: false });

/** Gives the way to take it back. */
export function markAsOwn(entry: Entry): () => void {
  own.add(entry);
  return () => void own.delete(entry);
}

/** For what is drawn on such an entry. The bar that all of the wallet's pages have calls it. */
export function useOwnEntry(): void {
  const { entry } = useEntry();
  useLayoutEffect(() => markAsOwn(entry), [entry]);
}

/**
 * The page that comes up when all of that closes which lies on top. Nothing while the customer is at a page of the host's, reads a
 * receipt or news, or waits for an answer.
 */
export function pageBelowOwn(): Entry | undefined {
  const { entries, top, topPage } = ZPayNavigationUtil.navigatorKey;
  if (!top || top.kind === "loader" || top.name === "news") return undefined;
  const page = entries.findLast((entry) => entry.kind === "page" && (!own.has(entry) || entry.name === "walletReceipt"));
  return page !== topPage || (page !== top && own.has(top)) ? page : undefined;
}

/** To the order that is being paid, or else to the host's home. */
export function goBackToServicePage(): void {
  if (!ZPayNavigationUtil.popUntil("OrderPaymentView")) ZelvoPay.host.gotoHome();
}
