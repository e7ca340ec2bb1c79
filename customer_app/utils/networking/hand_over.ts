import type { ModelCodec } from "toolkit/model.ts";

export const generalError = "An Error Has Occurred!";

/** Ends a call in one of its callbacks: only a reply with code 200 is a success. `wordless` stands for a missing message. */
export async function handOver<T extends { code?: number | null; message?: string | null }>(
  codec: ModelCodec<T>,
  call: Promise<unknown>,
  onError: (message: string) => unknown,
  onSuccess: (reply: T) => unknown,
  wordless = generalError,
): Promise<void> {
  let reply: T;
  try {
    reply = codec.fromJson(await call);
  } catch (error) {
    return void (await onError(error instanceof Error ? error.message : String(error)));
  }
  if (reply.code === 200) await onSuccess(reply);
  else await onError(reply.message ?? wordless);
}
