import { bool, looseText, maybe, model, text } from "toolkit/model.ts";
import { describeDevice } from "../../global/app_and_device_info.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { ZPayApiClient } from "../../utils/networking/api_client.ts";
import { ZPayUrlUtils } from "../../utils/networking/url_utils.ts";

const RequestAcceptResponse = model({
  issuccess: maybe(bool),
  payload: maybe(model({ receivedMoneyRequest: maybe(model({ amountRequested: maybe(looseText), transactionId: maybe(looseText) })) })),
  message: maybe(text),
});

export class RequestMoneyRepository {
  /** Pays what somebody has asked for. */
  static async acceptRequest(id: string, pin: string) {
    const { fullName, phoneOs, osVersion, appVersion, phoneBrand } = await describeDevice();
    const device = { PhoneOs: phoneOs, OsVersion: osVersion, AppVersion: appVersion, PhoneBrand: phoneBrand };
    const body = { Pin: pin, FullName: fullName, IsMarchant: "N", ...device };
    const headers = { zelvoPayToken: await SharedPrefsHelper.getBasicToken() };
    return ZPayApiClient.post(ZPayUrlUtils.acceptRequest(id), body, RequestAcceptResponse, { headers });
  }
}
