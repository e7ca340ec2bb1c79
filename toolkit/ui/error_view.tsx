import type { ReactElement } from "react";
import { Button } from "./button.tsx";
import { useOpenAgain } from "./open_again.ts";
import picture from "./pictures/error.svg";
import { StatusPage } from "./status_page.tsx";

/** `screen` is the page to open again: a new element with the page's own props. */
export function ErrorView({ screen }: { screen: ReactElement }) {
  const openAgain = useOpenAgain();
  return (
    <StatusPage
      picture={picture}
      width={160}
      height={200}
      title="Nothing to see here!"
      text="Sorry! We couldn’t find anything relevant for you to show here. You can go back to homepage for now."
    >
      <Button kind="outlined" size="medium" onTap={() => openAgain(screen)}>
        Try Again
      </Button>
    </StatusPage>
  );
}
