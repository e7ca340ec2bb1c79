/*
 * Posts a transfer to the wallet service and reads the reply through a model in which the
 * transaction id and the code may both be missing.
 */
import { looseText, maybe, model } from "toolkit/model.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { ZPayApiClient } from "../../utils/networking/api_client.ts";
import { envelope } from "../../utils/networking/api_result.ts";
import { ZPayUrlUtils } from "../../utils/networking/url_utils.ts";

const SendMoneyTransactionResponse = envelope(
  "data",
  model({
    zpayTransactionId: maybe(looseText),
    /** "100": the money has been taken. */
    zpayResponseCode: maybe(looseText),
  }),
);

interface Transfer {
  pin: string;
  amount: string;
  destinationWallet: string;
  /** Of a gift card, when one goes with the money. */
  eventTag: string | null;
}

export class SendMoneyRepository {
  static async sendMoneyToCustomer({ pin, ...transfer }: Transfer) {
    // The sender's number is looked up here, so callers don't pass it. Only the PIN is renamed for
    // the service; the other fields keep their names, and eventTag goes along even when it is
    // null.
    const body = { sourceWalletPin: pin, sourceWallet: await SharedPrefsHelper.getMsisdn(), ...transfer };
    return ZPayApiClient.post(ZPayUrlUtils.sendMoneyToUser, body, SendMoneyTransactionResponse);
  }
}
