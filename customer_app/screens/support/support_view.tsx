/*
 * Offers three things for a placed order: another time, cancelation, or a report of some other
 * issue. `SupportView` decides from the job which entries are active and what their notes say, and
 * hands each tap to a method of `SupportViewState`. These methods check the ids they need and then
 * open the next step, so a job without them makes a tap do nothing.
 */
import type { ReactNode } from "react";
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { ChevronRightIcon } from "toolkit/ui/icons.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { Picture } from "toolkit/ui/picture.tsx";
import { useViewState, type ViewContext } from "toolkit/view_state.ts";
import cancelIcon from "../../assets/images/support_cancel.svg";
import issueIcon from "../../assets/images/support_different_issue.svg";
import rescheduleIcon from "../../assets/images/support_reschedule.svg";
import type { Job } from "../../models/order_details_responses/job_details_response.ts";
import { IssueBadge } from "../../widgets/issue_badge.tsx";
import { SupportFeedbackView } from "../screens.tsx";
import { chooseAnotherTime } from "./another_time.tsx";
import { CancelReasonsView } from "./cancel_order/cancel_order_view.tsx";
import { DifferentIssueView } from "./different_issue/different_issue_view.tsx";

export class SupportViewState {
  private readonly context: ViewContext;
  private readonly job: Job;

  constructor(context: ViewContext, job: Job) {
    this.context = context;
    this.job = job;
  }

  /**
   * An arrow function, like the two below, because the view passes it on as a bare handler and
   * `this` must still be the state. Both ids have to be known before another time can be chosen.
   */
  reschedule = (): void => {
    const { partner_id: partnerId, category_id: categoryId } = this.job;
    // Here it is moved with its expert.
    if (partnerId !== undefined && categoryId !== undefined) void chooseAnotherTime(this.context, this.job);
  };

  cancel = (): void => {
    if (this.job.id !== undefined) void this.context.push(<CancelReasonsView jobId={this.job.id} />);
  };

  /** One complaint is enough: more is said in its conversation. */
  reportIssue = (): void => {
    const { id: jobId, complains } = this.job;
    // The first complaint decides. With complaints 12 and 15 the conversation of 12 opens; with an
    // empty list the id is undefined and the form for a new one opens. No `source` is passed
    // along, so back from the conversation is not redirected to the order.
    const complainId = complains[0]?.id;
    // Both screens need the order's id, so this check covers either way.
    if (jobId === undefined) return;
    void this.context.push(
      complainId === undefined ? <DifferentIssueView jobId={jobId} /> : <SupportFeedbackView jobId={jobId} complainId={complainId} />,
    );
  };
}

/** What can be done about a placed order. */
export function SupportView({ job }: { job: Job }) {
  // An entry is active only when its flag is exactly 1; the flag 0 also changes the note to say
  // that the time is over.
  const state = useViewState((context) => new SupportViewState(context, job));
  return (
    <Page appBar={<AppBar title="Support" />} className="flex flex-col gap-3 p-4">
      <Entry
        icon={rescheduleIcon}
        title="Reschedule Order"
        note={job.can_reschedule === 0 ? "Your reschedule time is over" : "I would like to Reschedule my order"}
        isActive={job.can_reschedule === 1}
        onTap={state.reschedule}
      />
      <Entry
        icon={cancelIcon}
        title="Cancel Order"
        note={job.can_cancel === 0 ? "Order cancelation time is over" : "I would like to Cancel my order"}
        isActive={job.can_cancel === 1}
        onTap={state.cancel}
      />
      <Entry
        icon={issueIcon}
        title="Different Issue"
        badge={<IssueBadge count={job.complains.length} />}
        note="I want to report other order issues"
        onTap={state.reportIssue}
      />
    </Page>
  );
}

interface EntryProps {
  icon: string;
  title: string;
  badge?: ReactNode;
  note: string;
  /**
   * Active when left out, as for the different issue, which can be reported at any time.
   */
  isActive?: boolean;
  onTap: () => void;
}

/**
 * An inactive entry is a disabled button. The browser sends it no clicks, so `onTap` needs no
 * check of its own.
 */
function Entry({ icon, title, badge, note, isActive = true, onTap }: EntryProps) {
  return (
    <button
      type="button"
      disabled={!isActive}
      className="flex shrink-0 items-center gap-3 rounded-xl border border-line-strong p-3 text-left enabled:active:bg-black/5 disabled:text-ink-faint"
      onClick={onTap}
    >
      <span className={isActive ? "" : "opacity-30 grayscale"}>
        <Picture file={icon} width={48} height={48} />
      </span>
      <span className="min-w-0 flex-1">
        <span className="flex items-center gap-2 font-medium">
          {title}
          {badge}
        </span>
        <span className={`mt-0.5 block text-xs ${isActive ? "text-ink-muted" : ""}`}>{note}</span>
      </span>
      <ChevronRightIcon size={16} />
    </button>
  );
}
