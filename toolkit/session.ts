/** What is made for one person's time on this phone, by its class. Another map is another session. */
let parts = new Map<new () => object, object>();

/**
 * Begins with the app or with the last sign-out; a guest who signs in stays in it. To all that was begun in a session its
 * end is as if the app had been closed there and then.
 */
export function endSession(): void {
  parts = new Map();
}

/** The session's one object of this class, made on its first use: `static get instance() { return ofSession(Cart) }`. */
export function ofSession<T extends object>(type: new () => T): T {
  let part = parts.get(type) as T | undefined;
  if (!part) parts.set(type, (part = new type()));
  return part;
}

/**
 * Gives what is awaited if the session is still the same by then. Otherwise it never ends, and nothing that waits for it
 * goes on: whoever uses the phone next must not get it. Every call to a service is awaited so.
 */
export async function inSession<T>(awaited: Promise<T>): Promise<T> {
  const begunIn = parts;
  try {
    return await awaited;
  } finally {
    if (begunIn !== parts) await new Promise(() => {});
  }
}
