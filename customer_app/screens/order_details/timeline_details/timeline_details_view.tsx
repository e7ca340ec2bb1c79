/*
 * Lists the logs of an order, beginning with those the caller already has, so the page isn't empty
 * while newer ones load. The view state owns the loading, and its value replaces the first logs
 * once there is one. The order of the list is kept as it comes.
 */
import { observer } from "mobx-react-lite";
import { formatDate } from "toolkit/dates.ts";
import { Loaded } from "toolkit/loaded.ts";
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { useViewState } from "toolkit/view_state.ts";
import type { Logs } from "../../../models/order_details_responses/timeline_logs_response.ts";
import { Milestone } from "../../../widgets/milestone.tsx";

interface TimelineLogsDetailsViewProps {
  logs: Logs[];
  /** Gives nothing when no answer comes. */
  readAnew: () => Promise<Logs[] | undefined>;
}

/** Everything that was recorded of an order. */
export const TimelineLogsDetailsView = observer(function TimelineLogsDetailsView({ logs: atFirst, readAnew }: TimelineLogsDetailsViewProps) {
  // The default applies as long as the loaded value is undefined. `keepFresh` is given the load
  // function itself, not a result.
  const { value: logs = atFirst } = useViewState((context) => {
    const newer = new Loaded(readAnew);
    context.keepFresh(newer.load);
    return newer;
  });
  // Timestamps count seconds, but `Date` takes milliseconds: 86400 becomes 86400000, which is 2
  // January 1970 in UTC. A timestamp of 0 still shows, as only undefined is left out.
  return (
    <Page appBar={<AppBar title="Timeline" />} className="px-4 py-5">
      <ol>
        {logs.map(({ log, timestamp }, at) => (
          <Milestone key={at} isLast={at + 1 === logs.length}>
            <p className="text-xs/4">{log}</p>
            {timestamp !== undefined && <Moment at={new Date(timestamp * 1000)} />}
          </Milestone>
        ))}
      </ol>
    </Page>
  );
});

function Moment({ at }: { at: Date }) {
  return (
    <p className="mt-1 flex items-center gap-1.5 text-xs text-ink-muted">
      {formatDate(at, "dd MMMM, yyyy")}
      <span className="size-0.5 rounded-full bg-current" />
      {formatDate(at, "hh:mm a")}
    </p>
  );
}
