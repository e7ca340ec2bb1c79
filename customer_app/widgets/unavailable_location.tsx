/*
 * Fills a page with a picture, a message and a single button, under an app bar without a title.
 * The button closes the page and leads back to what opened it.
 */
import { useEntry } from "toolkit/navigator_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import picture from "../assets/images/location_unavailable.svg";
import { CommonAppBar } from "./common_app_bar.tsx";
import { CommonNoDataFoundView } from "./common_no_data_found_view.tsx";

/** A page for a place the marketplace does not serve. */
export function UnAvailableLocation() {
  // The entry stands for this page in the navigator, so the button names exactly what it closes.
  const { navigator, entry } = useEntry();
  return (
    <Page appBar={CommonAppBar.getAppBar("")}>
      <CommonNoDataFoundView
        image={picture}
        imageWidth={250}
        imageHeight={250}
        title="We are not here yet!"
        subtitle="We are unavailable at your current location. We’ll be at your doorstep very soon!"
        stokeBttnText="Search another location"
        onTapStrokeutton={() => navigator.close(entry)}
      />
    </Page>
  );
}
