/*
 * Creates the Google client at the first access and returns that same one afterwards; later
 * changes to Config go unnoticed.
 */
import { googleSignIn, type SocialSignIn } from "toolkit/social_sign_in.ts";
import { Config } from "./config.ts";

/** Keeps the process's one Google sign-in client. */
export class GoogleSignInManager {
  static readonly instance = new GoogleSignInManager();
  private client: SocialSignIn | undefined;

  get googleSignIn(): SocialSignIn {
    return (this.client ??= googleSignIn(Config.googleAuthClientId));
  }
}
