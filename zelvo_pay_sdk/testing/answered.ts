import type { ZPayApiResult } from "../utils/networking/api_result.ts";

/** The answer to a call that a test needs one for. */
export function answered<T>(reply: ZPayApiResult<T>): T {
  if (!reply.ok) throw new Error(`No answer: ${reply.message}`);
  return reply.data;
}
