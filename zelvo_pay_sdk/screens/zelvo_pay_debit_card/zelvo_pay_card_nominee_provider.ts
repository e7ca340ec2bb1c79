import { observable } from "mobx";
import { observeState } from "toolkit/view_state.ts";
import type { IdCard } from "../../id_card/id_card_text.ts";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import { type DocumentName, storedDocument, type UserDocInfoReqbody } from "./card_document.ts";
import type { ApplicationData, Option, ZelvoPayCard } from "./card_models.ts";
import { Form, latinName, required } from "./form.ts";

export const nomineeDocumentNames = ["Nominee NID Front", "Nominee NID Rear", "Nominee Photo"] as const satisfies DocumentName[];
export type NomineeDocumentName = (typeof nomineeDocumentNames)[number];

const nomineeNid = (text: string) => {
  if (!text) return "NID is required";
  if (text.length === 13) return "13 digit NID is not supported, please enter 17 digit NID or 10 digit NID";
  return text.length === 10 || text.length === 17 ? undefined : "Wrong nid number, Please Enter manually";
};
const phone = (text: string) => {
  if (!text) return "Phone is required";
  return /^01[0-9]{9}$/.test(text) ? undefined : "Enter a valid phone number";
};

/** Who gets the money of the card's account when its owner dies. */
export class ZelvoPayCardNomineeProvider {
  readonly form = new Form(
    { name: "", nid: "", dateOfBirth: "", phone: "", fatherName: "", motherName: "", relation: "" },
    {
      name: required("Name"),
      nid: nomineeNid,
      phone,
      fatherName: latinName("Nominee father's name"),
      motherName: latinName("Nominee mother's name"),
      relation: required("Relation"),
    },
  );
  readonly documents: Partial<Record<NomineeDocumentName, UserDocInfoReqbody>> = observable({}, {}, { deep: false });
  /** As read from the front. The back is held against it. */
  idCard: IdCard | undefined = undefined;
  /** From the ID card or the stored application. Otherwise it is typed. */
  isNameKnown = false;
  /** A number that was read wrongly may be typed, and stays open while it is. */
  isNidOpen = false;
  /** In the bank's own word and code, which the card may not offer. */
  private storedRelation: Option | undefined = undefined;

  constructor() {
    observeState(this);
  }

  refill(application: ApplicationData, card: ZelvoPayCard): void {
    const { nomineeInfo = {} } = application;
    const { relationship: label, relationshipCode: value } = nomineeInfo;
    this.storedRelation = label && value && value !== "0" ? { label, value } : undefined;
    this.form.fill({
      name: nomineeInfo.fullName,
      nid: nomineeInfo.nationalId,
      dateOfBirth: ZPayDateTimeUtils.formattedDateFromDateTime(nomineeInfo.dateOfBirth, "dd MMMM yyyy"),
      phone: nomineeInfo.mobileNumber,
      fatherName: nomineeInfo.fatherName,
      motherName: nomineeInfo.motherName,
      relation: this.relationsFor(card).some((relation) => relation.label === label) ? label : "",
    });
    this.isNameKnown = Boolean(nomineeInfo.fullName);
    // A new back alone is held against the card as it was sent.
    const dateOfBirth = ZPayDateTimeUtils.formattedDateFromDateTime(nomineeInfo.dateOfBirth, "dd MMM yyyy");
    this.idCard = { name: nomineeInfo.fullName ?? "", number: nomineeInfo.nationalId ?? "", dateOfBirth, isSmart: undefined };
    for (const name of nomineeDocumentNames) this.documents[name] = storedDocument(application, name);
  }

  /** Those that can be chosen. */
  relationsFor(card: ZelvoPayCard | undefined): Option[] {
    const offered = card?.additionalConfig?.nomineeRelationship ?? [];
    const { storedRelation: stored } = this;
    return stored ? [stored, ...offered.filter(({ label }) => label !== stored.label)] : offered;
  }

  setIdCard(idCard: IdCard): void {
    this.idCard = idCard;
    this.isNameKnown = Boolean(idCard.name);
    this.isNidOpen = false;
    this.form.fill({ name: idCard.name, nid: idCard.number, dateOfBirth: idCard.dateOfBirth });
  }

  setDocument(name: NomineeDocumentName, document: UserDocInfoReqbody): void {
    this.documents[name] = document;
  }

  /** All three, or fewer while some are missing. */
  get nomineeDocs(): UserDocInfoReqbody[] {
    return nomineeDocumentNames.flatMap((name) => this.documents[name] ?? []);
  }

  get hasAllDocuments(): boolean {
    return this.nomineeDocs.length === nomineeDocumentNames.length;
  }

  validateAll(): boolean {
    const isGood = this.form.check();
    this.isNidOpen ||= this.form.errorOf("nid") !== undefined;
    return isGood;
  }
}
