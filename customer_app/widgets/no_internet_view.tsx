import type { ReactElement } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import picture from "../assets/images/no_internet.png";
import { Network } from "../utils/networking/network.ts";
import { FailedPage, useOpenAgain } from "./failed_page.tsx";

/** `screen` is the page to open again. As a page of its own it has none and closes once the network is back. */
export function NoInternetView({ screen }: { screen?: ReactElement }) {
  const { navigator, entry } = useEntry();
  const openAgain = useOpenAgain();
  const retry = async () => {
    if (screen) openAgain(screen);
    else if (await Network.instance.checkNetworkWithToast()) navigator.close(entry);
  };
  return (
    <FailedPage
      picture={<img src={picture} alt="" width={250} height={250} />}
      title="Oops! No Network!"
      text="There may be a problem with your internet connection. Please make sure the WiFi or the mobile data is turned on & then try again."
      onRetry={() => void retry()}
    />
  );
}
