/*
 * Reads the reply that lists a customer's earlier providers. A missing list stays undefined rather
 * than becoming empty, so callers must handle both.
 */
import { int, list, looseReal, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** A service provider whom the customer has had before. */
export const Partners = model({
  id: optional(int),
  name: optional(text),
  rating: optional(looseReal),
  logo: optional(text),
});
export type Partners = Model<typeof Partners>;

export const PreferredPartnersResponse = model({
  code: optional(int),
  message: optional(text),
  partners: maybe(list(Partners)),
});
export type PreferredPartnersResponse = Model<typeof PreferredPartnersResponse>;
