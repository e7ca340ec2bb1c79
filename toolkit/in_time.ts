import { wait } from "./clock.ts";

/** For what others are told at a sign-out: nobody waits longer than this for a service that doesn't answer. Fails then. */
export async function inTime<T>(told: T | Promise<T>): Promise<T> {
  const tooLate = wait(3000).then(() => Promise.reject(new Error("No answer")));
  return Promise.race([told, tooLate]);
}
