import { looseReal, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** One still picture of a video. */
export const Default = model({ url: optional(text), width: optional(looseReal), height: optional(looseReal) });
export type Default = Model<typeof Default>;

export const Thumbnails = model({
  default: maybe(Default),
  medium: maybe(Default),
  high: maybe(Default),
  standard: maybe(Default),
  maxres: maybe(Default),
});
export type Thumbnails = Model<typeof Thumbnails>;

export const Video = model({
  link: optional(text),
  title: optional(text),
  duration: optional(text),
  thumbnails: maybe(Thumbnails),
});
export type Video = Model<typeof Video>;
