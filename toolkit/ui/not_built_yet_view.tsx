import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "./button.tsx";
import { StatusPage } from "./status_page.tsx";

/** Says plainly that a screen is still to come. As a page of its own it offers the way back. */
export function NotBuiltYetView({ title }: { title: string }) {
  const { navigator } = useEntry();
  return (
    <StatusPage title={title} text="This part of the app isn’t built yet.">
      {navigator.entries.length > 1 && (
        <Button kind="outlined" size="medium" onTap={() => void navigator.back()}>
          Go back
        </Button>
      )}
    </StatusPage>
  );
}
