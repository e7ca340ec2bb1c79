import { int, maybe, type Model, model, optional, text } from "toolkit/model.ts";

export const Invoice = model({ link: optional(text) });
export type Invoice = Model<typeof Invoice>;

export const DownloadURLResponse = model({ code: optional(int), message: optional(text), invoice: maybe(Invoice) });
export type DownloadURLResponse = Model<typeof DownloadURLResponse>;
