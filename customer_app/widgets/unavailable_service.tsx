/*
 * Tells the customer that a service can't be had here and logs that the message was shown. The log
 * entry is made in an effect, apart from the drawing, and the button replaces all open screens
 * with the landing view, which learns the source.
 */
import { useEffect } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import picture from "../assets/images/location_unavailable.svg";
import { LandingView } from "../screens/screens.tsx";
import { EventsTracker } from "../utils/events/events_tracker.ts";
import { signedIn } from "../utils/signed_in.ts";

interface UnAvailableServiceProps {
  /** The screen that shows it, such as "ServiceListView". */
  source: string;
  categoryName?: string;
  categoryId?: number;
}

/**
 * Whoever isn't signed in leaves no event; the answer has to be awaited before anything is logged.
 */
async function report(categoryId: number, categoryName: string): Promise<void> {
  if (!(await signedIn())) return;
  EventsTracker.setLogForServiceUnavailablePopUpShow({
    secondary_category_id: categoryId,
    secondary_category_name: categoryName,
  });
}

/**
 * Without a category the event carries -999 and an empty name.
 */
export function UnAvailableService({ source, categoryName = "", categoryId = -999 }: UnAvailableServiceProps) {
  const { navigator } = useEntry();
  // Both dependencies are plain values, so drawing again with the same category logs nothing new,
  // while another category does.
  useEffect(() => {
    void report(categoryId, categoryName);
  }, [categoryId, categoryName]);
  return (
    <StatusPage
      picture={picture}
      width={250}
      title="Unavailable Service"
      text="This service is currently unavailable at your location. Check the other available services at your location"
    >
      <Button
        kind="outlined"
        size="medium"
        onTap={() => void navigator.replaceAll(<LandingView fromScreen={source} />, { transition: "slide" })}
      >
        Browse All Services
      </Button>
    </StatusPage>
  );
}
