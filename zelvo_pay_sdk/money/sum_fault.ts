import { formatAmount } from "toolkit/amounts.ts";
import { toNonNullDouble } from "toolkit/model.ts";

const faultOf = (sum: string, isWhole: RegExp, unit: string) => {
  if (isWhole.test(sum)) return undefined;
  return toNonNullDouble(sum) > 0 ? `Whole ${unit} only` : "Please enter a valid amount";
};

/** Why a typed sum can't go where only whole taka do, of so many digits at most. An empty field is not wrong here. */
export const sumFault = (sum: string, digits = Infinity): string | undefined =>
  faultOf(sum, /^\d*$/, "taka") ?? (sum.length > digits ? `Maximum ৳${formatAmount(10 ** digits - 1)}` : undefined);

/** Where paisa are taken, too. */
export const paisaFault = (sum: string): string | undefined => faultOf(sum, /^\d*(\.\d{1,2})?$/, "paisa");
