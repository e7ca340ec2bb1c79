/*
 * Draws a calendar dialog and resolves to the day that was confirmed in it. `pickDate` opens
 * `DatePicker` through the navigator and waits for its entry to close; the footer's buttons close
 * it, and confirming hands over the day. Inside, the state holds a wished month and day, which may
 * lie outside the range or not exist, and each drawing derives from it the day that is really
 * chosen. Heading, grid and arrows follow that derived day, while taps on days, arrows and years
 * change the wish alone.
 */
import { useLayoutEffect, useRef, useState } from "react";
import { dayNames as days, monthNames as months } from "./dates.ts";
import type { Navigator } from "./navigator.ts";
import { useEntry } from "./navigator_view.tsx";

export interface DateChoice {
  /** Shown first and chosen already; the nearest day to choose from when it is none. */
  initial: Date;
  /** The first and last day to choose from. */
  first: Date;
  last: Date;
  title?: string;
  cancelText?: string;
  confirmText?: string;
}

/** Lets the person choose a day. Nothing when they turn back. */
export async function pickDate(navigator: Navigator, choice: DateChoice): Promise<Date | undefined> {
  const chosen = await navigator.open("dialog", <DatePicker {...choice} />, { dismissible: true }).closed;
  // The cast is unchecked: the value is what the confirm button gives to `navigator.close`, and
  // the cancel button gives none.
  return chosen.how === "popped" ? (chosen.value as Date | undefined) : undefined;
}

/**
 * Local midnight stands for the whole day, so that days can be compared whatever time of day the
 * caller's dates carry.
 */
const midnight = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate());
/**
 * One running number per month makes stepping over a year's end plain addition: December 2023 is
 * 2023 * 12 + 11 = 24287, and adding 1 gives 24288, which is January 2024.
 */
const monthOf = (date: Date) => date.getFullYear() * 12 + date.getMonth();
/**
 * Day 0 of the following month is the last day of this one. For February 2024, 24289, this asks
 * for day 0 of March and gets 29.
 */
const lengthOf = (month: number) => new Date(Math.floor(month / 12), (month % 12) + 1, 0).getDate();

/** The day of a month, counted from year 0, or the nearest to it that the month has and that there is to choose. */
export function dayIn(month: number, day: number, { first, last }: Pick<DateChoice, "first" | "last">): Date {
  // Without the limit, day 31 in a month of 30 would roll over into the next month.
  const date = new Date(Math.floor(month / 12), month % 12, Math.min(day, lengthOf(month)));
  // The result is at midnight in all three cases, which the grid's comparison by `getTime` relies
  // on. A `first` at 15:00 makes its own day's midnight count as earlier, but the answer is still
  // that same day.
  return date < first ? midnight(first) : date > last ? midnight(last) : date;
}

