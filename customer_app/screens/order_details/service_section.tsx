/*
 * Shows what was ordered in one of two layouts, chosen by the bill's `isRentCar`. An ordinary bill
 * lists every service with the lines that `detailsOf` makes of its answers. A car rental shows
 * only the first service with its car type, and the places of the job. Both draw their rows with
 * `Service` and `Detail`, so a change to these reaches both layouts.
 */
import type { ReactNode } from "react";
import locationIcon from "../../assets/images/location_icon_sr.svg";
import serviceIcon from "../../assets/images/service.svg";
import optionIcon from "../../assets/svgs/ic_option_name.svg";
import type { Bill, ServiceList } from "../../models/bills_response.ts";
import type { Job } from "../../models/order_details_responses/job_details_response.ts";
import { Box, Section } from "./section.tsx";

/** What was ordered. Any bill that doesn't say otherwise is taken for one of a car rental. */
export function ServiceSection({ bill, job }: { bill: Bill; job: Job | undefined }) {
  const services = bill.service_list ?? [];
  // Only the number 0 leads on to the list of services. A missing flag is not 0 either, so it
  // gives the rental layout.
  if (bill.isRentCar !== 0) return <CarRental bill={bill} job={job} />;
  return (
    <Section title="Service">
      <Box className="flex flex-col gap-4">
        {services.map((service, at) => (
          <Service key={at} name={service.name}>
            {detailsOf(service).map((detail, index) => (
              <Detail key={index}>{detail}</Detail>
            ))}
          </Service>
        ))}
      </Box>
    </Section>
  );
}

/** Only a service at a fixed price has an empty list of groups. */
function detailsOf({ service_group: groups, quantity }: ServiceList): string[] {
  // Groups that are undefined are not an empty list: `undefined === 0` is false, so such a service
  // gets no details, not even its quantity. With `[]` and a quantity of 2 the result is "Quantity:
  // 2".
  if (groups?.length === 0) return [`Quantity: ${quantity ?? ""}`];
  // Flattens the groups: one with two variables and one with a single variable give three lines,
  // in that order. A group without variables adds none.
  return (groups ?? []).flatMap(({ variables = [] }) => variables.map(({ title, answer }) => `${title ?? ""}: ${answer ?? ""}`));
}

function CarRental({ bill, job }: { bill: Bill; job: Job | undefined }) {
  const service = bill.service_list?.[0];
  // Each step may be missing, and then the label stands with nothing behind it.
  const carType = service?.service_group?.[0]?.variables?.[0]?.answer ?? "";
  // Without a job the box of places is left out. The drop-off also needs a category of exactly
  // "Outside City".
  return (
    <Section title="Service">
      <Box>
        <Service name={service?.name}>
          <Detail>{`Car Type: ${carType}`}</Detail>
        </Service>
      </Box>
      {job && (
        <Box className="mt-3 flex flex-col gap-4">
          <Place label="PICK-UP" address={job.pick_up_address} location={job.pick_up_location} />
          {bill.category_name === "Outside City" && (
            <Place label="DROP-OFF" address={job.destination_address} location={job.destination_location} />
          )}
        </Box>
      )}
    </Section>
  );
}

function Service({ name, children }: { name: string | undefined; children: ReactNode }) {
  return (
    <div className="flex gap-2.5">
      <img src={serviceIcon} alt="" width={18} height={18} className="mt-0.5 size-[18px] shrink-0" />
      <div className="min-w-0">
        <h3 className="text-sm font-medium">{name}</h3>
        {children}
      </div>
    </div>
  );
}

function Detail({ children }: { children: string }) {
  return (
    <p className="mt-1.5 flex items-start gap-1.5 text-xs text-ink-soft">
      <img src={optionIcon} alt="" width={14} height={14} className="mt-px shrink-0" />
      {children}
    </p>
  );
}

function Place({ label, address, location }: { label: string; address: string; location: string }) {
  return (
    <div>
      <p className="mb-1 flex items-center gap-1.5 text-xs font-medium text-ink-muted">
        <img src={locationIcon} alt="" width={16} height={16} />
        {label}
      </p>
      <p className="pl-[22px] text-sm font-medium">{address}</p>
      <p className="pl-[22px] text-sm text-ink-soft">{location}</p>
    </div>
  );
}
