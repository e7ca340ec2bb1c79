import { type Failed, isUnknown } from "toolkit/answer.ts";
import { NotNoted } from "toolkit/send_once.ts";
import { type Codec, bool, int, maybe, model, text } from "toolkit/model.ts";

/** What became of a call: the reply's data, or a text for the customer. Nothing is thrown. */
export type ZPayApiResult<T> = Answered<T> | ZPayFailure;

export interface Answered<T> {
  ok: true;
  /** From 500 on, the service tells of a failure of its own in a reply with a good status. */
  statusCode: number;
  data: T;
  message?: undefined;
}

/** `toolkit/answer.ts` has the questions to ask of it. */
export interface ZPayFailure extends Failed {
  /** 999 when no reply came. */
  statusCode: number;
  /** The service's own words, if it has sent any: `message` may be a mere "Bad Request". */
  reason?: string;
}

/** Of a step or a question: nobody has said yes or no when the service wasn't reached, has failed or doesn't know who asks. */
export const hasNoVerdict = (reply: ZPayApiResult<unknown>): boolean =>
  isUnknown(reply) || [401, 403].includes(reply.statusCode) || reply.statusCode >= 500;

/** For `sendOnce`: what the phone can't write down isn't sent. */
export function notSent(error: unknown): ZPayFailure {
  if (!(error instanceof NotNoted)) throw error;
  return { ok: false, kind: "unsent", statusCode: 999, message: storageFull };
}
export const storageFull = "Your phone's storage is full, so nothing was sent. Free some space, then try again.";

/** The middleware's envelope, with what the call is about under "payload" or "data". */
export const envelope = <const Key extends "payload" | "data", T>(key: Key, content: Codec<T>) =>
  model({ issuccess: maybe(bool), statusCode: maybe(int), [key]: maybe(content), message: maybe(text) } as {
    issuccess: Codec<boolean | undefined>;
    statusCode: Codec<number | undefined>;
    message: Codec<string | undefined>;
  } & Record<Key, Codec<T | undefined>>);
