import type { ReactElement } from "react";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import {
  AddMoneyMainScreen,
  BillPaymentMainScreen,
  CommonQrScannerScreen,
  DebitCardHome,
  LinkAccount,
  MerchantPaymentScreenV2,
  RequestMoneyScreen,
  SendMoneyHomeScreen,
  TopUpHomeScreenV2,
  TransferMoneyHomeScreenV3,
  ZelvoPaySettingsScreen,
} from "../screens.tsx";

/** The screen of each feature, by the service's exact word for it. */
const screens = new Map<string, () => ReactElement>([
  ["SEND_MONEY", () => <SendMoneyHomeScreen />],
  ["ADD_MONEY", () => <AddMoneyMainScreen />],
  ["TRANSFER_MONEY", () => <TransferMoneyHomeScreenV3 />],
  ["MOBILE_RECHARGE", () => <TopUpHomeScreenV2 />],
  ["PAYMENT", () => <MerchantPaymentScreenV2 />],
  ["PAYBILL", () => <BillPaymentMainScreen />],
  ["LINKEDACC", () => <LinkAccount />],
  ["REQUEST_MONEY", () => <RequestMoneyScreen />],
  ["ZPAY_CARD", () => <DebitCardHome />],
]);

export class ZPayHomeSettingsRouting {
  /** Opens a feature. One that this app doesn't know opens nothing. */
  static async onZelvoMenuItemClickV2(keyword: string): Promise<void> {
    const screen = screens.get(keyword);
    if (screen) await ZPayNavigationUtil.goToNextScreen(screen());
  }

  /** Whoever turns back from the scanner is at the home again. From the amount that it has read, the way leads to the shop. */
  static goToMerchantPaymentThenQrScan(): void {
    const { navigatorKey: navigator } = ZPayNavigationUtil;
    const { entry: payment } = navigator.open("page", <MerchantPaymentScreenV2 />);
    const { entry: scanner } = navigator.open("page", <CommonQrScannerScreen />);
    navigator.guardBack(scanner, () => {
      navigator.close(payment);
      return false;
    });
  }

  static goToSettingsPage(): void {
    void ZPayNavigationUtil.goToNextScreen(<ZelvoPaySettingsScreen />);
  }
}
