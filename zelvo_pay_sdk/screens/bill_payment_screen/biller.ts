import { formatDate } from "toolkit/dates.ts";
import { clock } from "toolkit/clock.ts";

/** All that is known of a bill before it is asked for: the form's fields by their names, and who the biller is. */
export type BillInputs = Record<string, string>;

/** "WEST_ZONE_POSTPAID" is WESTZONE and POSTPAID; a word alone is both. */
export function splitKeyword(keyword: string): { billerType: string; billType: string } {
  const parts = keyword.split("_");
  if (parts.length === 3) return { billerType: parts[0]! + parts[1], billType: parts[2]! };
  return { billerType: parts[0]!, billType: parts[1] ?? keyword };
}

/** Meters that the middleware charges; the older gateway knows all others. */
export const isBREBorBPDB = (keyword: string) => keyword === "BREB_PREPAID" || keyword === "BPDB_PREPAID";

/** Each biller has its own word for the number by which it knows its customer. */
const numbers = ["bllr_accno", "meter_no", "bll_no", "meterNo", "billNo"];

export function billNumberOf(inputs: Record<string, unknown>): string {
  const name = numbers.find((one) => inputs[one]);
  return name ? String(inputs[name]) : "";
}

/** Local time without a zone, as the saved bills keep it. */
export const paidNow = () => formatDate(clock.now(), "yyyy-MM-ddTHH:mm:ss");
