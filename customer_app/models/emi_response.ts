import { int, type Model, model, orNull, text } from "toolkit/model.ts";

export const EMIInfoResponse = model({ code: ["code", orNull(int)], message: ["message", orNull(text)] });
export type EMIInfoResponse = Model<typeof EMIInfoResponse>;
