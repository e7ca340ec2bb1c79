/*
 * Holds what the applicant says about themselves, in two forms, together with the identity
 * pictures and the signature. ZelvoPayCardProvider starts it with prefill for a new application or
 * refill for one sent back, and both set the flags for what is already known. After that the
 * addresses and the signature change through the setters here, which keep the copied address and
 * the missing-signature mark in step. The final validation covers addresses and signature, not the
 * person form.
 */
import { observeState } from "toolkit/view_state.ts";
import type { UserAppConfigResponseModel } from "../../global_model/login.ts";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import { documentOf, storedDocument, type UserDocInfoReqbody } from "./card_document.ts";
import type { ApplicationData, ZelvoPayCard } from "./card_models.ts";
import { Form, latinName, required, validateFullAddress, validatePostalCode } from "./form.ts";

/**
 * Keys are lower case because both lookups lower the text first: "M" and "MALE" both give "Male".
 */
const genders: Record<string, string> = { m: "Male", male: "Male", f: "Female", female: "Female" };

/**
 * "25000" and "25000.50" pass; "25,000", ".5" and "12.345" don't.
 */
const income = (text: string) => {
  if (!text) return "Monthly income is required";
  return /^\d+(\.\d{1,2})?$/.test(text) ? undefined : "Income must be a valid number with up to 2 decimal places";
};
const nationalId = (text: string) => {
  if (!text) return "National ID is required";
  return text.length < 10 ? "National ID must be at least 10 characters" : undefined;
};

/** The applicant. */
export class ZelvoPayCardPersonalInfoProvider {
  readonly person = new Form(
    {
      cardHolderName: "",
      nationalId: "",
      dateOfBirth: "",
      gender: "",
      fatherName: "",
      motherName: "",
      occupation: "",
      monthlyIncome: "",
      maritalStatus: "",
      religion: "",
    },
    {
      cardHolderName: required("Card holder name"),
      nationalId,
      dateOfBirth: required("Date of birth"),
      gender: required("Gender"),
      fatherName: latinName("Father's name"),
      motherName: latinName("Mother's name"),
      occupation: required("Occupation"),
      monthlyIncome: income,
      maritalStatus: required("Marital status"),
      religion: required("Religion"),
    },
  );
  readonly addresses = new Form(
    { permanentAddress: "", permanentPostCode: "", presentAddress: "", presentPostCode: "" },
    {
      permanentAddress: validateFullAddress("Must be at least 10 characters"),
      permanentPostCode: validatePostalCode,
      presentAddress: validateFullAddress("Must be at least 10 characters"),
      presentPostCode: validatePostalCode,
    },
  );
  /**
   * While this is set, setAddress repeats the copy after each change.
   */
  sameAsPermanentAddress = false;
  /** What the wallet's check of the customer's identity has found out can't be changed here. */
  isNameKnown = false;
  isGenderKnown = false;
  signatureDocument: UserDocInfoReqbody | undefined = undefined;
  isSignatureMissing = false;
  /**
   * Without the signature, which userDocuments adds at the end.
   */
  private identity: UserDocInfoReqbody[] = [];

  constructor() {
    observeState(this);
  }

  /** For a new application: from what the wallet knows of its customer. */
  prefill(known: UserAppConfigResponseModel, card: ZelvoPayCard): void {
    const gender = genders[(known.Gender ?? "").toLowerCase()] ?? "";
    this.isNameKnown = Boolean(known.Name_En);
    this.isGenderKnown = gender !== "";
    this.person.fill({ nationalId: known.ID_Number, dateOfBirth: known.Dob });
    // Name and gender are filled only when the wallet has them. prefill runs each time the
    // customer goes on from the choice of card, and a blank here could wipe what was typed before.
    if (known.Name_En) this.person.fill({ cardHolderName: known.Name_En });
    if (gender) this.person.fill({ gender });
    // Made anew for the card passed in, as the customer may have gone back and chosen another.
    this.identity = identityOf(known, card);
  }

