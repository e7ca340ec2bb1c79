import { later } from "toolkit/ui/later.tsx";

// The wallet's screens that others of it open, each loaded with its first use.
export const ChangePin = later(() => import("./login/change_pin.tsx").then((file) => file.ChangePin));
export const SendMoneyHomeScreen = later(() =>
  import("./send_money/send_money_home_screen.tsx").then((file) => file.SendMoneyHomeScreen),
);
export const SendMoneyPinScreen = later(() => import("./send_money/send_money_pin_screen.tsx").then((file) => file.SendMoneyPinScreen));
export const AddMoneyMainScreen = later(() => import("./add_money/add_money_main_screen.tsx").then((file) => file.AddMoneyMainScreen));
export const TransferMoneyHomeScreenV3 = later(() =>
  import("./transfer_money/transfer_money_home_screen.tsx").then((file) => file.TransferMoneyHomeScreenV3),
);
export const TopUpHomeScreenV2 = later(() => import("./mobile_recharge/top_up_home_screen.tsx").then((file) => file.TopUpHomeScreenV2));
export const LinkAccount = later(() => import("./linked_accounts/link_account.tsx").then((file) => file.LinkAccount));
export const SelectMfsScreen = later(() => import("./linked_accounts/select_mfs_screen.tsx").then((file) => file.SelectMfsScreen));
export const BillPaymentMainScreen = later(() =>
  import("./bill_payment_screen/bill_payment_main_screen.tsx").then((file) => file.BillPaymentMainScreen),
);
export const StatementScreenv2 = later(() => import("./statements/statement_screen.tsx").then((file) => file.StatementScreenv2));
export const BillPaymentHistoryScreen = later(() =>
  import("./bill_payment_screen/bill_payment_history_screen.tsx").then((file) => file.BillPaymentHistoryScreen),
);
export const CommonPDFViewScreen = later(() => import("./pdf_view/common_pdf_view_screen.tsx").then((file) => file.CommonPDFViewScreen));
export const ZelvoPaySettingsScreen = later(() => import("./settings/settings_screen.tsx").then((file) => file.ZelvoPaySettingsScreen));
export const MerchantPaymentScreenV2 = later(() =>
  import("./merchant_payment/merchant_payment_screen_v2.tsx").then((file) => file.MerchantPaymentScreenV2),
);
export const CommonQrScannerScreen = later(() =>
  import("./merchant_payment/common_qr_scanner_screen.tsx").then((file) => file.CommonQrScannerScreen),
);
export const RequestMoneyScreen = later(() => import("./request_money/request_money_screen.tsx").then((file) => file.RequestMoneyScreen));
const requestHistory = () => import("./request_money/request_history_screens.tsx");
export const RequestHistoryScreen = later(() => requestHistory().then((file) => file.RequestHistoryScreen));
export const RequestHistoryDetailsScreen = later(() => requestHistory().then((file) => file.RequestHistoryDetailsScreen));
/** The history's second tab. */
export const RequestHistorySingleListView = later(() => requestHistory().then((file) => file.RequestHistorySingleListView));
export const KycOnboarding = later(() => import("./kyc/kyc_onboarding.tsx").then((file) => file.KycOnboarding));
export const KYCNIDFrontImage = later(() => import("./kyc/nid_photo_screens.tsx").then((file) => file.KYCNIDFrontImage));
export const FaceScanVerification = later(() => import("./kyc/face_scan_verification.tsx").then((file) => file.FaceScanVerification));
export const KycProcessing = later(() => import("./kyc/kyc_processing.tsx").then((file) => file.KycProcessing));
export const DebitCardHome = later(() => import("./zelvo_pay_debit_card/debit_card_home.tsx").then((file) => file.DebitCardHome));
