import { observer } from "mobx-react-lite";
import { type ReactNode, useLayoutEffect, useRef, useState } from "react";
import { clock } from "toolkit/clock.ts";
import { toast } from "toolkit/messages.tsx";
import type { Dates, Slots } from "../../../models/schedule_response.ts";
import { DateTimeUtils } from "../../../utils/date_time_utils.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { ServiceDataManager } from "../../orderjourney/service_data_manager.ts";
import type { ScheduleChoice } from "./schedule_choice.ts";

interface ScheduleChooserProps {
  choice: ScheduleChoice;
  /** Over the days. */
  heading: ReactNode;
  /** Between the days and their slots. */
  note?: ReactNode;
}

export function logScheduleLanding(): void {
  EventsTracker.setLogForSchedulePageLanding({ source: "ScheduleViewState" });
}

/** The offered days in a row, and the slots of the chosen one below. */
export const ScheduleChooser = observer(function ScheduleChooser({ choice, heading, note }: ScheduleChooserProps) {
  const [landedAt] = useState(() => clock.nowMs());
  const select = (slot: Slots) => {
    const problem = choice.selectSlot(slot);
    if (problem) return toast.show(problem);
    const category = ServiceDataManager.instance.currentCategory;
    EventsTracker.setLogForSelectSchedule({
      schedule_time: slot.value,
      secondary_category_id: category?.id ?? 0,
      secondary_category_name: category?.name ?? "",
      select_booked_schedule: 0,
      time_spent: (clock.nowMs() - landedAt) / 1000,
    });
  };
  if (!choice.dates.length) return null;
  return (
    <>
      {heading}
      <div role="radiogroup" aria-label="Day" className="flex shrink-0 scroll-px-4 gap-2 overflow-x-auto px-4 pt-1 pb-4">
        {choice.dates.map((day) => (
          <DayCell key={day.value} day={day} isSelected={day === choice.date} onTap={() => choice.selectDate(day)} />
        ))}
      </div>
      {note}
      <div role="radiogroup" aria-label="Time" className="flex flex-col gap-3 px-4 pb-4">
        {choice.slots.map((slot) => (
          <SlotRow key={slot.key} slot={slot} hasPassed={choice.hasPassed(slot)} isSelected={slot === choice.slot} onTap={() => select(slot)} />
        ))}
      </div>
    </>
  );
});

interface Choosable {
  isSelected: boolean;
  onTap: () => void;
}

function DayCell({ day, isSelected, onTap }: Choosable & { day: Dates }) {
  const value = day.value ?? "";
  const name = DateTimeUtils.isTheDateIsToday(value) ? "Today" : DateTimeUtils.getWeekDayFromDate(value).slice(0, 3);
  const cell = useRef<HTMLButtonElement>(null);
  // The day chosen earlier may lie beyond the edge.
  useLayoutEffect(() => {
    if (isSelected) cell.current?.scrollIntoView({ block: "nearest", inline: "nearest" });
  }, [isSelected]);
  return (
    <button
      ref={cell}
      type="button"
      role="radio"
      aria-checked={isSelected}
      className="flex w-12 shrink-0 flex-col items-center gap-1.5 text-xs text-ink-soft"
      onClick={onTap}
    >
      {name}
      <span
        className={`flex size-10 items-center justify-center rounded-full text-base font-semibold transition-colors ${
          isSelected ? "bg-primary text-white" : "text-ink active:bg-black/5"
        }`}
      >
        {DateTimeUtils.getDayFromDate(value)}
      </span>
    </button>
  );
}

function SlotRow({ slot, hasPassed, isSelected, onTap }: Choosable & { slot: Slots; hasPassed: boolean }) {
  const isTaken = slot.is_available !== 1;
  return (
    <button
      type="button"
      role="radio"
      aria-checked={isSelected}
      className={`flex h-12 shrink-0 items-center justify-between rounded-lg border px-4 text-sm transition-colors active:bg-black/5 ${
        isSelected ? "border-primary bg-primary/5 font-semibold text-primary" : "border-line text-ink"
      } ${isTaken ? "bg-surface text-ink-muted" : ""}`}
      onClick={onTap}
    >
      {timeRange(slot.key ?? "")}
      {isTaken && <span className="text-xs font-medium">{hasPassed ? "Passed" : "Booked"}</span>}
    </button>
  );
}

/** "09:00:00-11:00:00" is "9 am - 11 am". */
function timeRange(key: string): string {
  const ends = key.split("-").map((end) => DateTimeUtils.formattedDate(end, "HH:mm:ss", "h a"));
  return ends.join(" - ").toLowerCase();
}
