import type { Reply } from "../repository/reply.ts";

/** What a call gave that must have succeeded. */
export function dataOf<T>(reply: Reply<T>): T {
  if (!reply.ok) throw new Error(`${reply.kind}: ${reply.message}`);
  return reply.data;
}
