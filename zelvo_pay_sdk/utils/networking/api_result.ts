import { type Codec, bool, int, maybe, model, text } from "toolkit/model.ts";

/** What became of a call: the reply's data, or a text for the customer. Nothing is thrown. */
export type ZPayApiResult<T> = Answered<T> | Unanswered;

interface Answered<T> {
  ok: true;
  statusCode: number;
  data: T;
  message?: undefined;
  isUnknown?: undefined;
}

export interface Unanswered {
  ok: false;
  /** 999 when no reply came. */
  statusCode: number;
  message: string;
  /** The service may have done its work all the same: money must not be sent again. */
  isUnknown: boolean;
}

/** The middleware's envelope, with what the call is about under "payload" or "data". */
export const envelope = <const Key extends "payload" | "data", T>(key: Key, content: Codec<T>) =>
  model({ issuccess: maybe(bool), statusCode: maybe(int), [key]: maybe(content), message: maybe(text) } as {
    issuccess: Codec<boolean | undefined>;
    statusCode: Codec<number | undefined>;
    message: Codec<string | undefined>;
  } & Record<Key, Codec<T | undefined>>);
