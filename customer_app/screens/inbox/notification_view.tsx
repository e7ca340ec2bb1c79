import { makeAutoObservable, observableRef } from "mobx";
import { observer } from "mobx-react-lite";
import { useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import emptyPicture from "../../assets/images/empty_notifications.svg";
import type { Notifications } from "../../models/notification_response.ts";
import { EventBusUtils, GuestLoginInfo } from "../../utils/event_bus_utils.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { CustomerContent, CustomerContentView } from "../../widgets/customer_content.tsx";
import { CommonNoDataFoundView } from "../../widgets/common_no_data_found_view.tsx";
import { ImageViewerUtil } from "../../widgets/image_viewer_util.tsx";
import { InboxView, OrderDetailsView } from "../screens.tsx";
import type { NotificationInterface } from "./notification_interface.ts";
import { NotificationPresenter } from "./notification_presenter.ts";

class NotificationViewState implements NotificationInterface, ViewState {
  readonly content = new CustomerContent();
  readonly noInternet = this.content.noInternet;
  readonly onGuestUser = this.content.onGuestUser;
  notifications: Notifications[] = [];
  private readonly context: ViewContext;
  private readonly presenter = new NotificationPresenter(this);

  constructor(context: ViewContext) {
    this.context = context;
    makeAutoObservable<this, "context" | "presenter">(
      this,
      { notifications: observableRef, context: false, presenter: false },
      { autoBind: true },
    );
  }

  initState(): void {
    this.context.whenGone(
      EventBusUtils.getInstance().on(GuestLoginInfo, ({ isTrue }) => {
        if (isTrue) void this.presenter.getNotifications();
      }),
    );
    void this.presenter.getNotifications();
  }

  onNotificationError(): void {
    this.content.onError();
  }

  onNotificationSuccess(notifications: Notifications[]): void {
    this.notifications = notifications;
    this.content.onSuccess(notifications.length > 0);
  }

  open({ typeId }: Notifications): void {
    const jobId = typeId === null ? "" : String(typeId);
    void NavigationUtil.goToNextScreen(<OrderDetailsView jobId={jobId} source="fromNotiList" />, {
      routeName: "orderDetail",
    });
  }
}

export const NotificationView = observer(function NotificationView() {
  const state = useViewState((context) => new NotificationViewState(context));
  return (
    <CustomerContentView
      content={state.content}
      again={<InboxView />}
      empty={
        <CommonNoDataFoundView
          title="Are you waiting for something to happen?"
          subtitle="We will notify you when something exciting and new happens!"
          image={emptyPicture}
          imageWidth={200}
          imageHeight={200}
        />
      }
    >
      {() => (
        <div className="h-full divide-y divide-line overflow-y-auto pb-6">
          {state.notifications.map((notification, at) => (
            <NotificationRow key={at} notification={notification} onTap={() => state.open(notification)} />
          ))}
        </div>
      )}
    </CustomerContentView>
  );
});

function NotificationRow({ notification, onTap }: { notification: Notifications; onTap: () => void }) {
  const status = notification.statuses?.[0];
  return (
    <button
      type="button"
      // Only an order has a screen to lead to.
      disabled={notification.type !== "job"}
      className="flex w-full items-start gap-3 px-4 py-4 text-left enabled:active:bg-surface"
      onClick={onTap}
    >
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
    </button>
  );
}
