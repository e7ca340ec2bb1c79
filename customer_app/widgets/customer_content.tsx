import { makeAutoObservable } from "mobx";
import { observer } from "mobx-react-lite";
import type { ReactElement, ReactNode } from "react";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { ScreenStates } from "../utils/screen_states_enum.ts";
import { GuestLoginView } from "./guest_login_view.tsx";

/** How far a screen has come that shows something of the customer's own. Its presenter tells. */
export class CustomerContent {
  screenState: ScreenStates = ScreenStates.LOADING_START;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
  }

  showLoader(isLoading = true): void {
    if (isLoading) this.screenState = ScreenStates.LOADING_START;
  }

  noInternet(): void {
    this.screenState = ScreenStates.NO_INTERNET;
  }

  onGuestUser(): void {
    this.screenState = ScreenStates.GUEST_USER;
  }

  /** Of a guest's social sign-in: one that fails leaves the guest where they were. */
  onGuestLoading(isLoading: boolean): void {
    this.screenState = isLoading ? ScreenStates.LOADING_START : ScreenStates.GUEST_USER;
  }

  onError(): void {
    this.screenState = ScreenStates.ON_ERROR;
  }

  onSuccess(hasData = true): void {
    this.screenState = hasData ? ScreenStates.HAS_DATA : ScreenStates.NO_DATA;
  }
}

interface CustomerContentViewProps {
  content: CustomerContent;
  /** What "Try Again" opens. */
  again: ReactElement;
  /** Shown when there is nothing, or nothing could be had. */
  empty: ReactNode;
  /** The content itself, once it is there. */
  children: () => ReactNode;
}

export const CustomerContentView = observer(function CustomerContentView(props: CustomerContentViewProps) {
  const { content, again, empty, children } = props;
  switch (content.screenState) {
    case ScreenStates.HAS_DATA:
      return children();
    case ScreenStates.NO_DATA:
    case ScreenStates.ON_ERROR:
      return empty;
    case ScreenStates.NO_INTERNET:
      return <NoInternetView screen={again} />;
    case ScreenStates.GUEST_USER:
      return <GuestLoginView onLoading={content.onGuestLoading} />;
    default:
      return <LoadingView />;
  }
});
