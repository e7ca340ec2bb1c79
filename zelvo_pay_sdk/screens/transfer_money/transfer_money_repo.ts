import { looseText, maybe, model, real, text } from "toolkit/model.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { ZPayApiClient } from "../../utils/networking/api_client.ts";
import { envelope } from "../../utils/networking/api_result.ts";
import { ZPayUrlUtils } from "../../utils/networking/url_utils.ts";

const MiddlewareMoneyOutRes = envelope(
  "data",
  model({ zpayTransactionId: maybe(looseText), messageEn: maybe(text), status: maybe(text) }),
);

const MfsTransferMoneyResponse = envelope(
  "payload",
  model({
    /** 100: taken. */
    ResponseCode: maybe(real),
    referenceNo: maybe(looseText),
    /** "COMPLETED", or else it is on its way. */
    status: maybe(text),
  }),
);

export interface Transfer {
  /** Taka. */
  amount: number;
  userPin: string;
  reference: string;
  gatewayId: string;
  transactionDestinationType: "bank" | "mfs" | "card";
  /** "instant" or "regular". Mobile wallets know no difference. */
  transferChannel?: string;
}

/** Where a transfer goes: a linked account by its id, or all that describes another. */
export type TransferDestination =
  | { linkedAccountNo: number | null }
  | { bankAccountNumber: string; bankAccountHolderName: string; bankRoutingNumber: string; bankName: string }
  | { mfsAccountNumber: string }
  | { maskedCardNumber: string; encryptedCardNumber: string; cardType: "visa" };

export class TransferMoneyRepo {
  static async middlewareTransferMoneyToBankOrMfs(transfer: Transfer, to: TransferDestination) {
    const owner = "linkedAccountNo" in to ? {} : { zpayUserMsisdn: await SharedPrefsHelper.getMsisdn() };
    return ZPayApiClient.post(ZPayUrlUtils.middlewareMoneyOutUrl, { ...transfer, ...owner, ...to }, MiddlewareMoneyOutRes);
  }

  /** To the mobile wallets that only the older gateway reaches. */
  static async msfTransferMoney({ keyword, amount, number, pin }: { keyword: string; amount: number; number: string; pin: string }) {
    const Msisdn = await SharedPrefsHelper.getMsisdn();
    const body = { Keyword: keyword.toLowerCase(), Amount: amount, Msisdn, receiver_acc_no: number, user_pin: pin };
    return ZPayApiClient.post(ZPayUrlUtils.transferMoneyMfsUrl, body, MfsTransferMoneyResponse);
  }
}
