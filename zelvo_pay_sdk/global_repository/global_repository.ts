import { mayBeDone } from "toolkit/answer.ts";
import { sendOnce } from "toolkit/send_once.ts";
import { describeDevice, getDeviceUDID, getFcmToken } from "../global/app_and_device_info.ts";
import { SharedPrefsHelper, ZPaySharedPreference } from "../global_binding/shared_prefs_helper.ts";
import {
  BindDeviceForCustomerResponse,
  CheckOtpForCustomerResponse,
  CodeResponse,
  IsMsisddnOccupied,
  OpenAccResponse,
  PinVerificationForCustomer,
  UnbindDeviceResponse,
  UpdatePinResponse,
  UserAppConfigResponseModel,
  ZelvoPayCustomerInfo,
} from "../global_model/login.ts";
import {
  BalanceResponse,
  type GetAmlBody,
  GetAmlResponseModel,
  GetIntegrationWalletData,
  ImageUploadResponseModel,
  PinValidateResponse,
  type TransferBody,
  TransactionResultResponse,
  TransferResponse,
} from "../global_model/money.ts";
import { ZPayApiClient } from "../utils/networking/api_client.ts";
import { notSent, type ZPayApiResult } from "../utils/networking/api_result.ts";
import { ZPayUrlUtils } from "../utils/networking/url_utils.ts";
import { platformCode } from "../wallet_settings.ts";

/** The calls that several features of the wallet make. */
export class GlobalRepository {
  /** Asks whether a transaction is within the customer's limits, and what it costs. */
  static async getAml(body: GetAmlBody) {
    const { msisdn, destinationMsisdn, referenceId, keyword = null, amount, pin = null } = body;
    const { fullName, appVersion, phoneBrand, osVersion, ...system } = await describeDevice();
    const phoneOs = body.tellsRelease ? osVersion : system.phoneOs;
    const transaction = { msisdn, destinationMsisdn, referenceId, keyword, amount };
    const all = { ...transaction, fullName, appVersion, phoneBrand, phoneOs, osVersion, pin };
    return ZPayApiClient.post(ZPayUrlUtils.amlLimit, all, GetAmlResponseModel);
  }

  /** The wallet on the other side of a gateway. `transferChannel` is "instant" or "regular" for money that goes out. */
  static getAmlIntegrationData(sourceGatewayId: string, transferChannel = "") {
    return ZPayApiClient.get(ZPayUrlUtils.getSourceGatewayAmlDetails(sourceGatewayId, transferChannel), GetIntegrationWalletData);
  }

  /** Checks the PIN of the signed-in customer. */
  static async validatePin(pin: string) {
    const body = { Pin: pin.trim(), Username: await SharedPrefsHelper.getMsisdn() };
    return ZPayApiClient.post(ZPayUrlUtils.validatePinUrl, body, PinValidateResponse);
  }

  static transfer(body: TransferBody) {
    return ZPayApiClient.post(ZPayUrlUtils.transferUrl, { ...body, LANG: null }, TransferResponse);
  }

  /** How a transaction of the signed-in customer went. */
  static async getTransactionResult(TransactionId: string) {
    const { appVersion, fullName, osVersion, phoneBrand, phoneOs } = await describeDevice();
    const device = { OsVersion: osVersion, PhoneBrand: phoneBrand, PhoneOs: phoneOs };
    const body = { AppVersion: appVersion, FullName: fullName, Msisdn: await SharedPrefsHelper.getMsisdn(), ...device, TransactionId };
    return ZPayApiClient.post(ZPayUrlUtils.getTransactionResultUrl, body, TransactionResultResponse);
  }

  static async getBalance() {
    return ZPayApiClient.get(ZPayUrlUtils.getBalanceUrl(await SharedPrefsHelper.getMsisdn()), BalanceResponse);
  }

  /** The picture's address on the server is what later calls name it by. */
  static uploadImageFile(image: File) {
    const form = new FormData();
    form.append("image", image);
    return ZPayApiClient.post(ZPayUrlUtils.imageUploadUrl, form, ImageUploadResponseModel);
  }

  /** The wallet of a number. */
  static getZelvoCustomerInfo(msisdn: string) {
    return ZPayApiClient.get(ZPayUrlUtils.zelvoPayHasCustomerData(msisdn), ZelvoPayCustomerInfo);
  }

  /** How a wallet stands, or nothing without an answer. An error's body would read like that of a new customer. */
  static async userAppConfigStatus(msisdn: string): Promise<UserAppConfigResponseModel | undefined> {
    const body = { msisdn: msisdn || null, keyword: "CUSTOMER" };
    const reply = await ZPayApiClient.post(ZPayUrlUtils.userAppConfig, body, UserAppConfigResponseModel);
    return reply.ok && reply.statusCode < 300 ? reply.data : undefined;
  }

  /** True when another customer's wallet has the number. Unknown counts as free: binding checks it again. */
  static async checkMsisdnOccupancy(msisdn: string): Promise<boolean> {
    const reply = await ZPayApiClient.post(ZPayUrlUtils.isMsisdnOccupied, { msisdn, platform: platformCode }, IsMsisddnOccupied);
    if (!reply.ok || reply.statusCode > 299) return false;
    return reply.data.payload?.deviceBindingStatus !== "not_occupied";
  }

