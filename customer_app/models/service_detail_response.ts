/*
 * Reads the reply about a single service with the same Service model as the category lists, and
 * passes on the overview models.
 */
import { int, maybe, type Model, model, optional, text } from "toolkit/model.ts";
import { Service } from "./service_list_response.ts";
export { Components, Description, OverView } from "./service_overview.ts";

/** One service, with all that its page tells. */
export const ServiceDetailResponse = model({ code: optional(int), message: optional(text), service: maybe(Service) });
export type ServiceDetailResponse = Model<typeof ServiceDetailResponse>;
