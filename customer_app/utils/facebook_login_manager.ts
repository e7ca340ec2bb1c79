/*
 * Creates the Facebook client at the first access and returns the same one afterwards; Config's
 * values are read only then.
 */
import { facebookSignIn, type SocialSignIn } from "toolkit/social_sign_in.ts";
import { Config } from "./config.ts";

/** Keeps the process's one Facebook sign-in client. */
export class FacebookLoginManager {
  static readonly instance = new FacebookLoginManager();
  private client: SocialSignIn | undefined;

  get facebookSignIn(): SocialSignIn {
    return (this.client ??= facebookSignIn(Config.facebookAppId, Config.facebookClientToken));
  }
}
