import { observer } from "mobx-react-lite";
import { isConnected } from "toolkit/connectivity.ts";
import { ForeignPage } from "toolkit/foreign_page.tsx";
import { openVideoOutside } from "toolkit/launcher.ts";
import { snackBar } from "toolkit/messages.tsx";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import { LoadingScreenForWebView } from "../global_widget/payment_gateway_webview_loading.tsx";
import { NewAppbar } from "../global_widget/new_appbar.tsx";

/** A page of a bank's, a card's or another wallet's, where the customer settles something. */
export interface GatewayPage<Result> {
  title: string;
  address: string;
  /** Reads the end from the address of a page. Nothing for the gateway's own pages on the way there. */
  readResult(address: string): Result | undefined;
  /** A waiting screen lies over the page until it gets to this address. */
  coveredUntil?: string;
  /** No money moves there: the back key leaves it, too. */
  closesByBack?: boolean;
  /** What it closes with when it is left before anything could be seen of it. */
  ifNeverLoaded?: unknown;
  /** Whether nobody should settle it any more, for who comes back to the page. */
  isOutdated?(): Promise<boolean>;
}

export class GatewayPageState implements ViewState {
  progress = 0;
  isCovered: boolean;
  /** Not even its first page came. */
  hasFailed = false;
  isOffline = false;
  private hasPage = false;
  private isSettled = false;
  private readonly context: ViewContext;
  private readonly page: GatewayPage<unknown>;

  constructor(context: ViewContext, page: GatewayPage<unknown>) {
    this.context = context;
    this.page = page;
    this.isCovered = page.coveredUntil !== undefined;
    // Halfway through a payment a stray back press must not lose it: the arrow alone leaves.
    if (!page.closesByBack) context.guardBack(() => true);
    observeState(this);
  }

  initState(): void {
    const { isOutdated } = this.page;
    // What it leads back to would take along whatever has been opened over it meanwhile.
    if (isOutdated) this.context.keepFresh(async () => (await isOutdated()) && this.context.isSeen && this.leave());
  }

  onProgress(percent: number): void {
    this.progress = percent;
  }

  onAddressChanged(address: string): void {
    if (address === this.page.coveredUntil) this.isCovered = false;
  }

  /** A page that leads to another was there, though a part of it may never have arrived. */
  mayNavigate(address: string, isTapped: boolean): Promise<boolean> {
    this.hasPage = true;
    return openVideoOutside(address, isTapped);
  }

  /** The last page may load twice, and another may follow it: only the first result counts. */
  onFinished(address: string): void {
    if (this.isSettled) return;
    // A phone calls a page finished, too, that could not be loaded.
    this.hasPage ||= !this.hasFailed;
    const result = this.page.readResult(address);
    if (result !== undefined) this.leave(result);
  }

  onFailed(): void {
    this.isCovered = false;
    this.hasFailed = !this.hasPage;
    void isConnected().then((isThere) => (this.isOffline = !isThere));
  }

  leave(result: unknown = this.hasFailed ? this.page.ifNeverLoaded : undefined): void {
    if (this.isSettled) return;
    this.isSettled = true;
    this.context.close(result);
  }
}

/** Closes with the result, or with nothing when the customer gives up. */
export const PaymentWebView = observer(function PaymentWebViewContent(page: GatewayPage<any>) {
  const state = useViewState((context) => new GatewayPageState(context, page));
  const again = <PaymentWebView {...page} />;
  return (
    <Page appBar={<NewAppbar title={page.title} onBack={() => state.leave()} />}>
      {/* On a phone nothing can be drawn over the page: the bar has a strip of its own. */}
      <div className="h-1 bg-primary/10">
        {state.progress < 100 && <div className="h-full bg-primary transition-[width]" style={{ width: `${state.progress}%` }} />}
      </div>
      <div className="absolute inset-x-0 top-1 bottom-0">
        <ForeignPage
          address={page.address}
          covered={state.isCovered || state.hasFailed}
          mayNavigate={state.mayNavigate}
          channels={{ Toaster: (text) => snackBar.show(text) }}
          onProgress={state.onProgress}
          onAddressChanged={state.onAddressChanged}
          onFinished={state.onFinished}
          onFailed={state.onFailed}
        />
        {state.hasFailed && (
          <div className="absolute inset-0">
            {state.isOffline ? <NoInternetView screen={again} /> : <ErrorView screen={again} />}
          </div>
        )}
      </div>
      {state.isCovered && <LoadingScreenForWebView />}
    </Page>
  );
});
