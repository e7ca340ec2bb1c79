import { chooseInBrowser } from "./browser_chooser.ts";
import type { Provider, SocialAccount } from "./social_sign_in.ts";

const people = [
  { id: "100200301", name: "Nusrat Jahan", email: "nusrat.jahan@example.com" },
  { id: "100200302", name: "Rafiq Hasan", email: "rafiq.hasan@example.com" },
];

/** The browser's stand-in of the platform's account picker. */
export function chooseAccount(provider: Provider): Promise<SocialAccount | undefined> {
  return chooseInBrowser(
    `Choose a ${provider === "google" ? "Google" : "Facebook"} account`,
    "These people are made up. On a phone, its own accounts are listed here.",
    people.map((person) => ({ title: person.name, subtitle: person.email, value: { ...person, token: tokenOf(person) } })),
  );
}

/** Shaped as a real token, so that a local service can read who it speaks of. Nobody has signed it. */
function tokenOf({ id, name, email }: (typeof people)[number]): string {
  const part = (value: unknown) => btoa(JSON.stringify(value)).replaceAll("=", "");
  return `${part({ alg: "none" })}.${part({ sub: id, name, email })}.`;
}
