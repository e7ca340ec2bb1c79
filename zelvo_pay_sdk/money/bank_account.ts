import { digitsOf } from "toolkit/typed.ts";

/** A bank account as the customer types it. */
export interface BankAccount {
  holder: string;
  number: string;
  routing: string;
}

/** Its account numbers have a hyphen. */
const withHyphen = "MDB";

export const accountNameValidator = (name: string) => (name.length < 3 ? "Write a valid account name" : undefined);

export function bankAccountValidator(number: string, bank: string | undefined): string | undefined {
  if (bank === withHyphen) return validateMDBAccountNumber(number);
  if (!number) return "Account number cannot be empty";
  return number.length < 10 ? "Account number should be between 10 - 20 digits" : undefined;
}

function validateMDBAccountNumber(number: string): string | undefined {
  if (!number) return "Account number field cannot be empty";
  if (number[4] !== "-") return "Enter in the format xxxx-xxxxxxxxx";
  return number.length === 15 ? undefined : "Enter 10 digits after the hyphen (-)";
}

export function routingNumberValidator(number: string): string | undefined {
  if (!number) return "Routing number cannot be empty";
  return number.length === 9 ? undefined : "Routing number should be 9 digits";
}

/** What of a typed text can be in an account number of this bank. */
export const accountNumberFrom = (typed: string, bank: string | undefined): string =>
  bank === withHyphen ? typed.split("-").map(digitsOf).join("-") : digitsOf(typed);
