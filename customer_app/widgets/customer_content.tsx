import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { isNone, reasonOf, type Reply } from "../repository/reply.ts";
import { EventBusUtils, GuestLoginInfo } from "../utils/event_bus_utils.ts";
import { Network } from "../utils/networking/network.ts";
import { ScreenStates } from "../utils/screen_states_enum.ts";
import { signedIn } from "../utils/signed_in.ts";
import { GuestLoginView } from "./guest_login_view.tsx";

/**
 * Something of the customer's own that a screen shows, from the first loading on. It knows guests and lost
 * connections, keeps what it has when nothing newer can be had, and loads again when a guest has signed in or the
 * customer wants another try:
 *
 *     readonly content = new CustomerContent(context, () => presenter.getOffers());
 *     initState() { this.content.start(); }
 *
 *     <CustomerContentView content={state.content} empty={…}>{(offers) => …}</CustomerContentView>
 */
export class CustomerContent<T> {
  screenState: ScreenStates = ScreenStates.LOADING_START;
  data: T | undefined = undefined;
  /** The last loading failed: there may be something newer. */
  isOld = false;
  /** Why, where the service says so. */
  reason: string | undefined = undefined;
  private readonly context: ViewContext;
  /** Called only for a signed-in customer, unless guests may see it too. */
  private readonly ask: (how: { isQuiet: boolean }) => Promise<Reply<T | undefined>>;
  private readonly isForGuests: boolean;
  /** A late answer must not take the place of a newer one. */
  private newest = 0;

  constructor(context: ViewContext, ask: (how: { isQuiet: boolean }) => Promise<Reply<T | undefined>>, { isForGuests = false } = {}) {
    this.context = context;
    this.ask = ask;
    this.isForGuests = isForGuests;
    observeState(this);
  }

  /** With `keepsFresh`, others change it: it is read anew whenever they may have. */
  start({ keepsFresh = false } = {}): void {
    if (keepsFresh) this.context.keepFresh(() => this.load({ isQuiet: true }));
    const onSignIn = ({ isTrue }: GuestLoginInfo) => void (isTrue && this.load());
    this.context.whenGone(EventBusUtils.getInstance().on(GuestLoginInfo, onSignIn));
    void this.load();
  }

  /** `isQuiet` leaves what is shown until the answer is there. */
  async load({ isQuiet = false } = {}): Promise<void> {
    const load = ++this.newest;
    const isCurrent = () => load === this.newest && this.context.mounted;
    const isOnline = await Network.instance.checkNetwork();
    const isWelcome = this.isForGuests || (await signedIn()) !== undefined;
    if (!isCurrent()) return;
    if (!isWelcome) {
      this.data = undefined;
      return this.show(ScreenStates.GUEST_USER);
    }
    if (!isOnline) return this.fail(ScreenStates.NO_INTERNET);
    if (!isQuiet) this.show(ScreenStates.LOADING_START);
    const reply = await this.ask({ isQuiet });
    if (isCurrent()) this.take(reply);
  }

  private take(reply: Reply<T | undefined>): void {
    if (!reply.ok && !isNone(reply)) return this.fail(ScreenStates.ON_ERROR, reasonOf(reply));
    this.data = reply.ok ? reply.data : undefined;
    this.isOld = false;
    this.show(this.hasNothing ? ScreenStates.NO_DATA : ScreenStates.HAS_DATA);
  }

  private get hasNothing(): boolean {
    return this.data === undefined || (Array.isArray(this.data) && !this.data.length);
  }

  /** What was there before stays. */
  private fail(otherwise: ScreenStates, reason?: string): void {
    this.reason = reason;
    this.isOld = !this.hasNothing;
    this.show(this.isOld ? ScreenStates.HAS_DATA : otherwise);
  }

  private show(screenState: ScreenStates): void {
    this.screenState = screenState;
  }

  /** Of a guest's social sign-in: one that fails leaves the guest where they were. */
  onGuestLoading(isLoading: boolean): void {
    this.show(isLoading ? ScreenStates.LOADING_START : ScreenStates.GUEST_USER);
  }
}

interface CustomerContentViewProps<T> {
  content: CustomerContent<T>;
  /** Shown when the service says that there is nothing. */
  empty: ReactNode;
  /** The content itself, once it is there. */
  children: (data: T) => ReactNode;
}

export const CustomerContentView = observer(function CustomerContentView<T>(props: CustomerContentViewProps<T>) {
  const { content, empty, children } = props;
  switch (content.screenState) {
    case ScreenStates.HAS_DATA:
      return (
        <>
          {content.isOld && <RetryLine reason={content.reason} onRetry={() => void content.load()} />}
          {children(content.data!)}
        </>
      );
    case ScreenStates.NO_DATA:
      return empty;
    case ScreenStates.ON_ERROR:
      return <ErrorView reason={content.reason} onRetry={() => void content.load()} />;
    case ScreenStates.NO_INTERNET:
      return <NoInternetView onRetry={content.load} />;
    case ScreenStates.GUEST_USER:
      return <GuestLoginView onLoading={content.onGuestLoading} />;
    default:
      return <LoadingView />;
  }
});
