import { type Failed, whyNot } from "toolkit/answer.ts";
import { ApiFailure } from "../utils/networking/api_client.ts";
import { type SignedIn, signedIn } from "../utils/signed_in.ts";

/**
 * What became of a call. No call of a repository throws:
 *
 *     const reply = await new PaymentRepository().getBills({ jobIds });
 *     if (!reply.ok) return toast.show(reply.message);
 *     show(reply.data.bill);
 */
export type Reply<T> = Success<T> | Failure;

export interface Success<T> {
  ok: true;
  data: T;
}

/** `toolkit/answer.ts` has the questions to ask of a failure. */
export interface Failure extends Failed {
  /** The service's own code, if it gave one, else 500. */
  code: number;
  /** The service has answered with this code in the body of a reply. Without it the call itself has failed, be it with an HTTP status. */
  isRead?: true;
  /** Of a call that makes something new, and may have done so: from then on the same call makes another one, unless it finds the first. */
  makeAnyway?: () => Promise<void>;
}

interface Readable<T> {
  fromJson(json: unknown): T;
}

/** The two texts that stand for a failure without words of its own. */
export const generalFailure = "Something went wrong";
export const generalError = "An Error Has Occurred!";

export const success = <T>(data: T): Success<T> => ({ ok: true, data });
/** Without words, or with empty ones, it gets the general text. */
export const refusal = (message?: string | null, code = 400): Failure => ({
  ok: false,
  kind: "refused",
  code,
  message: message || generalFailure,
});

/** A failure by the code of its answer: 500 and more is an error of the service, and so is an answer without one. */
export function failureOf(code: number | null | undefined, message?: string): Failure {
  const refused = refusal(message, code ?? 500);
  return refused.code < 500 ? refused : { ...refused, kind: "unanswered" };
}

/** What the phone can't write down isn't sent: nobody could say later what became of it. */
export const notNoted = refusal("Your phone’s storage is full. Free some space, then try again.");

/** The same answer with only a part of what it holds. */
export const picked = <T, P>(reply: Reply<T>, pick: (data: T) => P): Reply<P> => (reply.ok ? success(pick(reply.data)) : reply);

/** Of a question for what there is: there is none. Any other refusal, such as of an outdated token, doesn't say that. */
export const isNone = (reply: Reply<unknown>): boolean => !reply.ok && reply.code === 404;

/** What there is of something, be it nothing. */
export const listOf = <T, Row>(reply: Reply<T>, rows: (data: T) => Row[] | undefined): Reply<Row[]> =>
  isNone(reply) ? success([]) : picked(reply, (data) => rows(data) ?? []);

/** The service's own words on why it doesn't say. */
export const reasonOf = (reply: Failure): string | undefined => (reply.kind === "refused" ? reply.message : undefined);

/** Why a change wasn't made. A reason for the customer comes with 412; beside other codes the words may be for nobody. */
export const whyRefused = (reply: Failure, refusal = generalError): string => (reply.code === 412 ? reply.message : whyNot(reply, refusal));

/** For `Loaded`. */
export const loaded = <T>(reply: Reply<T>): T | Error => (reply.ok ? reply.data : new Error(reasonOf(reply)));

/**
 * Reads the answer of a call by its model. Only code 200 is a success. `failure` takes the place of the text of
 * an error, and `wordless` that of a message that an answer lacks.
 */
export async function ask<T extends { code?: number | null; message?: string | null }>(
  model: Readable<T>,
  call: Promise<unknown>,
  failure?: string,
  wordless = failure,
): Promise<Reply<T>> {
  const reply = await read(model, call, failure);
  if (!reply.ok || reply.data.code === 200) return reply;
  return { ...failureOf(reply.data.code, reply.data.message || wordless), isRead: true };
}

/** The same for an answer without a code of its own: whatever can be read is a success. */
export async function read<T>(model: Readable<T>, call: Promise<unknown>, failure?: string): Promise<Reply<T>> {
  try {
    return success(model.fromJson(await call));
  } catch (error) {
    return thrown(error, failure);
  }
}

/** For what a call has thrown. `failure` as for `ask`. */
export function thrown(error: unknown, failure?: string): Failure {
  // Only the client's own texts are written for people.
  const known = error instanceof ApiFailure ? error : undefined;
  const { kind = "unanswered", code = 500 } = known ?? {};
  // What kept the service from reading it is no failure of its own: the customer can mend it.
  const message = (kind === "unsent" ? undefined : failure) ?? known?.message ?? generalFailure;
  return { ok: false, kind, code, message };
}

const signInFirst = refusal("Please sign in first", 401);

/** For calls about the customer's own things: without a customer nothing is sent. */
export async function asCustomer<T>(call: (customer: SignedIn) => Promise<Reply<T>>): Promise<Reply<T>> {
  const customer = await signedIn();
  return customer ? call(customer) : signInFirst;
}
