import { int, type Model, model, orNull, text } from "toolkit/model.ts";

export const ComplainInfoResponse = model({ code: ["code", orNull(int)], message: ["message", orNull(text)] });
export type ComplainInfoResponse = Model<typeof ComplainInfoResponse>;
