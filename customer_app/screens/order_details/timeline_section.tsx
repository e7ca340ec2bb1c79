/*
 * Puts together the part of an order's page that tells how it stands: a pending payment, a
 * summary, the stars for a rating and the timeline. The job comes as a prop, while the logs and
 * what taps lead to come from the view state. As an observer, the section draws itself again when
 * the logs arrive or their loading fails. The smaller components below get plain values and
 * callbacks, and none of them knows the state.
 */
import { observer } from "mobx-react-lite";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { readable } from "toolkit/ui/contrast.ts";
import { Picture } from "toolkit/ui/picture.tsx";
import mapPicture from "../../assets/images/map_placeholder.svg";
import summaryPicture from "../../assets/images/service_summery.svg";
import navigationIcon from "../../assets/svgs/icon_navigation.svg";
import type { Job } from "../../models/order_details_responses/job_details_response.ts";
import type { User } from "../../models/order_details_responses/timeline_order_logs_response.ts";
import { hotline, LaunchUtils } from "../../utils/launch_utils.ts";
import { hasOpenPrice, totalText } from "../../utils/order_total.ts";
import { ColorUtils } from "../../utils/style/color_utils.tsx";
import { isPaymentPending } from "../../utils/unpaid_visits.ts";
import { CopyButton } from "../../widgets/copy_button.tsx";
import { ImageViewerUtil } from "../../widgets/image_viewer_util.tsx";
import { Milestone } from "../../widgets/milestone.tsx";
import { PendingPayment } from "../../widgets/pending_payment.tsx";
import { StarButtons } from "../../widgets/star_buttons.tsx";
import { isCallable } from "./call_rule.ts";
import type { OrderDetailsViewState } from "./order_details_view.tsx";
import { Box, Section } from "./section.tsx";

interface TimelineSectionProps {
  state: OrderDetailsViewState;
  job: Job;
}

/** How the order stands. */
export const TimelineSection = observer(function TimelineSection({ state, job }: TimelineSectionProps) {
  // The line for a retry needs both a failed loading and an empty list, so entries that are there
  // already stay visible after a failure. An empty list without a failure shows neither line nor
  // timeline. The last entry is also the current one: of three, that with `at` 2. An entry with a
  // user shows that person, and live tracking is considered only for one without, which must also
  // have the status "expert_on_the_way" and a tracker.
  const { orderLogs, areOrderLogsLost, isWorkCompleted } = state;
  return (
    <div className="flex flex-col gap-4">
      {isPaymentPending(job) && <PendingPayment job={job} />}
      <Summary job={job} />
      {job.status === "Served" && job.can_take_review && <RatingRow onTap={state.navigateToRatingReview} />}
      {areOrderLogsLost && !orderLogs.length && <RetryLine look="framed" text="The timeline couldn’t be loaded" onRetry={state.loadOrderLogs} />}
      {orderLogs.length > 0 && (
        <div>
          <Section
            title="Timeline"
            action={
              <Button kind="plain" size="small" className="-mr-2 text-sm" onTap={state.showLogs}>
                View Details
              </Button>
            }
          >
            <Box>
              <ol>
                {orderLogs.map((entry, at) => (
                  <Milestone key={at} isLast={at + 1 === orderLogs.length} isCurrent={at + 1 === orderLogs.length}>
                    <p className="text-xs/4">{entry.log}</p>
                    {entry.user && <Person user={entry.user} canCall={isCallable(entry, job, isWorkCompleted)} />}
                    {!entry.user && entry.status === "expert_on_the_way" && entry.liveTracker && (
                      <LiveTracking address={entry.liveTracker} onTap={state.follow} />
                    )}
                  </Milestone>
                ))}
              </ol>
            </Box>
          </Section>
        </div>
      )}
    </div>
  );
});

/**
 * Price, status and order code may each be undefined and are then left out on their own. The price
 * is compared with undefined because 0 is a price to show too; a plain truth test would drop it.
 * The colour of the status passes through `readable`, since it becomes the colour of small text on
 * white.
 */
function Summary({ job }: { job: Job }) {
  const { category_name, readable_status, price, order_code } = job;
  return (
    <div
      className="flex flex-col gap-5 rounded-xl p-4"
      style={{ background: `url("${summaryPicture}") center / cover` }}
    >
      <div className="flex items-start justify-between gap-3">
        <h2 className="min-w-0 font-medium">{category_name}</h2>
        {readable_status !== undefined && (
          <span
            className="shrink-0 rounded bg-white px-2 py-1 text-[10px] font-medium"
            style={{ color: readable(ColorUtils.getOrderStatusColor(readable_status).first) }}
          >
            {readable_status}
          </span>
        )}
      </div>
      <div className="flex flex-wrap items-center justify-between gap-x-3 gap-y-1 whitespace-nowrap">
        <p className="text-lg font-semibold whitespace-normal">{price !== undefined && totalText(price, hasOpenPrice(job))}</p>
        {order_code !== undefined && (
          <CopyButton text={order_code} message="Order Code successfully copied">
            <span className="text-sm">{order_code}</span>
          </CopyButton>
        )}
      </div>
    </div>
  );
}

/**
 * The number of stars tapped goes straight to `navigateToRatingReview`. Nothing is stored here.
 */
function RatingRow({ onTap }: { onTap: (stars: number) => void }) {
  return (
    <Box className="text-center">
      <h2 className="font-semibold text-warning">How was your experience?</h2>
      <StarButtons onTap={onTap} />
    </Box>
  );
}

/**
 * Whether a call is possible has been decided by `isCallable` in the caller. The button dials the
 * common hotline, not a number of the person shown.
 */
function Person({ user, canCall }: { user: User; canCall: boolean }) {
  // Any type other than exactly "partner", a missing one included, gets the round picture and the
  // word "Expert".
  const isPartner = user.type === "partner";
  return (
    <div className="mt-2 flex items-center gap-3">
      <span className={`size-12 shrink-0 overflow-hidden ${isPartner ? "rounded" : "rounded-full"}`}>
        {ImageViewerUtil.showNetworkImage(user.picture, 48, 48, { isUser: true })}
      </span>
      <div className="min-w-0 flex-1">
        <p className="text-sm/[1.3] break-words">{user.name}</p>
        <p className="text-xs text-ink-muted">{isPartner ? "Service Provider" : "Expert"}</p>
      </div>
      {canCall && (
        <Button kind="outlined" size="small" className="min-w-15!" onTap={() => void LaunchUtils.sendCall(hotline)}>
          Call
        </Button>
      )}
    </div>
  );
}

/**
 * The tracker's address comes back through `onTap`, so `state.follow` can be passed as it is,
 * without a closure for each entry.
 */
function LiveTracking({ address, onTap }: { address: string; onTap: (address: string) => void }) {
  // The label needs its `relative`: the picture is positioned absolutely and would otherwise be
  // painted over it. The picture's empty `alt` leaves the visible text as the button's name.
  return (
    <button
      type="button"
      className="relative mt-3 flex h-[124px] w-full items-center justify-center overflow-hidden rounded-xl active:brightness-95"
      onClick={() => onTap(address)}
    >
      <img src={mapPicture} alt="" className="absolute inset-0 size-full object-cover opacity-60" />
      <span className="relative flex items-center gap-2 rounded-lg bg-surface-strong px-3 py-2 text-xs font-semibold shadow-md">
        Live tracking
        <Picture file={navigationIcon} width={17} height={17} />
      </span>
    </button>
  );
}
