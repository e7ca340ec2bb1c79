/*
 * Reads the mobile operators and sends recharges, and describes what the service answers. Both
 * calls go through the wallet's API client, which checks the replies against the models given
 * here.
 */
import { FlavourConfig } from "toolkit/flavour.ts";
import { int, list, looseText, maybe, type Model, model, real, text } from "toolkit/model.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { ZPayApiClient } from "../../utils/networking/api_client.ts";
import { envelope } from "../../utils/networking/api_result.ts";
import { ZPayUrlUtils } from "../../utils/networking/url_utils.ts";

/** A mobile operator. */
export const OperatorListPayload = model({
  id: maybe(int),
  name: maybe(text),
  /** Chooses the logo. */
  asset: maybe(text),
  /** 1 when it has such connections. */
  is_prepaid_available: maybe(real),
  is_postpaid_available: maybe(real),
});
/**
 * Shares its name with the model, so one import serves as value and as type.
 */
export type OperatorListPayload = Model<typeof OperatorListPayload>;

export const TopUpResponse = envelope(
  "payload",
  model({
    TransactionId: maybe(looseText),
    /** 100: the request has been taken. */
    ResponseCode: maybe(real),
    ResponseDescription: maybe(text),
  }),
);

export type TopUpResponse = Model<typeof TopUpResponse>;

/** One phone to be recharged. */
export interface ReferenceModel {
  /**
   * With its "88", as in "8801911223344".
   */
  topup_mobile_no: string;
  amount: number;
  /**
   * The operator's id, as text.
   */
  vendor_id: string;
  connection_type: string;
}

export class TopUpRepository {
  /** Nothing when they can't be loaded, "signed out" when they aren't for this phone any more. */
  static async getOperatorList(): Promise<OperatorListPayload[] | "signed out" | undefined> {
    const reply = await ZPayApiClient.get(ZPayUrlUtils.getOperatorListUrl, envelope("payload", list(OperatorListPayload)));
    // Comes before the general check, which would turn it into a mere failure that is worth
    // another try.
    if (reply.statusCode === 401) return "signed out";
    // The reply and the status inside its body must both be good. A missing payload then means an
    // empty list, not a failure.
    return reply.ok && reply.data.statusCode === 200 ? (reply.data.payload ?? []) : undefined;
  }

  /**
   * The amount goes out twice, for the whole request and for its single item, and the two must
   * agree. The raw reply is returned: the controller judges it.
   */
  static async doTopUp(Pin: string, item: ReferenceModel) {
    const wallets = { Msisdn: await SharedPrefsHelper.getMsisdn(), DestinationMsisdn: FlavourConfig.text("rechargeWallet") };
    const body = { ...wallets, Pin, Amount: item.amount, Token: "", Items: [item] };
    return ZPayApiClient.post(ZPayUrlUtils.topUpExecuteUrl, body, TopUpResponse);
  }
}
