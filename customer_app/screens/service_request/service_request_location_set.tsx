/*
 * Lets the customer search the service areas of all given cities and pick one. The nested cities
 * become one flat list, the typed text filters it on each render, and a tap closes the screen with
 * the area object, for which the request form is waiting.
 */
import { useState } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { BackButton } from "toolkit/ui/app_bar.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { CloseIcon } from "toolkit/ui/icons.tsx";
import { Page } from "toolkit/ui/page.tsx";
import locationIcon from "../../assets/images/location_icon_sr.svg";
import type { Cities } from "../../models/service_request_location_response.ts";

/** Where the service is wanted. Closes with the area that was tapped. */
export function ServiceRequestLocationSet({ cities }: { cities: readonly Cities[] }) {
  const { navigator, entry } = useEntry();
  const [search, setSearch] = useState("");
  // Each area is paired with its city's name, since the row shows both and the area alone is what
  // gets returned. Two cities with 3 and 2 areas give 5 rows; a city without locations adds none.
  const areas = cities.flatMap((city) => (city.locations ?? []).map((area) => ({ area, city: city.name })));
  // Only the area's name is searched, not the city's. Spaces around the text and capitals don't
  // matter: " MIR " becomes "mir" and finds "Mirpur". A blank search matches everything, even an
  // area without a name, which any other text hides.
  const shown = areas.filter(({ area }) => (area.name ?? "").toLowerCase().includes(search.trim().toLowerCase()));
  return (
    <Page
      appBar={
        <header className="pt-safe shrink-0 bg-white shadow-sm">
          <div className="flex h-14 items-center px-1.5">
            <BackButton />
            <input
              aria-label="Search Location"
              placeholder="Search Location"
              autoComplete="off"
              value={search}
              className="h-12 min-w-0 flex-1 px-2 outline-none"
              onChange={(event) => setSearch(event.target.value)}
            />
            {search && (
              <IconButton label="Clear" onTap={() => setSearch("")}>
                <CloseIcon size={22} />
              </IconButton>
            )}
          </div>
        </header>
      }
      className="p-4"
    >
      {shown.length ? (
        <ul className="divide-y divide-dashed divide-line-strong rounded-xl border border-line px-4">
          {shown.map(({ area, city }, at) => (
            <li key={area.id ?? at}>
              <button
                type="button"
                className="flex w-full items-center gap-3 py-3 text-left active:opacity-60"
                onClick={() => navigator.close(entry, area)}
              >
                <img src={locationIcon} alt="" width={24} height={24} />
                <span>
                  <span className="block text-sm font-medium">{area.name}</span>
                  <span className="block text-xs text-ink-muted">{city}</span>
                </span>
              </button>
            </li>
          ))}
        </ul>
      ) : (
        <p className="py-10 text-center text-sm font-medium">No location matched</p>
      )}
    </Page>
  );
}
