import { bool, type Codec, int, list, looseInt, looseReal, maybe, type Model, model, optional, or, text } from "toolkit/model.ts";

export const BillAddress = model({ thana: optional(text) });
export type BillAddress = Model<typeof BillAddress>;

/** A payment already made. */
export const PaymentMethods = model({ method: optional(text), amount: optional(looseReal), name: optional(text) });
export type PaymentMethods = Model<typeof PaymentMethods>;

/** One service of a job. */
export const Services = model({
  name: optional(text),
  quantity: optional(looseInt),
  job_service_id: optional(int),
  serviceId: ["service_id", optional(int)],
  price: optional(looseReal),
  min_price: optional(looseReal),
  /** 1: the minimum price was charged. */
  is_min_price_applied: optional(looseInt),
});
export type Services = Model<typeof Services>;

export const Variables = model({ title: optional(text), question: optional(text), answer: optional(text) });
export type Variables = Model<typeof Variables>;

/** One combination of answers that was ordered. */
export const ServiceGroup = model({
  job_service_id: optional(int),
  variables: maybe(list(Variables)),
  unit: or(text, ""),
  quantity: optional(int),
  price: optional(looseReal),
});
export type ServiceGroup = Model<typeof ServiceGroup>;

/** A service with all that was ordered of it. At a fixed price its list of groups is there and empty. */
export const ServiceList = model({
  id: optional(int),
  name: optional(text),
  service_group: maybe(list(ServiceGroup)),
  unit: or(text, ""),
  quantity: optional(looseInt),
  price: optional(looseReal),
});
export type ServiceList = Model<typeof ServiceList>;

const common = {
  total: optional(looseReal),
  total_without_logistic: optional(looseReal),
  /** Before discounts. */
  original_price: optional(looseReal),
  paid: optional(looseReal),
  due: optional(looseReal),
  grand_total: optional(looseReal),
  vat: optional(looseReal),
  vat_percentage: optional(looseReal),
  material_price: optional(looseReal),
  total_service_price: optional(looseReal),
  discount: optional(looseReal),
  payment_methods: maybe(list(PaymentMethods)),
  services: maybe(list(Services)),
  service_list: maybe(list(ServiceList)),
  category_name: optional(text),
  category_disclaimer: optional(text),
  delivered_date: optional(text),
  delivered_date_timestamp: optional(looseInt),
  closed_and_paid_at: optional(text),
  closed_and_paid_at_timestamp: optional(looseInt),
  payment_method: optional(text),
  status: optional(text),
  isRentCar: optional(int),
  is_on_premise: optional(int),
  delivery_charge: optional(looseReal),
  delivery_discount: optional(looseReal),
  version: optional(text),
  is_vat_applicable: optional(int),
  is_closed: optional(int),
  max_order_amount: optional(looseReal),
  pick_up: maybe(BillAddress),
  destination: maybe(BillAddress),
  is_surcharge_applied: optional(int),
  surcharge_percentage: optional(looseReal),
  surcharge_amount: optional(looseReal),
  is_inspection_service: optional(looseInt),
  /** May be paid in several parts. */
  is_partial_payable: optional(bool),
} as const;

const oneBill = model({
  ...common,
  is_zelvo_credit: optional(looseInt),
  is_zelvo_pay: optional(looseInt),
  is_online_payment: optional(looseInt),
});

/** The bill of one job, or of several: then with each job's own bill by its id. */
export type Bill = Model<typeof oneBill> & { orders?: Record<string, Bills> };
export const Bill: Codec<Bill> = oneBill;

export const BillsResponse = model({ code: optional(int), message: optional(text), bill: maybe(Bill) });
export type BillsResponse = Model<typeof BillsResponse>;

const oneOfSeveral = model(common);

/** The bill of one job among several, and the combined bill: that one holds each job's under its id. */
export interface Bills extends Model<typeof oneOfSeveral> {
  orders: Record<string, Bills>;
}
export const Bills: Codec<Bills> = {
  read(value) {
    const own = oneOfSeveral.fromJson(value);
    const jobs = Object.entries(value as object).filter(([key]) => /^\d+$/.test(key));
    return { ...own, orders: Object.fromEntries(jobs.map(([job, one]) => [job, Bills.read(one)])) };
  },
  write: oneOfSeveral.toJson,
};

const billForJobs = model({ code: int, message: text, bill: Bills });
export interface BillForJobsResponse {
  code: number;
  message: string;
  bill: Bills;
}
export const BillForJobsResponse: { fromJson(json: unknown): BillForJobsResponse } = billForJobs;
