/*
 * Puts the campaigns and the notifications into two swipeable tabs under one bar.
 */
import { SwipeTabs } from "toolkit/ui/swipe_tabs.tsx";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { CampaignView } from "./campaign_view.tsx";
import { NotificationView } from "./notification_view.tsx";

/**
 * These elements are made once, when the module loads. They are only descriptions: the state
 * behind them is created when they are mounted.
 */
const tabs = [
  { title: "Campaigns", body: <CampaignView /> },
  { title: "Notifications", body: <NotificationView /> },
];

/** What the marketplace tells everybody, and what it tells this customer. */
export function InboxView() {
  return (
    <div className="flex h-full flex-col bg-white">
      {CommonAppBar.getAppBar("Inbox", { elevation: 0 })}
      <div className="min-h-0 flex-1">
        <SwipeTabs tabs={tabs} />
      </div>
    </div>
  );
}
