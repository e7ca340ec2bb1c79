import { int, maybe, type Model, model, orNull, text } from "toolkit/model.ts";

export const Profile = model({
  id: ["id", orNull(int)],
  name: ["name", orNull(text)],
  /** The marketplace sends it; the app has no use for it and keeps it nowhere. */
  password: ["password", orNull(int)],
  address: ["address", orNull(text)],
  /** Its address. */
  picture: ["picture", orNull(text)],
  gender: ["gender", orNull(text)],
  birthday: ["birthday", orNull(text)],
  email: ["email", orNull(text)],
  mobile: ["mobile", orNull(text)],
  credit: ["credit", orNull(int)],
});
export type Profile = Model<typeof Profile>;

export const ProfileResponse = model({
  code: ["code", orNull(int)],
  message: ["message", orNull(text)],
  profile: ["profile", maybe(Profile)],
});
export type ProfileResponse = Model<typeof ProfileResponse>;
