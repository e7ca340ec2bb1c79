/*
 * Shows a complaint with its conversation and lets the customer add to it. The state class loads
 * the complaint into `content`, and the view reads it from there: the head, the list of comments
 * and the footer all depend on that one value. What is typed goes through `write` into `message`,
 * and `send` posts it together with the comments shown so far. Each change in the number of
 * comments scrolls the conversation to its end. The footer with the input appears only once a
 * complaint is there, so nothing can be written before.
 */
import { observer } from "mobx-react-lite";
import { useEffect, useRef } from "react";
import { toast } from "toolkit/messages.tsx";
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { EmptyView } from "toolkit/ui/empty_view.tsx";
import { readable } from "toolkit/ui/contrast.ts";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { SendIcon } from "toolkit/ui/icons.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import placeholder from "../../../../assets/images/commentator_pic_placeholder.svg";
import type { Comments, Complain } from "../../../../models/complain_info_response.ts";
import { AfterSalesRepository } from "../../../../repository/after_sales_repository.ts";
import { picked } from "../../../../repository/reply.ts";
import { CacheClearUtils } from "../../../../utils/cache_clear_utils.ts";
import { DateTimeUtils } from "../../../../utils/date_time_utils.ts";
import { ColorUtils } from "../../../../utils/style/color_utils.tsx";
import { CustomerContent, CustomerContentView } from "../../../../widgets/customer_content.tsx";
import { CopyButton } from "../../../../widgets/copy_button.tsx";
import { untilKnown } from "../../../../widgets/lost_answers.tsx";
import { returnToOrder } from "../../after_sales_ways.tsx";

export interface SupportFeedbackViewProps {
  jobId: number;
  complainId: number;
  /** "from OrderDetail": the way back skips the screens on which the complaint was made. */
  source?: string;
}

class SupportFeedbackViewState implements ViewState {
  readonly content: CustomerContent<Complain>;
  /**
   * The draft in the input. It lives here and not in the input, so `send` can clear it after a
   * success and leave it in place after a failure.
   */
  message = "";
  private readonly context: ViewContext;
  private readonly props: SupportFeedbackViewProps;
  private readonly repository = new AfterSalesRepository();

  constructor(context: ViewContext, props: SupportFeedbackViewProps) {
    this.context = context;
    this.props = props;
    // The loader runs later than the constructor and takes only `complain` out of the reply, so
    // `content.data` is the complaint itself.
    this.content = new CustomerContent(context, async () =>
      picked(await this.repository.getComplainInfo(this.complaint), ({ complain }) => complain),
    );
    observeState(this);
  }

  /**
   * The way back is set before loading starts, so it already leads to the order while the
   * complaint is still on its way.
   */
  initState(): void {
    const { source, jobId } = this.props;
    if (source === "from OrderDetail") {
      this.context.guardBack(() => {
        returnToOrder(jobId);
        return true;
      });
    }
    this.content.start({ keepsFresh: true });
  }

  /**
   * Taken from the customer's first comment that is loaded. It is undefined before loading and as
   * long as the customer has written nothing; the portrait then shows the placeholder.
   */
  get ownPicture(): string | undefined {
    return this.content.data?.comments?.find(({ commentator_type }) => commentator_type === "customer")?.commentator_picture;
  }

  write(text: string): void {
    this.message = text;
  }

  /**
   * Posts the draft and waits for the outcome. A successful reply empties the input, a failed one
   * shows its message and keeps the text for another try. Without a reply neither happens, and the
   * draft stays as well.
   */
  async send(): Promise<void> {
    const comment = this.message;
    // Blank text such as "   " is not sent. The check trims only for itself: " hello " goes out
    // with its spaces.
    if (!comment.trim()) return;
    // Read before the call, so it holds the comments as they were when the customer sent the
    // message. It is an empty list when there are none.
    const earlier = this.content.data?.comments ?? [];
    const reply = await untilKnown(this.context, "your message was sent", () =>
      this.repository.postComplainMessage({ ...this.complaint, comment, earlier }),
    );
    if (reply?.ok) this.message = "";
    else if (reply) toast.show(reply.message);
  }

  /**
   * Loading and sending both take their ids from here, so a message goes to the same complaint
   * that is shown.
   */
  private get complaint() {
    const { jobId, complainId } = this.props;
    return { jobId, complainId };
  }
}

