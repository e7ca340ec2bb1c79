export class CacheClearUtils {
  /** The address when it has a path; otherwise an empty text, so that nothing is loaded. */
  static isValidUrl(address: string | null | undefined): string {
    // A parser would add the missing path of "https://host".
    const path = /^(?:[a-z][a-z\d+.-]*:)?(?:\/\/[^/?#]*)?(\/[^?#]*)/i.exec(address ?? "");
    return path ? address! : "";
  }
}
