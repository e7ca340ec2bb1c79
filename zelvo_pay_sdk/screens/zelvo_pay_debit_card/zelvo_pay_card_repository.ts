import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { ZPayApiClient } from "../../utils/networking/api_client.ts";
import { hasNoVerdict } from "../../utils/networking/api_result.ts";
import { ZPayUrlUtils } from "../../utils/networking/url_utils.ts";
import type { CardOnboardingBody } from "./card_application.ts";
import {
  AllCardInfoModel,
  type ApplicationData,
  CardAppllySuccessResponseModel,
  CardTransactionHistoryResponse,
  CardTrxDetailsModel,
  OtpGenerateForBankResponse,
  OtpValidateSuccessForBankValidationResponse,
  SubscriptionReaponseModel,
  ZelvoPayCardOnboardingStatus,
} from "./card_models.ts";

/** The yearly fee, paid from the wallet. */
export interface SubscriptionReqBody {
  source: string;
  pin: string;
  /** Whole taka. */
  amount: number;
  serviceName: "subscription";
  purpose: "Zelvo Card Onboarding";
  userId: string;
  userType: "Customer";
  /** "yyyy-MM-dd HH:mm:ss" */
  startDate: string;
  endDate: string;
  paymentMethod: "zPayWallet";
}

/** The card service, for the signed-in wallet. */
export class ZelvoPayCardRepository {
  static getAllCardInfo() {
    return ZPayApiClient.get(ZPayUrlUtils.getAllCardInfo, AllCardInfoModel, { query: { userType: "customer" } });
  }

  /** The application as the service keeps it: empty when there is none, and nothing when that isn't known. */
  static async getUserApplicationStatus(): Promise<ApplicationData | undefined> {
    const reply = await ZPayApiClient.get(ZPayUrlUtils.cardApplication(await SharedPrefsHelper.getMsisdn()), ZelvoPayCardOnboardingStatus);
    if (!reply.ok || reply.data.issuccess === undefined || hasNoVerdict(reply)) return undefined;
    return (reply.data.issuccess && reply.data.data) || {};
  }

  /** Also sends an application again that the bank has refused: it carries the ids of the first one. */
  static applyForCard(body: CardOnboardingBody) {
    return ZPayApiClient.post(ZPayUrlUtils.doOnboarding, body, CardAppllySuccessResponseModel);
  }

  static subscriptionTransaction(body: SubscriptionReqBody) {
    return ZPayApiClient.post(ZPayUrlUtils.subscriptionTransaction, body, SubscriptionReaponseModel);
  }

  /** Has the bank send a code to the customer. */
  static async generateOtpForBankValidation() {
    const body = { zpayWalletNumber: await SharedPrefsHelper.getMsisdn() };
    return ZPayApiClient.post(ZPayUrlUtils.generateOtpForBankValidation, body, OtpGenerateForBankResponse);
  }

  static async verifyOtp(otp: string, otpReferenceNum: string) {
    const body = { zpayWalletNumber: await SharedPrefsHelper.getMsisdn(), otp, otpReferenceNum };
    return ZPayApiClient.post(ZPayUrlUtils.validateOtpForBankValidation, body, OtpValidateSuccessForBankValidationResponse);
  }

  static async getCardTransactionHistory(limit: number) {
    const address = ZPayUrlUtils.getCardTransaction(await SharedPrefsHelper.getMsisdn());
    return ZPayApiClient.get(address, CardTransactionHistoryResponse, { query: { page: 1, limit } });
  }

  static getCardTransactionDetails(id: string) {
    return ZPayApiClient.get(ZPayUrlUtils.getCardTransactionDetails(id), CardTrxDetailsModel);
  }
}
