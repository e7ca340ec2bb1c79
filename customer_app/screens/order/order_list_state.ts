import { observeState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import type { OrderResponse, Orders } from "../../models/order_response.ts";
import { type Reply, success } from "../../repository/reply.ts";
import { EventBusUtils, HomeRefresh } from "../../utils/event_bus_utils.ts";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { CustomerContent } from "../../widgets/customer_content.tsx";

/** As many as the services give at once. */
const pageSize = 5;

export type LoadPage = (page: { offset: number }) => Promise<Reply<OrderResponse>>;

/** One list of orders that grows as it is scrolled. */
export class OrderListState implements ViewState {
  readonly content: CustomerContent<Orders[]>;
  /** Where the next page begins; none while one is under way, and after the last. */
  nextOffset: number | undefined = undefined;
  private readonly context: ViewContext;
  private readonly loadPage: LoadPage;
  private readonly onLanding: (count: number) => void;

  constructor(context: ViewContext, loadPage: LoadPage, { onLanding = () => {} }: { onLanding?: (count: number) => void } = {}) {
    this.context = context;
    this.loadPage = loadPage;
    this.onLanding = onLanding;
    this.content = new CustomerContent(context, () => this.loadFirst());
    observeState(this);
  }

  initState(): void {
    this.content.start();
    // An order was cancelled, moved or paid on a screen that covers this one.
    const onChange = ({ isTrue }: HomeRefresh) => void (isTrue && this.content.load({ isQuiet: true }));
    this.context.whenGone(EventBusUtils.getInstance().on(HomeRefresh, onChange));
  }

  refresh(): void {
    void this.content.load();
  }

  async loadMore(): Promise<void> {
    const { nextOffset: offset, content } = this;
    const { data: shown = [] } = content;
    if (offset === undefined) return;
    this.nextOffset = undefined;
    const reply = await this.loadPage({ offset });
    // The list has been loaded anew since: the page belongs to the old one.
    if (content.data !== shown) return;
    if (reply.ok) {
      const page = reply.data.orders ?? [];
      // An order placed meanwhile pushes one that is shown already onto this page.
      const known = new Set(shown.map(({ job_id }) => job_id));
      content.data = [...shown, ...page.filter(({ job_id }) => !known.has(job_id))];
      this.expectAfter(page, offset);
    } else if (reply.code !== 404) {
      content.screenState = reply.kind === "unreachable" ? ScreenStates.NO_INTERNET : ScreenStates.ON_ERROR;
    }
  }

  private async loadFirst(): Promise<Reply<Orders[]>> {
    const isLanding = !this.content.data?.length;
    const reply = await this.loadPage({ offset: 0 });
    if (!reply.ok) return reply;
    const page = reply.data.orders ?? [];
    if (isLanding) this.onLanding(page.length);
    this.expectAfter(page, 0);
    return success(page);
  }

  private expectAfter(page: readonly Orders[], offset: number): void {
    this.nextOffset = page.length < pageSize ? undefined : offset + pageSize;
  }
}
