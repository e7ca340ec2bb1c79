import { withLatinDigits } from "toolkit/typed.ts";

/** A card as its owner types it. Lives no longer than the payment it is for. */
export interface BankCard {
  /** Digits alone. */
  number: string;
  /** "MM/YY" */
  expiry: string;
  cvv: string;
  holder: string;
}

/** The first that fits decides: some begin alike. */
const brands: [brand: string, begins: RegExp][] = [
  ["master", /^(5[1-5]|222[1-9]|22[3-9]\d|2[3-6]\d\d|27[01]\d|2720)/],
  ["visa", /^4/],
  ["verve", /^(506[01]|507[89]|6500)/],
  ["amex", /^3[47]/],
  ["discover", /^(6[45]|6011)/],
  ["dinersclub", /^(30[0-5]|3[89]|36|3095)/],
  ["jcb", /^(352[89]|35[3-8]\d)/],
];

/** "visa", "master" …, or "invalid". */
export const cardBrand = (number: string): string => brands.find(([, begins]) => begins.test(number))?.[0] ?? "invalid";

export const isCardBrand = (name: string): boolean => brands.some(([brand]) => brand === name.toLowerCase());

/** "41111111" is "4111  1111". */
export const groupCardNumber = (digits: string): string => digits.replaceAll(/\d{4}(?=\d)/g, "$&  ");

/** "MM/YY" of a validity: "1/2029" is "01/29". What is none, or not yet, stays. */
export const expiryOf = (typed: string): string => expiryOf.keeps(typed).replace(/^\d\/\d\d$/, "0$&");
/** "1/29" may become "11/29", and "12/20" be the beginning of "12/2029". */
expiryOf.keeps = (typed: string): string =>
  withLatinDigits(typed)
    .replaceAll(/\D+/g, "/")
    .replace(/^\d\d(?=\d)/, "$&/")
    .replace(/^(\d\d?\/)20(\d\d)$/, "$1$2");

/** American Express numbers have a digit less. */
export const cardNumberLength = (brand: string): number => (brand.toLowerCase() === "amex" ? 15 : 16);

/** American Express codes have a digit more. */
export const securityCodeLength = (brand: string): number => (brand.toLowerCase() === "amex" ? 4 : 3);

/** Whether the card has expired is for its bank to say: the phone's clock may be wrong. */
function validateExpiryDate(expiry: string): string | undefined {
  if (!expiry) return "Write expiry date";
  const [, month] = /^(\d\d)\/\d\d$/.exec(expiry) ?? [];
  if (!month) return "Expiry date (MM/YY)";
  return month < "01" || month > "12" ? "month should be between 01 to 12" : undefined;
}

/** What is wrong with a card for the gateway of this brand. */
export function cardFaults({ number, expiry, cvv, holder }: BankCard, brand: string): Partial<BankCard> {
  const length = cardNumberLength(brand);
  const numberFault = () => {
    if (!number) return "Write card number";
    if (number.length < length) return `Card number should be ${length} digits`;
    return cardBrand(number) === brand.toLowerCase() ? undefined : `Card type must be ${brand.toUpperCase()}`;
  };
  return {
    number: numberFault(),
    expiry: validateExpiryDate(expiry),
    cvv: cvv ? undefined : "Write security code",
    holder: holder ? undefined : "Write card holders name",
  };
}

/** Tells cards and accounts of one name apart: "your credit card **** 1111". */
export function withLastDigits(name: string, number: string): string {
  const digits = number.replaceAll(/\D/g, "").slice(-4);
  return digits ? `${name} **** ${digits}` : name;
}

/** Shows the first and the last four of a longer number. */
export const maskNumberAfter4 = (number: string): string =>
  number.length <= 4 ? number : `${number.slice(0, 4)} *** *** ${number.slice(-4)}`;
