import { sumsOf } from "./job_sums.ts";
import type { Job } from "./orders.ts";

export interface JobEvent {
  step: Step;
  at: Date;
}

/** A job placed in the app takes each step by itself, so many minutes after the one before. */
const steps = {
  order_placed: { status: "Pending", minutes: 0 },
  expert_assigned: { status: "Accepted", minutes: 1 },
  expert_on_the_way: { status: "Process", minutes: 2 },
  work_completed: { status: "Served", minutes: 5 },
} as const;
type Step = keyof typeof steps | "order_cancelled";
export const stepNames = Object.keys(steps) as (keyof typeof steps)[];

const experts = [
  { name: "Rafiq", picture: "partner_rafiq" },
  { name: "Shirin", picture: "partner_shirin" },
  { name: "Jamal", picture: "partner_jamal" },
  { name: "Mitu", picture: "partner_mitu" },
];

export function enter(job: Job, step: Step, at: Date): void {
  job.events.push({ step, at });
  job.status = step === "order_cancelled" ? "Cancelled" : steps[step].status;
  if (step === "expert_assigned") job.resource ??= experts[job.id % experts.length];
  if (step === "work_completed" && job.payType === "pay_later") takeCash(job);
}

/** The expert doesn't leave without it. */
function takeCash(job: Job): void {
  const { due } = sumsOf(job);
  if (due > 0) job.payments.push({ method: "cod", name: "Cash on Delivery", amount: due });
}

function nextOf(job: Job): keyof typeof steps | undefined {
  const last = job.events.at(-1)?.step;
  return last === "order_cancelled" ? undefined : stepNames[last ? stepNames.indexOf(last) + 1 : 0];
}

/** Takes the steps whose time has come. */
export function follow(job: Job, now: Date): void {
  if (job.status === "Initiated") {
    if (!job.payments.length && sumsOf(job).due > 0) return;
    enter(job, "order_placed", now);
  }
  if (job.isStill) return;
  for (let next = nextOf(job); next; next = nextOf(job)) {
    const due = new Date(job.events.at(-1)!.at.getTime() + steps[next].minutes * 60_000);
    if (due > now) return;
    enter(job, next, due);
  }
}

/** Takes the next step at once, or all up to the named one. The job stays there. */
export function moveOn(job: Job, now: Date, until?: string): void {
  job.isStill = true;
  for (let next = nextOf(job); next; next = nextOf(job)) {
    enter(job, next, now);
    if (!until || next === until) return;
  }
}
