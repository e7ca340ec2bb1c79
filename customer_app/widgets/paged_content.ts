import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { listOf, type Reply, success } from "../repository/reply.ts";
import { CustomerContent } from "./customer_content.tsx";

interface Pages<T> {
  /** As many as are asked for at once. */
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
  /** The next page got no answer. */
  hasPageFailed = false;
  private readonly pages: Pages<T>;

  constructor(context: ViewContext, pages: Pages<T>) {
    this.pages = pages;
    this.content = new CustomerContent(context, ({ isQuiet }) => this.loadPages({ isQuiet }));
    observeState(this);
  }

  /** The rows stay, whatever becomes of the next page. */
  async loadMore(): Promise<void> {
    const { nextOffset: offset, content } = this;
    const { data: shown = [] } = content;
    if (offset === undefined) return;
    this.nextOffset = undefined;
    this.hasPageFailed = false;
    const reply = await this.loadPage(offset);
    // The list has been loaded anew since: the page belongs to the old one.
    if (content.data !== shown) return;
    this.hasPageFailed = !reply.ok;
    this.nextOffset = reply.ok ? this.after(offset, reply.data) : offset;
    if (!reply.ok) return;
    const known = new Set(shown.map(this.pages.idOf));
    content.data = [...shown, ...reply.data.filter((row) => !known.has(this.pages.idOf(row)))];
  }

  /** A list that is read anew quietly stays where it was scrolled to: it gets as many rows as are shown. */
  private async loadPages({ isQuiet }: { isQuiet: boolean }): Promise<Reply<T[]>> {
    const isShort = () => isQuiet && rows.length < (this.content.data?.length ?? 0);
    const rows: T[] = [];
    let next: number | undefined = 0;
    while (next === 0 || (next !== undefined && isShort())) {
      const reply = await this.loadPage(next);
      if (!reply.ok) return reply;
      rows.push(...reply.data);
      next = this.after(next, reply.data);
    }
    this.nextOffset = next;
    this.hasPageFailed = false;
    return success(rows);
  }

  private async loadPage(offset: number): Promise<Reply<T[]>> {
    return listOf(await this.pages.loadPage({ offset, limit: this.pages.pageSize }), (rows) => rows);
  }

  /** A page that isn't full is the last. */
  private after(offset: number, rows: T[]): number | undefined {
    const { pageSize } = this.pages;
    return rows.length < pageSize ? undefined : offset + pageSize;
  }
}
