/*
 * Shows a web page with the map inside a page of the app and hides some of the map's controls once
 * it has loaded. The ref links the two steps: `onFinished` uses it to run the script in the loaded
 * page.
 */
import { useRef } from "react";
import type { ForeignPageHandle } from "toolkit/foreign_page.tsx";
import { useEntry } from "toolkit/navigator_view.tsx";
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { WebPage } from "toolkit/ui/web_page.tsx";

/** The map's own buttons lead away from the order. */
const hideControls = `
for (const corner of ["bottom-right.mapboxgl-ctrl-bottom-right", "top-right"]) {
  const controls = document.querySelector("div.maplibregl-ctrl-" + corner);
  if (controls) controls.style.display = "none";
}`;

/** Where the expert is right now, on a page of the map service. */
export function OrderMapView({ address }: { address: string }) {
  // The button below closes this page's own entry, whatever else the navigator holds.
  const { navigator, entry } = useEntry();
  // Empty until the web page has mounted, hence the `?.` before `runScript`. The script can only
  // find controls that exist by then, and skips a corner that has none.
  const page = useRef<ForeignPageHandle>(null);
  return (
    <Page
      appBar={<AppBar title="Live tracking" elevation={0} />}
      bottom={
        <div className="shrink-0 px-6 py-4">
          <Button kind="outlined" onTap={() => navigator.close(entry)}>
            Back to order details
          </Button>
        </div>
      }
    >
      <WebPage
        ref={page}
        address={address}
        again={<OrderMapView address={address} />}
        onFinished={() => page.current?.runScript(hideControls)}
      />
    </Page>
  );
}
