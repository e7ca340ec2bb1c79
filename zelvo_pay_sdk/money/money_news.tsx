import type { ReactElement } from "react";
import type { News } from "toolkit/news.tsx";
import { ZPayGlobalController } from "../global/global_controller.tsx";
import { find } from "../global_binding/shared.ts";
import { BillPaymentHistoryScreen } from "../screens/screens.tsx";
import { returnToWalletHome, ZPayNavigationUtil } from "../utils/navigation_util.tsx";
import { hotline } from "../wallet_settings.ts";
import type { Fate } from "./fate.ts";
import { inWords, momentOf, type OpenMove } from "./open_moves.ts";

// How money ended that was asked to move, for whoever hasn't heard it.

export function wentThrough(move: OpenMove, { lines: [line] }: Fate): News {
  const at = line && momentOf(line);
  const message = [`Y${inWords(move)} went through${at ? `: ${at}` : ""}.`, move.whenPaid].filter(Boolean).join(" ");
  if (!move.whenPaid) return { message };
  return { message, toDo: { title: "Your bill is paid", button: "View bills", go: () => goInWallet(<BillPaymentHistoryScreen />) } };
}

export function failed(move: OpenMove): News {
  const { heard, isThroughBank, kind } = move;
  const where = isThroughBank
    ? "Whatever your account has paid is in your wallet."
    : heard && kind !== "add"
      ? "The money is back in your wallet."
      : "No money has moved.";
  return { message: `Y${inWords(move)} didn't go through. ${where}`, toDo: inWallet(`Your ${kind === "add" ? "deposit" : "payment"} has failed`) };
}

export const notFound = (move: OpenMove): News => ({
  message: `We couldn't find out whether y${inWords(move)} went through. Please look into your history. If money is missing, call us at ${hotline}.`,
  toDo: inWallet("Please check a payment"),
});

const inWallet = (title: string) => ({ title, button: "Open wallet", go: returnToWalletHome });

/** Whoever has yet to type the PIN gets no further than the wallet's home. */
export function goInWallet(page: ReactElement): void {
  const { hasWalletAccess } = find(ZPayGlobalController);
  returnToWalletHome();
  if (hasWalletAccess) void ZPayNavigationUtil.goToNextScreen(page);
}
