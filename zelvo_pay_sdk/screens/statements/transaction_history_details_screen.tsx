/*
 * Lets the customer choose the period for a statement and confirm it. It keeps no state of its
 * own: the radio buttons and date rows write into the visit they are given, and as an observer the
 * screen redraws from it. Confirm calls the visit's request, which does the checking and the
 * sending.
 */
import { observer } from "mobx-react-lite";
import { CalendarIcon } from "toolkit/ui/icons.tsx";
import { Card } from "../../global_widget/card.tsx";
import { StepPage } from "../../money/step_page.tsx";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import { StatementLimits } from "./statement_limits.tsx";
import { type PeriodChoice, readyPeriods, type StatementVisit } from "./statement_visit.tsx";

/**
 * Object.keys returns plain strings, hence the cast. The ready periods keep the order they are
 * declared in, and the custom range comes last.
 */
const choices = [...Object.keys(readyPeriods), "Select Date Range"] as PeriodChoice[];

export const TransactionHistoryDetailsScreen = observer(function TransactionHistoryDetailsScreen({ visit }: { visit: StatementVisit }) {
  const { choice, period } = visit;
  // Any choice enables the button, even a custom range whose days are still empty; request then
  // answers with an error instead of sending.
  return (
    <StepPage title="Statement Requests" button="Confirm" isReady={choice !== undefined} onContinue={() => void visit.request()}>
      <Card title="Select statement date">
        {choices.map((one) => (
          <label key={one} className="flex items-center gap-3 py-2.5">
            <input type="radio" name="period" className="size-5 accent-primary" checked={one === choice} onChange={() => visit.choose(one)} />
            <span>
              {one}
              {one === choice && one !== "Select Date Range" && (
                <span className="block text-xs text-ink-muted">
                  From {period.startDate} To {period.endDate}
                </span>
              )}
            </span>
          </label>
        ))}
        {choice === "Select Date Range" && (
          <div className="mt-2 space-y-2">
            <DateRow label="Start Date" date={visit.customStartDate} onTap={() => void visit.pickDate("customStartDate")} />
            <DateRow label="End Date" date={visit.customEndDate} onTap={() => void visit.pickDate("customEndDate")} />
          </div>
        )}
      </Card>
      <StatementLimits />
    </StepPage>
  );
});

/**
 * The date arrives as "yyyy-MM-dd" or empty and is converted for display only; the visit keeps the
 * form that the service is sent.
 */
function DateRow({ label, date, onTap }: { label: string; date: string; onTap: () => void }) {
  return (
    <button type="button" className="flex h-12 w-full items-center gap-3 rounded-xl border border-line px-3 text-sm active:bg-black/5" onClick={onTap}>
      <CalendarIcon size={18} />
      <span className="flex-1 text-left text-ink-muted">{label}</span>
      {ZPayDateTimeUtils.convertDateTo_As_31_Jan_2000(date)}
    </button>
  );
}
