import { KeptList } from "toolkit/kept_list.ts";
import type { Job } from "../models/order_details_responses/job_details_response.ts";
import type { CartInfo } from "../screens/orderjourney/datamodel/model_classes_for_oder.ts";
import { DateTimeUtils } from "./date_time_utils.ts";

/** When somebody is to come for a service, as the customer chose it. */
export interface ChosenTime {
  serviceId: number | undefined;
  serviceName: string | undefined;
  /** "yyyy-MM-dd" */
  date: string | undefined;
  /** "9 AM-11 AM" */
  time: string;
}

export function timeOf({ serviceId, serviceName, scheduleDate: date, slot }: CartInfo): ChosenTime {
  const ends = (slot?.key ?? "").split("-").map((end) => DateTimeUtils.formattedDate(end, "HH:mm:ss", "h a"));
  return { serviceId, serviceName, date, time: ends.join("-") };
}

interface Chosen {
  id: string;
  jobIds: readonly (number | undefined)[];
  times: readonly ChosenTime[];
}

const kept = new KeptList<Chosen>("chosen_times");

const momentOf = ({ date, time }: Pick<ChosenTime, "date" | "time">) => `${date} ${time.toUpperCase().replaceAll(/:00|\s/g, "")}`;

/**
 * An order tells a single time. Should the marketplace put services of several times into one, nobody but the phone can tell
 * the others any more.
 */
export async function keepTimes(jobIds: Chosen["jobIds"], times: readonly ChosenTime[]): Promise<void> {
  for (const { id, times: old } of await kept.all()) {
    if (!old.some(({ date }) => date && DateTimeUtils.formatCurrentDateToTimeSlot() <= date)) await kept.drop(id);
  }
  if (new Set(times.map(momentOf)).size < 2) return;
  await kept.put({ id: crypto.randomUUID(), jobIds, times }).catch(() => {});
}

/** The times that were chosen for services of the order, and that it doesn't tell. None once it has been moved. */
export async function untoldTimes(job: Job): Promise<ChosenTime[]> {
  const { id, status, services = [], schedule_date: date, preferred_time: time = "" } = job;
  const chosen = (await kept.all()).find(({ jobIds }) => jobIds.includes(id))?.times ?? [];
  // A service has one time, however many combinations of answers were ordered.
  const serviceIds = new Set(services.map(({ service_id }) => service_id));
  const own = [...serviceIds].flatMap((serviceId) => chosen.find((one) => one.serviceId === serviceId) ?? []);
  const untold = own.filter((one) => momentOf(one) !== momentOf({ date, time }));
  return untold.length < own.length && status !== "Cancelled" ? untold : [];
}

/** The order has one time for all from now on. */
export async function forgetTimes(jobId: number): Promise<void> {
  for (const { id, jobIds } of await kept.all()) await kept.update({ id, jobIds: jobIds.filter((one) => one !== jobId) });
}
