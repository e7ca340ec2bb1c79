/*
 * Builds the body that a card application is sent with, out of what the steps of the form have
 * gathered. A first application and a repeated one share the same base and differ in what is laid
 * over it: payment, ids and status. Nothing is validated here, and a choice that can't be found
 * goes out with the code "0" instead of failing, so the forms have to be complete before.
 */
import { toNonNullDouble } from "toolkit/model.ts";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import type { UserDocInfoReqbody } from "./card_document.ts";
import type { ApplicationData, Option, ZelvoPayCard } from "./card_models.ts";
import type { ZelvoPayCardDeliveryProvider } from "./zelvo_pay_card_delivery_provider.ts";
import type { ZelvoPayCardNomineeProvider } from "./zelvo_pay_card_nominee_provider.ts";
import type { ZelvoPayCardPersonalInfoProvider } from "./zelvo_pay_card_personal_info_provider.ts";

/** All that the steps of the application have gathered. */
export interface Gathered {
  /**
   * Goes out twice, as the applicant's mobile number and as the wallet number.
   */
  wallet: string;
  card: ZelvoPayCard | undefined;
  personalInfo: ZelvoPayCardPersonalInfoProvider;
  nominee: ZelvoPayCardNomineeProvider;
  delivery: ZelvoPayCardDeliveryProvider;
}

export interface CardOnboardingBody {
  userInfo: Record<string, unknown>;
  userDocInfo: UserDocInfoReqbody[];
  nomineeInfo: Record<string, unknown>;
}

/** A first application, whose fee has been paid under this id. */
export function getCardOnboardingBody(gathered: Gathered, paymentId: string): CardOnboardingBody {
  const payment = { subscriptionPaymentHistoryId: paymentId, isSubscriptionPaymentComplete: true, ticketId: paymentId };
  return bodyOf(gathered, payment, {});
}

/** An application that the bank has refused, once more: its parts keep their ids. */
export function getResubmitBody(gathered: Gathered, { userInfo = {}, nomineeInfo = {} }: ApplicationData): CardOnboardingBody {
  // The payment of the refused application is carried over, so no new payment id is needed. Where
  // the service kept no `userInfo`, the ids are undefined and the payment counts as not complete.
  const { id, userId, status = null, subscriptionPaymentHistoryId: paymentId, isSubscriptionPaymentComplete = false } = userInfo;
  const payment = { subscriptionPaymentHistoryId: paymentId, isSubscriptionPaymentComplete, ticketId: paymentId ?? null };
  // The nominee has an id of its own, but shares the applicant's `userId`.
  const body = bodyOf(gathered, { ...payment, id, userId, status, applicationStatus: "submitted" }, { id: nomineeInfo.id, userId });
  // A document that was just uploaded carries no `userId`, so all of them get the applicant's
  // here.
  return { ...body, userDocInfo: body.userDocInfo.map((document) => ({ ...document, userId })) };
}

/**
 * `applicant` and `heir` are spread after the defaults, so their keys win: the "submitted" of a
 * repeated application replaces the null of `applicationStatus`, which a first one keeps. Moving
 * the spreads up would undo that.
 */
function bodyOf({ wallet, card, personalInfo, nominee, delivery }: Gathered, applicant: object, heir: object): CardOnboardingBody {
  const { person, addresses, userDocuments } = personalInfo;
  // `family` is whatever the form holds besides the names listed here; occupation, religion and
  // the parents' names are read from it below.
  const { cardHolderName, nationalId, dateOfBirth, gender, monthlyIncome, maritalStatus, ...family } = person.values;
  const { permanentAddress, permanentPostCode, presentAddress, presentPostCode } = addresses.values;
  const name = cardHolderName.trim();
  // Both lists must keep the same order. Four go in and four come out, even without a card, which
  // is why the `!` below hold: an empty or missing list gives "0" as label and as value.
  const [category, type, color, product] = [card?.cardCategory, card?.cardType, card?.cardColor, card?.cardProduct].map(firstOf);
  return {
    userInfo: {
      name,
      nameOnCard: name,
      mobileNumber: wallet,
      zpayWalletNumber: wallet,
      email: null,
      dateOfBirth: birthDate(dateOfBirth),
      nationalId,
      digitalNationalId: null,
      maritalStatus,
      contactAddress: "present",
      gender: gender.toLowerCase(),
      nationality: null,
      ...chosen("occupation", card?.occupation, family.occupation),
      ...chosen("religion", card?.religion, family.religion),
      monthlyIncome: toNonNullDouble(monthlyIncome),
      applicationStatus: null,
      userType: "customer",
      productType: product!.label,
      status: null,
      fatherName: family.fatherName,
      motherName: family.motherName,
      spouseName: null,
      presentAddress: toZelvoAddressJson(presentAddress, presentPostCode),
      permanentAddress: toZelvoAddressJson(permanentAddress, permanentPostCode),
      otherAddress: toZelvoAddressJson(delivery.form.values.fullAddress, delivery.form.values.postalCode),
      preferredBranch: card?.preferredBranch ?? null,
      onboardType: "C",
      cardCategory: category!.label,
      cardCategoryCode: category!.value,
      cardType: type!.label,
      cardTypeCode: type!.value,
      cardColor: color!.label,
      cardColorCode: color!.value,
      cardProduct: product!.label,
      cardProductCode: product!.value,
      cardInfoId: card?.id ?? "",
      ...applicant,
    },
    userDocInfo: [...userDocuments, ...nominee.nomineeDocs],
    nomineeInfo: { ...nomineeOf(nominee, card), ...heir },
  };
}

function nomineeOf(nominee: ZelvoPayCardNomineeProvider, card: ZelvoPayCard | undefined) {
  const { name, nid, dateOfBirth, phone, fatherName, motherName, relation } = nominee.form.values;
  // The form keeps only the label, so its code is looked up among the relations for this card. A
  // label that isn't there is still sent as it is, with the code "0".
  const relationship = nominee.relationsFor(card).find(({ label }) => label === relation);
  return {
    fullName: name.trim(),
    relationship: relation,
    relationshipCode: relationship?.value ?? "0",
    fatherName: fatherName.trim(),
    motherName: motherName.trim(),
    mobileNumber: phone.trim(),
    nationalId: nid.trim(),
    dateOfBirth: birthDate(dateOfBirth),
    sharePercent: 100,
    presentPostcode: null,
    presentAddress: null,
    permanentPostCode: null,
    permanentAddress: null,
    remarks: null,
    status: null,
  };
}

/** The service wants an address as JSON inside its JSON. */
const toZelvoAddressJson = (AddressLine1: string, PostCode: string) => JSON.stringify({ AddressLine1, PostCode });

/** "yyyy-MM-dd" of what a card or a service says, or "". */
export const birthDate = (source: string): string => ZPayDateTimeUtils.getDateFromStringAsYYYYMMDD(source.trim());

const firstOf = (options: Option[] | undefined) => ({ label: options?.[0]?.label ?? "0", value: options?.[0]?.value ?? "0" });

/** An option by its label, under a key of its own and with its code beside it. */
function chosen(key: string, options: Option[] | undefined, label: string) {
  // The label must match exactly. For the key "religion", an option with the value "2" gives its
  // label under `religion` and "2" under `religionCode`. Unlike a nominee's relation, an unknown
  // label isn't sent: it becomes "" with the code "0".
  const option = options?.find((one) => one.label === label);
  return { [key]: option?.label ?? "", [`${key}Code`]: option?.value ?? "0" };
}