  /** Ties this phone to a wallet's number. The service sends a code to it. */
  static async bindDeviceForCustomer(msisdn: string) {
    const body = { msisdn, ...(await loginDevice()), userMsisdn: await ZPaySharedPreference.getPhone() };
    return ZPayApiClient.post(ZPayUrlUtils.bindDeviceForCustomer, body, BindDeviceForCustomerResponse);
  }

  static async customerLoginValidateOtp(username: string, otp: string) {
    const devicePassword = await SharedPrefsHelper.getPassword();
    const body = { username, otp, devicePassword, ...(await loginDevice()) };
    return ZPayApiClient.post(ZPayUrlUtils.otpCheckForCustomer, body, CheckOtpForCustomerResponse);
  }

  /** Checks the PIN and, when it is right, gives what signs the phone in. */
  static async checkPin(username: string, pin: string) {
    const platformMsisdn = await ZPaySharedPreference.getPhone();
    const body = { username, pin, platform: platformCode, deviceId: await getDeviceUDID(), platformMsisdn };
    return ZPayApiClient.post(ZPayUrlUtils.pinVerificationForCustomer, body, PinVerificationForCustomer);
  }

  /**
   * Opens a wallet for a number that this phone has proved. Gives nothing when the answer got lost and there is none.
   * `isFromBefore` says that an earlier try has opened it, with the PIN of that time.
   */
  static async openAccount(msisdn: string, person: Record<string, string>) {
    const ids = { deviceId: await getDeviceUDID(), platformMsisdn: await ZPaySharedPreference.getPhone() };
    const body = { msisdn, ...person, keyword: "regn", walletType: "111", platform: platformCode, ...ids };
    const message = "We couldn't find out whether your wallet is open. Please try again.";
    const noAnswer = { ok: false, kind: "unanswered", statusCode: 999, message } as const;
    let isFromBefore = true;
    const reply = await sendOnce<ZPayApiResult<OpenAccResponse>>({
      id: `wallet of ${msisdn}`,
      wish: msisdn,
      send() {
        isFromBefore = false;
        return ZPayApiClient.post(ZPayUrlUtils.openAcc, body, OpenAccResponse);
      },
      isLost: mayBeDone,
      noAnswer,
      async find() {
        const wallet = await GlobalRepository.userAppConfigStatus(msisdn);
        if (!wallet) return { is: "unclear", answer: noAnswer };
        return wallet.IsRegistered ? { is: "there", answer: { ok: true, statusCode: 200, data: { payload: { Code: "100" } } } } : { is: "not there" };
      },
    }).catch(notSent);
    return reply && { ...reply, isFromBefore };
  }

  static async resendOtp() {
    const { fullName, appVersion, phoneBrand, phoneOs, osVersion } = await describeDevice();
    const who = { Username: await SharedPrefsHelper.getMsisdn(), Device_Password: await SharedPrefsHelper.getPassword() };
    const device = { FullName: fullName, App_Version: appVersion, Phone_Brand: phoneBrand, Phone_Os: phoneOs, Os_Version: osVersion };
    const body = { ...who, ...device, LANG: "EN", Device_Id: await getFcmToken() };
    return ZPayApiClient.post(ZPayUrlUtils.resendOtpUrl, body, CodeResponse);
  }

  /** Has the service send a code that allows a new PIN. */
  static async sendOtpForResetPIN(msisdn: string) {
    const body = { username: msisdn, ...(await resetDevice()), msisdn };
    return ZPayApiClient.post(ZPayUrlUtils.otpGeneratorForForgotPin, body, CodeResponse);
  }

  static async loginOTPValidateForResetPin(msisdn: string, otp: string) {
    const devicePassword = await SharedPrefsHelper.getPassword();
    const body = { username: msisdn, devicePassword, ...(await resetDevice()), msisdn, otp };
    return ZPayApiClient.post(ZPayUrlUtils.otpValidatorForForgotPin, body, CodeResponse);
  }

  static resetPin(msisdn: string, pin: string) {
    const body = { userScope: "C", userType: "CUSTOMER", msisdn, pin, lang: "EN" };
    return ZPayApiClient.post(ZPayUrlUtils.setNewPin, body, CodeResponse);
  }

  static async updatePin({ oldPin, newPin }: { oldPin: string; newPin: string }) {
    const who = { msisdn: await SharedPrefsHelper.getMsisdn(), platform: platformCode, deviceId: await getDeviceUDID() };
    return ZPayApiClient.post(ZPayUrlUtils.updatePin, { ...who, newPin, oldPin, lang: "EN" }, UpdatePinResponse);
  }

  /** Frees the wallet from whatever phone it is bound to. Without an answer it may be free. */
  static unBindDeviceUsingPin(msisdn: string, pin: string) {
    return ZPayApiClient.post(ZPayUrlUtils.unbindDeviceUsingPin, { msisdn, pin, platform: platformCode }, UnbindDeviceResponse);
  }
}

async function loginDevice() {
  const device = await describeDevice();
  const ids = { deviceId: await getDeviceUDID(), firebaseToken: await getFcmToken() };
  return { ...device, lang: "EN", ...ids, platform: platformCode };
}

async function resetDevice() {
  const device = { ...(await describeDevice()), lang: "EN", firebaseToken: await getFcmToken() };
  return { ...device, userScope: "C", userType: "CUSTOMER" };
}
