import type { Job } from "./orders.ts";

export const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0);

/** What the customer pays for a job, and what of it is still open. */
export function sumsOf(job: Job) {
  const servicePrice = sum(job.services.map(({ price }) => price));
  const discount = sum(job.services.map((service) => service.discount)) + (job.promotion?.amount ?? 0);
  const total = servicePrice - discount + job.deliveryCharge;
  const paid = sum(job.payments.map(({ amount }) => amount));
  return { servicePrice, discount, total, paid, due: job.status === "Cancelled" ? 0 : total - paid };
}
