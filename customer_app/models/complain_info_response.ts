import { int, type Model, model, optional, text } from "toolkit/model.ts";

export const ComplainInfoResponse = model({ code: optional(int), message: optional(text) });
export type ComplainInfoResponse = Model<typeof ComplainInfoResponse>;
