import { int, list, looseReal, maybe, type Model, model, orNull, text } from "toolkit/model.ts";

/** A service provider whom the customer has had before. */
export const Partners = model({
  id: ["id", orNull(int)],
  name: ["name", orNull(text)],
  rating: ["rating", orNull(looseReal)],
  logo: ["logo", orNull(text)],
});
export type Partners = Model<typeof Partners>;

export const PreferredPartnersResponse = model({
  code: ["code", orNull(int)],
  message: ["message", orNull(text)],
  partners: ["partners", maybe(list(Partners))],
});
export type PreferredPartnersResponse = Model<typeof PreferredPartnersResponse>;
