import { int, type Model, model, orNull, text } from "toolkit/model.ts";

export const ComplainResponse = model({ code: ["code", orNull(int)], message: ["message", orNull(text)] });
export type ComplainResponse = Model<typeof ComplainResponse>;
