import type { ApplicationData, ZelvoPayCard } from "./card_models.ts";

/** A picture that belongs to an application, uploaded already. */
export interface UserDocInfoReqbody {
  userId?: string;
  /** Of the one that it replaces. */
  id?: string;
  docType: number;
  docTypeName: DocumentName;
  docUrl: string;
}

/** The codes of the documents where the chosen card names none. */
const usualTypes = {
  "NID Front": 1,
  "NID Rear": 2,
  "Customer Photo": 2,
  "Customer Signature": 0,
  "Nominee NID Front": 5,
  "Nominee NID Rear": 12,
  "Nominee Photo": 14,
};
export type DocumentName = keyof typeof usualTypes;

/** A document of a new upload. */
export function documentOf(card: ZelvoPayCard | undefined, docTypeName: DocumentName, docUrl: string): UserDocInfoReqbody {
  const named = card?.additionalConfig?.cardTypes?.find(({ label }) => label === docTypeName);
  const code = /^\s*[+-]?\d+\s*$/.test(String(named?.value)) ? Number(named!.value) : usualTypes[docTypeName];
  return { docType: code, docTypeName, docUrl };
}

/** Where the service has kept none, its type is one of these. */
const storedTypes: Partial<typeof usualTypes> = { "Nominee NID Front": 1, "Nominee NID Rear": 2 };

/** The document that an earlier application was sent with. */
export function storedDocument({ userDocInfo }: ApplicationData, docTypeName: DocumentName): UserDocInfoReqbody | undefined {
  const stored = userDocInfo?.find((document) => document.docTypeName === docTypeName);
  if (!stored?.docUrl) return undefined;
  const docType = stored.docType ?? storedTypes[docTypeName] ?? usualTypes[docTypeName];
  return { userId: stored.userId, id: stored.id, docType, docTypeName, docUrl: stored.docUrl };
}
