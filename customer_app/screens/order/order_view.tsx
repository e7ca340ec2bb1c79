/*
 * Puts the customer's orders under three tabs, of which the first two share one view and differ
 * only in the orderTab they pass; a tap on History also logs an event.
 */
import { SwipeTabs } from "toolkit/ui/swipe_tabs.tsx";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { CurrentOrderView } from "./current/current_order_view.tsx";
import { PastOrderView } from "./past/past_order_view.tsx";

const tabs = [
  { title: "Ongoing", body: <CurrentOrderView orderTab="ongoing" /> },
  { title: "Pending", body: <CurrentOrderView orderTab="pending" /> },
  { title: "History", body: <PastOrderView />, onTap: () => EventsTracker.setLogForOnPastOrdersLanding() },
];

/** All that the customer has ordered. */
export function OrderView() {
  return <SwipeTabs tabs={tabs} />;
}
