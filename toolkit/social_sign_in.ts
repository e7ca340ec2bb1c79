/*
 * Signs a person in with Google or Facebook and brings both answers into the one SocialAccount
 * shape. The two exported functions hand their keys and a choosing step to `through`, which
 * initializes the plugin before that step runs and tells a cancelled choice from a failure. Off
 * the phone the plugin is never loaded: `twinAccount` answers instead, and signing out does
 * nothing.
 */
import { onPhone, phoneTwin } from "./phone.ts";

export type Provider = "google" | "facebook";

export interface SocialAccount {
  /** Google's id token or Facebook's access token. */
  token: string;
  id?: string;
  name?: string;
  email?: string;
  gender?: string;
  /** Its address. */
  picture?: string;
}

export interface SocialSignIn {
  /** Lets the person choose an account. Nothing when they turn back; a failure throws the platform's text. */
  signIn(): Promise<SocialAccount | undefined>;
  signOut(): Promise<void>;
}

declare module "./phone.ts" {
  interface PhoneTwin {
    /** What signing in gives without asking: an account, or null for someone who turns back. */
    accounts: Partial<Record<Provider, SocialAccount | null>>;
  }
}
phoneTwin.accounts = {};

type Module = typeof import("@capgo/capacitor-social-login");
type Plugin = Module["SocialLogin"];
type Keys = Parameters<Plugin["initialize"]>[0];

function through(provider: Provider, keys: Keys, choose: (login: Plugin) => Promise<SocialAccount | undefined>): SocialSignIn {
  // Held as a promise, so that signIn and signOut share one import and one initialize, even when
  // they overlap.
  let ready: Promise<Module> | undefined;
  const prepared = () =>
    (ready ??= import("@capgo/capacitor-social-login").then(async (module) => {
      await module.SocialLogin.initialize(keys);
      return module;
    }));
  return {
    async signIn() {
      if (!onPhone) return twinAccount(provider);
      try {
        return await choose((await prepared()).SocialLogin);
      } catch (error) {
        // Turning back arrives as a thrown error, too. It is known by "cancel" in the code or the
        // text, in capitals or not: a code such as "USER_CANCELLED" gives undefined, while
        // anything else is thrown on.
        if (/cancel/i.test(`${(error as { code?: string }).code} ${error}`)) return undefined;
        throw error;
      }
    },
    async signOut() {
      if (onPhone) await (await prepared()).SocialLogin.logout({ provider });
    },
  };
}

/** Asks for the e-mail address only, which is what the platform gives without being asked for more. */
export function googleSignIn(clientId: string): SocialSignIn {
  return through("google", { google: { webClientId: clientId } }, async (login) => {
    const { result } = await login.login({ provider: "google", options: { style: "standard" } });
    // An answer without an id token ends like turning back, so a caller never gets an account with
    // an empty token.
    if (!("idToken" in result) || !result.idToken) return undefined;
    const { id, name, email, imageUrl } = result.profile;
    // The fields of SocialAccount may be absent but not null, so each null becomes undefined.
    return { token: result.idToken, id: id ?? undefined, name: name ?? undefined, email: email ?? undefined, picture: imageUrl ?? undefined };
  });
}

export function facebookSignIn(appId: string, clientToken: string): SocialSignIn {
  return through("facebook", { facebook: { appId, clientToken } }, async (login) => {
    const { result } = await login.login({ provider: "facebook", options: { permissions: ["public_profile", "email"] } });
    if (!result.accessToken) return undefined;
    const { userID, name, email, gender, imageURL } = result.profile;
    return {
      token: result.accessToken.token,
      id: userID,
      name: name ?? undefined,
      email: email ?? undefined,
      gender: gender ?? undefined,
      picture: imageURL ?? undefined,
    };
  });
}

async function twinAccount(provider: Provider): Promise<SocialAccount | undefined> {
  const scripted = phoneTwin.accounts[provider];
  // An account is given as it is and null becomes undefined, but a provider without an entry goes
  // on to the chooser.
  if (scripted !== undefined) return scripted ?? undefined;
  return (await import("./account_chooser.ts")).chooseAccount(provider);
}
