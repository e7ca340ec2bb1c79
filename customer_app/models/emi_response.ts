import { int, type Model, model, optional, text } from "toolkit/model.ts";

export const EMIInfoResponse = model({ code: optional(int), message: optional(text) });
export type EMIInfoResponse = Model<typeof EMIInfoResponse>;
