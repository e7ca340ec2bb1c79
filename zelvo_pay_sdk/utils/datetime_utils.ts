import { clock } from "toolkit/clock.ts";
import { formatDate, parseDate, parseIso } from "toolkit/dates.ts";
import { withLatinDigits } from "toolkit/typed.ts";

const ymd = "yyyy-MM-dd";

function or<T>(work: () => T, otherwise: T): T {
  try {
    return work();
  } catch {
    return otherwise;
  }
}

/** What people and cards write. The day comes before the month: 03/04/2020 is in April. */
const writtenAs = [
  "dd MMM yyyy",
  "dd-MM-yyyy",
  "dd/MM/yyyy",
  "MM/dd/yyyy",
  ymd,
  "yyyy/MM/dd",
  "MMM dd, yyyy",
  "yyyyMMdd",
  "dd MMMM yyyy",
  "EEE, dd MMM yyyy",
  "EEE MMM dd yyyy",
  "dd.MM.yyyy",
  "dd-MMM-yyyy",
  "MMMM dd, yyyy",
];

// Escapes: the letter YYA is one code point here, and editors like to split it in two.
const banglaMonths = [
  "\u099C\u09BE\u09A8\u09C1\u09DF\u09BE\u09B0\u09BF",
  "\u09AB\u09C7\u09AC\u09CD\u09B0\u09C1\u09DF\u09BE\u09B0\u09BF",
  "মার্চ",
  "এপ্রিল",
  "মে",
  "জুন",
  "জুলাই",
  "আগস্ট",
  "সেপ্টেম্বর",
  "অক্টোবর",
  "নভেম্বর",
  "ডিসেম্বর",
];

/** The dates of the wallet's services and of ID cards, read and written. */
export class ZPayDateTimeUtils {
  /** As the phone's own time; "" for a text that is no moment. */
  static formattedDateFromDateTime(source: string | undefined, pattern: string): string {
    return or(() => formatDate(parseIso(source!), pattern), "");
  }

  /** "yyyy-MM-dd" of any of the usual forms, also with a time, or "". */
  static getDateFromStringAsYYYYMMDD(source: string): string {
    for (const pattern of writtenAs) {
      const date = or(() => formatDate(parseDate(source, pattern), ymd), "");
      if (date) return date;
    }
    return ZPayDateTimeUtils.formattedDateFromDateTime(source, ymd);
  }

  /** "12 Oct 1977" is "1977-10-12". Any other text stays as it is. */
  static formattedDate(source: string): string {
    return or(() => formatDate(parseDate(source.trim(), "dd MMM yyyy"), ymd), source);
  }

  /** Digits and names of months; the rest stays. */
  static getBanglaDDMMYYYYtoEnglish(source: string): string {
    const digits = withLatinDigits(source);
    return banglaMonths.reduce((text, month, at) => text.replaceAll(month, formatDate(new Date(2000, at), "MMMM")), digits);
  }

  /** "5 Jan 2024, 03:07 PM", by the clock of the text itself. */
  static dateAndTime(source: string | undefined): string {
    return or(() => formatDate(asWritten(source!), "d MMM yyyy, hh:mm a"), "");
  }

  /** The calendar day so many days ago. */
  static daysAgo(days: number): string {
    const now = clock.now();
    return formatDate(new Date(now.getFullYear(), now.getMonth(), now.getDate() - days), ymd);
  }

  /** "31 Jan 2000, 11:18 AM", by the clock of the text itself; "" for a text that is no moment. */
  static convertAny_DateTime_To_31_Jan_2000_And_11_18_AM(source: string | undefined): string {
    return or(() => formatDate(asWritten(source!), "dd MMM yyyy, h:mm a"), "");
  }

  /** "3:07 PM", by the clock of the text itself; "" for a text that is no moment. */
  static timeOfDay(source: string): string {
    return or(() => formatDate(asWritten(source), "h:mm a"), "");
  }

  /** "2024-01-05" is "05 Jan, 24". */
  static extractMonthYear(source: string): string {
    return or(() => formatDate(asWritten(source), "dd MMM, yy"), source);
  }

  /** "2000-01-31" and "31-01-2000" are "31 Jan, 2000"; "" for a text that is no date. */
  static convertDateTo_As_31_Jan_2000(source: string): string {
    if (!source) return "";
    const isYearFirst = !source.includes("-") || source.indexOf("-") === 4;
    return or(() => formatDate(isYearFirst ? asWritten(source) : parseDate(source, "dd-MM-yyyy"), "dd MMM, yyyy"), "");
  }

  /** Both ends count: a day and itself are one day. */
  static getDateDifferenceInDays(first: string, last: string): number {
    const midnight = (source: string) => parseIso(source).setHours(0, 0, 0, 0);
    return Math.round((midnight(last) - midnight(first)) / 86_400_000) + 1;
  }
}

/** Without its zone, so that the hours stay those of the text. */
const asWritten = (source: string) => parseIso(source.replace(/(Z|[+-]\d{2}:?\d{2})$/i, ""));
