import { int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** One number of instalments. All amounts are texts, to be shown as they come. */
export const Emi = model({
  number_of_months: optional(int),
  interest: optional(text),
  total_interest: optional(text),
  bank_transaction_fee: optional(text),
  /** For each month. */
  amount: optional(text),
  total_amount: optional(text),
});
export type Emi = Model<typeof Emi>;

export const Banks = model({ name: optional(text), logo: optional(text), asset: optional(text), emi: maybe(list(Emi)) });
export type Banks = Model<typeof Banks>;

const StaticInfo = model({ how_emi_works: maybe(list(text)), terms_and_conditions: maybe(list(text)) });

const Info = model({
  emi: maybe(list(Emi)),
  banks: maybe(list(Banks)),
  minimum_amount: optional(text),
  static_info: maybe(StaticInfo),
});

export type EmiInfo = Model<typeof Info>;

export const EMIResponse = model({
  code: optional(int),
  message: optional(text),
  price: optional(text),
  info: maybe(Info),
});
export type EMIResponse = Model<typeof EMIResponse>;
