import { any, bool, int, looseText, maybe, type Model, model, or, real, text } from "toolkit/model.ts";
import { envelope } from "../utils/networking/api_result.ts";

/** The phone that a wallet is bound to. */
const ActiveDevice = model({
  id: maybe(text),
  deviceId: maybe(text),
  status: maybe(text),
  /** Binds the device to the wallet. */
  password: maybe(text),
  /** Opens the older gateway. */
  basicToken: maybe(text),
});

/** The wallet that belongs to a customer of this app. */
const PlatformInfo = model({
  id: maybe(text),
  userMsisdn: maybe(text),
  msisdn: maybe(text),
  platform: maybe(text),
  status: maybe(text),
  activeDevice: maybe(ActiveDevice),
});

export const HasWalletResponse = envelope(
  "payload",
  model({
    platformInfo: maybe(PlatformInfo),
    /** "same_device", "other_device", "unbind_device" or "not_registered" */
    deviceBindingStatus: maybe(text),
  }),
);
export type HasWalletResponse = Model<typeof HasWalletResponse>;

export const AppRegisterInfo = model({
  Password: or(text, ""),
  /** 102: the number has a wallet. 101: it is bound to another phone. 100, 103: it can open one. */
  ResponseCode: maybe(int),
  ResponseDescription: maybe(looseText),
  /** "c" for a customer, "m" for a merchant, else an agent. */
  User_Scope: maybe(text),
});
export const BindDeviceForCustomerResponse = envelope("payload", model({ appRegisterInfo: maybe(AppRegisterInfo) }));

export const UserAppConfigResponseModel = model({
  /** 0 none, 1 verified, 2 and 5 under review, 3 the card is needed again, 4 the selfie is still to do. */
  IsKycVerified: or(int, 0),
  IsSelfiUnderReview: maybe(bool),
  IsRegistered: maybe(bool),
  Dob: maybe(text),
  ID_Number: maybe(text),
  ID_Front_Image: maybe(text),
  ID_Back_Image: maybe(text),
  Selfi_Image: maybe(text),
  Name_En: maybe(text),
  Gender: maybe(text),
});
export type UserAppConfigResponseModel = Model<typeof UserAppConfigResponseModel>;

export const CustomerIno = model({
  MSISDN: maybe(text),
  First_Name: maybe(text),
  Last_Name: maybe(text),
  ID_Number: maybe(text),
  DOB: maybe(text),
});
export type CustomerIno = Model<typeof CustomerIno>;
export const ZelvoPayCustomerInfo = envelope("payload", CustomerIno);

export const CheckOtpForCustomerResponse = envelope(
  "payload",
  model({ otpResponse: maybe(model({ ResponseCode: maybe(int), ResponseDescription: maybe(text) })) }),
);

export const CheckPinResponseModel = model({
  pinMatchResult: maybe(
    model({
      Passwordmatch: maybe(bool),
      /** 6: locked. */
      AccountStatus: maybe(int),
      /** 100: the wallet may be used from this app. */
      Wallet_Code: maybe(int),
    }),
  ),
  platformInfo: maybe(PlatformInfo),
});
export type CheckPinResponseModel = Model<typeof CheckPinResponseModel>;
export const PinVerificationForCustomer = envelope("payload", CheckPinResponseModel);

/** Replies that say only how it went. 100 is well for the middleware, 200 for the older gateway. */
export const CodeResponse = model({
  ResponseCode: maybe(real),
  ResponseDescription: maybe(text),
  /** Of a refusal with an error status. */
  message: maybe(text),
});
export type CodeResponse = Model<typeof CodeResponse>;

export const UpdatePinResponse = envelope("payload", CodeResponse);
export const UnbindDeviceResponse = model({ issuccess: maybe(any), message: maybe(text) });
export const IsMsisddnOccupied = envelope("payload", model({ deviceBindingStatus: maybe(text) }));

export const OpenAccResponse = envelope("payload", model({ Code: maybe(text), Msg: maybe(text) }));
export type OpenAccResponse = Model<typeof OpenAccResponse>;
