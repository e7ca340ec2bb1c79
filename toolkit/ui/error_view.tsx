import type { ReactElement } from "react";
import { Button } from "./button.tsx";
import { useOpenAgain } from "./open_again.ts";
import picture from "./pictures/error.svg?inline";
import { StatusPage } from "./status_page.tsx";

/** How a page that failed goes on: it is opened anew, as an element with its own props, or it knows better. */
type Again = { screen: ReactElement; onRetry?: undefined } | { screen?: undefined; onRetry: () => void };

type ErrorViewProps = Again & {
  title?: string;
  /** Why, where that is known. */
  reason?: string;
};

export function ErrorView({ screen, onRetry, title = "This couldn’t be loaded", reason }: ErrorViewProps) {
  const openAgain = useOpenAgain();
  return (
    <StatusPage
      picture={picture}
      width={160}
      height={200}
      title={title}
      text={reason || "Something went wrong on our side or on the way. Please try again."}
    >
      <Button kind="outlined" size="medium" onTap={() => (screen ? openAgain(screen) : onRetry())}>
        Try Again
      </Button>
    </StatusPage>
  );
}
