/*
 * Words the news of how a payment ended: gone through, failed or not found. The sentences build on
 * `inWords`, which starts with "our", so a "Y" or "y" is put before it. Buttons lead to the
 * order's payment, to the wallet's home, or through `goInWallet` to a page that needs wallet
 * access.
 */
import { when } from "mobx";
import type { ReactElement } from "react";
import type { News } from "toolkit/news.tsx";
import { inSession } from "toolkit/session.ts";
import { ZPayGlobalController } from "../global/global_controller.tsx";
import { find } from "../global_binding/shared.ts";
import { BillPaymentHistoryScreen } from "../screens/screens.tsx";
import { returnToWalletHome, ZPayNavigationUtil } from "../utils/navigation_util.tsx";
import { hotline } from "../wallet_settings.ts";
import { ZelvoPay } from "../zelvo_pay.ts";
import type { Fate } from "./fate.ts";
import { inWords, momentOf, type OpenMove } from "./open_moves.ts";

// How money ended that was asked to move, for whoever hasn't heard it.

export function wentThrough(move: OpenMove, { lines: [line] }: Fate): News {
  // Without a line in the history the moment is left out: "Your payment of ৳500 to Tanvir went
  // through."
  const at = line && momentOf(line);
  const message = [`Y${inWords(move)} went through${at ? `: ${at}` : ""}.`, move.whenPaid].filter(Boolean).join(" ");
  if (!move.whenPaid) return { message };
  return { message, toDo: { title: "Your bill is paid", button: "View bills", go: viewBills } };
}
const viewBills = () => void goInWallet(<BillPaymentHistoryScreen />);

export function failed(move: OpenMove): News {
  const { fill, kind, order } = move;
  const isDeposit = kind === "add";
  // `fill` is asked first: with a linked account involved, money may have reached the wallet
  // although the payment failed.
  const where = fill ? "Whatever your account has paid is in your wallet." : isDeposit ? "No money has moved." : "The money is in your wallet.";
  const title = `Your ${isDeposit ? "deposit" : "payment"} has failed`;
  const toDo = order ? { title, button: "See the bill", go: () => ZelvoPay.host.goToPayment(order.jobIds) } : inWallet(title);
  return { message: `Y${inWords(move)} didn't go through. ${where}`, toDo };
}

export const notFound = (move: OpenMove): News => ({
  message: `We couldn't find out whether y${inWords(move)} went through. Please look into your history. If money is missing, call us at ${hotline}.`,
  toDo: inWallet("Please check a payment"),
});

const inWallet = (title: string) => ({ title, button: "Open wallet", go: returnToWalletHome });

/** Whoever has yet to type the PIN does so first, and isn't led on after turning back there. */
export async function goInWallet(page: ReactElement): Promise<void> {
  returnToWalletHome();
  const { navigatorKey: navigator } = ZPayNavigationUtil;
  // This very entry is remembered, so a home opened later can't satisfy the wait below.
  const home = navigator.top!;
  await inSession(when(() => !navigator.isOpen(home) || (navigator.top === home && find(ZPayGlobalController).hasWalletAccess)));
  // The wait also ends when home was closed, and then the page must not open.
  if (navigator.isOpen(home)) void ZPayNavigationUtil.goToNextScreen(page);
}
