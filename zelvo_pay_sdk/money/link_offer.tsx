import { useState } from "react";
import { AnimatedCheckbox } from "toolkit/ui/animated_checkbox.tsx";
import { ZPayToastHelper } from "../utils/helpers/toast_helper.ts";
import { returnToWalletHome } from "../utils/navigation_util.tsx";
import { type AccountToLink, MiddlewareLinkAccountRepository } from "./linked_account_repository.ts";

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
  const link = async () => {
    const { data } = await MiddlewareLinkAccountRepository.middlewareLinkAccount(toLink!);
    if (data?.issuccess) ZPayToastHelper.showSuccessToast(linked);
    else ZPayToastHelper.showError(notLinked);
  };
  return {
    button: toLink ? "Save and go home" : goHome,
    offer: account && (
      <label className="flex items-center text-sm">
        <AnimatedCheckbox isChecked={isTaken} onChanged={setIsTaken} />
        {text}
      </label>
    ),
    onLeave() {
      if (toLink) void link();
      returnToWalletHome();
    },
  };
}
