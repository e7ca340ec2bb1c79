import { formatAmount } from "toolkit/amounts.ts";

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
