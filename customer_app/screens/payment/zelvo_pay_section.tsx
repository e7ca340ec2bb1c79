import { ChevronRightIcon } from "toolkit/ui/icons.tsx";
import background from "../../assets/images/balance_card_deep.svg";
import logo from "../../assets/pngs/zelvopay_logo_new.svg";
import type { Payments } from "../../models/payment_methods_response.ts";
import { MethodCard } from "./method_card.tsx";
import { zelvoPay } from "./payment_methods.ts";

/** The wallet, for someone who isn't signed in to it. */
export function ZelvoPaySection({ onTap }: { onTap: (payment: Payments) => void }) {
  return (
    <MethodCard
      background={background}
      logo={<img src={logo} alt="" className="max-h-6 max-w-8 object-contain" />}
      title="Experience Zelvo Pay!"
      text="Login or Signup"
      isLight
      mark={<ChevronRightIcon />}
      onTap={() => onTap({ name: "Zelvo Pay", asset: "zelvo_pay", method_name: zelvoPay })}
    />
  );
}
