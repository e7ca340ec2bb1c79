import { int, type Model, model, orNull, text } from "toolkit/model.ts";

/** The reply to saving a new delivery address. */
export const AddNewAddressResponse = model({
  code: ["code", orNull(int)],
  message: ["message", orNull(text)],
  /** The id of the new address. */
  address: ["address", orNull(int)],
});
export type AddNewAddressResponse = Model<typeof AddNewAddressResponse>;
