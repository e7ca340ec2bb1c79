import { type Codec, list, text } from "toolkit/model.ts";

/** Texts in their order; none when the key is missing or null. */
export const textList: Codec<string[]> = {
  read: (value) => (value === undefined || value === null ? [] : list(text).read(value)),
  write: (value) => value,
};
