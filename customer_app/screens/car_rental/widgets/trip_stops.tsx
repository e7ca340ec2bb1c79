/**
 * Draws the ends of a rental trip as a small route: a ring for the pick-up and, when a drop-off is
 * given, a dotted line leading down to a square. TripStops decides which parts appear, and
 * StopText sets the label, area and address of one stop. Neither keeps state, so the picture
 * follows from the two stops passed in.
 */
interface Stop {
  /** The area's. */
  name: string | undefined;
  address: string | undefined;
}

interface TripStopsProps {
  pickup: Stop;
  /** None inside the city. */
  dropOff?: Stop;
}

/** From where, and to where. */
export function TripStops({ pickup, dropOff }: TripStopsProps) {
  // A drop-off counts as known when both its area and its address are there; with either
  // undefined, the row asks "Where to go?" instead. Without a dropOff the row is left out, prompt
  // included.
  const isKnown = dropOff?.name !== undefined && dropOff.address !== undefined;
  return (
    <span className="grid grid-cols-[16px_1fr] gap-x-3">
      <span className="flex flex-col items-center pt-1">
        <span className="size-3 shrink-0 rounded-full border-[3px] border-primary" />
        {dropOff && <span className="my-1 flex-1 border-l-2 border-dotted border-line-strong" />}
      </span>
      <span className={dropOff ? "pb-4" : ""}>
        <StopText label="PICK-UP" {...pickup} />
      </span>
      {dropOff && (
        <>
          <span className="mt-1 ml-0.5 size-3 rounded-sm bg-chosen" />
          {isKnown ? (
            <StopText label="DROP-OFF" {...dropOff} />
          ) : (
            <span className="min-w-0">
              <span className="block text-xs font-medium text-ink-muted">DROP-OFF</span>
              <span className="mt-0.5 block font-semibold text-primary">Where to go?</span>
            </span>
          )}
        </>
      )}
    </span>
  );
}

function StopText({ label, name, address }: Stop & { label: string }) {
  return (
    <span className="min-w-0">
      <span className="block text-xs font-medium text-ink-muted">{label}</span>
      <span className="mt-0.5 block font-semibold">{name}</span>
      <span className="block text-sm break-words text-ink-soft">{address}</span>
    </span>
  );
}
