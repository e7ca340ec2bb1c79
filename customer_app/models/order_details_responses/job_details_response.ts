import { bool, int, list, looseInt, looseReal, maybe, type Model, model, optional, or, text } from "toolkit/model.ts";
import { Variables } from "../bills_response.ts";

/** A complaint about the job, in short. */
export const Complains = model({
  id: optional(int),
  job_id: optional(int),
  status: optional(text),
  complain: optional(text),
  complain_preset_id: optional(int),
  code: optional(text),
});
export type Complains = Model<typeof Complains>;

export const Services = model({
  service_id: optional(int),
  name: optional(text),
  variables: maybe(list(Variables)),
  unit: optional(text),
  quantity: optional(int),
  option: optional(text),
  variable_type: optional(text),
  thumb: optional(text),
  upsell_price: optional(looseReal),
  discount: optional(looseReal),
  unit_price: optional(looseReal),
});
export type Services = Model<typeof Services>;

/** One order with all that can be done about it. */
export const Job = model({
  id: optional(int),
  /** Who does the work. */
  resource_name: optional(text),
  resource_picture: optional(text),
  resource_mobile: optional(text),
  /** Whom the order is for. */
  customer_identity: optional(text),
  delivery_address: optional(text),
  delivery_name: optional(text),
  delivery_mobile: optional(text),
  additional_information: optional(text),
  /** "yyyy-MM-dd" */
  schedule_date: optional(text),
  schedule_date_readable: optional(text),
  complains: or(list(Complains), []),
  /** Start and end of the slot, with "-" between them. */
  preferred_time: optional(text),
  category_id: optional(looseInt),
  category_name: optional(text),
  category_image: optional(text),
  master_category_id: optional(looseInt),
  master_category_name: optional(text),
  min_order_amount: optional(looseInt),
  partner_id: optional(looseInt),
  partner_name: optional(text),
  partner_image: optional(text),
  partner_mobile: optional(text),
  partner_address: optional(text),
  status: or(text, ""),
  rating: optional(looseReal),
  original_price: optional(looseReal),
  discount: optional(looseReal),
  payment_method: optional(text),
  price: optional(looseReal),
  /** 1: money is due. */
  isDue: optional(looseInt),
  due: optional(looseReal),
  isRentCar: optional(looseInt),
  is_on_premise: optional(int),
  order_code: optional(text),
  pick_up_location: or(text, ""),
  pick_up_address: or(text, ""),
  destination_location: or(text, ""),
  destination_address: or(text, ""),
  can_take_review: optional(bool),
  can_pay: optional(bool),
  can_add_promo: optional(int),
  can_reschedule: optional(int),
  can_cancel: optional(int),
  is_vat_applicable: optional(int),
  max_order_amount: optional(looseInt),
  is_same_service: optional(int),
  is_closed: optional(int),
  /** 1: the price is named after a visit. */
  is_inspection_service: optional(int),
  services: maybe(list(Services)),
  delivery_charge: optional(looseReal),
  /** The status in words. */
  readable_status: optional(text),
});
export type Job = Model<typeof Job>;

export const JobDetailsResponse = model({ code: optional(int), message: optional(text), job: maybe(Job) });
export type JobDetailsResponse = Model<typeof JobDetailsResponse>;
