import { any, bool, type Codec, int, looseText, maybe, type Model, model, or, real, text } from "toolkit/model.ts";
import { envelope } from "../utils/networking/api_result.ts";

/** A number or its text; 0 when missing, nothing when it is no number. */
const amount: Codec<number | undefined> = {
  read(value) {
    const number = Number(value ?? 0);
    return value === "" || Number.isNaN(number) ? undefined : number;
  },
  write: (value) => value,
};

/** What the check of limits and charge says of a transaction. */
export const AmlData = model({
  Keyword: maybe(text),
  DestinationFullName: maybe(text),
  DestinationMsisdn: maybe(text),
  CurrentBalance: amount,
  ChargeAmount: amount,
  Amount: maybe(text),
  /** What is paid in all. */
  ConvertedAmount: maybe(text),
  ReferenceId: maybe(text),
  Msisdn: maybe(text),
  /** 100: it may go on. */
  ResponseCode: maybe(int),
  /** For the customer. */
  ResponseDescription: maybe(text),
  TransactionId: maybe(looseText),
  DestUserImage: maybe(text),
});
export type AmlData = Model<typeof AmlData>;

export const GetAmlResponseModel = envelope("payload", envelope("data", AmlData));
export type GetAmlResponseModel = Model<typeof GetAmlResponseModel>;

export interface GetAmlBody {
  /** The wallet that pays. */
  msisdn: string;
  destinationMsisdn: string;
  referenceId: string;
  /** Chooses the rules: "CSEND", "TPUP", "BILL" … */
  keyword: string | undefined;
  /** As typed. */
  amount: string;
  pin?: string;
  /** Bills and the fee of a debit card go with the system's release, all else with its name. */
  tellsRelease?: boolean;
}

export const PinValidateResponse = model({
  Passwordmatch: maybe(bool),
  /** 6: locked. */
  AccountStatus: maybe(real),
  Wallet_Code: maybe(real),
});
export type PinValidateResponse = Model<typeof PinValidateResponse>;

export interface TransferBody {
  SOURCEMSISDN: string;
  DESTMSISDN: string;
  REFERENCEID: string;
  KEYWORD: string;
  AMOUNT: string;
  PIN: string;
}

export const TransferResponse = model({
  TransactionId: maybe(looseText),
  /** 100: the money has moved. */
  ResponseCode: maybe(real),
  ResponseDescription: maybe(text),
  message: maybe(text),
});
export type TransferResponse = Model<typeof TransferResponse>;

export const TransactionResultResponse = model({
  TransactionDate: maybe(text),
  StatusMsg: maybe(text),
  CurrentBalance: maybe(real),
  ChargeAmount: maybe(real),
  TransactionAmount: maybe(real),
  /** 100: done. 998 and 999: under process. */
  ResponseCode: maybe(real),
  ResponseDescription: maybe(text),
  TransactionId: maybe(looseText),
});
export type TransactionResultResponse = Model<typeof TransactionResultResponse>;

export const BalanceResponse = model({
  Wallet_MSISDN: maybe(text),
  Amount: maybe(real),
  Current_Year_Reward_Point: any,
});
export type BalanceResponse = Model<typeof BalanceResponse>;

/** The wallet on the other side of a gateway, and the keyword under which money goes there. */
export const GetIntegrationWalletData = envelope(
  "data",
  model({
    paymentKeyword: maybe(text),
    keyword: maybe(text),
    zelvoPayMerchantNumber: maybe(text),
    /** A secret: it only goes back in the charge check of added money. */
    zelvoPayMerchantPin: maybe(text),
    clientToken: maybe(text),
  }),
);
export type GetIntegrationWalletData = Model<typeof GetIntegrationWalletData>;

export const AddMoneyCardInitiateResponseModel = envelope(
  "payload",
  model({ serviceProvider: maybe(text), pgwUrl: maybe(text), otpUrl: maybe(text), returnUrl: maybe(text) }),
);
export type AddMoneyCardInitiateResponseModel = Model<typeof AddMoneyCardInitiateResponseModel>;

/** The answer to an uploaded picture. */
export const ImageUploadResponseModel = envelope("payload", model({ image_url: or(text, ""), message: maybe(text) }));
export type ImageUploadResponseModel = Model<typeof ImageUploadResponseModel>;
