import { formatAmount } from "toolkit/amounts.ts";

export { taka } from "toolkit/amounts.ts";

export class NumberFormatterUtil {
  /** 1234567.891 is "12,34,567.89"; a whole amount has no fraction. */
  static currencyFormatterEn(value: number): string {
    return formatAmount(value);
  }

  /** Always two fraction digits: 4.5 is "4.50". */
  static currencyFormatterWithDecimal(value: number): string {
    return formatAmount(value, 2);
  }
}

/** Rounds half away from zero to so many fraction digits. */
export function toPrecision(value: number, fractionDigits: number): number {
  const unit = 10 ** fractionDigits;
  return (Math.sign(value) * Math.round(Math.abs(value) * unit)) / unit || 0;
}
