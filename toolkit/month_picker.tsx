/*
 * Asks for one month in a dialog on the navigator's stack and gives it back as text. The picker
 * keeps the choice in its own state and closes its own entry with the result, which lets the
 * waiting caller go on. Inside, a month is one running number, the year times twelve plus the
 * month counted from 0, so bounds and comparisons are plain arithmetic.
 */
import { useState } from "react";
import { clock } from "./clock.ts";
import { formatDate, monthNames } from "./dates.ts";
import type { Navigator } from "./navigator.ts";
import { useEntry } from "./navigator_view.tsx";
import { Button } from "./ui/button.tsx";
import { IconButton } from "./ui/icon_button.tsx";
import { ChevronRightIcon } from "./ui/icons.tsx";

/** How many years back a month can lie. */
const years = 12;

/** Lets the person choose a month up to now: "2024-03". Nothing when they turn back. */
export async function pickMonth(navigator: Navigator): Promise<string | undefined> {
  // The cast holds because the picker closes with the text or with nothing; a way back gives
  // undefined too.
  return (await navigator.show("dialog", <MonthPicker />)) as string | undefined;
}

function MonthPicker() {
  const { navigator, entry } = useEntry();
  // Read once, so the bounds stay put while the dialog is open, even past the end of a month.
  const [now] = useState(() => clock.now());
  // March 2024 is 2024 * 12 + 2 = 24290; `textOf` divides it back into 2024 and 2.
  const last = now.getFullYear() * 12 + now.getMonth();
  const [chosen, choose] = useState(last);
  const [year, setYear] = useState(now.getFullYear());
  const textOf = (month: number) => formatDate(new Date(Math.floor(month / 12), month % 12), "yyyy-MM");
  return (
    <section className="w-[min(328px,calc(100vw-32px))] rounded-3xl bg-white p-4">
      <h2 className="mb-1 text-center text-sm font-medium text-ink-muted">Select month</h2>
      <div className="flex items-center justify-between">
        <IconButton label="Previous year" disabled={year <= now.getFullYear() - years} onTap={() => setYear(year - 1)}>
          <span className="rotate-180">
            <ChevronRightIcon size={20} />
          </span>
        </IconButton>
        <p className="text-lg font-semibold" aria-live="polite">
          {year}
        </p>
        <IconButton label="Next year" disabled={year >= now.getFullYear()} onTap={() => setYear(year + 1)}>
          <ChevronRightIcon size={20} />
        </IconButton>
      </div>
      <div className="my-3 grid grid-cols-3 gap-2 text-sm">
        {monthNames.map((name, at) => {
          // In March 2024 the choice runs from 24146, March 2012, to 24290, so the first and last
          // year are each only partly enabled.
          const month = year * 12 + at;
          return (
            <button
              key={name}
              type="button"
              aria-label={`${name} ${year}`}
              aria-pressed={month === chosen}
              disabled={month > last || month < last - years * 12}
              className={`h-11 rounded-full disabled:text-ink-faint/60 ${month === chosen ? "bg-primary font-semibold text-white" : "active:bg-black/5"}`}
              onClick={() => choose(month)}
            >
              {name.slice(0, 3)}
            </button>
          );
        })}
      </div>
      <div className="grid grid-cols-2 gap-3">
        <Button kind="outlined" size="medium" onTap={() => navigator.close(entry)}>
          Cancel
        </Button>
        <Button size="medium" onTap={() => navigator.close(entry, textOf(chosen))}>
          Select
        </Button>
      </div>
    </section>
  );
}
