/** What the replies of both apps' clients have in common. */
export type Answer = { ok: true } | Failed;

export interface Failed {
  ok: false;
  /**
   * "refused": the service read the request and said no. Nothing has happened.
   * "unsent": nothing has happened, and what was asked is still open. It never left the phone, or was turned away unread.
   * "unanswered": no answer came, or none that makes sense. The service may have done its work all the same.
   *
   * `TransportFailure.means` decides which it is.
   */
  kind: "refused" | "unsent" | "unanswered";
  /** For the customer. */
  message: string;
}

/** Of a question: there is no answer to it. "There is none" would be one. */
export const isUnknown = (reply: Answer): boolean => !reply.ok && reply.kind !== "refused";

/** Of a change: it may have been made in spite of this answer. Look it up before it is asked for again. */
export const mayBeDone = (reply: Answer): boolean => !reply.ok && reply.kind === "unanswered";

/** Of a change: it wasn't made, and the same may be sent again. */
export const isUnsent = (reply: Answer): boolean => !reply.ok && reply.kind === "unsent";

/** Why a change wasn't made: `refusal`, or what kept the service from reading it, which the customer can mend. */
export const whyNot = (reply: Answer | undefined, refusal: string): string =>
  reply && !reply.ok && reply.kind === "unsent" ? reply.message : refusal;
