import { observeState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import type { OrderResponse, Orders } from "../../models/order_response.ts";
import { type Reply, success } from "../../repository/reply.ts";
import type { CustomerContent } from "../../widgets/customer_content.tsx";
import { PagedContent } from "../../widgets/paged_content.ts";

/** As many as the services give at once. */
const pageSize = 5;

export type LoadPage = (page: { offset: number }) => Promise<Reply<OrderResponse>>;

/** One list of orders that grows as it is scrolled. */
export class OrderListState implements ViewState {
  readonly pages: PagedContent<Orders>;
  /** The customer has opened the list, or pulled it to see what is new. */
  private isLanding = true;

  constructor(context: ViewContext, loadPage: LoadPage, { onLanding = () => {} }: { onLanding?: (count: number) => void } = {}) {
    this.pages = new PagedContent(context, {
      pageSize,
      idOf: ({ job_id }) => job_id,
      loadPage: async ({ offset }) => {
        const reply = await loadPage({ offset });
        if (!reply.ok) return reply;
        const orders = reply.data.orders ?? [];
        if (this.isLanding) onLanding(orders.length);
        this.isLanding = false;
        return success(orders);
      },
    });
    observeState(this);
  }

  get content(): CustomerContent<Orders[]> {
    return this.pages.content;
  }

  initState(): void {
    this.content.start({ keepsFresh: true });
  }

  refresh(): void {
    this.isLanding = true;
    void this.content.load();
  }
}
