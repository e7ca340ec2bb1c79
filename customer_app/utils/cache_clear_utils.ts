import type { CacheExpiration } from "workbox-expiration";

export class CacheClearUtils {
  /** The address when it has a path; otherwise an empty text, so that nothing is loaded. */
  static isValidUrl(address: string | null | undefined): string {
    // A parser would add the missing path of "https://host".
    const path = address?.replace(/^[a-z][a-z\d+.-]*:/i, "").replace(/^\/\/[^/?#]*/, "");
    return path?.startsWith("/") ? address! : "";
  }
}

const cacheName = "customCache2";

/** Pictures that are kept on the device: the 200 used last, none longer than 30 days. */
class CustomCacheManager {
  private expiration: Promise<CacheExpiration> | undefined;

  /** An address to show the kept picture by; give it to `URL.revokeObjectURL` when it is no longer shown. */
  async getPicture(address: string): Promise<string> {
    try {
      return await this.find(address);
    } catch (error) {
      if ((error as Error).name !== "InvalidStateError") throw error;
      // A sign-out has deleted the bookkeeping under the running app: it begins anew.
      this.expiration = undefined;
      return this.find(address);
    }
  }

  private async find(address: string): Promise<string> {
    // The bookkeeping comes with the first picture that wants it.
    this.expiration ??= import("workbox-expiration").then(
      (library) => new library.CacheExpiration(cacheName, { maxEntries: 200, maxAgeSeconds: 30 * 24 * 60 * 60 }),
    );
    const [cache, expiration] = await Promise.all([caches.open(cacheName), this.expiration]);
    const url = new URL(address, location.href).href;
    let picture = (await expiration.isURLExpired(url)) ? undefined : await cache.match(url);
    if (!picture) {
      picture = await fetch(url);
      if (!picture.ok) throw new Error(`The picture answered ${picture.status}`);
      await cache.put(url, picture.clone());
    }
    await expiration.updateTimestamp(url);
    void expiration.expireEntries();
    return URL.createObjectURL(await picture.blob());
  }
}

export const customCacheManager = new CustomCacheManager();
