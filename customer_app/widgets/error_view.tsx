import type { ReactElement } from "react";
import picture from "../assets/images/common_error_view.svg";
import { FailedPage, useOpenAgain } from "./failed_page.tsx";

/** `screen` is the page to open again: a new element with the page's own props. */
export function ErrorView({ screen }: { screen: ReactElement }) {
  const openAgain = useOpenAgain();
  return (
    <FailedPage
      picture={<img src={picture} alt="" width={160} height={200} />}
      title="Nothing to see here!"
      text="Sorry! We couldn’t find anything relevant for you to show here. You can go back to homepage for now."
      onRetry={() => openAgain(screen)}
    />
  );
}
