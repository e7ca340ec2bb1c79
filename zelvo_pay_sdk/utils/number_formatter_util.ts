import { formatAmount } from "toolkit/amounts.ts";
import { digitsOf, holdsMobileNumber, mobileNumberOf } from "toolkit/typed.ts";

/** Nobody knows whether the number has a wallet: that is no reason to refuse it. */
export const numberNotChecked = "The number couldn't be checked. Please try again.";

export class ZPayNumberFormatterUtil {
  /** Only the digits, with "88" before them. */
  static formatNumberWith88(number: string): string {
    const digits = mobileNumberOf(number) ?? digitsOf(number);
    return digits.startsWith("88") ? digits : `88${digits}`;
  }

  static validateNumber(text: string): boolean {
    return holdsMobileNumber(text);
  }

  /** 1234567.891 is "12,34,567.89". */
  static currencyFormatterEn = (value: number) => formatAmount(value);
}

const inThousands = new Intl.NumberFormat("en-US", { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/** 1234567.5 is "৳1,234,567.50": the history groups by thousands. */
export const formatAmountWithLeftSideSymbol = (amount: number) => `৳${inThousands.format(amount)}`;

/** "1234567.5" is "12,34,567.5". A text that is no number stays as it is. */
export function formatAmountWithoutHundredSymbol(amount: string): string {
  return amount.trim() && Number.isFinite(Number(amount)) ? formatAmount(Number(amount)) : amount;
}
