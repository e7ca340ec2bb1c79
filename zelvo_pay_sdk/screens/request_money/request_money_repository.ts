import { bool, list, looseReal, looseText, maybe, type Model, model, text } from "toolkit/model.ts";
import { describeDevice } from "../../global/app_and_device_info.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { ZPayApiClient } from "../../utils/networking/api_client.ts";
import { envelope } from "../../utils/networking/api_result.ts";
import { ZPayUrlUtils } from "../../utils/networking/url_utils.ts";
import { platformCode } from "../../wallet_settings.ts";

/** One request for money. Its sender is the one who wants it. */
export const RequestHistoryItem = model({
  id: maybe(text),
  senderName: maybe(text),
  senderMsisdn: maybe(text),
  receiverName: maybe(text),
  receiverMsisdn: maybe(text),
  amountRequested: maybe(looseReal),
  requestDate: maybe(text),
  /** "pending", "accepted", "approved", "rejected" or "expired" */
  status: maybe(text),
  note: maybe(text),
});
export type RequestHistoryItem = Model<typeof RequestHistoryItem>;

const RequestAcceptResponse = model({
  issuccess: maybe(bool),
  payload: maybe(model({ receivedMoneyRequest: maybe(model({ amountRequested: maybe(looseText), transactionId: maybe(looseText) })) })),
  message: maybe(text),
});

export class RequestMoneyRepository {
  /** What others have asked the signed-in customer for. Nothing when it can't be read. */
  static async fetchReceivedRequestHistory(): Promise<RequestHistoryItem[] | undefined> {
    const address = ZPayUrlUtils.receivedRequests(await SharedPrefsHelper.getMsisdn());
    const { data } = await ZPayApiClient.get(address, envelope("payload", list(RequestHistoryItem)), { query: { platform: platformCode } });
    return data?.issuccess ? data.payload : undefined;
  }

  /** Pays what somebody has asked for. */
  static async acceptRequest(id: string, pin: string) {
    const { fullName, phoneOs, osVersion, appVersion, phoneBrand } = await describeDevice();
    const device = { PhoneOs: phoneOs, OsVersion: osVersion, AppVersion: appVersion, PhoneBrand: phoneBrand };
    const body = { Pin: pin, FullName: fullName, IsMarchant: "N", ...device };
    const headers = { zelvoPayToken: await SharedPrefsHelper.getBasicToken() };
    return ZPayApiClient.post(ZPayUrlUtils.acceptRequest(id), body, RequestAcceptResponse, { headers });
  }
}
