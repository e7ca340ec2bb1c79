import { AmplitudeEvents } from "./amplitude_events.ts";
import type { AppEventsInterface } from "./events_interface.ts";
import { FacebookEvents } from "./facebook_events.ts";
import { FirebaseEvents } from "./firebase_events.ts";
import { getContentFromBillList } from "./service_content.ts";

const sinks: readonly Record<string, unknown>[] = [FacebookEvents, FirebaseEvents, AmplitudeEvents];
type Report = (properties?: unknown) => void;

function operations(): AppEventsInterface {
  const names = new Set(sinks.flatMap(Object.keys));
  const reports = [...names].map((name) => {
    const takers = sinks.map((sink) => sink[name] as Report | undefined).filter((take) => take !== undefined);
    return [name, (properties?: unknown) => takers.forEach((take) => take(properties))];
  });
  return Object.fromEntries(reports);
}

/**
 * Tells the analytics services what the customer does: one operation for each event, with its properties by
 * name. Returns at once; a failure is nobody's business. The customer's id comes along by itself.
 */
export const EventsTracker = { ...operations(), getContentFromBillList };
