/*
 * Lists the customer's service requests, explains the status of a tapped one and leads to the form
 * for a new one. The state owns a `CustomerContent`, which gets its list through the loader passed
 * to it, and `CustomerContentView` draws the outcome. A tap on a request goes through `explain`,
 * which looks the status up in `meanings` and opens a sheet. The form can be reached by the bottom
 * button when there are requests, or from the empty view when there are none.
 */
import { observer } from "mobx-react-lite";
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { MessageSheet } from "toolkit/ui/message_sheet.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import emptyPicture from "../../../assets/images/no_req_found.svg";
import addressIcon from "../../../assets/images/req_list_address.svg";
import serviceIcon from "../../../assets/images/req_list_service.svg";
import type { InfoCallLists } from "../../../models/request_response.ts";
import { OrderRepository } from "../../../repository/order_repository.ts";
import { success } from "../../../repository/reply.ts";
import { Config } from "../../../utils/config.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { hotline, LaunchUtils } from "../../../utils/launch_utils.ts";
import { ScreenStates } from "../../../utils/screen_states_enum.ts";
import { ColorUtils } from "../../../utils/style/color_utils.tsx";
import { CommonNoDataFoundView } from "../../../widgets/common_no_data_found_view.tsx";
import { CustomerContent, CustomerContentView } from "../../../widgets/customer_content.tsx";
import { ServiceRequestView } from "../service_request_view.tsx";

class RequestListViewState implements ViewState {
  readonly content: CustomerContent<InfoCallLists[]>;
  private readonly context: ViewContext;

  constructor(context: ViewContext) {
    this.context = context;
    // The loader unwraps the reply to the bare list. A reply without a list becomes an empty one
    // and still counts as success, while a failed reply passes through unchanged, so that the
    // content can tell "none" from "not loaded".
    this.content = new CustomerContent(context, async () => {
      const reply = await new OrderRepository().getRequests();
      return reply.ok ? success(reply.data.info_call_lists ?? []) : reply;
    });
    observeState(this);
  }

  initState(): void {
    this.content.start({ keepsFresh: true });
  }

  /**
   * Logs the tap before opening the form. The empty view calls `ask` directly, so a first request
   * isn't logged by this event.
   */
  askAgain(): void {
    EventsTracker.setLogForServiceRequestTap({ medium: "_MoreViewState", source: "_RequestListViewState" });
    this.ask();
  }

  /**
   * The form's closing value is ignored: nothing here depends on whether a request was sent.
   */
  ask(): void {
    void this.context.push(<ServiceRequestView />);
  }

  /**
   * A request without a status, or with one that `meanings` doesn't list, opens no sheet. "Open"
   * finds its entry, whereas a status such as "Pending" finds none and the tap does nothing.
   */
  explain({ status }: InfoCallLists): void {
    // Looked up by the raw status, not by the readable text on the row, so the keys of `meanings`
    // must match what the server sends, capitals included.
    const meaning = status === undefined ? undefined : meanings[status];
    if (meaning) void this.context.show("sheet", <StatusSheet {...meaning} />);
  }
}

/**
 * `isSettled` marks a status that leaves nothing to ask about; when it's left out, the sheet
 * offers a call to the hotline.
 */
interface Meaning {
  title: string;
  message: string;
  isSettled?: boolean;
}

/** What a tap on a request says, by its status. */
const meanings: Record<string, Meaning | undefined> = {
  Rejected: {
    title: "Request Cancelled",
    message: "We are really sorry, your request is not convert to order, there are some issues.",
  },
  Open: {
    title: "Request Open",
    message: `You will get a call from ${Config.appName} soon to know more about your request.`,
  },
  Converted: {
    title: "Request Converted",
    message: "Your request is converted to order. You can find your order in order list.",
    isSettled: true,
  },
};

/**
 * A settled request gets no bottom button text. "Converted" therefore shows just its confirmation,
 * while "Open" and "Rejected" also show "Call Us" with the number.
 */
function StatusSheet({ title, message, isSettled }: Meaning) {
  return (
    <MessageSheet
      title={title}
      message={message}
      buttonText={isSettled ? "OK, Got It" : "OK, Got it"}
      action={(close) => close()}
      bottomButtonText={isSettled ? undefined : `Call Us ${hotline}`}
      onTapBottomButton={() => void LaunchUtils.sendCall(hotline)}
    />
  );
}

/** The services that the customer asked to be called about. */
export const RequestListView = observer(function RequestListView() {
  // The state is made by a factory, because it needs the context that `useViewState` provides.
  const state = useViewState((context) => new RequestListViewState(context));
  return (
    <Page
      appBar={<AppBar title="Service Requests" />}
      bottom={
        state.content.screenState === ScreenStates.HAS_DATA && (
          <div className="shrink-0 p-4">
            <Button onTap={() => state.askAgain()}>Request another service</Button>
          </div>
        )
      }
    >
      <CustomerContentView
        content={state.content}
        empty={
          <CommonNoDataFoundView
            image={emptyPicture}
            title="How can we help?"
            subtitle="Request us your desired service and we will get back to you in the shortest."
            stokeBttnText="Send your service request"
            onTapStrokeutton={() => void state.ask()}
          />
        }
      >
        {(requests) => (
          <div className="flex flex-col gap-3 px-4 pt-2 pb-4">
            {requests.map((request, at) => (
              <Request key={request.id ?? at} request={request} onTap={() => state.explain(request)} />
            ))}
          </div>
        )}
      </CustomerContentView>
    </Page>
  );
});

/**
 * Service name and address rows are left out when empty. Without a status the row reads "In
 * Process", though a tap on it explains nothing, as there is no status to look up.
 */
function Request({ request, onTap }: { request: InfoCallLists; onTap: () => void }) {
  const { code, status, formatted_date, service_name, address } = request;
  return (
    <button type="button" className="flex flex-col gap-2.5 rounded-xl border border-line p-4 text-left text-xs active:bg-black/5" onClick={onTap}>
      <span className="flex w-full flex-wrap items-center gap-x-2 gap-y-1.5">
        <span className="text-base font-medium whitespace-nowrap">#{code}</span>
        {ColorUtils.getOrderStatusView(status === undefined ? "In Process" : ColorUtils.getReadableStatus(status))}
        <span className="ml-auto truncate text-ink-muted">{formatted_date?.toUpperCase()}</span>
      </span>
      {service_name && (
        <span className="flex items-center gap-2">
          <img src={serviceIcon} alt="" width={22} height={22} />
          {service_name}
        </span>
      )}
      {address && (
        <span className="flex items-center gap-2">
          <img src={addressIcon} alt="" width={22} height={22} />
          {address}
        </span>
      )}
    </button>
  );
}
