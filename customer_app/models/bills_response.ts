import { any, type Codec, int, list, looseInt, looseReal, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** One service of a job. */
export const Services = model({
  name: optional(text),
  quantity: optional(looseInt),
  serviceId: ["service_id", optional(int)],
  price: optional(looseReal),
});
export type Services = Model<typeof Services>;

const bill = {
  total: optional(looseReal),
  total_without_logistic: optional(looseReal),
  original_price: optional(looseReal),
  paid: optional(looseReal),
  due: optional(looseReal),
  total_service_price: optional(looseReal),
  discount: optional(looseReal),
  services: maybe(list(Services)),
  service_list: maybe(list(any)),
} as const;

const oneBill = model(bill);

/** The bill of one job, or of several: then with each job's own bill by its id. */
export type Bill = Model<typeof oneBill> & { orders?: Record<string, Bills> };
export const Bill: Codec<Bill> = oneBill;

export const BillsResponse = model({
  code: optional(int),
  message: optional(text),
  bill: maybe(Bill),
});
export type BillsResponse = Model<typeof BillsResponse>;

/** The bill of one job among several, and the combined bill: that one holds each job's under its id. */
export interface Bills extends Model<typeof oneBill> {
  orders: Record<string, Bills>;
}
export const Bills: Codec<Bills> = {
  read(value) {
    const own = oneBill.fromJson(value);
    const jobs = Object.entries(value as object).filter(([key]) => /^\d+$/.test(key));
    return { ...own, orders: Object.fromEntries(jobs.map(([job, one]) => [job, Bills.read(one)])) };
  },
  write: ({ orders, ...own }) => ({
    ...oneBill.toJson(own),
    ...Object.fromEntries(Object.entries(orders).map(([job, one]) => [job, Bills.write(one)])),
  }),
};

export interface BillForJobsResponse {
  code: number;
  message: string;
  bill: Bills;
}
const billForJobs = model({ code: int, message: text, bill: Bills });
export const BillForJobsResponse: { fromJson(json: unknown): BillForJobsResponse } = billForJobs;
