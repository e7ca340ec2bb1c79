/*
 * Shows a visit's date as a small calendar leaf with the weekday and time beside it. The date is
 * split into parts first, while the time is printed as it was given.
 */
import picture from "../assets/images/checkout_schedule.svg";
import { DateTimeUtils } from "../utils/date_time_utils.ts";

/** A day in its parts; empty ones when nobody knows it. */
function partsOf(date = "") {
  // One part that can't be read blanks all three, so half a date never shows. The card is still
  // drawn then, with its time.
  try {
    return {
      day: DateTimeUtils.getDayFromDate(date),
      month: DateTimeUtils.getMonthFromDate(date),
      weekDay: DateTimeUtils.getWeekDayFromDate(date),
    };
  } catch {
    return { day: "", month: "", weekDay: "" };
  }
}

interface ScheduleCardProps {
  /** "yyyy-MM-dd" */
  date: string | undefined;
  time: string | undefined;
}

/** When somebody comes. */
export function ScheduleCard({ date, time }: ScheduleCardProps) {
  // An undefined date takes the default of `partsOf` and goes the same way.
  const { day, month, weekDay } = partsOf(date);
  return (
    <div className="flex min-h-[72px] items-center gap-3 rounded-2xl px-3 py-2" style={{ background: `url("${picture}") center / cover` }}>
      <span className="flex min-h-12 min-w-12 shrink-0 flex-col items-center justify-center rounded-xl bg-white">
        <span className="text-lg/5 font-bold">{day}</span>
        <span className="text-[10px] font-medium text-ink-muted uppercase">{month}</span>
      </span>
      <span>
        <span className="block font-semibold">{weekDay}</span>
        <span className="block text-sm text-ink-soft">{time}</span>
      </span>
    </div>
  );
}
