import { int, type Model, model, orNull, text } from "toolkit/model.ts";

/** The reply of a call that gives no data. */
export const CommonResponse = model({ code: ["code", orNull(int)], message: ["message", orNull(text)] });
export type CommonResponse = Model<typeof CommonResponse>;
