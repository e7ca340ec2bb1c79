/*
 * Holds the plainer parts of an order's page: the schedule, the contact and the questions with
 * their answers. Each takes its data as props and keeps no state, so the caller decides when it
 * shows.
 */
import type { ReactNode } from "react";
import homeIcon from "../../assets/images/checkout_order_for_home.svg";
import nameIcon from "../../assets/images/checkout_order_for_name.svg";
import type { Faqs } from "../../models/faq_response.ts";
import type { Job } from "../../models/order_details_responses/job_details_response.ts";
import { FaqCard } from "../../widgets/faq_card.tsx";
import { ScheduleCard } from "../../widgets/schedule_card.tsx";
import { Box, Section } from "./section.tsx";

export function ScheduleSection({ job }: { job: Job }) {
  return (
    <Section title="Schedule">
      <ScheduleCard date={job.schedule_date} time={job.preferred_time} />
    </Section>
  );
}

/**
 * A car rental leaves out the home row. The fallbacks "Home" and "Address" stand in only for null
 * or undefined; an empty `delivery_name` stays empty, and then `Contact` draws no heading.
 */
export function ContactSection({ job, isCarRental }: { job: Job; isCarRental: boolean }) {
  return (
    <Section title="Ordered For">
      <Box className="flex flex-col gap-4">
        <Contact icon={nameIcon} title={job.customer_identity}>
          {job.delivery_mobile}
        </Contact>
        {!isCarRental && (
          <Contact icon={homeIcon} title={job.delivery_name ?? "Home"}>
            {job.delivery_address ?? "Address"}
          </Contact>
        )}
      </Box>
    </Section>
  );
}

/**
 * The title may be undefined because `customer_identity` is passed on without a fallback. The text
 * below is drawn either way.
 */
function Contact({ icon, title, children }: { icon: string; title: string | undefined; children: ReactNode }) {
  return (
    <div className="flex gap-3">
      <img src={icon} alt="" width={20} height={20} className="size-5 shrink-0" />
      <div className="min-w-0">
        {title && <h3 className="text-sm/5 font-semibold break-words">{title}</h3>}
        <p className="mt-1 text-sm break-words text-ink-soft">{children}</p>
      </div>
    </div>
  );
}

/**
 * Cards are keyed by position, so any state inside one stays with its place if the list changes.
 */
export function FaqSection({ faqs }: { faqs: readonly Faqs[] }) {
  return (
    <Section title="FAQ">
      <div className="flex flex-col gap-3">
        {faqs.map((faq, at) => (
          <FaqCard key={at} {...faq} />
        ))}
      </div>
    </Section>
  );
}
