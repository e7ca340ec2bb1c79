import { crashReporter } from "toolkit/crash_reporter.ts";
import { type FailureKind, TransportFailure } from "toolkit/http.ts";
import { ZelvoPay } from "../zelvo_pay.ts";

export const sessionExpired = "Session Expired Please Login";

const byStatus: Record<number, string> = {
  400: "Bad Request",
  401: sessionExpired,
  403: sessionExpired,
  404: "Bad Request",
  500: "Internal server error",
};

const timeouts: Partial<Record<FailureKind, string>> = {
  connectTimeout: "Connection timeout with API server",
  timeout: "Receive timeout in connection with API server",
};

/**
 * Words a failed call for the customer and reports it. It shows nothing: whoever made the call knows what that means. A 403
 * signs the wallet out on this phone, in these words, unless they have left: somebody else may be signed in by then.
 */
export class ZPayNetworkExceptions {
  readonly message: string;
  /** The service's own words, if it has sent any. */
  readonly reason: string | undefined = undefined;

  constructor(error: unknown, { hasLeft = false } = {}) {
    crashReporter.record(error, { fatal: false });
    if (!(error instanceof TransportFailure)) {
      this.message = "Something went wrong";
      return;
    }
    this.reason = messageOf(error.reply?.body);
    this.message = timeouts[error.kind] ?? wordsFor(error);
    if (error.reply?.status === 403 && !hasLeft) void ZelvoPay.login?.unbindZelvo({ because: this.message });
  }
}

function wordsFor({ kind, reply }: TransportFailure): string {
  if (kind === "offline") return "Check your internet connection";
  if (!reply) return "Something went wrong";
  if (reply.status === 502) return "An invalid response was received from the upstream server";
  return messageOf(reply.body) || (byStatus[reply.status] ?? "Oops something went wrong");
}

function messageOf(body: unknown): string | undefined {
  try {
    const { message } = typeof body === "string" ? JSON.parse(body) : (body as { message?: unknown });
    return typeof message === "string" ? message : undefined;
  } catch {
    return undefined;
  }
}
