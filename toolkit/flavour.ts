/**
 * What differs between builds: addresses, credentials, names. Filled once at start-up, before anything
 * reads it; the wallet adds its own keys to the same map.
 */
export class FlavourConfig {
  static name: string | undefined;
  static variables: Record<string, unknown> = {};

  static create(name: string, variables: Record<string, unknown>): void {
    FlavourConfig.name = name;
    FlavourConfig.variables = variables;
  }

  /** A text that must be there: a missing one is a fault of the build. */
  static text(key: string): string {
    const value = FlavourConfig.variables[key];
    if (typeof value !== "string") throw new Error(`The setting "${key}" is missing`);
    return value;
  }
}

/** What a build is given: `.env` and the environment. */
export type Settings = Record<string, string | undefined>;

/** An address on the app's own host becomes a full one. */
export function fullAddress(setting: string | undefined): string {
  if (!setting) return "";
  return setting.startsWith("/") ? globalThis.location.origin + setting : setting;
}
