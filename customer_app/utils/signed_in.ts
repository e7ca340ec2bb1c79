import { inSession } from "toolkit/session.ts";
import { SharedPreference } from "./shared_preference/shared_preference.ts";

/** The signed-in customer, as the marketplace asks for one. */
export interface SignedIn {
  id: string;
  /** The remember token. */
  token: string;
}

/**
 * Who is signed in, or nothing for a guest. Somebody who left the sign-up before giving a name is still a guest,
 * although the phone knows an id already: ask here, never the store.
 */
export const signedIn = (): Promise<SignedIn | undefined> => inSession(readSignedIn());

async function readSignedIn(): Promise<SignedIn | undefined> {
  if (!(await SharedPreference.isLoggedIn())) return undefined;
  const [id, token] = await Promise.all([SharedPreference.getValue("user_id"), SharedPreference.getValue("remember")]);
  return id ? { id, token: token ?? "" } : undefined;
}
