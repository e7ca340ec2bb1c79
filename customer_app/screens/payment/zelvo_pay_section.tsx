/*
 * Shows the wallet among the ways to pay, as one of three things tested in order: a placeholder
 * while it loads or is being entered, a selectable card once it is ready, or else a card that
 * leads into it. The observer redraws it when the observed state it reads changes.
 */
import { observer } from "mobx-react-lite";
import { ChevronRightIcon } from "toolkit/ui/icons.tsx";
import { SelectionIcon } from "toolkit/ui/selection_icon.tsx";
import { Shimmer } from "toolkit/ui/shimmer.tsx";
import deepBackground from "../../assets/images/balance_card_deep.svg";
import lightBackground from "../../assets/images/balance_card_light.svg";
import logoPicture from "../../assets/pngs/zelvopay_logo_new.svg";
import { MethodCard } from "./method_card.tsx";
import type { OrderPaymentViewState } from "./order_payment_view.tsx";
import { zelvoPay } from "./payment_methods.ts";

/** "8801712345678" is "01712******78". */
function maskWalletNumber(number: string): string {
  // Drops one leading 88, then keeps five digits in front and two at the end. Anything shorter
  // than 11 characters is shown whole, and the stars are six whatever the length.
  const local = number.replace(/^88/, "");
  return local.length < 11 ? local : `${local.slice(0, 5)}******${local.slice(-2)}`;
}

/** The wallet: to pay with for who is signed in to it, and the way there for others. */
export const ZelvoPaySection = observer(function ZelvoPaySection({ state }: { state: OrderPaymentViewState }) {
  const { wallet, isZelvoPayReady, choice } = state.payment;
  const logo = <img src={logoPicture} alt="" className="max-h-6 max-w-8 object-contain" />;
  if (wallet?.isPageLoading || state.isEnteringWallet) {
    return (
      <div className="mt-4 flex h-[72px] items-center gap-3 rounded-lg border border-line px-4" role="status" aria-label="Your wallet is loading">
        {logo}
        <div className="space-y-2">
          <Shimmer className="h-2 w-21 rounded" />
          <Shimmer className="h-2 w-32 rounded" />
        </div>
      </div>
    );
  }
  // Readiness has to imply a wallet, because the card reads its number without a check.
  if (isZelvoPayReady) {
    const isSelected = choice.selectedMethodName === zelvoPay;
    return (
      <MethodCard
        background={lightBackground}
        logo={logo}
        title="Zelvo Pay"
        text={maskWalletNumber(wallet!.sourceWallet)}
        isSelected={isSelected}
        mark={<SelectionIcon selected={isSelected} />}
        onTap={state.setPaymentMethod}
      />
    );
  }
  // Later cases overwrite earlier ones, so a wallet that is both unreachable and signed out shows
  // the reason for the sign-out.
  let [title, text] = ["Experience Zelvo Pay!", wallet ? "Join early. Sign up now!" : "Login or Signup"];
  if (wallet?.isUnreachable) [title, text] = ["Your wallet can't be reached", "Try Again"];
  // The reason alone could be that of the marketplace's own login.
  if (wallet?.signedOutBecause) [title, text] = ["Your wallet is signed out", wallet.signedOutBecause];
  return (
    <MethodCard
      background={deepBackground}
      logo={logo}
      title={title}
      text={text}
      isLight
      mark={<ChevronRightIcon />}
      onTap={() => void state.enterWallet()}
    />
  );
});
