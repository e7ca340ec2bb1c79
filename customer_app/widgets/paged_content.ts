import { observeState, type ViewContext } from "toolkit/view_state.ts";
import type { Reply } from "../repository/reply.ts";
import { CustomerContent } from "./customer_content.tsx";

interface Pages<T> {
  /** As many as the service gives at once. */
  pageSize: number;
  loadPage: (page: { offset: number; limit: number }) => Promise<Reply<T[]>>;
  /** Tells rows apart: what comes in meanwhile pushes some that are shown already onto the next page. */
  idOf: (row: T) => unknown;
}

/** A list of the customer's own that grows as it is scrolled. `LoadMore` stands at its end. */
export class PagedContent<T> {
  readonly content: CustomerContent<T[]>;
  /** Where the next page begins; none while one is under way, and after the last. */
  nextOffset: number | undefined = undefined;
  private readonly pages: Pages<T>;

  constructor(context: ViewContext, pages: Pages<T>) {
    this.pages = pages;
    this.content = new CustomerContent(context, () => this.load(0));
    observeState(this);
  }

  /** A page that fails is the last one; the rows before it stay. */
  async loadMore(): Promise<Reply<T[]> | undefined> {
    const { nextOffset: offset, content } = this;
    const { data: shown = [] } = content;
    if (offset === undefined) return undefined;
    this.nextOffset = undefined;
    const reply = await this.load(offset);
    // The list has been loaded anew since: the page belongs to the old one.
    if (content.data !== shown) return undefined;
    if (reply.ok) {
      const known = new Set(shown.map(this.pages.idOf));
      content.data = [...shown, ...reply.data.filter((row) => !known.has(this.pages.idOf(row)))];
    }
    return reply;
  }

  private async load(offset: number): Promise<Reply<T[]>> {
    const { pageSize: limit, loadPage } = this.pages;
    const reply = await loadPage({ offset, limit });
    this.nextOffset = reply.ok && reply.data.length >= limit ? offset + limit : undefined;
    return reply;
  }
}
