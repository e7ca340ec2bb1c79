import type { ReactElement } from "react";
import { isConnected } from "toolkit/connectivity.ts";
import { tellOffline } from "toolkit/messages.tsx";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "./button.tsx";
import { useOpenAgain } from "./open_again.ts";
import picture from "./pictures/no_internet.svg?inline";
import { StatusPage } from "./status_page.tsx";

/**
 * `screen` is the page to open again, `onRetry` another way to try again. As a page of its own it has neither and
 * closes once the network is back.
 */
export function NoInternetView({ screen, onRetry }: { screen?: ReactElement; onRetry?: () => unknown }) {
  const { navigator, entry } = useEntry();
  const openAgain = useOpenAgain();
  const retry = async () => {
    if (onRetry) onRetry();
    else if (screen) openAgain(screen);
    else if (await isConnected()) navigator.close(entry);
    else tellOffline();
  };
  return (
    <StatusPage
      picture={picture}
      width={250}
      title="Oops! No Network!"
      text="There may be a problem with your internet connection. Please make sure the WiFi or the mobile data is turned on & then try again."
    >
      <Button kind="outlined" size="medium" onTap={() => void retry()}>
        Try Again
      </Button>
    </StatusPage>
  );
}
