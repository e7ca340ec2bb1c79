import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import type { Reply } from "../repository/reply.ts";
import { EventBusUtils, GuestLoginInfo } from "../utils/event_bus_utils.ts";
import { Network } from "../utils/networking/network.ts";
import { ScreenStates } from "../utils/screen_states_enum.ts";
import { session } from "../utils/session.ts";
import { GuestLoginView } from "./guest_login_view.tsx";

/**
 * Something of the customer's own that a screen shows, from the first loading on. It knows guests and lost
 * connections, and loads again when a guest has signed in or the customer wants another try:
 *
 *     readonly content = new CustomerContent(context, () => presenter.getOffers());
 *     initState() { this.content.start(); }
 *
 *     <CustomerContentView content={state.content} empty={…}>{(offers) => …}</CustomerContentView>
 */
export class CustomerContent<T> {
  screenState: ScreenStates = ScreenStates.LOADING_START;
  data: T | undefined = undefined;
  private readonly context: ViewContext;
  /** Called only for a signed-in customer, unless guests may see it too. */
  private readonly ask: () => Promise<Reply<T>>;
  private readonly isForGuests: boolean;
  /** A late answer must not take the place of a newer one. */
  private newest = 0;

  constructor(context: ViewContext, ask: () => Promise<Reply<T>>, { isForGuests = false } = {}) {
    this.context = context;
    this.ask = ask;
    this.isForGuests = isForGuests;
    observeState(this);
  }

  start(): void {
    const onSignIn = ({ isTrue }: GuestLoginInfo) => void (isTrue && this.load());
    this.context.whenGone(EventBusUtils.getInstance().on(GuestLoginInfo, onSignIn));
    void this.load();
  }

  /** `isQuiet` leaves what is shown until the answer is there. */
  async load({ isQuiet = false } = {}): Promise<void> {
    const load = ++this.newest;
    const isCurrent = () => load === this.newest && this.context.mounted;
    const isOnline = await Network.instance.checkNetwork();
    const isWelcome = this.isForGuests || (await session()) !== undefined;
    if (!isCurrent()) return;
    if (!isOnline) return this.show(ScreenStates.NO_INTERNET);
    if (!isWelcome) return this.show(ScreenStates.GUEST_USER);
    if (!isQuiet) this.show(ScreenStates.LOADING_START);
    const reply = await this.ask();
    if (isCurrent()) this.take(reply);
  }

  private take(reply: Reply<T>): void {
    const isEmpty = Array.isArray(reply.data) && !reply.data.length;
    this.data = reply.data;
    this.show(!reply.ok ? ScreenStates.ON_ERROR : isEmpty ? ScreenStates.NO_DATA : ScreenStates.HAS_DATA);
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
  /** Shown when there is nothing, or nothing could be had. */
  empty: ReactNode;
  /** The content itself, once it is there. */
  children: (data: T) => ReactNode;
}

export const CustomerContentView = observer(function CustomerContentView<T>(props: CustomerContentViewProps<T>) {
  const { content, empty, children } = props;
  switch (content.screenState) {
    case ScreenStates.HAS_DATA:
      return children(content.data!);
    case ScreenStates.NO_DATA:
    case ScreenStates.ON_ERROR:
      return empty;
    case ScreenStates.NO_INTERNET:
      return <NoInternetView onRetry={content.load} />;
    case ScreenStates.GUEST_USER:
      return <GuestLoginView onLoading={content.onGuestLoading} />;
    default:
      return <LoadingView />;
  }
});
