import { registerPlugin } from "@capacitor/core";
import { onPhone } from "./phone.ts";

export interface KeyValueStore {
  get(key: string): Promise<string | null>;
  set(key: string, value: string): Promise<void>;
  remove(key: string): Promise<void>;
  clear(): Promise<void>;
}

/** Keys that begin so stay when the preferences are cleared. */
export const keptPrefix = "kept.";

/** The browser's twin of a store: its keys share a prefix in local storage, or live in memory in tests. */
function browserStore(prefix: string): KeyValueStore {
  const memory = new Map<string, string>();
  const disk = typeof localStorage === "undefined" ? undefined : localStorage;
  return {
    get: async (key) => (disk ? disk.getItem(prefix + key) : (memory.get(key) ?? null)),
    set: async (key, value) => void (disk ? disk.setItem(prefix + key, value) : memory.set(key, value)),
    remove: async (key) => void (disk ? disk.removeItem(prefix + key) : memory.delete(key)),
    clear: async () => {
      const isKept = (key: string) => key.startsWith(keptPrefix);
      for (const key of memory.keys()) if (!isKept(key)) memory.delete(key);
      if (!disk) return;
      for (const key of Object.keys(disk)) if (key.startsWith(prefix) && !isKept(key.slice(prefix.length))) disk.removeItem(key);
    },
  };
}

const secureStorage = () => import("@aparajita/capacitor-secure-storage");

interface PreferencesPlugin {
  get(options: { key: string }): Promise<{ value?: string }>;
  set(options: { key: string; value?: string }): Promise<void>;
  clear(options: { except: string }): Promise<void>;
}
const preferencesPlugin = registerPlugin<PreferencesPlugin>("Preferences");

/** The platform's encrypted store. Reads and writes take effect in the order in which they are asked for. */
export const secureStore: KeyValueStore = onPhone
  ? inMemory(
      inOrder(
        overSpoilt({
          get: async (key) => (await secureStorage()).SecureStorage.getItem(key),
          set: async (key, value) => (await secureStorage()).SecureStorage.setItem(key, value),
          remove: async (key) => (await secureStorage()).SecureStorage.removeItem(key),
          clear: async () => (await secureStorage()).SecureStorage.clear(),
        }),
      ),
    )
  : inOrder(browserStore("secure."));

/** The platform's plain preferences. A change is on the disk when it ends; one that fails, as on a full disk, didn't happen. */
export const preferences: KeyValueStore = inOrder(
  onPhone
    ? {
        get: async (key) => (await preferencesPlugin.get({ key })).value ?? null,
        set: (key, value) => preferencesPlugin.set({ key, value }),
        remove: (key) => preferencesPlugin.set({ key }),
        clear: () => preferencesPlugin.clear({ except: keptPrefix }),
      }
    : browserStore("preferences."),
);

/**
 * Asks the store for each key once: decrypting takes a phone some milliseconds, and a screen reads dozens of values.
 * Every change is written through; one that fails leaves the store's own value to be read again.
 */
export function inMemory(store: KeyValueStore): KeyValueStore {
  const known = new Map<string, Promise<string | null>>();
  const keep = (key: string, value: Promise<string | null>): Promise<string | null> => {
    known.set(key, value);
    value.catch(() => known.get(key) === value && known.delete(key));
    return value;
  };
  const change = async (key: string, value: string | null, written: Promise<void>) => {
    await keep(
      key,
      written.then(() => value),
    );
  };
  return {
    get: (key) => known.get(key) ?? keep(key, store.get(key)),
    set: (key, value) => change(key, value, store.set(key, value)),
    remove: (key) => change(key, null, store.remove(key)),
    clear: () => {
      known.clear();
      return store.clear();
    },
  };
}

/** An update of the system can spoil what was stored before it: it can't be read or overwritten any more, only removed. */
export function overSpoilt(store: KeyValueStore): KeyValueStore {
  return {
    ...store,
    set: (key, value) =>
      store.set(key, value).catch(async (error) => {
        const isFine = (await store.get(key).catch(() => null)) !== null;
        if (isFine) throw error;
        await store.remove(key);
        await store.set(key, value);
      }),
  };
}

function inOrder(store: KeyValueStore): KeyValueStore {
  let last: Promise<unknown> = Promise.resolve();
  const next = <T>(run: () => Promise<T>): Promise<T> => {
    const mine = last.then(run, run);
    last = mine.catch(() => {});
    return mine;
  };
  return {
    get: (key) => next(() => store.get(key)),
    set: (key, value) => next(() => store.set(key, value)),
    remove: (key) => next(() => store.remove(key)),
    clear: () => next(() => store.clear()),
  };
}
