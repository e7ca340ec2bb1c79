import type { Deeds } from "toolkit/unfinished.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import type { ZPayGlobalController } from "./global/global_controller.tsx";
import { find } from "./global_binding/shared.ts";
import type { Removal } from "./money/account_removal.ts";
import type { Move } from "./money/open_moves.ts";
import type { Fee } from "./screens/zelvo_pay_debit_card/card_fee.tsx";

export { payOrderFromWallet } from "./pay_order.tsx";
export { ZpayDashBoardView } from "./screens/entrances.tsx";
export { ZPayNavigationUtil } from "./utils/navigation_util.tsx";
export { type OrderMoney, type PaidOrders, ZelvoPay } from "./zelvo_pay.ts";

declare module "toolkit/unfinished.ts" {
  interface Records {
    "account removal": Removal;
    money: Move;
    "card fee": Fee;
  }
}

/** How the wallet's own deeds are carried on. */
export const walletDeeds = {
  "account removal": () => import("./money/account_removal.ts"),
  money: () => import("./money/carry_on.ts"),
  "card fee": () => import("./screens/zelvo_pay_debit_card/card_fee.tsx"),
} satisfies Partial<Deeds>;

/** Who is signed in to the wallet. Observable. */
export type WalletLogin = ZPayGlobalController;

/**
 * For the page on which an order is paid: finds out who is signed in to the wallet, and gives what knows it at once.
 * The page offers the wallet when `hasWalletAccess`; until then `toolTapMsgAndButtonText` and `checkRegistrationSteps`
 * lead there.
 */
export async function openWalletForPayment(page: ViewContext): Promise<WalletLogin> {
  const { ZPayGlobalController: Login } = await import("./global/global_controller.tsx");
  const login = find(Login);
  void login.open(page, "service_payment");
  return login;
}

export class ZPayAppColors {
  static primaryColor = "#D50F64";
}
