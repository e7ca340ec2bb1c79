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

interface Biller {
  /** How its bills are paid: the middleware charges a meter or finds a postpaid bill, the older gateway knows all others. */
  way: "meter" | "postpaid" | "older gateway";
  /** What its form has chosen instead of typed: the month of the bill, or its type. */
  picks?: "month" | "type";
}

/** By the keywords of their gateways, all billers with something of their own. */
const billers: Record<string, Biller> = {
  BREB_PREPAID: { way: "meter" },
  BPDB_PREPAID: { way: "meter" },
  BREB_POSTPAID: { way: "postpaid", picks: "month" },
  DPDC_POSTPAID: { way: "older gateway", picks: "month" },
  KHULNA_WASA: { way: "older gateway", picks: "type" },
};

export const billerOf = (keyword: unknown): Biller => billers[String(keyword)] ?? { way: "older gateway" };

const onMiddleware = Object.keys(billers).filter((keyword) => billerOf(keyword).way !== "older gateway");
/** As the history names them. */
export const middlewareBillers: readonly string[] = [...new Set(onMiddleware.map((keyword) => splitKeyword(keyword).billerType))];

/** Each biller has its own word for the number by which it knows its customer. */
const numbers = ["bllr_accno", "meter_no", "bll_no", "meterNo", "billNo"];

export function billNumberOf(inputs: Record<string, unknown>): string {
  const name = numbers.find((one) => inputs[one]);
  return name ? String(inputs[name]) : "";
}

/** Two flats may have one biller: "BREB 70010003". */
export const nameOfBill = (biller: string | undefined, number: string): string => [biller, number].filter(Boolean).join(" ");

/** Local time without a zone, as the saved bills keep it. */
export const paidNow = () => formatDate(clock.now(), "yyyy-MM-ddTHH:mm:ss");
