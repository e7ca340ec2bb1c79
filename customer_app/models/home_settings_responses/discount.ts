import { looseInt, looseText, type Model, model, optional } from "toolkit/model.ts";

export const Discount = model({ value: optional(looseText), is_percentage: optional(looseInt) });
export type Discount = Model<typeof Discount>;
