import { formatDate } from "toolkit/dates.ts";
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { Page } from "toolkit/ui/page.tsx";
import type { Logs } from "../../../models/order_details_responses/timeline_logs_response.ts";
import { Milestone } from "../../../widgets/milestone.tsx";

/** Everything that was recorded of an order. */
export function TimelineLogsDetailsView({ logs }: { logs: readonly Logs[] }) {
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
}

function Moment({ at }: { at: Date }) {
  return (
    <p className="mt-1 flex items-center gap-1.5 text-xs text-ink-muted">
      {formatDate(at, "dd MMMM, yyyy")}
      <span className="size-0.5 rounded-full bg-current" />
      {formatDate(at, "hh:mm a")}
    </p>
  );
}
