import { NotNoted } from "toolkit/send_once.ts";
import { type Codec, bool, int, maybe, model, text } from "toolkit/model.ts";

/** What became of a call: the reply's data, or a text for the customer. Nothing is thrown. */
export type ZPayApiResult<T> = Answered<T> | Unanswered;

interface Answered<T> {
  ok: true;
  statusCode: number;
  data: T;
  message?: undefined;
  mayBeDone?: undefined;
}

export interface Unanswered {
  ok: false;
  /** 999 when no reply came. */
  statusCode: number;
  message: string;
  /** The service may have done its work all the same: money must not be sent again. */
  mayBeDone: boolean;
}

/** Nothing left the phone: nothing can have happened, and the same may be sent again. */
export const isUnsent = (reply: ZPayApiResult<unknown>) => !reply.ok && reply.statusCode === 999 && !reply.mayBeDone;

/** Why a change wasn't made: `refusal`, or what kept it on the phone. */
export const whyNot = (reply: ZPayApiResult<unknown> | undefined, refusal: string) => (reply && isUnsent(reply) ? reply.message! : refusal);

/** For `sendOnce`: what the phone can't write down isn't sent. */
export function notSent(error: unknown): Unanswered {
  if (!(error instanceof NotNoted)) throw error;
  return { ok: false, statusCode: 999, message: storageFull, mayBeDone: false };
}
export const storageFull = "Your phone's storage is full, so nothing was sent. Free some space, then try again.";

/** The middleware's envelope, with what the call is about under "payload" or "data". */
export const envelope = <const Key extends "payload" | "data", T>(key: Key, content: Codec<T>) =>
  model({ issuccess: maybe(bool), statusCode: maybe(int), [key]: maybe(content), message: maybe(text) } as {
    issuccess: Codec<boolean | undefined>;
    statusCode: Codec<number | undefined>;
    message: Codec<string | undefined>;
  } & Record<Key, Codec<T | undefined>>);
