import { useState } from "react";
import { AnimatedCheckbox } from "toolkit/ui/animated_checkbox.tsx";
import { ZPayToastHelper } from "../utils/helpers/toast_helper.ts";
import { returnToWalletHome } from "../utils/navigation_util.tsx";
import { ZelvoPay } from "../zelvo_pay.ts";
import type { AccountToLink } from "./linked_account_repository.ts";
import { link } from "./linked_accounts.tsx";

interface LinkOffer {
  /** Left out when there is nothing to link. */
  account: AccountToLink | undefined;
  text: string;
  /** The button when nothing will be linked. */
  goHome: string;
  /** What is said at home by then. */
  linked: string;
  notLinked: string;
}

/** Offers on a receipt to keep the account for the next time, and does so on the way out. */
export function useLinkOffer({ account, text, goHome, linked, notLinked }: LinkOffer) {
  const [isTaken, setIsTaken] = useState(true);
  const toLink = isTaken ? account : undefined;
  return {
    button: toLink ? "Save and go home" : goHome,
    offer: account && (
      <label className="flex items-center text-sm">
        <AnimatedCheckbox isChecked={isTaken} onChanged={setIsTaken} />
        {text}
      </label>
    ),
    onLeave() {
      if (toLink) void keep(toLink, linked, notLinked);
      returnToWalletHome();
    },
  };
}

/** Where the wallet was signed out, only the reason for that is said. Whoever has asked for this hears of it, too. */
async function keep(account: AccountToLink, linked: string, notLinked: string): Promise<void> {
  const isLinked = await link(account, linked, notLinked);
  if (!isLinked && ZelvoPay.login?.isSaid(notLinked)) ZPayToastHelper.showMessage(notLinked);
}
