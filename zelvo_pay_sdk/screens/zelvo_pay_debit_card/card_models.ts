import { any, bool, type Codec, int, list, looseText, maybe, type Model, model, real, text } from "toolkit/model.ts";
import { envelope } from "../../utils/networking/api_result.ts";

/** The services' types are checked in full, also those of fields that nothing shows: a reply with a wrong one is no reply. */
const texts = <const Key extends string>(...keys: Key[]) =>
  Object.fromEntries(keys.map((key) => [key, maybe(text)])) as Record<Key, Codec<string | undefined>>;

/** One of the choices that a catalogue card offers: the label is shown, both are sent. */
const Option = model(texts("label", "value"));
export type Option = Model<typeof Option>;

const CardColor = model(texts("label", "value", "colorCode", "imageFront", "imageBack"));

/** A card that can be applied for, with the choices of its application form. */
export const ZelvoPayCard = model({
  ...texts("id", "partnerId", "issuerBank", "description", "currency", "status", "preferredBranch"),
  ...texts("effectiveFrom", "effectiveTo", "createdAt", "updatedAt", "deletedAt"),
  initialCardCharge: maybe(int),
  /** Taka a year. */
  annualCharge: maybe(int),
  renewalCharge: maybe(int),
  validityInMonths: maybe(int),
  isDefault: maybe(bool),
  cardType: maybe(list(model({ label: looseText, value: looseText }))),
  /** One labelled "Physical" marks a card to hold in the hand. */
  cardCategory: maybe(list(Option)),
  cardProduct: maybe(list(Option)),
  cardColor: maybe(list(CardColor)),
  religion: maybe(list(Option)),
  occupation: maybe(list(Option)),
  additionalConfig: maybe(
    model({
      nomineeRelationship: maybe(list(Option)),
      /** The code of each kind of document. */
      cardTypes: maybe(list(model({ value: any, label: maybe(text) }))),
    }),
  ),
});
export type ZelvoPayCard = Model<typeof ZelvoPayCard>;
export const AllCardInfoModel = envelope("data", list(ZelvoPayCard));

const Address = model(texts("AddressLine1", "PostCode"));

const UserInfoResponse = model({
  ...texts("id", "userId", "ticketId", "subscriptionPaymentHistoryId", "retailerId", "name", "nameOnCard", "mobileNumber"),
  ...texts("zpayWalletNumber", "maritalStatus", "dateOfBirth", "nationalId", "contactAddress", "gender", "occupation"),
  ...texts("occupationCode", "religion", "religionCode", "applicationStatus", "userType", "productType", "status"),
  ...texts("fatherName", "motherName", "preferredBranch", "onboardType", "cardCategory", "cardCategoryCode", "cardType"),
  ...texts("cardTypeCode", "cardColor", "cardColorCode", "cardProduct", "cardProductCode", "requestId", "cardInfoId"),
  ...texts("createdAt", "updatedAt"),
  isSubscriptionPaymentComplete: maybe(bool),
  /** The form takes fractions, so they come back. */
  monthlyIncome: maybe(real),
  /** Why the bank refused. */
  remarks: any,
  presentAddress: maybe(Address),
  permanentAddress: maybe(Address),
  otherAddress: maybe(Address),
});

const NomineeInfoResponse = model({
  ...texts("id", "userId", "fullName", "relationship", "relationshipCode", "fatherName", "motherName", "mobileNumber"),
  ...texts("nationalId", "dateOfBirth", "presentPostcode", "presentAddress", "permanentPostCode", "permanentAddress"),
  ...texts("status", "requestId", "createdAt", "updatedAt"),
  sharePercent: maybe(int),
});

const UserDocInfoResponse = model({
  ...texts("id", "userId", "docTypeName", "docUrl", "verificationStatus", "status", "requestId", "createdAt", "updatedAt"),
  docType: maybe(int),
});
export type UserDocInfoResponse = Model<typeof UserDocInfoResponse>;

/** A card that the bank has made. */
const DebitCardResponseModel = model({
  ...texts("id", "userId", "cardImageFront", "cardImageBack", "ticketId", "zpayWalletNumber", "cardNumber", "cardAccNumber"),
  ...texts("cardHolderName", "cardType", "cardInfoId", "userType", "bankReferenceId", "expiryDate", "cardStatus", "issueDate"),
  ...texts("activationDate", "remarks", "status", "createdAt", "updatedAt"),
});
export type DebitCardResponseModel = Model<typeof DebitCardResponseModel>;

/** An application as the service keeps it. */
export const ApplicationData = model({
  userInfo: maybe(UserInfoResponse),
  nomineeInfo: maybe(NomineeInfoResponse),
  userDocInfo: maybe(list(UserDocInfoResponse)),
  cardDetails: maybe(list(DebitCardResponseModel)),
});
export type ApplicationData = Model<typeof ApplicationData>;
export const ZelvoPayCardOnboardingStatus = envelope("data", ApplicationData);

export const CardAppllySuccessResponseModel = envelope("data", any);

/** Only the id counts: a payment that was recorded must not read as failed because of another field. */
export const SubscriptionReaponseModel = envelope("data", model({ id: maybe(text) }));

export const OtpGenerateForBankResponse = envelope("data", model(texts("ResponseCode", "ResponseMessage", "ReferenceNum")));
export const OtpValidateSuccessForBankValidationResponse = envelope("data", any);

export const CardTransaction = model({
  ...texts("id", "userId", "cardRefNum", "transactionId", "zpayTransactionId", "bankTransactionId", "transactionType"),
  ...texts("zpayWalletNumber", "currency", "status", "description", "remarks", "isReverse", "channel", "feeDetails"),
  ...texts("terminalFinName", "terminalCity", "terminalState", "terminalCountry", "terminalCountryCode", "terminalAddress"),
  ...texts("terminalRegion", "terminalBranch", "terminalZipCode", "terminalDate", "track2", "retrievalRefNum"),
  ...texts("createdAt", "updatedAt"),
  amount: maybe(real),
  fee: maybe(real),
  vat: maybe(real),
  commission: maybe(real),
  stan: maybe(real),
  merchantName: any,
});
export type CardTransaction = Model<typeof CardTransaction>;
export const CardTransactionHistoryResponse = model({
  issuccess: maybe(bool),
  statusCode: maybe(real),
  data: maybe(model({ totalRecords: maybe(real), data: maybe(list(CardTransaction)) })),
  message: maybe(text),
});

const loose = maybe(looseText);
/** Numbers come as numbers or as texts. */
export const CardTrxDetailsModelData = model({
  id: loose,
  zpayTransactionId: loose,
  zpayWalletNumber: loose,
  amount: loose,
  transactionFee: loose,
  totalAmount: loose,
  status: loose,
  description: loose,
  channel: loose,
  retrievalRefNum: loose,
  createdAt: loose,
});
export type CardTrxDetailsModelData = Model<typeof CardTrxDetailsModelData>;
export const CardTrxDetailsModel = envelope("data", CardTrxDetailsModelData);
