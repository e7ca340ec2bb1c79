import { clock } from "toolkit/clock.ts";
import { formatDate, inDhaka, parseDate, parseIso } from "toolkit/dates.ts";

function or<T>(work: () => T, otherwise: T): T {
  try {
    return work();
  } catch {
    return otherwise;
  }
}

/** When a time such as "9 AM" or "09:00:00" comes on a day. One that can't be read is the end of that day. */
function momentOn(date: string, time = ""): Date {
  const moment = DateTimeUtils.getDateFromString(date);
  const [, hour, minute = "0", half] = /^\s*(\d{1,2})(?::(\d\d))?(?::\d\d)?\s*([AP]M)?/i.exec(time) ?? [];
  if (!hour) moment.setDate(moment.getDate() + 1);
  else moment.setHours(half ? (Number(hour) % 12) + (half.toUpperCase() === "PM" ? 12 : 0) : Number(hour), Number(minute));
  return moment;
}

const namesZone = (text: string) => /(Z|[+-]\d\d:?\d\d)$/i.test(text);

/** The marketplace's date and slot texts, read and written. A slot is "09:00:00-11:00:00". */
export class DateTimeUtils {
  /** "09:00:00-11:00:00" is "9 - 11 AM". */
  static to12HourRange(range: string): string {
    return or(() => {
      const [start, end, more] = range.split("-");
      if (!start || !end || more !== undefined) throw new RangeError();
      const ends = parseDate(end.trim(), "HH:mm:ss");
      return `${formatDate(parseDate(start.trim(), "HH:mm:ss"), "h")} - ${formatDate(ends, "h a")}`;
    }, "Invalid time range");
  }

  static convertRangeToTimeOnlyIso(range: string): [string, string] {
    return or(() => {
      const [start, end] = range.split("-");
      const rewritten = (time: string) => formatDate(parseDate(time.trim(), "HH:mm:ss"), "HH:mm:ss");
      return [rewritten(start!), rewritten(end!)];
    }, [range, range]);
  }

  /** The cart service keeps slot times as moments in UTC. */
  static isoToCustomTimeRange(start: string, end: string): string {
    return or(() => {
      const time = (source: string) => parseIso(source).toISOString().slice(11, 19);
      return `${time(start)}-${time(end)}`;
    }, `${start}-${end}`);
  }

  /** True while the slot has not begun. */
  static isScheduleAvailable(date: string | null | undefined, slot: string | null | undefined): boolean {
    return or(() => parseDate(`${date} ${slot!.split("-")[0]!.trim()}`, "yyyy-MM-dd HH:mm:ss") > inDhaka(clock.now()), false);
  }

  /** Whether the time of a placed order had come at that moment. Its `span` is "9 AM-11 AM"; one that can't be read is the whole day. */
  static hasBegun(date: string | undefined, span: string | undefined, at = clock.now()): boolean {
    return or(() => momentOn(date!, span) <= inDhaka(at), false);
  }

  /** Whether such a time is over. One that goes past midnight ends on the next day. */
  static hasEnded(date: string | undefined, span: string | undefined): boolean {
    return or(() => {
      const ends = momentOn(date!, span?.split("-")[1]);
      if (ends < momentOn(date!, span)) ends.setDate(ends.getDate() + 1);
      return ends <= inDhaka(clock.now());
    }, false);
  }

  /** When something happened, as the marketplace writes it down. */
  static momentOf(source: string): Date {
    return new Date(namesZone(source) ? source : `${source}+06:00`);
  }

  static formatCurrentTimeToTimeSlot(): string {
    const now = inDhaka(clock.now());
    return `${formatDate(now, "HH:mm:ss")}-${formatDate(new Date(now.getTime() + 3_600_000), "HH:mm:ss")}`;
  }

  static formatCurrentDateToTimeSlot(): string {
    return formatDate(inDhaka(clock.now()), "yyyy-MM-dd");
  }

  static getFormattedTime(seconds: number): string {
    return or(() => formatDate(new Date(seconds * 1000), "h:mm a"), String(seconds));
  }

  /** Neighbouring days are named only within one month. */
  static getFormattedDate(seconds: number): string {
    return or(() => {
      const [date, now] = [new Date(seconds * 1000), clock.now()];
      const days = date.getDate() - now.getDate();
      const sameMonth = formatDate(date, "yyyy-MM") === formatDate(now, "yyyy-MM");
      const name = sameMonth && { "0": "TODAY", "1": "TOMORROW", "-1": "YESTERDAY" }[days];
      return name || formatDate(date, "dd MMM");
    }, String(seconds));
  }

  static getFormattedDateFromTimestamp(seconds: number): string {
    return formatDate(new Date(seconds * 1000), "MMM dd, yyyy");
  }

  /** The text as it was when it doesn't fit. */
  static formattedDate(source: string, inputPattern: string, outputPattern: string): string {
    return or(() => formatDate(parseDate(source.trim(), inputPattern), outputPattern), source);
  }

  static formatProfileDate(date: Date, pattern: string): string {
    return formatDate(date, pattern);
  }

  static formattedDateFromDateTime(date: Date): string {
    return formatDate(date, "yyyy-MM-dd");
  }

  static getDateFromString(source: string): Date {
    return parseDate(source, "yyyy-MM-dd");
  }

  static getDateFromDisirededFormat(source: string): string {
    return formatDate(parseDate(source, "yyyy-MM-dd"), "dd/MM/yyyy");
  }

  static getTimeFromDisirededFormat(source: string): string {
    return formatDate(parseDate(source, "HH:mm:ss"), "h:mm a");
  }

  static getMonthYearFromDate(source: string): string {
    return formatDate(parseDate(source, "yyyy-MM-dd"), "d MMM");
  }

  static formatOfferDate(source: string): string {
    return formatDate(parseDate(source, "yyyy-MM-dd HH:mm:ss"), "d MMM");
  }

  static formatComplainCreateDate(source: string): string {
    return formatDate(parseDate(source, "yyyy-MM-dd HH:mm:ss"), "d MMM yyyy");
  }

  static getWeekDayFromDate(source: string): string {
    return formatDate(parseIso(source), "EEEE");
  }

  static getMonthFromDate(source: string): string {
    return formatDate(parseIso(source), "MMM");
  }

  static getDayFromDate(source: string): string {
    return formatDate(parseIso(source), "dd");
  }

  /** Whether it is today's date in Dhaka. A text with a zone is another kind of moment. */
  static isTheDateIsToday(source: string): boolean {
    const today = parseDate(DateTimeUtils.formatCurrentDateToTimeSlot(), "yyyy-MM-dd");
    return parseIso(source).getTime() === today.getTime() && !namesZone(source.slice(10));
  }

  /** "2d 5h 30m"; the past gives negative parts. */
  static getOfferRemainingTime(source: string): string {
    const left = parseIso(source).getTime() - clock.nowMs();
    const whole = (unit: number) => Math.trunc(left / unit) || 0;
    const [days, hours, minutes] = [whole(86_400_000), whole(3_600_000), whole(60_000)];
    return `${days}d ${hours - days * 24}h ${minutes - hours * 60}m`;
  }
}
