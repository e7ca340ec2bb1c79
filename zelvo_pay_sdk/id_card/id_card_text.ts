import { ZPayDateTimeUtils } from "../utils/datetime_utils.ts";

/** What the front of a national ID card says of its owner. */
export interface IdCard {
  /** Digits only. */
  number: string;
  /** As printed: "12 Oct 1977". */
  dateOfBirth: string;
  name: string;
  /** The newer kind, whose back repeats the number and says when it was issued. Undefined where no front was read. */
  isSmart: boolean | undefined;
}

/** Any of the three texts may be "": then the picture can't be used. */
export function readFront(text: string): IdCard {
  const smart = /\d{3} \d{3} \d{4}/.exec(text)?.[0].replaceAll(" ", "");
  const number = smart ?? /ID NO: (\d+)/.exec(text)?.[1] ?? "";
  return { number, dateOfBirth: getNIDFrontDateOfBirth(text), name: getNidEngName(text), isSmart: smart !== undefined };
}

export type BackFault = "unreadable" | "other card";

/** What speaks against a back that was photographed after this front. */
export function faultOfBack(text: string, front: IdCard | undefined): BackFault | undefined {
  const issueDate = /\d{2} [A-Za-z]+ \d{4}/.exec(text)?.[0];
  // The back of an old card has no such date, and nothing else that could be compared.
  if (!front || front.isSmart === false) return issueDate ? "other card" : undefined;
  if (front.isSmart === undefined && !issueDate) return undefined;
  if (!issueDate) return "unreadable";
  const repeatsNumber = text.replaceAll(/[< ]/g, "").includes(front.number);
  // The date of birth stands on the front alone: it was photographed twice.
  return repeatsNumber && issueDate !== front.dateOfBirth ? undefined : "other card";
}

export function getNIDFrontDateOfBirth(text: string): string {
  const [first = ""] = /\d{2} [A-Za-z]+ \d{4}/.exec(text) ?? [];
  if (!first.includes("Noy")) return first;
  // "Nov" misread, or a word of the Bangla lines above the date.
  return text.match(/\d{2} [a-zA-Z]{3} \d{4}/g)?.at(-1) ?? "";
}

const isName = (line: string) => /^[A-Z .'-]{3,}$/.test(line);

export function getNidEngName(text: string): string {
  const lines = text.split("\n").map((line) => line.trim());
  const labels = lines.slice(0, -1).map((line) => line.toLowerCase());
  for (const [at, label] of labels.entries()) {
    const name = label.startsWith("name") && lines.slice(at + 1, at + 8).find(isName);
    if (name) return name;
  }
  const beside = /Name\s*[:-]?\s*([A-Za-z.'\- ]{3,})/i.exec(text)?.[1]?.trim();
  if (beside) return beside;
  const idNumber = labels.findIndex((label) => label.includes("id no"));
  return (idNumber >= 0 && lines.slice(idNumber + 1).find(isName)) || "";
}

/** "1977-10-12", or "" for a date that nobody can read. */
export const birthDateOf = ({ dateOfBirth }: IdCard): string => ZPayDateTimeUtils.getDateFromStringAsYYYYMMDD(dateOfBirth);
