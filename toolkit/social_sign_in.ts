import { onPhone, phoneTwin } from "./phone.ts";

export interface SocialAccount {
  /** Google's id token or Facebook's access token. */
  token: string;
  email?: string;
}

export interface SocialSignIn {
  /** Nothing when the person turns back. */
  signIn(): Promise<SocialAccount | undefined>;
  signOut(): Promise<void>;
}

type Provider = "google" | "facebook";

declare module "./phone.ts" {
  interface PhoneTwin {
    /** The accounts that signing in gives; none: the person turned back. */
    accounts: Partial<Record<Provider, SocialAccount>>;
  }
}
phoneTwin.accounts = {};

async function plugin() {
  return (await import("@capgo/capacitor-social-login")).SocialLogin;
}

let ready: Promise<void> | undefined;

/** Keys of the outside services; without one, that service answers nothing. */
export function prepareSocialSignIn(keys: { googleClientId: string; facebookAppId: string }): void {
  ready = onPhone
    ? plugin().then((login) =>
        login.initialize({
          ...(keys.googleClientId && { google: { webClientId: keys.googleClientId } }),
          ...(keys.facebookAppId && { facebook: { appId: keys.facebookAppId } }),
        }),
      )
    : Promise.resolve();
}

function through(provider: Provider): SocialSignIn {
  return {
    async signIn() {
      if (!onPhone) return phoneTwin.accounts[provider];
      await ready;
      const login = await plugin();
      if (provider === "google") {
        const { result } = await login.login({ provider, options: { scopes: ["email"] } });
        if (!("idToken" in result) || !result.idToken) return undefined;
        return { token: result.idToken, email: result.profile.email ?? undefined };
      }
      const { result } = await login.login({ provider, options: { permissions: ["email", "public_profile"] } });
      return result.accessToken ? { token: result.accessToken.token, email: result.profile.email ?? undefined } : undefined;
    },
    async signOut() {
      if (!onPhone) return;
      await ready;
      await (await plugin()).logout({ provider });
    },
  };
}

export const googleAccount = through("google");
export const facebookAccount = through("facebook");
