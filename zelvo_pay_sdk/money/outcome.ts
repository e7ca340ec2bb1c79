import type { ReactNode } from "react";
import { isUnsent, mayBeDone } from "toolkit/answer.ts";
import { askAgain, soon } from "toolkit/ask_again.ts";
import { hasNoVerdict, storageFull, type ZPayApiResult, type ZPayFailure } from "../utils/networking/api_result.ts";
import type { GatewayPage } from "./gateway_page.tsx";
import type { OpenMove } from "./open_moves.ts";

/** The service said no, in words for the customer. It may be tried again, unless the way leads on. */
export interface Refused {
  is: "refused";
  message: string;
  /** "Error" when absent. */
  title?: string;
  /** Where "OK" leads when it is not to stay: back to the PIN, or out of the road, to where something is left to do. */
  leadsTo?: "pin" | "home" | (() => void);
}

/** With the id of the transaction, where the service has told it: that finds it in the history. */
interface Named {
  line?: string;
}

/** What became of the money. */
export type Outcome =
  /** Without a receipt the road ends at once: an order that was paid shows one of its own. `next` is a step in its place. */
  | ({ is: "done"; receipt?: ReactNode; next?: ReactNode } & Named)
  /** Taken, and not settled yet. */
  | ({ is: "under process"; message?: string } & Named)
  /** The same, from a service that tells the customer later how it went. A receipt may say so. */
  | ({ is: "pending"; receipt?: ReactNode } & Named)
  | Refused
  /** No answer came. Throwing means the same. */
  | { is: "unknown" }
  /** The customer goes on at a page of the gateway's; what that ends with is worth another call. */
  | { is: "at a gateway"; page: GatewayPage<any>; settle: Settle<any> };

/** `asked` is what the phone has written down, the result included. */
type Settle<Result> = (result: Result, asked: OpenMove | undefined) => Promise<Outcome>;

/** Why money hasn't moved. What comes with a success speaks of the call alone. */
export const reasonOf = ({ issuccess, message }: { issuccess?: boolean; message?: string }, otherwise: string): string =>
  (!issuccess && message) || otherwise;

/** For an answer whose code isn't 100: without a code it says nothing of the money, and 998 and 999 say "under process". */
export function refusedBy({ issuccess }: Verdict, code: string | number | undefined, refusal: Refused): Outcome {
  if (issuccess === false) return refusal;
  if (code === undefined) return unknown;
  return [998, 999].includes(Number(code)) ? underProcess() : refusal;
}

/** Of a status in the services' own words. Any other but that of success is one on the way. */
export const saysFailed = (status = "") => /fail|declin|reject|cancel|revers/i.test(status);

/** What the check before a payment ends with. */
export type Checked<Charge> = { is: "passed"; charge: Charge } | Refused;

export const passed = <Charge>(charge: Charge) => ({ is: "passed", charge }) as const;
export const refused = (message: string, more: Omit<Refused, "is" | "message"> = {}): Refused => ({ is: "refused", message, ...more });
/** What the phone can't remember it doesn't begin. */
export const notNoted = refused(storageFull);
/** Another phone has the wallet by now: its home tells more. */
export const signedOut = refused("Session Expired Please Login", { leadsTo: "home" });
export const done = (receipt?: ReactNode, line?: string): Outcome => ({ is: "done", receipt, line });
export const underProcess = (message?: string, line?: string): Outcome => ({ is: "under process", message, line });
export const pending = (receipt?: ReactNode, line?: string): Outcome => ({ is: "pending", receipt, line });
export const unknown: Outcome = { is: "unknown" };
export function atGateway<Result>(page: GatewayPage<Result>, settle: Settle<Result>): Outcome {
  return { is: "at a gateway", page, settle };
}

interface Verdict {
  issuccess?: boolean;
  ResponseCode?: number;
  payload?: unknown;
}

/**
 * Reads the answer to a call that moves money. Without one nobody knows what became of it, and neither does an answer
 * that gives no verdict, or tells of a failure of the service's own. `otherwise` is said where a refusal comes as an
 * error that the customer can't read.
 */
export async function outcomeOf<T>(reply: ZPayApiResult<T>, read: (answer: T) => Outcome | Promise<Outcome>, otherwise?: Refused): Promise<Outcome> {
  if (reply.ok) {
    if (reply.statusCode >= 500) return unknown;
    const { issuccess, ResponseCode, payload } = (reply.data ?? {}) as Verdict;
    const outcome = await read(reply.data);
    const verdict = issuccess ?? ResponseCode ?? (payload as Verdict | undefined)?.ResponseCode;
    return outcome.is === "refused" && verdict === undefined ? unknown : outcome;
  }
  return mayBeDone(reply) ? unknown : notBegun(reply, otherwise);
}

/** For a first step that moves no money, as asking for a gateway's page: whatever became of it, it may be tried again. */
export function notBegun(reply: ZPayFailure, otherwise?: Refused): Refused {
  if (reply.statusCode === 401) return signedOut;
  // The wallet has signed out then: its home asks who is there.
  if (reply.statusCode === 403) return refused(reply.message, { leadsTo: "home" });
  return isUnsent(reply) ? refused(reply.message) : (otherwise ?? refused(reply.message));
}

/** Of the payment itself: that a check has failed says nothing. */
const paymentFailed = /\b(payment|transaction|card) ((was|is|has|been) )*(failed|declined|rejected|cancell?ed|reversed)\b/i;

/**
 * Asks what became of money after the customer was at a gateway's page, and may have paid there. `read` gives nothing as long
 * as it isn't there: only the word of a failure is one, and a bank may confirm it late. A question without an answer says
 * nothing, whatever the reason.
 */
export async function outcomeAtGateway<T extends { message?: string }>(
  ask: () => Promise<ZPayApiResult<T>>,
  read: (answer: T) => Outcome | Promise<Outcome> | undefined,
): Promise<Outcome> {
  const look = async (): Promise<Outcome> => {
    const reply = await ask();
    if (!reply.ok || hasNoVerdict(reply)) return unknown;
    return (await read(reply.data)) ?? (paymentFailed.test(reply.data.message ?? "") ? refused("Failed, please try again") : unknown);
  };
  return (await soon(askAgain(look, ({ is }) => is !== "unknown" && is !== "pending"))) ?? unknown;
}