/** A complaint, and the talk with the support about it. */
export const SupportFeedbackView = observer(function SupportFeedbackView(props: SupportFeedbackViewProps) {
  const state = useViewState((context) => new SupportFeedbackViewState(context, props));
  const { content } = state;
  const complain = content.data;
  const talk = useRef<HTMLElement>(null);
  // `scrollHeight` is more than can be scrolled, and the browser stops at the end: 1000 pixels of
  // talk in a box of 600 come to rest at 400. Before the element exists this does nothing.
  const showEnd = () => void talk.current?.scrollTo({ top: talk.current.scrollHeight, behavior: "smooth" });
  // Runs when the count changes, for example from undefined to 3 after loading and from 3 to 4
  // after a new comment. A reload that brings the same number leaves the reader where they are.
  useEffect(showEnd, [complain?.comments?.length]);
  return (
    <div className="relative flex h-full flex-col bg-white">
      <AppBar title="Support" />
      <main ref={talk} className="min-h-0 flex-1 overflow-y-auto p-4">
        <CustomerContentView content={content} empty={<EmptyView />}>
          {(shown) => (
            <>
              <Head complain={shown} />
              <ol className="mt-6 flex flex-col gap-4">
                {shown.comments?.map((comment, at) => (
                  <Comment key={comment.id ?? at} comment={comment} />
                ))}
              </ol>
            </>
          )}
        </CustomerContentView>
      </main>
      {complain && (
        <footer className="flex shrink-0 items-center gap-2 border-t border-line py-3 pr-1 pl-4">
          <Portrait address={state.ownPicture} />
          <input
            aria-label="Message"
            placeholder="Write here..."
            autoComplete="off"
            enterKeyHint="send"
            value={state.message}
            className="h-11 min-w-0 flex-1 rounded-lg border border-line-strong px-3 text-sm outline-none focus:border-ink-muted"
            onChange={(event) => state.write(event.target.value)}
            onKeyDown={({ key }) => key === "Enter" && void state.send()}
            // The keyboard comes up over the end of the talk.
            onFocus={() => setTimeout(showEnd, 300)}
          />
          <IconButton label="Send" className="text-primary" onTap={() => void state.send()}>
            <SendIcon size={20} />
          </IconButton>
        </footer>
      )}
    </div>
  );
});

function Head({ complain }: { complain: Complain }) {
  const { code, status, preset } = complain;
  // `first` colours the text of the status, after `readable` has adjusted it, and `second` fills
  // the badge behind it.
  const { first, second } = ColorUtils.getComplainStatusColor(status);
  return (
    <header>
      <div className="flex flex-wrap items-center justify-between gap-x-3 gap-y-1 whitespace-nowrap">
        <h2 className="flex items-center gap-2 font-semibold">
          Support ID
          {code !== undefined && (
            <CopyButton text={code} message="Order Code successfully copied">
              <span className="text-warning">#{code}</span>
            </CopyButton>
          )}
        </h2>
        <span className="rounded px-3 py-1.5 text-xs font-medium" style={{ color: readable(first), background: second }}>
          {status}
        </span>
      </div>
      <p className="mt-1 text-xs text-ink-muted">Create Support: {createdOn(complain)}</p>
      <h3 className="mt-4 font-semibold">{preset?.complain_category?.name}</h3>
      <p className="text-ink-muted">{preset?.name}</p>
    </header>
  );
}

/**
 * The formatter may throw on a text it can't read. The date is then shown as it came, since an
 * exception during rendering would take the whole screen down.
 */
function createdOn({ created_at = "" }: Complain): string {
  try {
    return DateTimeUtils.formatComplainCreateDate(created_at);
  } catch {
    return created_at;
  }
}

/**
 * The speaker's name is there for screen readers only. "customer" is read as "You"; any other
 * type, or none, as "Support".
 */
function Comment({ comment }: { comment: Comments }) {
  return (
    <li className="flex items-start gap-2">
      <Portrait address={comment.commentator_picture} />
      <div className="min-w-0 flex-1">
        <p className="rounded-lg bg-surface-strong px-3 py-2 text-sm/[1.5] break-words text-ink-soft">
          <span className="sr-only">{comment.commentator_type === "customer" ? "You" : "Support"}: </span>
          {comment.comment}
        </p>
        <p className="mt-1.5 text-xs text-ink-muted">{comment.prettified_date}</p>
      </div>
    </li>
  );
}

/**
 * `isValidUrl` gives an empty text for an address without a path, such as "a.png" or undefined,
 * and `||` then picks the placeholder.
 */
function Portrait({ address }: { address: string | undefined }) {
  return (
    <img
      src={CacheClearUtils.isValidUrl(address) || placeholder}
      alt=""
      width={40}
      height={40}
      className="size-10 shrink-0 rounded-full object-cover"
      onError={({ currentTarget }) => {
        // Without this check a placeholder that fails to load would set itself again and raise the
        // next error without end. `src` reads back as a full address, hence the comparison of its
        // ending only.
        if (!currentTarget.src.endsWith(placeholder)) currentTarget.src = placeholder;
      }}
    />
  );
}