  /** For an application that the bank has sent back. */
  refill(application: ApplicationData, known: UserAppConfigResponseModel, card: ZelvoPayCard): void {
    const { userInfo = {} } = application;
    this.isNameKnown = Boolean(userInfo.nameOnCard);
    this.isGenderKnown = Boolean(userInfo.gender);
    // A label that the card no longer offers becomes empty, and the required rule then makes the
    // customer choose again.
    const offered = (options: ZelvoPayCard["religion"], label: string | undefined) =>
      options?.some((option) => option.label === label) ? label : "";
    // A missing income must become empty text, since String would turn it into the word
    // "undefined". A gender outside the table stays as the application has it, unlike in prefill,
    // where it is left open.
    this.person.fill({
      cardHolderName: userInfo.nameOnCard,
      nationalId: userInfo.nationalId,
      dateOfBirth: ZPayDateTimeUtils.formattedDateFromDateTime(userInfo.dateOfBirth, "dd MMMM yyyy"),
      gender: genders[(userInfo.gender ?? "").toLowerCase()] ?? userInfo.gender,
      fatherName: userInfo.fatherName,
      motherName: userInfo.motherName,
      occupation: offered(card.occupation, userInfo.occupation),
      monthlyIncome: userInfo.monthlyIncome === undefined ? "" : String(userInfo.monthlyIncome),
      maritalStatus: ["Married", "Unmarried"].includes(userInfo.maritalStatus ?? "") ? userInfo.maritalStatus : "",
      religion: offered(card.religion, userInfo.religion),
    });
    this.addresses.fill({
      permanentAddress: userInfo.permanentAddress?.AddressLine1,
      permanentPostCode: userInfo.permanentAddress?.PostCode,
      presentAddress: userInfo.presentAddress?.AddressLine1,
      presentPostCode: userInfo.presentAddress?.PostCode,
    });
    // For each kind of picture the one stored with the application wins, and the wallet's fills
    // the gap where there is none.
    this.identity = identityOf(known, card).map((document) => storedDocument(application, document.docTypeName) ?? document);
    // If none was stored this is undefined, and the validation fails until a new one is set.
    this.signatureDocument = storedDocument(application, "Customer Signature");
  }

  /**
   * With the box ticked the copy runs whichever field was changed, so text typed into a present
   * field is overwritten by the permanent one straight away.
   */
  setAddress(name: keyof typeof this.addresses.values, text: string): void {
    this.addresses.set(name, text);
    if (this.sameAsPermanentAddress) this.copyPermanentAddress();
  }

  /**
   * Unticking doesn't bring back a present address typed before the box was ticked; both fields
   * start empty.
   */
  toggleSameAsPermanentAddress(isSame: boolean): void {
    this.sameAsPermanentAddress = isSame;
    if (isSame) this.copyPermanentAddress();
    else this.addresses.empty("presentAddress", "presentPostCode");
  }

  setSignature(signature: UserDocInfoReqbody): void {
    this.signatureDocument = signature;
    this.isSignatureMissing = false;
  }

  /** True when addresses and signature are there. */
  personalInfoDetailsValidation(): boolean {
    this.isSignatureMissing = !this.signatureDocument;
    // The form is checked first because && stops at the first false. The other way round, a
    // missing signature would keep the address errors from being found in the same go.
    return this.addresses.check() && !this.isSignatureMissing;
  }

  /**
   * Without a signature this hands out the kept list itself, not a copy, so a caller must not
   * change it.
   */
  get userDocuments(): UserDocInfoReqbody[] {
    return this.signatureDocument ? [...this.identity, this.signatureDocument] : this.identity;
  }

  /**
   * Takes both fields together, so street and post code can't come from different addresses.
   */
  private copyPermanentAddress(): void {
    const { permanentAddress, permanentPostCode } = this.addresses.values;
    this.addresses.fill({ presentAddress: permanentAddress, presentPostCode: permanentPostCode });
  }
}

/** The pictures that the wallet has proved the customer's identity with. */
const identityOf = ({ ID_Front_Image = "", ID_Back_Image = "", Selfi_Image = "" }: UserAppConfigResponseModel, card: ZelvoPayCard) => [
  documentOf(card, "NID Front", ID_Front_Image),
  documentOf(card, "NID Rear", ID_Back_Image),
  documentOf(card, "Customer Photo", Selfi_Image),
];