function DatePicker({ initial, first, last, title = "Select date", cancelText = "CANCEL", confirmText = "OK" }: DateChoice) {
  const { navigator, entry } = useEntry();
  // The chosen day goes along to another month or year, so that nobody confirms a date that the calendar doesn't show.
  const [wish, setWish] = useState({ month: monthOf(initial), day: initial.getDate() });
  // The wish itself stays unclamped: from 31 January one step on shows 28 or 29 February, and
  // another shows 31 March again.
  const chosen = dayIn(wish.month, wish.day, { first, last });
  // Taken from the clamped day and not from the wish, so the month on show always holds the chosen
  // day. With a `last` of 10 May 2024, a wish for October 2024 shows May.
  const month = monthOf(chosen);
  const [showsYears, setShowsYears] = useState(false);

  // `first` has to lose its time of day here, or the first day's own button, which stands for
  // midnight, would be disabled.
  const fits = (date: Date) => date >= midnight(first) && date <= midnight(last);
  const [year, monthInYear] = [Math.floor(month / 12), month % 12];
  // Sunday is 0, as in `days`, so this is the number of empty cells before the 1st. 1 March 2024
  // is a Friday: 5 blanks, and the grid starts in column 6. Only the first button is placed; the
  // others flow after it.
  const blanks = new Date(year, monthInYear, 1).getDay();

  const goToMonth = (next: number) => setWish({ ...wish, month: next });
  const goToYear = (next: number) => {
    // Keeps the wished month, not the one on show: when a year at the edge of the range has cut
    // October back to May, choosing a fuller year brings October back.
    goToMonth(next * 12 + (wish.month % 12));
    setShowsYears(false);
  };
  const arrow = "flex size-11 items-center justify-center rounded-full text-ink-soft active:bg-black/5 disabled:opacity-25";
  return (
    <section className="w-[min(328px,calc(100vw-32px))] overflow-hidden rounded-3xl bg-white">
      <header className="bg-primary px-6 py-4 text-white">
        <h2 className="text-xs font-medium">{title}</h2>
        <p className="mt-1 text-2xl font-semibold" aria-live="polite">
          {days[chosen.getDay()]!.slice(0, 3)}, {chosen.getDate()} {months[chosen.getMonth()]!.slice(0, 3)} {chosen.getFullYear()}
        </p>
      </header>
      <div className="flex items-center py-2 pr-2 pl-6">
        <button
          type="button"
          aria-label={`${months[monthInYear]} ${year}, choose a year`}
          aria-expanded={showsYears}
          className="mr-auto flex min-h-11 items-center gap-1.5 rounded-lg text-sm font-semibold"
          onClick={() => setShowsYears(!showsYears)}
        >
          {months[monthInYear]} {year}
          <svg width="12" height="12" viewBox="0 0 12 12" className={showsYears ? "rotate-180" : ""} aria-hidden="true">
            <path d="M2.5 4.5 6 8l3.5-3.5" fill="none" stroke="currentColor" strokeWidth="1.6" strokeLinecap="round" />
          </svg>
        </button>
        {!showsYears &&
          [-1, 1].map((step) => (
            <button
              key={step}
              type="button"
              aria-label={step < 0 ? "Previous month" : "Next month"}
              className={arrow}
              disabled={step < 0 ? month <= monthOf(first) : month >= monthOf(last)}
              onClick={() => goToMonth(month + step)}
            >
              <svg width="20" height="20" viewBox="0 0 20 20" aria-hidden="true">
                <path d={step < 0 ? "M12 5l-5 5 5 5" : "M8 5l5 5-5 5"} fill="none" stroke="currentColor" strokeWidth="2" strokeLinecap="round" />
              </svg>
            </button>
          ))}
      </div>
      <div className="h-[300px]">
        {showsYears ? (
          <YearList first={first.getFullYear()} last={last.getFullYear()} current={year} onChoose={goToYear} />
        ) : (
          <div className="grid grid-cols-7 px-2.5 text-sm">
            {days.map((day) => (
              <span key={day} className="flex h-9 items-center justify-center text-xs text-ink-muted" aria-hidden="true">
                {day[0]}
              </span>
            ))}
            {Array.from({ length: lengthOf(month) }, (_, at) => {
              const date = new Date(year, monthInYear, at + 1);
              const isChosen = date.getTime() === chosen.getTime();
              return (
                <button
                  key={at}
                  type="button"
                  aria-label={`${at + 1} ${months[monthInYear]} ${year}`}
                  aria-pressed={isChosen}
                  disabled={!fits(date)}
                  style={at ? undefined : { gridColumnStart: blanks + 1 }}
                  className="group flex h-11 items-center justify-center tabular-nums disabled:text-ink-faint/60"
                  onClick={() => setWish({ month, day: at + 1 })}
                >
                  <span
                    className={`flex size-9 items-center justify-center rounded-full ${
                      isChosen ? "bg-primary font-semibold text-white" : "group-enabled:group-active:bg-black/5"
                    }`}
                  >
                    {at + 1}
                  </span>
                </button>
              );
            })}
          </div>
        )}
      </div>
      <footer className="flex justify-end gap-2 px-3 pb-3 text-sm font-semibold text-primary">
        <button type="button" className="min-h-11 rounded-lg px-4 active:bg-primary/5" onClick={() => navigator.close(entry)}>
          {cancelText}
        </button>
        <button type="button" className="min-h-11 rounded-lg px-4 active:bg-primary/5" onClick={() => navigator.close(entry, chosen)}>
          {confirmText}
        </button>
      </footer>
    </section>
  );
}

interface YearListProps {
  first: number;
  last: number;
  current: number;
  onChoose: (year: number) => void;
}

/**
 * Lists the years from `first` to `last`, both included, and marks the current one. It is mounted
 * anew each time the years are shown, so its effect scrolls to the current year at every opening.
 */
function YearList({ first, last, current, onChoose }: YearListProps) {
  const chosen = useRef<HTMLButtonElement>(null);
  // A layout effect runs after the ref is set but before the browser paints, so the list is never
  // seen jumping from its top.
  useLayoutEffect(() => {
    chosen.current?.scrollIntoView({ block: "center" });
  }, []);
  return (
    <div className="grid h-full grid-cols-3 gap-1 overflow-y-auto border-y border-line px-4 py-2 text-sm">
      {Array.from({ length: last - first + 1 }, (_, at) => first + at).map((year) => (
        <button
          key={year}
          ref={year === current ? chosen : undefined}
          type="button"
          className={`h-11 rounded-full tabular-nums ${year === current ? "bg-primary font-semibold text-white" : "active:bg-black/5"}`}
          onClick={() => onChoose(year)}
        >
          {year}
        </button>
      ))}
    </div>
  );
}
