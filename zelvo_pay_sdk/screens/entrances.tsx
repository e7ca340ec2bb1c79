import { later } from "toolkit/ui/later.tsx";

// The screens by which the host enters the wallet. Its start file carries this list, and not that of all others.
export const ZpayDashBoardView = later(() => import("./dashboard/zpay_dash_board_view.tsx").then((file) => file.ZpayDashBoardView));
export const MerchantPaymentMoney = later(() =>
  import("./merchant_payment/merchant_payment_money.tsx").then((file) => file.MerchantPaymentMoney),
);
