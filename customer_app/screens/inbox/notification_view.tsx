/*
 * Lists the customer's notifications and opens the order behind a tapped one. The state class
 * gives the presenter's load to a CustomerContent, starts it in initState and asks for it to be
 * kept fresh. CustomerContentView then draws the rows or the empty picture. Only rows of type
 * "job" are buttons, and their tap comes back to open.
 */
import { observer } from "mobx-react-lite";
import { useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import emptyPicture from "../../assets/images/empty_notifications.svg";
import type { Notifications } from "../../models/notification_response.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { CustomerContent, CustomerContentView } from "../../widgets/customer_content.tsx";
import { CommonNoDataFoundView } from "../../widgets/common_no_data_found_view.tsx";
import { ImageViewerUtil } from "../../widgets/image_viewer_util.tsx";
import { OrderDetailsView } from "../screens.tsx";
import { NotificationPresenter } from "./notification_presenter.ts";

class NotificationViewState implements ViewState {
  readonly content: CustomerContent<Notifications[]>;

  constructor(context: ViewContext) {
    const presenter = new NotificationPresenter();
    // The presenter needs no field, since this closure keeps it alive as long as the content holds
    // the loader.
    this.content = new CustomerContent(context, () => presenter.getNotifications());
  }

  initState(): void {
    this.content.start({ keepsFresh: true });
  }

  open({ typeId }: Notifications): void {
    // String(null) would give the text "null" as an id, so null is handled apart. An id of 815
    // becomes "815".
    const jobId = typeId === null ? "" : String(typeId);
    void NavigationUtil.goToNextScreen(<OrderDetailsView jobId={jobId} source="fromNotiList" />, {
      routeName: "orderDetail",
    });
  }
}

export const NotificationView = observer(function NotificationView() {
  const state = useViewState((context) => new NotificationViewState(context));
  // Rows are keyed by their position. A row holds no state of its own, so when the list changes it
  // is simply drawn again with other data.
  return (
    <CustomerContentView
      content={state.content}
      empty={
        <CommonNoDataFoundView
          title="Are you waiting for something to happen?"
          subtitle="We will notify you when something exciting and new happens!"
          image={emptyPicture}
        />
      }
    >
      {(notifications) => (
        <div className="h-full divide-y divide-line overflow-y-auto pb-6">
          {notifications.map((notification, at) => (
            <NotificationRow key={at} notification={notification} onTap={() => state.open(notification)} />
          ))}
        </div>
      )}
    </CustomerContentView>
  );
});

function NotificationRow({ notification, onTap }: { notification: Notifications; onTap: () => void }) {
  // Only the first status counts: it gives the badge and the date, and also the text when the
  // notification has none (null or undefined, not an empty one). With no statuses all three fall
  // away.
  const status = notification.statuses?.[0];
  const look = "flex w-full items-start gap-3 px-4 py-4 text-left";
  // Built of spans because the same content also goes into a button, where HTML allows no block
  // elements such as div. The 48px box holds a 40px picture at its top left. The 20px badge starts
  // 24px from the left at the bottom, so it juts out 4px to the right of the picture and 8px below
  // it.
  const content = (
    <>
      <span className="relative size-12 shrink-0">
        <span className="block size-10 overflow-hidden rounded-xl">
          {ImageViewerUtil.showNetworkImage(notification.image, 40, 40)}
        </span>
        {status && (
          <span className="absolute bottom-0 left-6 size-5 overflow-hidden rounded-full bg-white">
            {ImageViewerUtil.showNetworkImage(status.icon, 20, 20)}
          </span>
        )}
      </span>
      <span className="min-w-0 flex-1">
        <span className="block text-sm/[1.5] text-ink">{notification.text ?? status?.text}</span>
        <span className="mt-1 block text-xs text-ink-muted">{status?.date}</span>
      </span>
    </>
  );
  // Only an order has a screen to lead to.
  if (notification.type !== "job") return <div className={look}>{content}</div>;
  // Shares its layout classes with the plain row above, so both kinds line up in the list.
  return (
    <button type="button" className={`${look} active:bg-surface`} onClick={onTap}>
      {content}
    </button>
  );
}
